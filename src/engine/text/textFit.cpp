#include "engine/text/textFit.h"

#include <algorithm>

#include "engine/text/lineBreaks.h"

namespace {

constexpr double kStep = 0.04;  // the difference between two scales that are tried
// How much of a text's height is blank, above the letters of the first line and below those of the
// last, as a share of the font size. This blank part needn't fit into the box.
constexpr double kSpare = 0.3;

}  // namespace

double widestWord(std::string_view text, TextStyle style) {
  style.area = {};
  std::vector<char> breaks;
  findBreaks(text, breaks);
  double widest = 0;
  for (std::size_t begin = 0, end = 1; begin < text.size(); begin = end++) {
    while (end < text.size() && !breaks[end]) ++end;
    std::string_view word = text.substr(begin, end - begin);
    while (word.ends_with(' ') || word.ends_with('\n')) word.remove_suffix(1);
    std::string shown(word);
    if (word.ends_with("\u00AD")) shown += '-';  // a soft hyphen is visible at a line's end
    widest = std::max(widest, measureText(shown, style).width);
  }
  return widest;
}

double fitText(Text& label, Size box) {
  label.setKeepsSize(false);
  label.setTextArea({});
  const double width = label.contentSize().width;
  const double oneLine = width > box.width ? box.width / width : 1;
  double scale = oneLine;
  if (oneLine < 1 && label.fontSize() * oneLine < kReadable && !label.isMarkup()) {
    const double word = widestWord(label.text(), label.style());
    for (scale = 1; scale > oneLine; scale -= kStep) {
      if (word * scale > box.width) continue;
      label.setTextArea({box.width / scale, 0});
      const double height = label.contentSize().height - kSpare * label.fontSize();
      if (height * scale <= box.height) break;
    }
    if (scale <= oneLine) {
      scale = oneLine;
      label.setTextArea({});
    } else if (label.anchor().x == 0.5) {
      label.setAlign(Align::Center);
    }
  }
  label.setScale(scale);
  return scale;
}
