// Stands in for a store where there is none, on the desktop. It sells everything for nothing, which
// it tells the player, and keeps what it has sold until that is consumed, also over the end of the
// run: so nothing that a real store would deliver is lost here.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace localStore {

// An operation of the phone's store, with its arguments by name.
Value call(std::string_view method, const Table& arguments);

}  // namespace localStore
