// What the effects of research and of gear change, and how players read them.
#pragma once

#include <string>

#include "engine/base/record.h"

struct AttrEffect : Record {
  RECORD(AttrEffect)
  FIELD(int, effectAttribute)  // of ARMY_ATTR_ID, 0 for what is no attribute of soldiers
};

namespace kestAttributeltCtrl {

std::string getAttrDesc(int attrId);  // the text key of its name; "" for an unknown one
// "+12" or "+1.2%"; shares are kept per mille.
std::string getAttrEffectValueByIdStr(int attrId, const Value& value);
AttrEffect getAttrEffect(int attrId);
bool isCount(int attrId);  // else its values are shares

}  // namespace kestAttributeltCtrl
