/*
 * Renders glyphs with FreeType and packs them into up to six textures, so that a glyph drawn again
 * with the same look needs no new rendering. A request looks in a map under a key of glyph and
 * look; on a miss the glyph is rasterised, outlined or blurred if asked, and placed in the current
 * row of the last page. When the pages run out or the graphics context was lost, all pages and
 * pictures are dropped and the generation number rises. A lost context is noticed only in
 * `generation`, so callers have to ask it before they rely on stored pictures.
 */
#include "engine/text/glyphAtlas.h"

#include <ft2build.h>

#include <algorithm>
#include <cmath>

#include "engine/base/utf8.h"
#include "engine/gpu/glContext.h"
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_STROKER_H

namespace {

constexpr int kPageSize = 1024;
constexpr int kFirstHeight = 192;  // of the first page, since the first screens have few texts
constexpr int kMostPages = 6;
constexpr int kGap = 1;  // between pictures, so that none bleeds into the next
constexpr int kWhiteSize = 4;

FT_Library library() {
  static FT_Library library = [] {
    FT_Library made = nullptr;
    FT_Init_FreeType(&made);
    return made;
  }();
  return library;
}

// Opens a file's face at its first use and keeps it. FreeType reads from `file.bytes` without
// copying them, so they have to outlive the face. The result is null when the bytes are empty or
// can't be opened; the next call then tries again.
FT_Face faceOf(int number) {
  static auto* faces = new std::vector<FT_Face>;
  if (std::size_t(number) >= faces->size()) faces->resize(std::size_t(number) + 1);
  FT_Face& face = (*faces)[std::size_t(number)];
  const FontFile& file = FontFile::byNumber(number);
  if (!face && !file.bytes.empty())
    FT_New_Memory_Face(library(), reinterpret_cast<const FT_Byte*>(file.bytes.data()),
                       FT_Long(file.bytes.size()), file.place, &face);
  return face;
}

// Packs glyph and look into one number: the file from bit 0, the glyph from 8, the size from 24,
// the phase from 38, the outline from 40 and the blur from 52. A value that outgrew its bits would
// mix with the next one. Lengths count in eighths of a pixel, so sizes 20 and 20.05 both give 160
// and share a picture.
std::uint64_t keyOf(const Glyph& glyph, const GlyphLook& look) {
  auto eighths = [](float pixels) { return std::uint64_t(std::lround(pixels * 8)); };
  return std::uint64_t(glyph.file) | std::uint64_t(glyph.id) << 8 | eighths(look.pixels) << 24 |
         std::uint64_t(look.phase) << 38 | eighths(look.outline) << 40 | eighths(look.blur) << 52;
}

}  // namespace

GlyphAtlas& GlyphAtlas::get() {
  static auto* atlas = new GlyphAtlas;
  return *atlas;
}

int GlyphAtlas::generation() {
  if (std::exchange(device_, GlContext::lostCount()) != GlContext::lostCount()) beginAnew();
  return generation_;
}

// `white_` and the place for the next picture keep their old values. With no pages left, `white`
// and `place` set them anew before use.
void GlyphAtlas::beginAnew() {
  pages_.clear();
  pictures_.clear();
  ++generation_;
}

const GlyphPicture& GlyphAtlas::picture(const Glyph& glyph, const GlyphLook& look) {
  std::uint64_t key = keyOf(glyph, look);
  auto found = pictures_.find(key);
  if (found != pictures_.end()) return found->second;
  GlyphPicture picture = place(rasterise(glyph, look));
  // Stored only now, since `place` may empty the map to make room, and a reference taken earlier
  // would then dangle.
  return pictures_[key] = picture;
}

const GlyphPicture& GlyphAtlas::white() {
  if (pages_.empty()) place({});
  return white_;
}

GlyphAtlas::Bitmap GlyphAtlas::rasterise(const Glyph& glyph, const GlyphLook& look) {
  Bitmap result;
  FT_Face face = faceOf(glyph.file);
  if (!face) return result;
  if (FT_HAS_COLOR(face) && FT_HAS_FIXED_SIZES(face))
    return look.outline > 0 || look.blur > 0 ? result : colored(glyph, look.pixels);
  const double size = look.pixels * FontFile::byNumber(glyph.file).enlargement;
  // At 72 dots per inch a point is a pixel. FreeType counts in 64ths, so 20 pixels become 1280.
  FT_Set_Char_Size(face, 0, FT_F26Dot6(std::lround(size * 64)), 72, 72);
  // Light hinting sharpens the letters vertically and keeps their widths.
  if (FT_Load_Glyph(face, glyph.id, FT_LOAD_TARGET_LIGHT | FT_LOAD_NO_BITMAP)) return result;
  FT_Glyph shape = nullptr;
  if (FT_Get_Glyph(face->glyph, &shape)) return result;
  if (look.outline > 0) {
    FT_Stroker stroker = nullptr;
    FT_Stroker_New(library(), &stroker);
    FT_Stroker_Set(stroker, FT_Fixed(std::lround(look.outline * 64)), FT_STROKER_LINECAP_ROUND,
                   FT_STROKER_LINEJOIN_ROUND, 0);
    // Replaces the shape with its outer border, which when filled covers the letter as well.
    FT_Glyph_StrokeBorder(&shape, stroker, false, true);
    FT_Stroker_Done(stroker);
  }
  FT_Vector shift{look.phase * 64 / kPhases, 0};
  // On success `shape` becomes the bitmap glyph and the outline is freed; on failure it stays the
  // outline. Either way the one FT_Done_Glyph below releases it.
  if (!FT_Glyph_To_Bitmap(&shape, FT_RENDER_MODE_NORMAL, &shift, true)) {
    const auto* bitmap = reinterpret_cast<FT_BitmapGlyph>(shape);
    result.left = bitmap->left;
    result.top = bitmap->top;
    result.width = int(bitmap->bitmap.width);
    result.height = int(bitmap->bitmap.rows);
    result.alpha.resize(std::size_t(result.width) * std::size_t(result.height));
    for (int y = 0; y < result.height; ++y)
      std::copy_n(bitmap->bitmap.buffer + y * bitmap->bitmap.pitch, result.width,
                  result.alpha.begin() + y * result.width);
  }
  FT_Done_Glyph(shape);
  if (int radius = int(std::ceil(look.blur)); radius > 0) blur(result, radius);
  return result;
}

// Emoji fonts have pictures of a single size. When a picture is scaled, each new pixel is the mean
// of the old pixels that it covers.
GlyphAtlas::Bitmap GlyphAtlas::colored(const Glyph& glyph, float pixels) {
  Bitmap result;
  FT_Face face = faceOf(glyph.file);
  if (FT_Select_Size(face, 0) || FT_Load_Glyph(face, glyph.id, FT_LOAD_COLOR)) return result;
  const FT_Bitmap& from = face->glyph->bitmap;
  if (from.pixel_mode != FT_PIXEL_MODE_BGRA) return result;
  const float scale = pixels / float(face->size->metrics.y_ppem);
  const int width = int(from.width), height = int(from.rows);
  result.left = int(std::lround(float(face->glyph->bitmap_left) * scale));
  result.top = int(std::lround(float(face->glyph->bitmap_top) * scale));
  result.width = int(std::ceil(float(width) * scale));
  result.height = int(std::ceil(float(height) * scale));
  // The range of old pixels under one new pixel, end excluded. At scale 0.5, pixel 3 covers 6 and
  // 7. When enlarging, the range could be empty, so it is kept to at least one: at scale 2, pixel
  // 2 covers just pixel 1.
  auto covered = [&](int at, int end) {
    const int first = std::min(int(float(at) / scale), end - 1);
    return std::pair(first, std::clamp(int(float(at + 1) / scale), first + 1, end));
  };
  for (int y = 0; y < result.height; ++y)
    for (int x = 0; x < result.width; ++x) {
      const auto [left, right] = covered(x, width);
      const auto [top, bottom] = covered(y, height);
      int blue = 0, green = 0, red = 0, alpha = 0;  // the colours times their opacity
      for (int v = top; v < bottom; ++v)
        for (int u = left; u < right; ++u) {
          const unsigned char* pixel = from.buffer + v * from.pitch + u * 4;
          blue += pixel[0], green += pixel[1], red += pixel[2], alpha += pixel[3];
        }
      // FreeType's BGRA colours are already multiplied by the opacity, so the sums are divided by
      // it: red 64 at opacity 128 becomes 127. The order changes to red, green, blue here.
      for (int sum : {red, green, blue})
        result.colors.push_back(std::uint8_t(alpha > 0 ? std::min(sum * 255 / alpha, 255) : 0));
      result.alpha.push_back(std::uint8_t(alpha / ((right - left) * (bottom - top))));
    }
  return result;
}

std::vector<std::uint8_t> GlyphAtlas::squareOf(std::string_view text, int side) {
  std::vector<std::uint8_t> square(std::size_t(side * side));
  std::size_t start = 0;
  const char32_t first = text.empty() ? 0 : utf8::next(text, start);
  const bool isRightToLeft = first >= 0x590 && first < 0x900;  // Hebrew, Arabic and related scripts
  Word* word = Word::shape(Font::standard().bolder(), text, isRightToLeft);
  if (word->width() <= 0) return square;
  // The size at which the word is exactly as wide as the square. For a side of 64 and a word 2 em
  // wide that is 32; a word of 0.5 em would get 128 but is held to 83.
  float wide = float(side) * kEm / float(word->width());
  float pixels = std::min(wide, float(side) * 1.3f);  // digits are lower than the font size
  float x = (float(side) - pixels * float(word->width()) / kEm) / 2;
  int baseline = int(float(side) / 2 + pixels * 0.36f);
  for (const Glyph& glyph : *word) {
    Bitmap letter = rasterise(glyph, {.pixels = pixels});
    int left = int(std::lround(x)) + letter.left, top = baseline - letter.top;
    for (int v = 0; v < letter.height; ++v)
      for (int u = 0; u < letter.width; ++u)
        if (int px = left + u, py = top + v; px >= 0 && py >= 0 && px < side && py < side)
          square[std::size_t(py * side + px)] = letter.alpha[std::size_t(v * letter.width + u)];
    x += pixels * float(glyph.advance) / kEm;
  }
  return square;
}

// A box blur along the rows, then the columns, applied twice.
void GlyphAtlas::blur(Bitmap& bitmap, int radius) {
  if (bitmap.alpha.empty()) return;
  // Each of the two passes spreads the letter by `radius`, and the margin holds both: a radius of
  // 3 makes the bitmap 12 pixels wider and higher.
  int margin = radius * 2;
  Bitmap wide;
  wide.left = bitmap.left - margin;
  wide.top = bitmap.top + margin;
  wide.width = bitmap.width + margin * 2;
  wide.height = bitmap.height + margin * 2;
  wide.alpha.resize(std::size_t(wide.width) * std::size_t(wide.height));
  for (int y = 0; y < bitmap.height; ++y)
    std::copy_n(bitmap.alpha.begin() + y * bitmap.width, bitmap.width,
                wide.alpha.begin() + (y + margin) * wide.width + margin);
  std::vector<std::uint8_t> line;
  // Reads from a copy of the line, since each mean needs its neighbours' values from before the
  // smoothing.
  auto smooth = [&](int start, int step, int count) {
    line.resize(std::size_t(count));
    for (int i = 0; i < count; ++i)
      line[std::size_t(i)] = wide.alpha[std::size_t(start + i * step)];
    for (int i = 0; i < count; ++i) {
      int sum = 0;
      for (int j = std::max(0, i - radius); j <= std::min(count - 1, i + radius); ++j)
        sum += line[std::size_t(j)];
      // The divisor is the full window even near the ends, so whatever lies beyond them counts as
      // transparent.
      wide.alpha[std::size_t(start + i * step)] = std::uint8_t(sum / (2 * radius + 1));
    }
  };
  for (int pass = 0; pass < 2; ++pass) {
    for (int y = 0; y < wide.height; ++y) smooth(y * wide.width, 1, wide.width);
    for (int x = 0; x < wide.width; ++x) smooth(x, wide.width, wide.height);
  }
  bitmap = std::move(wide);
}

GlyphPicture GlyphAtlas::place(const Bitmap& bitmap) {
  // The widest ligatures at the largest size don't fit on a page and stay invisible.
  if (std::max(bitmap.width, bitmap.height) + kWhiteSize + 2 * kGap > kPageSize) return {};
  // Pictures fill a row from left to right; the next row starts below the tallest of them.
  if (!pages_.empty() && x_ + bitmap.width + kGap > kPageSize) {
    x_ = 0;
    y_ += rowHeight_;
    rowHeight_ = 0;
  }
  if (pages_.empty() || y_ + bitmap.height + kGap > pages_.back()->height()) {
    // What has been drawn from the old pages stays valid until the end of this frame.
    if (pages_.size() == kMostPages) beginAnew();
    const bool isSmall = pages_.empty() && bitmap.height < kFirstHeight / 2;
    const int pageHeight = isSmall ? kFirstHeight : kPageSize;
    pages_.push_back(Texture::fromPixels(kPageSize, pageHeight, nullptr));
    const std::vector<std::uint8_t> white(kWhiteSize * kWhiteSize * 4, 255);
    pages_.back()->update(0, 0, kWhiteSize, kWhiteSize, white.data());
    // The middle of the spot, so that filtering reads only white texels.
    const float u = kWhiteSize / 2.f / kPageSize, v = kWhiteSize / 2.f / float(pageHeight);
    white_ = {int(pages_.size()) - 1, 0, 0, 0, 0, u, v, u, v};
    x_ = kWhiteSize + kGap;
    y_ = 0;
    rowHeight_ = kWhiteSize + kGap;
  }
  GlyphPicture picture{int(pages_.size()) - 1,
                       float(bitmap.left),
                       float(bitmap.top - bitmap.height),
                       float(bitmap.left + bitmap.width),
                       float(bitmap.top),
                       0,
                       0,
                       0,
                       0};
  if (bitmap.alpha.empty()) return picture;
  // Letters stay white and carry their shape in the opacity alone; only glyphs with their own
  // colours overwrite the white.
  std::vector<std::uint8_t> pixels(bitmap.alpha.size() * 4, 255);
  for (std::size_t i = 0; i < bitmap.alpha.size(); ++i) {
    if (!bitmap.colors.empty()) std::copy_n(&bitmap.colors[i * 3], 3, &pixels[i * 4]);
    pixels[i * 4 + 3] = bitmap.alpha[i];
  }
  picture.isColored = !bitmap.colors.empty();
  pages_.back()->update(x_, y_, bitmap.width, bitmap.height, pixels.data());
  // The first page may be 192 high instead of 1024, so the same row has other coordinates there: y
  // = 48 gives 0.25 instead of 0.047.
  const float pageHeight = float(pages_.back()->height());
  picture.u0 = float(x_) / kPageSize;
  picture.v0 = float(y_) / pageHeight;
  picture.u1 = float(x_ + bitmap.width) / kPageSize;
  picture.v1 = float(y_ + bitmap.height) / pageHeight;
  x_ += bitmap.width + kGap;
  rowHeight_ = std::max(rowHeight_, bitmap.height + kGap);
  return picture;
}
