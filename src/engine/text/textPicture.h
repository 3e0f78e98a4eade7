// A layout turned into rectangles of glyph pictures. Made at the first drawing and kept with the
// layout, so that labels of the same text share it.
#pragma once

#include <vector>

#include "engine/text/glyphAtlas.h"
#include "engine/text/textLayout.h"

// What a label adds to the styles of its text.
struct TextEffects {
  TextStroke outline, strike;
  TextShadow shadow;
  friend bool operator==(const TextEffects&, const TextEffects&) = default;
};

class TextPicture {
 public:
  // In points from the left end of the line's baseline, y upwards.
  struct Quad {
    float left, bottom, right, top;
    float slant;  // how far the quad leans to the right for each point of height
    float u0, v0, u1, v1;
    std::uint32_t line;
    std::uint8_t page;
    bool hasColor;  // otherwise the quad takes the label's text colour
    Color color;
  };

  // `scale` is in pixels per point.
  static const TextPicture& of(const TextLayout& layout, float scale, const TextEffects& effects);
  const std::vector<Quad>& quads() const { return quads_; }

 private:
  // In the order of drawing.
  enum class Part { Shadow, Outline, Underline, Letters, Strike };

  void build(const TextLayout& layout);
  void addRun(const TextLayout& layout, const TextRun& run, std::uint32_t line, Part part);
  void addLetters(const TextRun& run, float size, GlyphLook look, Point offset, Quad quad,
                  bool isEffect);
  void addStrike(const TextLayout& layout, int line);
  void addBar(float left, float width, float middle, float height, Quad quad);

  std::vector<Quad> quads_;
  float scale_ = 0;
  TextEffects effects_;
  int generation_ = -1;
};
