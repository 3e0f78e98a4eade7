// The gifts that a king gives away.
#pragma once

#include "engine/base/record.h"

namespace kingPacksRead {

struct Item : Record {
  RECORD(Item)
  FIELD(std::string, name)  // text key
};
Item getItem(const Value& giftId);

}  // namespace kingPacksRead
