/*
 * Reduces texts to a common form with ICU, in two independent steps. withoutCase folds case and
 * width over the whole text at once. withoutAccents goes letter by letter: it splits off accents,
 * drops those that stand alone and passes the rest through plainForm. Both return the text
 * unchanged if ICU can't supply its normalizer.
 */
#include "app/common/strings/letterCase.h"

#include <unicode/bytestream.h>
#include <unicode/normalizer2.h>
#include <unicode/uchar.h>
#include <unicode/unistr.h>

namespace {

// Whether the character is an accent of Latin, Greek or Cyrillic letters, or an Arabic vowel sign
// or the mark that lengthens a word.
bool isAccent(char32_t letter) {
  constexpr char32_t kDrawnOut = 0x0640, kSmallAlef = 0x0670;
  return (letter >= 0x0300 && letter <= 0x036F) || (letter >= 0x064B && letter <= 0x0655) ||
         letter == kDrawnOut || letter == kSmallAlef;
}

char32_t plainForm(char32_t letter) {
  // Both kana blocks have the same order, so a fixed distance converts them: カ (U+30AB) becomes か
  // (U+304B).
  constexpr char32_t kFirstKatakana = U'ァ', kLastKatakana = U'ヶ', kFirstHiragana = U'ぁ';
  if (letter >= kFirstKatakana && letter <= kLastKatakana)
    return letter - kFirstKatakana + kFirstHiragana;
  // ICU returns -1 for anything but a decimal digit. The Arabic ٥ gives 5 and so becomes '5'.
  if (const int digit = u_charDigitValue(UChar32(letter)); digit >= 0) return U'0' + digit;
  // Unicode doesn't decompose these Latin letters into a base and an accent, so each needs its own
  // case.
  switch (letter) {
    case U'ı':
      return 'i';
    case U'đ':
      return 'd';
    case U'ł':
      return 'l';
    case U'ø':
      return 'o';
    // Arabic and Persian keyboards write these letters differently.
    case U'\u064A':  // ye
    case U'\u0649':
      return U'\u06CC';
    case U'\u0643':  // kaf
      return U'\u06A9';
    case U'\u0629':  // te marbuta
      return U'\u0647';
    default:
      return letter;
  }
}

}  // namespace

std::string withoutCase(std::string_view text) {
  UErrorCode error = U_ZERO_ERROR;
  const icu::Normalizer2* folding = icu::Normalizer2::getNFKCCasefoldInstance(error);
  if (U_FAILURE(error)) return std::string(text);
  std::string folded;
  icu::StringByteSink<std::string> sink(&folded, int32_t(text.size()));
  folding->normalizeUTF8(0, icu::StringPiece(text.data(), int32_t(text.size())), sink, nullptr,
                         error);
  // Folding turns a dotted capital I into i and this dot.
  constexpr std::string_view kDot = "\u0307";
  for (std::size_t at; (at = folded.find(kDot)) != folded.npos;) folded.erase(at, kDot.size());
  return folded;
}

std::string withoutAccents(std::string_view text) {
  UErrorCode error = U_ZERO_ERROR;
  const icu::Normalizer2* composed = icu::Normalizer2::getNFDInstance(error);
  if (U_FAILURE(error)) return std::string(text);
  const auto all =
      icu::UnicodeString::fromUTF8(icu::StringPiece(text.data(), int32_t(text.size())));
  icu::UnicodeString parts, plain;
  for (int32_t i = 0; i < all.length(); i = all.moveIndex32(i, 1)) {
    UChar32 letter = all.char32At(i);
    // Only a letter whose last part is an accent is reduced to its first part: ế becomes e, but が
    // keeps its voicing mark. This comes before plainForm, so that ǿ first becomes ø and then o.
    if (composed->getDecomposition(letter, parts) &&
        isAccent(char32_t(parts.char32At(parts.length() - 1))))
      letter = parts.char32At(0);
    if (!isAccent(char32_t(letter))) plain.append(UChar32(plainForm(char32_t(letter))));
  }
  std::string result;
  return plain.toUTF8String(result);
}
