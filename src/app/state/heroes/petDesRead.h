// Pets: names, and what a rank of them is.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace petDesRead {

std::string getName(const Value& petid);  // empty when there is none
// {petid, rank, power}; nothing for a rank that the pet doesn't have.
Value getPetCfg(const Value& petid, const Value& rank);

}  // namespace petDesRead
