#include "app/state/city/artifactRuneRead.h"

#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/state/city/kestAttributeltCtrl.h"

std::string artifactRuneRead::getAttrDesc(const Value& id) {
  return kestAttributeltCtrl::getAttrDesc(id.integer());
}

std::string artifactRuneRead::getAttrValueStr(const Value& id, const Value& value) {
  return kestAttributeltCtrl::isCount(id.integer()) ? thousandsText(value)
                                                    : percentText(value.num() / 10);
}
