#include "engine/text/lineBreaks.h"

#include <unicode/ubrk.h>

#include <string>

#include "engine/text/font.h"

namespace {

// Japanese and Korean sentences part between phrases and not within a word. The rules for that are
// kept under Japanese and know Korean too.
std::string rulesFor(const std::string& language) {
  return language == "ja" || language == "ko" ? "ja@lw=phrase" : language;
}

}  // namespace

void findBreaks(std::string_view text, std::vector<char>& breaks) {
  static std::string language;
  static UBreakIterator* iterator = nullptr;
  UErrorCode error = U_ZERO_ERROR;
  if (!iterator || language != textLanguage()) {
    if (iterator) ubrk_close(iterator);
    language = textLanguage();
    iterator = ubrk_open(UBRK_LINE, rulesFor(language).c_str(), nullptr, 0, &error);
  }
  breaks.assign(text.size() + 1, 0);
  if (!iterator || U_FAILURE(error)) return;
  UText* source = utext_openUTF8(nullptr, text.data(), std::int64_t(text.size()), &error);
  ubrk_setUText(iterator, source, &error);
  if (U_SUCCESS(error))
    for (int at = ubrk_first(iterator); at != UBRK_DONE; at = ubrk_next(iterator))
      breaks[std::size_t(at)] = 1;
  utext_close(source);
}
