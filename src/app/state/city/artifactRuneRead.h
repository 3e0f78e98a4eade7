// The names and values of technologies' effects, for the screens that list them.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace artifactRuneRead {

std::string getAttrDesc(int attrId);  // the text key of the effect's name
// The effect's value as a text, without a plus sign.
std::string getAttrValueStr(int attrId, const Value& value);

}  // namespace artifactRuneRead
