// Texts in labels: the first byte is the width, the second the direction mark, the rest the text.
#include <cstdint>
#include <cstdlib>

#include "engine/text/textLayout.h"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  TextFormat format{.font = &Font::standard(), .size = 20};
  std::string_view text(reinterpret_cast<const char*>(data), size);
  if (size >= 2) {
    format.width = data[0];
    format.mark = TextDirectionMark(data[1] % 4);
    text.remove_prefix(2);
  }
  for (bool isMarkup : {false, true}) {
    format.isMarkup = isMarkup;
    const TextLayout* layout = TextLayout::of(text, format);
    if (layout->lineCount() < 1) std::abort();
    for (int i = 0; i < layout->lineCount(); ++i) {
      const TextLine& line = layout->lines()[i];
      // Only a single character, or box, may be wider than the label.
      if (!isMarkup && line.runCount > 1 && format.width > 0 && line.width > format.width + 0.5f)
        std::abort();
    }
  }
  return 0;
}
