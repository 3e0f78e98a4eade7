// The reader of saved tables. What it accepts must be unchanged after it is written and read again.
#include <cstdint>
#include <cstdlib>

#include "app/common/tables/utilTables.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  auto table = util::unserialize({reinterpret_cast<const char*>(data), size});
  if (!table) return 0;
  auto again = util::unserialize(util::serialize(*table));
  if (!again || !again->hasSameContent(*table)) std::abort();
  return 0;
}
