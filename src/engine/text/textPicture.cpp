/*
 * Turns a layout into quads that show glyph pictures from the atlas, with plain bars for
 * underlines and strikes. A layout holds one picture, which is built again when the scale, the
 * effects or the atlas's generation have changed, so a returned picture keeps its contents only
 * until then. Building goes over the lines once for each part, from shadows to strikes, and each
 * run adds its quads for that part.
 */
#include "engine/text/textPicture.h"

#include <algorithm>
#include <cmath>

namespace {

constexpr float kItalicSlant = 0.2f;
// Heights above the baseline, as shares of the font size.
constexpr float kUnderlineMiddle = -0.12f;
constexpr float kStrikeMiddle = 0.28f;
constexpr float kBarHeight = 0.06f;
constexpr TextStroke kPictureFontOutline{{60, 30, 10, 255}, 1.5f};

}  // namespace

const TextPicture& TextPicture::of(const TextLayout& layout, float scale,
                                   const TextEffects& effects) {
  if (!layout.picture) layout.picture = std::make_unique<TextPicture>();
  TextPicture& picture = *layout.picture;
  GlyphAtlas& atlas = GlyphAtlas::get();
  if (picture.generation_ == atlas.generation() && picture.scale_ == scale &&
      picture.effects_ == effects)
    return picture;
  picture.scale_ = scale;
  picture.effects_ = effects;
  // If the atlas's pages fill up meanwhile, the glyphs placed so far are lost, and the picture is
  // built once more.
  for (int tries = 0; tries < 2; ++tries) {
    // Read before build(), so that a change during it shows as a difference. If the second try
    // meets one too, the old number stays and the next call builds again.
    picture.generation_ = atlas.generation();
    picture.build(layout);
    if (picture.generation_ == atlas.generation()) break;
  }
  return picture;
}

void TextPicture::build(const TextLayout& layout) {
  quads_.clear();
  // The parts form the outer loop so that the shadow or outline of one run does not cover the
  // letters of another, even on a neighbouring line.
  for (Part part : {Part::Shadow, Part::Outline, Part::Underline, Part::Letters, Part::Strike})
    for (int i = 0; i < layout.lineCount(); ++i) {
      const TextLine& line = layout.lines()[i];
      for (std::uint32_t r = 0; r < line.runCount; ++r)
        addRun(layout, layout.runs()[line.firstRun + r], std::uint32_t(i), part);
      if (part == Part::Strike) addStrike(layout, i);
    }
}

// Draws the label's own strike, which crosses the whole line. A strike from the markup only crosses
// its own words.
void TextPicture::addStrike(const TextLayout& layout, int line) {
  const TextStroke& stroke = effects_.strike;
  if (stroke.width <= 0) return;
  Quad quad{};
  quad.line = std::uint32_t(line);
  quad.hasColor = true;
  quad.color = stroke.color;
  addBar(0, layout.lines()[line].width, layout.format().size * kStrikeMiddle, stroke.width, quad);
}

void TextPicture::addRun(const TextLayout& layout, const TextRun& run, std::uint32_t line,
                         Part part) {
  static const MarkupStyle plain;
  static const TextStroke none;
  const TextFormat& format = layout.format();
  const MarkupStyle& style = layout.markup() ? layout.markup()->styles[run.style] : plain;
  const float size = style.size > 0 ? style.size : format.size;
  const Font& font = style.font ? *style.font : *format.font;
  // The first outline with a width wins: the markup's, then the label's, then the one for fonts of
  // a fixed size.
  const TextStroke& outline = style.outline.width > 0      ? style.outline
                              : effects_.outline.width > 0 ? effects_.outline
                              : font.fixedSize() > 0       ? kPictureFontOutline
                                                           : none;
  const TextShadow& shadow = style.shadow.color.a > 0 ? style.shadow : effects_.shadow;

  Quad quad{};
  quad.slant = style.isItalic ? kItalicSlant : 0;
  quad.line = line;
  quad.hasColor = true;
  // Holds quad by reference and so uses the colour set in the switch. Spaces and boxes have no
  // word and add no letters, but bars still cross them.
  auto letters = [&](float around, float blur, Point offset) {
    if (run.word)
      addLetters(run, size, {scale_ * size, scale_ * around, scale_ * blur}, offset, quad,
                 part != Part::Letters);
  };
  switch (part) {
    case Part::Shadow:
      quad.color = shadow.color;
      if (shadow.color.a > 0) letters(outline.width, shadow.blur, {shadow.x, shadow.y});
      break;
    case Part::Outline:
      quad.color = outline.color;
      if (outline.width > 0) letters(outline.width, 0, {});
      break;
    case Part::Underline:
      quad.color = style.color;
      quad.hasColor = style.hasColor;
      if (style.isUnderlined)
        addBar(run.x, run.width, size * kUnderlineMiddle, size * kBarHeight, quad);
      break;
    case Part::Letters:
      quad.color = style.color;
      quad.hasColor = style.hasColor;
      letters(0, 0, {});
      break;
    case Part::Strike:
      quad.color = style.strike.color;
      if (style.strike.width > 0)
        addBar(run.x, run.width, size * kStrikeMiddle, style.strike.width, quad);
      break;
  }
}

void TextPicture::addLetters(const TextRun& run, float size, GlyphLook look, Point offset,
                             Quad quad, bool isEffect) {
  GlyphAtlas& atlas = GlyphAtlas::get();
  look.pixels = std::min(look.pixels, GlyphAtlas::kLargest);
  // Taken after the cap, so that a glyph above the largest size is stretched from a smaller
  // picture. Size 20 at scale 2 is 40 pixels, or 0.5 points per pixel; if the cap were 20 pixels,
  // it would be 1.
  const float point = size / look.pixels;  // points per pixel
  float pen = run.x + float(offset.x);
  const Glyph* glyphs = run.word->begin() + run.firstGlyph;
  for (const Glyph* g = glyphs; g != glyphs + run.glyphCount; ++g) {
    float x = (pen + float(g->dx) * size / kEm) / point;
    float y = std::round((float(offset.y) + float(g->dy) * size / kEm) / point);
    // The pen moves before a glyph can be skipped, so that empty ones keep their width.
    pen += float(g->advance) * size / kEm;
    // Splits x into a whole pixel for the quad and a fraction for the picture: with 4 phases,
    // 10.75 would give pixel 10 and phase 3. floor() keeps the fraction from being negative left
    // of zero.
    look.phase = int((x - std::floor(x)) * GlyphAtlas::kPhases);
    x = std::floor(x);
    const GlyphPicture& picture = atlas.picture(*g, look);
    // Glyphs with colours of their own, such as emoji, have neither shadow nor outline.
    if (picture.right <= picture.left || (picture.isColored && isEffect)) continue;
    quad.left = (x + picture.left) * point;
    quad.right = (x + picture.right) * point;
    quad.bottom = (y + picture.bottom) * point;
    quad.top = (y + picture.top) * point;
    quad.u0 = picture.u0;
    quad.v0 = picture.v0;
    quad.u1 = picture.u1;
    quad.v1 = picture.v1;
    quad.page = std::uint8_t(picture.page);
    quads_.push_back(quad);
    // Counts as having a colour, so that the label's text colour is not applied to it.
    if (picture.isColored) quads_.back().hasColor = true, quads_.back().color = {};
  }
}

// Adds a filled rectangle centred on `middle`. The underline at size 20 has middle -2.4 and height
// 1.2, so it spans -3 to -1.8.
void TextPicture::addBar(float left, float width, float middle, float height, Quad quad) {
  const GlyphPicture& white = GlyphAtlas::get().white();
  quad.left = left;
  quad.right = left + width;
  quad.bottom = middle - height / 2;
  quad.top = middle + height / 2;
  quad.slant = 0;
  // Both corners take the same point of the white picture, so the bar shows the quad's colour
  // evenly.
  quad.u0 = quad.u1 = white.u0;
  quad.v0 = quad.v1 = white.v0;
  quad.page = std::uint8_t(white.page);
  quads_.push_back(quad);
}
