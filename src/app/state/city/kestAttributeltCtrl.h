// Which attributes are changed by research and gear, and how they are shown to players.
#pragma once

#include <string>

#include "engine/base/record.h"

struct AttrEffect : Record {
  RECORD(AttrEffect)
  FIELD(int, effectAttribute)  // of ARMY_ATTR_ID; 0 if it isn't an attribute of soldiers
};

namespace kestAttributeltCtrl {

std::string getAttrDesc(int attrId);  // the text key of its name; "" for an unknown one
// "+12" or "+1.2%"; shares are kept per mille.
std::string getAttrEffectValueByIdStr(int attrId, const Value& value);
AttrEffect getAttrEffect(int attrId);
bool isCount(int attrId);  // otherwise its values are shares

}  // namespace kestAttributeltCtrl
