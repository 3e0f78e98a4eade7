// Expressions stored as text.
#include <cstdint>

#include "app/common/tables/utilValues.h"
#include "engine/base/error.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static const Table record{{"lv", 5}, {"name", "ab"}, {"list", Table::list({1, 2})}};
  // An Error is an expected answer to bad text. Any other exception leaves the function and stops
  // the fuzzer.
  try {
    util::lambda({reinterpret_cast<const char*>(data), size})({record, 3});
  } catch (const Error&) {
  }
  return 0;
}
