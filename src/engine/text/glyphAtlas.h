// The pictures of all glyphs in use, gathered in a few textures.
#pragma once

#include <cstdint>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/gpu/canvas.h"
#include "engine/text/word.h"

// The size and the effects with which a glyph is drawn.
struct GlyphLook {
  float pixels;       // the font size
  float outline = 0;  // in pixels around the letter
  float blur = 0;     // in pixels
  int phase = 0;      // shift to the right in quarters of a pixel
};

struct GlyphPicture {
  int page;
  float left, bottom, right, top;  // in pixels from the glyph's place on the baseline
  float u0, v0, u1, v1;            // texture coordinates of the upper left and lower right corner
  bool isColored = false;          // has its own colours, as emoji do
};

class GlyphAtlas {
 public:
  static constexpr int kPhases = 4;
  static constexpr float kLargest = 200;  // pixels; larger letters are stretched

  static GlyphAtlas& get();

  // Returns the picture of a glyph. It is valid until the textures are full or lost. New textures
  // then replace them, and `generation` changes.
  const GlyphPicture& picture(const Glyph& glyph, const GlyphLook& look);
  // A white spot, used to draw lines.
  const GlyphPicture& white();
  Texture* page(int number) { return pages_[std::size_t(number)].get(); }
  int generation();

  // Draws a short text in bold letters, as large as fits into a square with sides of `side` pixels.
  // Returns the opacity of each pixel, row by row.
  static std::vector<std::uint8_t> squareOf(std::string_view text, int side);

 private:
  struct Bitmap {
    int left = 0, top = 0, width = 0, height = 0;
    std::vector<std::uint8_t> alpha;
    // Red, green and blue of each pixel, for glyphs with colours of their own.
    std::vector<std::uint8_t> colors;
  };
  static Bitmap colored(const Glyph& glyph, float pixels);
  static Bitmap rasterise(const Glyph& glyph, const GlyphLook& look);
  static void blur(Bitmap& bitmap, int radius);
  GlyphPicture place(const Bitmap& bitmap);
  void beginAnew();

  std::unordered_map<std::uint64_t, GlyphPicture> pictures_;
  std::vector<Ref<Texture>> pages_;
  GlyphPicture white_{};
  int generation_ = 0;
  int device_ = 0;                     // GlContext::lostCount() when the pages were created
  int x_ = 0, y_ = 0, rowHeight_ = 0;  // where the next picture goes on the last page
};
