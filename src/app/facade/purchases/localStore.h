// Stands in for a store on the desktop, where there is none. Everything is free, and the player is
// told so. Sales are kept until they are consumed, even across runs, so that no goods are lost that
// a real store would deliver.
#pragma once

#include <string_view>

#include "engine/base/value.h"

namespace localStore {

// Runs an operation of the phone's store, with its arguments by name.
Value call(std::string_view method, const Table& arguments);

}  // namespace localStore
