#include "app/state/city/kestAttributeltCtrl.h"

#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/state/base/configTable.h"

namespace {

const ConfigTable attributes("attribute");

}  // namespace

std::string kestAttributeltCtrl::getAttrDesc(int attrId) {
  return attributes.value(attrId, "name").text();
}

std::string kestAttributeltCtrl::getAttrEffectValueByIdStr(int attrId, const Value& value) {
  if (!isCount(attrId)) return percentText(value.num() / 10, true);
  return leftToRight((value.num() > 0 ? "+" : "") + thousandsText(value));
}

AttrEffect kestAttributeltCtrl::getAttrEffect(int attrId) { return attributes.row(attrId); }

bool kestAttributeltCtrl::isCount(int attrId) {
  return attributes.value(attrId, "isCount").isTrue();
}
