#include "engine/text/lineBreaks.h"

#include <unicode/ubrk.h>

#include <string>

#include "engine/text/font.h"

namespace {

// Lines in Japanese and Korean break between phrases, not within a word.
bool partsBetweenPhrases(const std::string& language) {
  return language == "ja" || language == "ko";
}

// The line-breaking rules of the current language, kept until it changes.
class LineRules {
 public:
  explicit LineRules(bool isForPhrases) : isForPhrases_(isForPhrases) {}

  // Calls `each` with every place in the text where a line may end.
  template <class Each>
  void eachBreak(std::string_view text, Each&& each) {
    UErrorCode error = U_ZERO_ERROR;
    if (!iterator_ || language_ != textLanguage()) open(error);
    if (!iterator_ || U_FAILURE(error)) return;
    UText* source = utext_openUTF8(nullptr, text.data(), std::int64_t(text.size()), &error);
    ubrk_setUText(iterator_, source, &error);
    if (U_SUCCESS(error))
      for (int at = ubrk_first(iterator_); at != UBRK_DONE; at = ubrk_next(iterator_))
        each(std::size_t(at));
    utext_close(source);
  }

 private:
  void open(UErrorCode& error) {
    if (iterator_) ubrk_close(iterator_);
    language_ = textLanguage();
    // ICU keeps the rules for phrases under Japanese; they cover Korean too.
    const bool hasPhrases = isForPhrases_ && partsBetweenPhrases(language_);
    iterator_ =
        ubrk_open(UBRK_LINE, hasPhrases ? "ja@lw=phrase" : language_.c_str(), nullptr, 0, &error);
  }

  const bool isForPhrases_;
  std::string language_;
  UBreakIterator* iterator_ = nullptr;
};

}  // namespace

void findBreaks(std::string_view text, std::vector<char>& breaks) {
  static LineRules rules(true);
  breaks.assign(text.size() + 1, 0);
  rules.eachBreak(text, [&](std::size_t at) { breaks[at] = 1; });
}

std::size_t breakWithinPhrase(std::string_view text, std::size_t latest) {
  if (!partsBetweenPhrases(textLanguage())) return 0;
  static LineRules rules(false);
  std::size_t last = 0;
  rules.eachBreak(text, [&](std::size_t at) {
    if (at <= latest) last = at;
  });
  return last;
}
