// The names and the ranks of pets.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace petDesRead {

std::string getName(PetId petid);  // empty for an unknown pet
// {petid, rank, power}; nothing for a rank that the pet doesn't have.
Value getPetCfg(PetId petid, const Value& rank);

}  // namespace petDesRead
