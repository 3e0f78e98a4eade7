/*
 * Lowers a copy char by char; the given text stays unchanged.
 */
#include "app/common/ascii.h"

#include <algorithm>

std::string ascii::lowered(std::string_view text) {
  std::string result(text);
  std::transform(result.begin(), result.end(), result.begin(), toLower);
  return result;
}
