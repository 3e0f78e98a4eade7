/*
 * A label here is mostly a reference to a `TextLayout`, which is shared and counted, together with
 * the settings that it was made from. Setters for the text, font, size, area, markup or line
 * height lead to `layOut`, which swaps the layout, updates the node's size, applies the fit and
 * calls the handlers before and after. Alignment isn't part of the layout: it only enters in
 * `linePlace`, from which `draw` and `metaInfo` take the position of each line. Whoever stores a
 * layout has to hold it first and release it once.
 */
#include "engine/text/text.h"

#include <cmath>
#include <vector>

#include "engine/text/textFit.h"
#include "engine/text/textPicture.h"

namespace {

// Read when a text is laid out or measured, so a new value doesn't reach existing labels until
// they are laid out again.
TextDirectionMark commonMark = TextDirectionMark::None;

// The size in which a font draws a text: fonts made of pictures have only one.
float sizeIn(const Font& font, double size) {
  return float(font.fixedSize() > 0 ? font.fixedSize() : size);
}

// `TextLayout::of` returns a layout without a reference for its caller, so a label takes its own
// here before storing it.
TextLayout* hold(TextLayout* layout) {
  layout->retain();
  return layout;
}

// The share of the free room that goes before the text: 0 for Left, 0.5 for Center, 1 for Right.
double share(Align align) { return int(align) / 2.0; }
double share(VerticalAlign align) { return int(align) / 2.0; }

}  // namespace

// Leaves out both alignments, so styles that differ only in them share a layout.
TextFormat formatOf(const TextStyle& style) {
  Font& font = Font::named(style.font);
  return {&font,
          sizeIn(font, style.size),
          float(style.area.width),
          float(style.area.height),
          float(style.lineHeight),
          commonMark,
          style.isMarkup};
}

Size measureText(std::string_view text, const TextStyle& style) {
  const TextLayout* layout = TextLayout::of(text, formatOf(style));
  return {layout->width(), layout->height()};
}

// Derives from `TextEffects` so that `draw` can pass it on as such and `clearEffects` can reset
// that part alone.
struct Text::Effects : TextEffects {
  std::vector<Fn<void(bool)>> layoutHandlers;
  Size fit;
  bool isFitting = false;
};

Text::Text() : Text(std::string_view()) {}

Text::Text(std::string_view text, double fontSize, std::string_view font)
    : font_(&Font::named(font)), fontSize_(float(fontSize)) {
  setAnchor(0.5, 0.5);
  layOut(text);
}

Text::~Text() {
  layout_->release();
  delete effects_;
}

Text::Effects& Text::effects() {
  if (!effects_) effects_ = new Effects;
  return *effects_;
}

// ---- text and style

std::string Text::text() const { return std::string(layout_->text()); }

void Text::setText(std::string_view text) {
  if (text != layout_->text()) layOut(text);
}

void Text::layOut(std::string_view text) {
  announce(false);
  TextDirectionMark mark = mark_ == TextDirectionMark::Undefined ? commonMark : mark_;
  TextLayout* old = layout_;
  // The new layout is held before the old one is released: both can be the same object, whose
  // count mustn't reach zero in between.
  layout_ = hold(TextLayout::of(text, {font_, sizeIn(*font_, fontSize_), areaWidth_, areaHeight_,
                                       lineHeight_, mark, isMarkup_}));
  if (old) old->release();
  if (!keepsSize_) follow();
  fit();
  announce(true);
}

void Text::setFit(Size box) {
  effects().fit = box;
  fit();
}

// For a text 200 wide and a box 100 wide, the scale is 0.5. At font size 40 the letters still
// measure 20, above `kReadable`, so the text stays on one line; at size 20 they would measure 10,
// so plain text is tried on several lines. Fitting replaces the label's text area and scale and
// turns `keepsSize_` off. Layouts made on the way call the handlers too, so these can see nested
// pairs of false and true.
void Text::fit() {
  if (!effects_ || effects_->fit.width <= 0 || effects_->isFitting) return;
  effects_->isFitting = true;  // `fitText` lays the text out again, which calls this function again
  fitText(*this, effects_->fit);
  effects_->isFitting = false;
}

// Each handler is copied before its call, because adding another can move the vector's elements.
// The size is read again each turn, so a handler added meanwhile is called in the same round.
void Text::announce(bool isDone) {
  // A handler may change the text, which calls all handlers again, or add another handler.
  for (std::size_t i = 0; effects_ && i < effects_->layoutHandlers.size(); ++i)
    Fn<void(bool)>(effects_->layoutHandlers[i])(isDone);
}

void Text::layOutAgain() {
  // The old layout holds the text, so it has to outlive `layOut`.
  TextLayout* old = hold(layout_);
  // Handlers called at the start of `layOut` may replace `layout_` while this text is still to be
  // read.
  layOut(old->text());
  old->release();
}

// Decides width and height separately. Calls the node's own `setSize`, since the label's would
// turn `keepsSize_` on.
void Text::follow() {
  Node::setSize({areaWidth_ > 0 ? areaWidth_ : layout_->width(),
                 areaHeight_ > 0 ? areaHeight_ : layout_->height()});
}

void Text::setFontSize(double size) {
  // Written as `!(size > 0)` so that NaN is refused as well as zero and negative sizes.
  if (float(size) == fontSize_ || !(size > 0)) return;
  fontSize_ = float(size);
  layOutAgain();
}

std::string Text::font() const { return font_->name(); }

void Text::setFont(std::string_view file) {
  Font& font = Font::named(file);
  if (&font == font_) return;
  font_ = &font;
  layOutAgain();
}

void Text::setMarkup(bool isMarkup) {
  if (isMarkup == isMarkup_) return;
  isMarkup_ = isMarkup;
  layOutAgain();
}

void Text::setAlign(Align align) {
  if (align == align_) return;
  // The lines only move within the label, so the layout stays, but handlers still have to learn of
  // it.
  announce(false);
  align_ = align;
  announce(true);
}

void Text::setVerticalAlign(VerticalAlign align) {
  if (align == verticalAlign_) return;
  announce(false);
  verticalAlign_ = align;
  announce(true);
}

void Text::setTextArea(Size area) {
  // Compared as floats, as they are stored: a double such as 0.1 would never equal its stored
  // value.
  if (float(area.width) == areaWidth_ && float(area.height) == areaHeight_) return;
  areaWidth_ = float(area.width);
  areaHeight_ = float(area.height);
  layOutAgain();
}

void Text::setLineHeight(double factor) {
  if (float(factor) == lineHeight_) return;
  lineHeight_ = float(factor);
  layOutAgain();
}

void Text::setDirectionMark(TextDirectionMark mark) {
  if (mark == mark_) return;
  mark_ = mark;
  layOutAgain();
}

void Text::setCommonDirectionMark(TextDirectionMark mark) { commonMark = mark; }

TextStyle Text::style() const {
  return {font(), fontSize_, align_, verticalAlign_, textArea(), isMarkup_, lineHeight_};
}

// Assigns all fields first so that one layout is enough, and makes it even if nothing changed. A
// size that isn't positive keeps the old one; the direction mark isn't touched.
void Text::setStyle(const TextStyle& style) {
  font_ = &Font::named(style.font);
  if (style.size > 0) fontSize_ = float(style.size);
  align_ = style.align;
  verticalAlign_ = style.verticalAlign;
  areaWidth_ = float(style.area.width);
  areaHeight_ = float(style.area.height);
  isMarkup_ = style.isMarkup;
  lineHeight_ = float(style.lineHeight);
  layOutAgain();
}

void Text::setSize(Size size) {
  // Set before the comparison, so that giving a label the size it already has also fixes it.
  keepsSize_ = true;
  if (size == this->size()) return;
  announce(false);
  Node::setSize(size);
  announce(true);
}

void Text::setKeepsSize(bool keepsSize) {
  keepsSize_ = keepsSize;
  if (!keepsSize) follow();
}

// ---- effects

void Text::setOutline(Color color, double width) { effects().outline = {color, float(width)}; }

void Text::setShadow(Color color, Point offset, double blur) {
  effects().shadow = {color, float(offset.x), float(offset.y), float(blur)};
}

void Text::setStrike(Color color, double width) { effects().strike = {color, float(width)}; }

void Text::clearEffects() {
  if (!effects_) return;
  // Assigns only the base part, so the handlers and the fit survive.
  static_cast<TextEffects&>(*effects_) = {};
}

void Text::onLayout(Fn<void(bool)> handler) {
  effects().layoutHandlers.push_back(std::move(handler));
}

// ---- measures

Size Text::contentSize() const { return {layout_->width(), layout_->height()}; }
int Text::lineCount() const { return layout_->lineCount(); }

Point Text::linePlace(int line) const {
  const TextLine& l = layout_->lines()[line];
  return {(width() - l.width) * share(align_),
          height() - (height() - layout_->height()) * share(verticalAlign_) - l.top};
}

Table Text::metaInfo() const {
  Table all;
  const Markup* markup = layout_->markup();
  if (!markup) return all;
  auto add = [&](const char* type, const std::string& name, const std::string& custom, Rect rect,
                 const MarkupBox* box) {
    Table record{{"metatype", type}, {"name", name}, {"custom", custom}};
    if (box) {
      record.set("param", box->param);
      record.set("scale", box->scale);
      record.set("offsetcx", box->offsetX);
      record.set("offsetcy", box->offsetCenterY);
    }
    record.set("rect",
               Table{{"x", rect.x}, {"y", rect.y}, {"width", rect.width}, {"height", rect.height}});
    if (!all.has(type)) all.set(type, Table());
    Table ofType = all[type].table();
    if (!ofType.has(Key(name))) ofType.set(Key(name), Table());
    ofType[Key(name)].table().push(record);
  };
  for (int i = 0; i < layout_->lineCount(); ++i) {
    const TextLine& line = layout_->lines()[i];
    Point place = linePlace(i);
    // `top` and `baseline` are measured downwards in the layout, whereas y grows upwards in the
    // label.
    double baseline = place.y - (line.baseline - line.top);
    int link = -1;
    Rect linked;
    auto endLink = [&] {
      if (link < 0) return;
      const MarkupLink& l = markup->links[std::size_t(link)];
      add("link", l.name, l.custom, linked, nullptr);
    };
    for (std::uint32_t r = line.firstRun; r < line.firstRun + line.runCount; ++r) {
      const TextRun& run = layout_->runs()[r];
      Rect rect{place.x + run.x, place.y - line.height, run.width, line.height};
      int runLink = markup->styles[run.style].link;
      // Neighbouring runs with the same link grow one rect; a change, also to no link (-1), ends
      // it. Links are tracked per line, so one that wraps gives a record for each line.
      if (runLink != link) {
        endLink();
        link = runLink;
        linked = rect;
      } else if (link >= 0) {
        linked = linked.united(rect);
      }
      if (run.box == TextLayout::kNoBox) continue;
      const MarkupBox& box = markup->boxes[std::size_t(run.box)];
      // With the baseline at 50, a height of 30 and `offsetY` 5, the box reaches from 45 to 75.
      add("replace", box.name, box.custom, {rect.x, baseline - box.offsetY, box.width, box.height},
          &box);
    }
    endLink();
  }
  return all;
}

// ---- copies

Ref<Node> Text::blank() const { return make<Text>(); }

void Text::copyFrom(const Node& other) {
  Node::copyFrom(other);
  const Text& from = static_cast<const Text&>(other);
  font_ = from.font_;
  fontSize_ = from.fontSize_;
  lineHeight_ = from.lineHeight_;
  areaWidth_ = from.areaWidth_;
  areaHeight_ = from.areaHeight_;
  textColor_ = from.textColor_;
  align_ = from.align_;
  verticalAlign_ = from.verticalAlign_;
  mark_ = from.mark_;
  isMarkup_ = from.isMarkup_;
  keepsSize_ = from.keepsSize_;
  // The other label still holds its layout, so a shared one survives this release. Nothing is laid
  // out again, and no handler is called.
  layout_->release();
  layout_ = hold(from.layout_);
  if (!from.effects_) return;
  effects() = *from.effects_;
  // The fit is copied, but handlers stay with the label they were added to.
  effects().layoutHandlers.clear();
}

// ---- drawing

namespace {

// Glyphs are drawn in a few sizes and stretched in between, so that a label that grows or shrinks
// doesn't need new ones each frame.
float pixelsPerPoint(const Transform& transform) {
  static constexpr double kSteps[] = {0.5, 0.75, 1, 1.5, 2, 3, 4};
  // The root of the determinant averages the scales of both axes. A step serves up to 5% above
  // itself: 1.04 gives 1, 1.1 gives 1.5, and beyond 4.2 the glyphs of 4 are stretched.
  double scale = std::sqrt(std::abs(transform.a * transform.d - transform.b * transform.c));
  for (double step : kSteps)
    if (scale <= step * 1.05) return float(step);
  return 4;
}

// Returns the nearest point on a whole pixel.
Point snapped(Point p, const Transform& t) {
  // Valid only without rotation or skew, and with `a` and `d` not zero. With a = 2 and tx = 0.5, x
  // = 10.1 lands on pixel 20.7, is rounded to 21 and becomes 10.25.
  return {(std::round(t.a * p.x + t.tx) - t.tx) / t.a, (std::round(t.d * p.y + t.ty) - t.ty) / t.d};
}

}  // namespace

void Text::draw(Canvas& canvas) {
  static const TextEffects none;
  static std::vector<Vertex> vertices;
  if (layout_->lineCount() == 0 || (layout_->runCount() == 0)) return;
  const Transform& transform = canvas.transform();
  const float scale = pixelsPerPoint(transform);
  const TextPicture& picture = TextPicture::of(*layout_, scale, effects_ ? *effects_ : none);
  // Lines begin on whole pixels when the label is upright and drawn at its own size.
  const bool isUpright = transform.b == 0 && transform.c == 0 && transform.a == scale;

  const Color tint = font_->color();
  auto times = [](std::uint8_t a, std::uint8_t b) { return std::uint8_t(a * b / 255); };
  // The font's colour tints the letters, but its alpha is ignored.
  const Color own{times(textColor_.r, tint.r), times(textColor_.g, tint.g),
                  times(textColor_.b, tint.b), textColor_.a};

  vertices.clear();
  int page = -1, line = -1;
  Point place;
  auto flush = [&] {
    if (!vertices.empty())
      canvas.quads(GlyphAtlas::get().page(page), vertices.data(), int(vertices.size()));
    vertices.clear();
  };
  for (const TextPicture::Quad& q : picture.quads()) {
    // `flush` draws with the current `page`, so it has to run before `page` changes.
    if (q.page != page) flush();
    page = q.page;
    if (int(q.line) != line) {
      line = int(q.line);
      const TextLine& l = layout_->lines()[line];
      place = linePlace(line);
      // Quads are placed relative to the baseline, so the place moves there from the line's upper
      // edge, before it is snapped.
      place.y -= l.baseline - l.top;
      if (isUpright) place = snapped(place, transform);
    }
    const Color color = q.hasColor ? q.color : own;
    auto vertex = [&](float x, float y, float u, float v) {
      // The slant shifts points by their height, so the baseline stays put: at 0.2, a top at 10
      // moves 2 to the right and a bottom at -5 moves 1 to the left.
      vertices.push_back({float(place.x) + x + y * q.slant, float(place.y) + y, u, v, color});
    };
    vertex(q.left, q.bottom, q.u0, q.v1);
    vertex(q.right, q.bottom, q.u1, q.v1);
    vertex(q.right, q.top, q.u1, q.v0);
    vertex(q.left, q.top, q.u0, q.v0);
  }
  // The quads of the last page are still waiting.
  flush();
}
