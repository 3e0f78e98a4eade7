// The configuration of pets.
#pragma once

#include "engine/base/value.h"

namespace petRead {

Table baseInfo();  // [{petID, …}], by their ids

}  // namespace petRead
