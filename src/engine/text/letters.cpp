/*
 * Finds where visible letters begin and end by asking ICU's character iterator for the nearest
 * boundary after or before a byte.
 */
#include "engine/text/letters.h"

#include <unicode/ubrk.h>

#include <algorithm>
#include <cstdint>

namespace {

using Search = std::int32_t (*)(UBreakIterator*, std::int32_t);

// Returns the place between two letters that `search` finds from `at`, or `otherwise` if it finds
// none.
std::size_t boundary(std::string_view text, std::size_t at, Search search, std::size_t otherwise) {
  UErrorCode error = U_ZERO_ERROR;
  // Opened once and kept; each call gives it a new text.
  static UBreakIterator* iterator = ubrk_open(UBRK_CHARACTER, "", nullptr, 0, &error);
  UText* source = utext_openUTF8(nullptr, text.data(), std::int64_t(text.size()), &error);
  std::int32_t found = UBRK_DONE;
  if (iterator) ubrk_setUText(iterator, source, &error);
  // The text is opened as UTF-8, so ICU takes and returns offsets in bytes. After a failed step no
  // search runs and `otherwise` is returned.
  if (iterator && U_SUCCESS(error)) found = search(iterator, std::int32_t(at));
  utext_close(source);
  return found == UBRK_DONE ? otherwise : std::size_t(found);
}

}  // namespace

std::size_t letterEnd(std::string_view text, std::size_t at) {
  return at < text.size() ? boundary(text, at, ubrk_following, text.size()) : text.size();
}

std::size_t letterBegin(std::string_view text, std::size_t at) {
  return at > 0 ? boundary(text, std::min(at, text.size()), ubrk_preceding, 0) : 0;
}
