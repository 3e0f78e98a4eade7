// Reads the parameters of texts that the game server composes: each is {trtype, trid} or
// {trtype, trvalue} with a gTextAttrType.
#pragma once

#include "engine/base/value.h"

namespace textParser {

// The values to insert into a text, escaped for markup.
Table parseValues(const Table& values);

}  // namespace textParser
