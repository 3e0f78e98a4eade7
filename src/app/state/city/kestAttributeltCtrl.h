// Which attributes are changed by research and gear, and how they are shown to players.
#pragma once

#include <string>

#include "engine/base/record.h"

struct AttrEffect : Record {
  RECORD(AttrEffect)
  FIELD(int, effectAttribute)  // an ARMY_ATTR_ID; 0 if the effect isn't on soldiers
};

namespace kestAttributeltCtrl {

std::string getAttrDesc(int attrId);  // text key of the attribute's name; "" for an unknown one
// The value as players see it, such as "+12" or "+1.2%". `value` is per mille if it is a share.
std::string getAttrEffectValueByIdStr(int attrId, const Value& value);
AttrEffect getAttrEffect(int attrId);
bool isCount(int attrId);  // whether the attribute's values are counts, not shares

}  // namespace kestAttributeltCtrl
