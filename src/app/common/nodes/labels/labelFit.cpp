/*
 * Fits a text into a given room by wrapping it, scaling the label, choosing a smaller font size or
 * enlarging the text area. Several of the fits first call FitStart::of, which undoes the scale of
 * the previous fit, then measure and set the area and scale, and finish with FitStart::end so that
 * the next fit can recognise what this one left. The autoFitLabel view works differently: it keeps
 * the box and the original font size itself, and changes the letters instead of the scale. The
 * remaining functions set an area or a scale directly and keep no state.
 */
#include "app/common/nodes/labels/labelFit.h"

#include <algorithm>
#include <numeric>

#include "app/common/nodes/labels/labels.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/logger.h"
#include "engine/text/lineBreaks.h"
#include "engine/text/textFit.h"

namespace {

constexpr std::string_view kTag = "labelFit";
constexpr std::string_view kMeasuringFont = "fonts/NotoSerif.ttf";
constexpr std::string_view kMiddleDot = "・", kSoftHyphen = "\u00AD";
constexpr double kSmallestShare = 0.4;  // the smallest letters, as a fraction of the font size
// The fraction of the width that is used, so that a line that just fits doesn't break.
constexpr double kNearlyAll = 0.98;

// The scale and size of a label before a text was fitted into it. If other code has changed them
// since the last fit, the next fit starts from the new values.
class FitStart : public View {
 public:
  // Returns the label's FitStart, made at the first call, and restores the label's scale.
  static FitStart& of(Text& label) {
    FitStart* start = label.view<FitStart>();
    if (!start) {
      Ref<FitStart> made = make<FitStart>();
      label.addView(made);
      start = made.get();
      // Both start equal, so the begin() that follows sees no change of scale. The area stays at
      // its default, so a label that already has its own area gets its box there.
      start->scale_ = start->fitted_ = {label.scaleX(), label.scaleY()};
    }
    start->begin(label);
    return *start;
  }
  Size size() const { return size_; }
  // Call after each fit: remembers the scale and the area that the fit has set.
  void end(const Text& label) {
    // Without this, the next begin() would take the scale and area set by the fit for changes made
    // by other code, and each fit would build on the one before.
    fitted_ = {label.scaleX(), label.scaleY()};
    area_ = label.textArea();
  }

 private:
  void begin(Text& label) {
    // Example: the label's own scale is 1 and the last fit left 0.7. If it is still 0.7, the label
    // goes back to 1; if other code has set 0.8 since, 0.8 becomes the new start.
    if (Point now{label.scaleX(), label.scaleY()}; now != fitted_) scale_ = now;
    label.setScale(scale_.x, scale_.y);
    // An area other than the one the last fit left was set from outside, so the label's present
    // size counts as its box. Once there is a box, it is kept until another outside change
    // replaces it.
    if (label.keepsSize() || label.textArea() != area_) box_ = label.size();
    // A label without a box is unwrapped first, so that the size read next is that of the current
    // text and not that of the area left by an earlier fit.
    if (!box_) setOneLine(label);
    size_ = box_.value_or(label.size());
  }

  // The scale to start from, and the scale that the last fit left; a label that differs from the
  // second was changed by other code.
  Point scale_, fitted_;
  Size area_;                // the text area after the last fit
  std::optional<Size> box_;  // none for a label that is as large as its text
  Size size_;
};

// Measures the label's text in its own style except for the font, area, markup flag and line
// height, which are replaced. The label itself isn't changed.
Size measured(const Text& label, std::string_view font, Size area, bool isHtml) {
  TextStyle style = label.style();
  style.font = font;
  style.area = area;
  style.isMarkup = isHtml;
  style.lineHeight = 1;
  return measureText(label.text(), style);
}

// Calls `each` with the pieces between which a line may break. Spaces, hyphens, middle dots and
// soft hyphens are dropped, so "re-do it" gives "re", "do" and "it".
template <class Each>
void eachWord(std::string_view text, Each each) {
  std::vector<char> breaks;
  findBreaks(text, breaks);
  std::size_t begin = 0, at = 0;
  // Hands over the piece from `begin` to `at`, unless it is empty, and moves both past the
  // separator. Two separators in a row therefore give no empty word.
  auto end = [&](std::size_t separator) {
    if (at > begin) each(text.substr(begin, at - begin));
    begin = at += separator;
  };
  while (at < text.size()) {
    if (ascii::isSpace(text[at]) || text[at] == '-')
      end(1);
    else if (text.substr(at).starts_with(kMiddleDot))
      end(kMiddleDot.size());
    else if (text.substr(at).starts_with(kSoftHyphen))
      end(kSoftHyphen.size());
    else if (breaks[++at])  // in text without spaces, such as Japanese
      end(0);
  }
  // The last word has no separator after it, so it is handed over here.
  end(0);
}

}  // namespace

// ---- labels as large as their texts

double VornDGetAutoHeightLabel(Text& label, std::optional<double> width, bool needFix,
                               double fixValue) {
  // The width is read before the area changes, because the label's own width may follow its area.
  double wrap = width.value_or(label.width());
  label.setTextArea({wrap, 0});
  label.setKeepsSize(false);
  // The area has no height limit and the label follows its text, so this is the full height of the
  // wrapped text. For a height of 40, `needFix` with the default `fixValue` makes the node 50
  // high, but 40 is returned.
  double height = label.contentSize().height;
  // This size lasts until the next text is set.
  label.Node::setSize(Size{wrap, height + (needFix ? fixValue : 0)});
  return height;
}

double VornDGetAutoHeightLabelNew(Text& label, std::optional<double> width, bool isHtml,
                                  bool hackSize) {
  FitStart& start = FitStart::of(label);
  Size size = measured(label, kMeasuringFont, {width.value_or(start.size().width), 0}, isHtml);
  // The fixed amounts matter for small texts: a width of 40 becomes 45 and not 44, while 200
  // becomes 220. A size of zero stays zero.
  if (hackSize && size.width > 0) size.width = std::max(size.width * 1.1, size.width + 5);
  if (hackSize && size.height > 0) size.height = std::max(size.height * 1.1, size.height + 10);
  label.setTextArea(size);
  start.end(label);
  return size.height;
}

double VornDGetTextHeight(std::string_view content, double width, TextStyle textInfo) {
  textInfo.area = {width, 0};
  return measureText(content, textInfo).height;
}

double VornDGetAutoWidthLabel(Text& label, bool isHtml) {
  Size size = measured(label, {}, {}, isHtml);
  label.setTextArea(size);
  return size.width;
}

void VornDCustomSizeLabel(Text& label, double width, double height) {
  label.setTextArea({width, height});
  label.setSize(width, height);
}

// ---- one line, scaled

double VornDAutoScaleLabel(Node* label, double fixwidth) {
  // In these cases the scale is left as it is; the test for a width of zero also avoids a division
  // by zero.
  if (!label || fixwidth == 0 || label->width() == 0) return 1;
  double scale = label->width() > fixwidth ? fixwidth / label->width() : 1;
  label->setScale(scale);
  return scale;
}

double VornDAutoScaleLabelTab(const std::vector<Node*>& tabLabel, double maxWidth) {
  double sum = std::accumulate(tabLabel.begin(), tabLabel.end(), 0.0,
                               [](double s, const Node* n) { return s + n->width(); });
  // When the labels fit, their scales aren't touched. Otherwise widths of 100, 150 and 150 with a
  // `maxWidth` of 300 give each label 300 / 400 = 0.75.
  if (sum <= maxWidth) return 1;
  for (Node* label : tabLabel) label->setScale(maxWidth / sum);
  return maxWidth / sum;
}

void VornDSingleLineScale(Text& label, std::optional<double> width, bool isIsotropic) {
  FitStart& start = FitStart::of(label);
  // Has to be read before setOneLine, after which the label's width is that of its whole text.
  const double room = width.value_or(start.size().width);
  setOneLine(label);
  if (label.width() > room) label.setScaleX(room / label.width());
  // Copies the horizontal scale even if the text needed no squeezing.
  if (isIsotropic) label.setScaleY(label.scaleX());
  start.end(label);
}

void VornDSingleLineForSingleWord(Text& label, std::optional<double> width) {
  if (label.text().find(' ') == std::string::npos) VornDSingleLineScale(label, width);
}

// ---- several lines

bool isWrittenWithoutSpaces() {
  return GameLanguageCopy == "zh-CN" || GameLanguageCopy == "zh-TW" || GameLanguageCopy == "th";
}

void VornDMultiLineFitWithoutAutoFit(Text& label, const MultiLineFit& fit) {
  FitStart& start = FitStart::of(label);
  const double width = fit.width.value_or(start.size().width);
  // With a height limit, these languages are wrapped without any scaling; a text higher than the
  // limit gets a fixed box of that height.
  if (fit.maxHeight && isWrittenWithoutSpaces()) {
    if (VornDGetAutoHeightLabel(label, width) > *fit.maxHeight)
      VornDCustomSizeLabel(label, width, *fit.maxHeight);
    return;
  }
  double lineWidth = width;
  TextStyle plain = label.style();
  // Without an area, each word is measured on one line.
  plain.area = {};
  eachWord(label.text(), [&](std::string_view word) {
    double wordWidth = measureText(word, plain).width;
    if (wordWidth > lineWidth) lineWidth = wordWidth + fit.padding;
  });
  label.setKeepsSize(false);
  label.setTextArea({lineWidth, 0});
  label.setScaleX(width / lineWidth);
  double height = label.contentSize().height;
  if (fit.tempHeight && height > *fit.tempHeight) label.setScaleY(*fit.tempHeight / height);
  // Takes the stronger squeeze for both directions, so that neither limit is exceeded: 0.5 and
  // 0.75 give 0.5.
  if (fit.isIsotropic) label.setScale(std::min(label.scaleX(), label.scaleY()));
  start.end(label);
}

void VornDMultiLineFit(Text& label, std::optional<double> width, std::optional<double>,
                       std::optional<double> tempHeight, bool) {
  if (isWrittenWithoutSpaces()) {
    VornDAutoScaleLabel(&label, width.value_or(label.width()));
    return;
  }
  Size box{width.value_or(label.width()), tempHeight.value_or(label.height())};
  if (label.isMarkup()) {
    label.setTextArea(box);
    Log::d(kTag, "我是不该出现的 %s", {label.text()});
    return;
  }
  // The box is handed over only when the autoFitLabel is made. Later calls refit the text into the
  // box it already has; VornDAutoFitLabel replaces that box.
  if (!label.view<autoFitLabel>()) VornDAutoFitLabel(label, box.width, box.height);
  VornDSetAutoFitLabelString(label, label.text());
}

void VornDAutoLabelSize(Text& label, double width, std::optional<double> height, bool isHtml) {
  FitStart& start = FitStart::of(label);
  const double boxHeight = height.value_or(start.size().height);
  label.setTextArea({});
  Size size = measured(label, {}, {width, 0}, isHtml);
  if (size.width < width && size.height < boxHeight) {
    label.setTextArea({width, boxHeight});
    start.end(label);
    return;
  }
  double wrap = size.width;
  const double limit = 2 * width, step = label.fontSize();
  // Widens the lines by one font size at a time until the text is lower than a box enlarged in the
  // same proportion, or the lines are twice as wide as the box. For a box of 200 by 50, stopping
  // at 300 gives an area of 300 by 75 and a scale of 2/3, which is 200 by 50 again.
  while (wrap < limit && size.height >= wrap / width * boxHeight) {
    wrap += step;
    size = measured(label, {}, {wrap, 0}, isHtml);
  }
  label.setTextArea({wrap, wrap / width * boxHeight});
  label.setScale(width / wrap);
  start.end(label);
}

// ---- autoFitLabel

VIEW_CLASS(autoFitLabel);
VIEW_OPERATION(autoFitLabel, setAutoFitString);

// Has to run before the first fit, because fitting changes the label's font size. A missing width
// or height is taken from the label.
void autoFitLabel::ctor(const Args& size) {
  fontSize_ = label().fontSize();
  size_ = {size[0].num(label().width()), size[1].num(label().height())};
}

// Starts from the original font size each time, so a short text after a long one gets large
// letters again. The style is worked out completely before the label is changed.
void autoFitLabel::setAutoFitString(const std::string& text) {
  TextStyle style = label().style();
  style.area = {size_.width, 0};
  style.size = fontSize_;
  // A box that is lower than one line still shows that line.
  const double room = std::max(size_.height, measureText("A", style).height);
  double word = widestWord(text, style);
  // Example: at size 30, a word of 150 in a box of 100 gives size 20. The next line keeps the size
  // from falling below 12, even if the word then doesn't fit.
  if (size_.width > 0 && word > size_.width) style.size *= size_.width / word;
  style.size = std::max(style.size, fontSize_ * kSmallestShare);
  while (style.size > fontSize_ * kSmallestShare && measureText(text, style).height > room)
    --style.size;
  // A single line may allow larger letters than several, unless the text has line breaks of its
  // own.
  TextStyle line = label().style();
  line.area = {};
  // The label's style still has the size of the previous fit, so the original size is put back
  // before measuring.
  line.size = fontSize_;
  const double width = text.find('\n') == text.npos ? measureText(text, line).width : 0;
  if (width > 0 && size_.width > 0)
    style.size = std::max(style.size, std::min(1.0, kNearlyAll * size_.width / width) * fontSize_);
  style.area = {size_.width, room};
  label().setStyle(style);
  label().setText(text);
}

Handle<autoFitLabel> VornDAutoFitLabel(Text& label, std::optional<double> with,
                                       std::optional<double> height) {
  // A width or a height alone is ignored. A new size for an existing view takes effect at the next
  // setAutoFitString.
  const bool hasSize = with && height;
  Handle<autoFitLabel> view(label.view<autoFitLabel>());
  if (view && hasSize) view->setFitSize({*with, *height});
  if (!view) view = createView<autoFitLabel>(&label, hasSize ? Args{*with, *height} : Args());
  Log::d(kTag, "autoFitLabel的类命 %s", {view->className()});
  return view;
}

void VornDSetAutoFitLabelString(Text& label, const std::string& str) {
  if (autoFitLabel* view = label.view<autoFitLabel>()) view->setAutoFitString(str);
}
