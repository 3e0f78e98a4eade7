/*
 * Draws a frame, which is a rectangle of a texture, into a rectangle of a node. `drawFrame`
 * settles which part stretches or repeats, has `split` cut columns and rows independently, and
 * makes a quad of each pair of spans. `Sprite` and `Image` hold the settings and end in
 * `drawFrame`. Its scratch vectors are shared by all calls, so two threads must not draw at once.
 */
#include "engine/pictures/sprite.h"

#include <algorithm>
#include <cmath>

#include "engine/pictures/spriteFrames.h"

namespace {

// A section of an axis: its start and end in the node, and in the frame's area (0 to 1).
struct Span {
  float from, to, sourceFrom, sourceTo;
  bool isMiddle;  // belongs to the part that stretches
};
// Ends the tiling of an axis when tiles are tiny and the node is large; what lies beyond the limit
// stays undrawn.
constexpr std::size_t kMostSpans = 256;

struct Axis {
  double start, length;              // in the node
  double source;                     // length of the frame's area in pixels
  double capStart = 0, capSize = 0;  // the part that stretches
  double tile = 0;                   // length of a tile of that part in the node; 0: it stretches
  bool isFlipped = false;
};

// Cuts an axis into a fixed start, a middle and a fixed end. With a source of 30 whose middle is
// 10 to 20, a length of 100 gives 0-10, 10-90 and 90-100. A length of 10 halves both ends to 5,
// and the empty middle is left out.
void split(const Axis& axis, std::vector<Span>& spans) {
  spans.clear();
  auto add = [&](double from, double to, double sourceFrom, double sourceTo,
                 bool isMiddle = false) {
    if (to - from <= 0) return;
    spans.push_back({float(axis.start + from), float(axis.start + to),
                     float(sourceFrom / axis.source), float(sourceTo / axis.source), isMiddle});
  };
  double low = axis.capStart, high = axis.source - axis.capStart - axis.capSize;
  const double ends = low + high;
  // If there isn't room for both ends, they shrink.
  const double shrink = ends > axis.length ? axis.length / ends : 1;
  const double middle = low * shrink, middleEnd = axis.length - high * shrink;
  add(0, middle, 0, low);
  const double capEnd = axis.capStart + axis.capSize;
  if (axis.tile <= 0) {
    add(middle, middleEnd, low, capEnd, true);
  } else {
    // For a room of 80 and a tile of 30, 80 / 30 rounds to 3, so with ends there are three tiles
    // of 26.7. Without ends the tiles stay at 30, and the last one is cut to 20.
    const double room = middleEnd - middle;
    // Only whole tiles fit between two ends, since a cut one would show a seam.
    const double tile = ends > 0 ? room / std::max(1.0, std::round(room / axis.tile)) : axis.tile;
    // The tolerance keeps rounding errors from adding a sliver of a tile at the end.
    for (int i = 0; i * tile < room - 1e-6 && spans.size() < kMostSpans; ++i) {
      const double part = std::min(1.0, (room - i * tile) / tile);
      add(middle + i * tile, middle + (i + part) * tile, low, low + part * axis.capSize, true);
    }
  }
  add(middleEnd, axis.length, capEnd, axis.source);
  if (!axis.isFlipped) return;
  // Mirrors each span about the middle of the axis. In the node `from` stays below `to`, while the
  // source now runs backwards: of a length of 100 from 0, the span 0-10 moves to 90-100.
  for (Span& s : spans) {
    const float mirror = float(2 * axis.start + axis.length);
    s = {mirror - s.to, mirror - s.from, s.sourceTo, s.sourceFrom, s.isMiddle};
  }
}

// Converts a node's insets from points to pixels of the frame's area.
Rect inPixels(const Rect& insets, Size natural, Size source) {
  // A frame 50 points wide with 100 pixels has 2 pixels per point, so an inset of 10 points
  // becomes 20 pixels.
  const double x = source.width / natural.width, y = source.height / natural.height;
  return {insets.x * x, insets.y * y, insets.width * x, insets.height * y};
}

}  // namespace

void drawFrame(Canvas& canvas, const SpriteFrame& frame, const Rect& area, const FrameFit& fit) {
  if (!frame.texture || area.width <= 0 || area.height <= 0 || !canvas.sees(area)) return;
  // The size of the upright picture: a turned frame lies in the texture with width and height
  // swapped.
  const Size source = frame.isRotated ? Size{frame.area.height, frame.area.width}
                                      : Size{frame.area.width, frame.area.height};
  if (source.width <= 0 || source.height <= 0) return;
  Rect insets = frame.capInsets;
  if (insets.width <= 0 && fit.capInsets.width > 0)
    insets = inPixels(fit.capInsets, frame.size, source);
  const bool hasInsets = insets.width > 0 && insets.height > 0;
  // Without insets the whole frame is the middle, so `split` finds no ends.
  if (!hasInsets) insets = {0, 0, source.width, source.height};
  const bool isTiled = frame.isTiled || (fit.isTiled && !hasInsets);

  Rect shown = area;
  if (frame.offset != Point() && !hasInsets && !isTiled) {
    // Only a part of the natural size is in the texture.
    const double x = area.width / frame.size.width, y = area.height / frame.size.height;
    // Flipping also swaps the borders that were cut off. With a width of 100, an offset of 20 and
    // 50 pixels left, the right border is 30 and becomes the left one.
    const double left =
        fit.isFlippedX ? frame.size.width - frame.offset.x - source.width : frame.offset.x;
    const double bottom =
        fit.isFlippedY ? frame.size.height - frame.offset.y - source.height : frame.offset.y;
    shown = {area.x + left * x, area.y + bottom * y, source.width * x, source.height * y};
  }

  static std::vector<Span> columns, rows;
  static std::vector<Vertex> vertices, opaque;
  // A frame that is tiled itself repeats its middle; tiling asked for by the node repeats the
  // whole frame at its natural size.
  const double tileWidth = frame.isTiled ? insets.width : frame.size.width;
  const double tileHeight = frame.isTiled ? insets.height : frame.size.height;
  split({shown.x, shown.width, source.width, insets.x, insets.width, isTiled ? tileWidth : 0,
         fit.isFlippedX},
        columns);
  split({shown.y, shown.height, source.height, insets.y, insets.height, isTiled ? tileHeight : 0,
         fit.isFlippedY},
        rows);

  const double textureWidth = frame.texture->width(), textureHeight = frame.texture->height();
  // `s` runs to the right and `t` upwards in the upright picture, while texture rows run
  // downwards. In a frame turned clockwise, up in the picture is right in the texture, and right
  // is down.
  auto vertex = [&](float x, float y, float s, float t) -> Vertex {
    const Rect& a = frame.area;
    const double u = frame.isRotated ? a.x + t * a.width : a.x + s * a.width;
    const double v = frame.isRotated ? a.y + s * a.height : a.y + (1 - t) * a.height;
    return {x, y, float(u / textureWidth), float(v / textureHeight), fit.color};
  };
  vertices.clear();
  opaque.clear();
  for (const Span& r : rows)
    for (const Span& c : columns) {
      std::vector<Vertex>& out = frame.isOpaque && r.isMiddle && c.isMiddle ? opaque : vertices;
      out.push_back(vertex(c.from, r.from, c.sourceFrom, r.sourceFrom));
      out.push_back(vertex(c.to, r.from, c.sourceTo, r.sourceFrom));
      out.push_back(vertex(c.to, r.to, c.sourceTo, r.sourceTo));
      out.push_back(vertex(c.from, r.to, c.sourceFrom, r.sourceTo));
    }
  if (!opaque.empty()) canvas.opaqueQuads(frame.texture.get(), opaque.data(), int(opaque.size()));
  if (!vertices.empty()) canvas.quads(frame.texture.get(), vertices.data(), int(vertices.size()));
}

Ref<SpriteFrame> spriteFrame(std::string_view name) { return SpriteFrames::get().find(name); }
// Asks by fetching, so a name that is new may be read from a file or drawn, and then stays in the
// tables.
bool hasSpriteFrame(std::string_view name) { return SpriteFrames::get().find(name) != nullptr; }

// ---- Sprite

bool Sprite::setFrame(std::string_view name, bool keepsSize) {
  Ref<SpriteFrame> found = spriteFrame(name);
  if (found) setFrame(found, keepsSize);
  return bool(found);
}

void Sprite::setFrame(const Ref<SpriteFrame>& frame, bool keepsSize) {
  frame_ = frame;
  if (frame_ && !keepsSize) setSize(frame_->size);
}

void Sprite::setFlipped(bool x, bool y) {
  isFlippedX_ = x;
  isFlippedY_ = y;
}

void Sprite::draw(Canvas& canvas) {
  if (!frame_) return;
  canvas.setBlend(blend_);
  canvas.setGray(isGray_);
  canvas.setProgram(program_.get());
  drawFrame(canvas, *frame_, {0, 0, width(), height()},
            {.isFlippedX = isFlippedX_, .isFlippedY = isFlippedY_});
}

// `other` has to be a `Sprite`. The frame is assigned directly because `setFrame` would change the
// node's size.
void Sprite::copyFrom(const Node& other) {
  Node::copyFrom(other);
  const Sprite& o = static_cast<const Sprite&>(other);
  frame_ = o.frame_;
  program_ = o.program_;
  blend_ = o.blend_;
  isFlippedX_ = o.isFlippedX_;
  isFlippedY_ = o.isFlippedY_;
  isGray_ = o.isGray_;
}

// ---- Image

bool Image::setFrame(std::string_view name) {
  Ref<SpriteFrame> found = spriteFrame(name);
  if (found) setFrame(found);
  return bool(found);
}

void Image::setFrame(const Ref<SpriteFrame>& frame) {
  frame_ = frame;
  // Calls the base class because the own `setSize` would turn on `keepsSize_`, and later frames
  // could no longer set the size.
  if (frame_ && !keepsSize_) Node::setSize(frame_->size);
}

void Image::setSize(Size size) {
  keepsSize_ = true;
  Node::setSize(size);
}

void Image::setFlipped(bool x, bool y) {
  isFlippedX_ = x;
  isFlippedY_ = y;
}

void Image::draw(Canvas& canvas) {
  if (!frame_) return;
  canvas.setGray(isGray_);
  canvas.setProgram(program_.get());
  drawFrame(canvas, *frame_, {0, 0, width(), height()},
            {.capInsets = capInsets_,
             .isTiled = fill_ == Fill::Tile,
             .isFlippedX = isFlippedX_,
             .isFlippedY = isFlippedY_});
}

void Image::copyFrom(const Node& other) {
  Node::copyFrom(other);
  const Image& o = static_cast<const Image&>(other);
  frame_ = o.frame_;
  program_ = o.program_;
  capInsets_ = o.capInsets_;
  fill_ = o.fill_;
  isFlippedX_ = o.isFlippedX_;
  isFlippedY_ = o.isFlippedY_;
  isGray_ = o.isGray_;
  keepsSize_ = o.keepsSize_;
}
