#include "app/common/strings/letterCase.h"

#include <unicode/bytestream.h>
#include <unicode/casemap.h>

std::string withoutCase(std::string_view text) {
  std::string folded;
  icu::StringByteSink<std::string> sink(&folded, int32_t(text.size()));
  UErrorCode error = U_ZERO_ERROR;
  icu::CaseMap::utf8Fold(0, icu::StringPiece(text.data(), int32_t(text.size())), sink, nullptr,
                         error);
  // What a dotted capital I leaves behind.
  constexpr std::string_view kDot = "\u0307";
  for (std::size_t at; (at = folded.find(kDot)) != folded.npos;) folded.erase(at, kDot.size());
  return folded;
}
