// The configuration of pets.
#pragma once

#include "engine/base/record.h"

struct PetBase : Record {
  RECORD(PetBase)
  FIELD(int, petID)
};

namespace petRead {

List<PetBase> baseInfo();  // in the order of their ids

}  // namespace petRead
