#include "app/common/language/writing.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/util_utf8.h"

bool isLetter(char c, bool runsLeft) {
  unsigned char b = static_cast<unsigned char>(c);
  bool isOfLeft = b >= 0xD6 && b <= 0xDF;  // Hebrew, Arabic and their neighbours
  if (runsLeft) return isOfLeft;
  // 0xE2 begins signs such as dashes.
  return ascii::isLetter(c) || (b >= 0xC3 && b != 0xE2 && !isOfLeft);
}

bool beginsAtTheRight(std::string_view text) {
  constexpr unsigned char kPictures = 0xEF;  // lowest first byte of emoji and their selectors
  for (char c : text)
    for (bool runsLeft : {true, false})
      if (static_cast<unsigned char>(c) < kPictures && isLetter(c, runsLeft)) return runsLeft;
  return VornDFIsRA();
}

int lettersThatFit(std::string_view text, int mostBytes) {
  // Measured in place of an empty text: a word of the game's language, without blanks.
  const std::string own = i18n("common_text_2037");
  const std::string_view like = text.empty() ? own : text;
  return (mostBytes - int(text.size())) * SubStringGetTotalIndex(like) / int(like.size());
}
