// Text patterns: the first line is the pattern, the rest the text.
#include <cstdint>
#include <cstdlib>

#include "app/common/strings/textPattern.h"
#include "app/common/strings/utilText.h"
#include "engine/base/error.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  std::string_view input(reinterpret_cast<const char*>(data), size);
  std::size_t line = std::min(input.find('\n'), size);
  std::string_view pattern = input.substr(0, line), text = input.substr(std::min(line + 1, size));
  try {
    if (auto match = TextPattern(pattern).find(text)) {
      if (match->begin > match->end || match->end > text.size()) std::abort();
      // Captures must be views into the text itself, so their addresses are compared, not their
      // characters.
      for (std::string_view capture : match->captures)
        if (capture.data() < text.data() ||
            capture.data() + capture.size() > text.data() + text.size())
          std::abort();
    }
    util::split(text, pattern);
    string::splitlast(text, pattern);
    string::findlast(text, pattern);
    string::endwith(text, pattern);
    string::format(pattern, {text, 5});
  } catch (const Error&) {
  }
  return 0;
}
