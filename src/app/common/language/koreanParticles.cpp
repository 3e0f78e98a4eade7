/*
 * Chooses between the two forms of a particle by the last sound before it. withKoreanParticles
 * looks for each double form and hands the text in front of it to endingOf, which walks backwards
 * over tags and signs to a letter or digit. Placeholders must be filled by then, since the sound
 * comes from their values.
 */
#include "app/common/language/koreanParticles.h"

#include <optional>

#include "app/common/strings/ascii.h"
#include "engine/base/utf8.h"

namespace {

enum class Ending { Vowel, L, Consonant };

constexpr struct {
  std::string_view both, afterVowel, afterConsonant;
  // 로 also follows a final ㄹ, where the other particles take the form for consonants.
  bool isLikeVowelAfterL = false;
} kParticles[] = {{"을(를)", "를", "을"},
                  {"이(가)", "가", "이"},
                  {"은(는)", "는", "은"},
                  {"와(과)", "와", "과"},
                  {"(으)로", "로", "으로", true}};

Ending endingOfDigit(char digit) {
  switch (digit) {
    case '1':
    case '7':
    case '8':
      return Ending::L;
    case '2':
    case '4':
    case '5':
    case '9':
      return Ending::Vowel;
  }
  return Ending::Consonant;  // also for 0: ten, a hundred and so on end in a consonant
}

// The ending of the last visible letter or digit; nothing for other scripts.
std::optional<Ending> endingOf(std::string_view text) {
  constexpr char32_t kFirst = U'가', kLast = U'힣';
  constexpr int kFinals = 28, kFinalL = 8;  // the final sounds of a syllable; 0 is none
  while (!text.empty()) {
    if (text.ends_with('>')) {
      // Drops a whole tag from the end; a '>' without a '<' is dropped alone.
      text = text.substr(0, std::min(text.rfind('<'), text.size() - 1));
      continue;
    }
    std::size_t begin = text.size() - 1;
    while (begin > 0 && (text[begin] & 0xC0) == 0x80) --begin;
    std::size_t at = begin;
    const char32_t letter = utf8::next(text, at);
    if (letter >= kFirst && letter <= kLast) {
      // Syllables are ordered so that the final sounds repeat every 28. For 말 the offset 3536
      // leaves 8, so it ends in ㄹ and gives 말로, but 말을.
      const int last = int(letter - kFirst) % kFinals;
      return last == 0 ? Ending::Vowel : last == kFinalL ? Ending::L : Ending::Consonant;
    }
    if (letter == '%') return Ending::Vowel;
    if (ascii::isDigit(text[begin])) return endingOfDigit(text[begin]);
    const bool isSign = letter < 0x80 ? !ascii::isLetter(text[begin])
                                      : letter >= 0x2000 && letter < 0x2070;  // quotes, marks
    // A Latin letter, for example, ends the search, and both forms stay.
    if (!isSign) return {};
    text = text.substr(0, begin);
  }
  return {};
}

}  // namespace

std::string withKoreanParticles(std::string text) {
  for (const auto& particle : kParticles)
    for (std::size_t at = 0; (at = text.find(particle.both, at)) != text.npos; ++at) {
      const std::optional<Ending> ending = endingOf(std::string_view(text).substr(0, at));
      if (!ending) continue;
      const bool isVowel =
          ending == Ending::Vowel || (ending == Ending::L && particle.isLikeVowelAfterL);
      text.replace(at, particle.both.size(),
                   isVowel ? particle.afterVowel : particle.afterConsonant);
    }
  return text;
}
