#include "app/state/city/artifactRuneRead.h"

#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/state/city/kestAttributeltCtrl.h"

std::string artifactRuneRead::getAttrDesc(int attrId) {
  return kestAttributeltCtrl::getAttrDesc(attrId);
}

std::string artifactRuneRead::getAttrValueStr(int attrId, const Value& value) {
  return kestAttributeltCtrl::isCount(attrId) ? thousandsText(value)
                                              : percentText(value.num() / 10);
}
