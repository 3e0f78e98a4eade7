#include "app/state/city/kestAttributeltCtrl.h"

#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable attributes("attribute");

}  // namespace

std::string kestAttributeltCtrl::getAttrDesc(const Value& attrId) {
  return attributes.value(attrId, "name").text();
}

std::string kestAttributeltCtrl::getAttrEffectValueByIdStr(const Value& attrId,
                                                           const Value& value) {
  if (!isCount(attrId)) return percentText(value.num() / 10, true);
  return leftToRight((value.num() > 0 ? "+" : "") + thousandsText(value));
}

AttrEffect kestAttributeltCtrl::getAttrEffect(const Value& attrId) {
  return attributes.row(attrId);
}

bool kestAttributeltCtrl::isCount(const Value& attrId) {
  return attributes.value(attrId, "isCount").isTrue();
}
