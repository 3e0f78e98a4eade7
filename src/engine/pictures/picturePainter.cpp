/*
 * Paints a picture from a `PictureLook` by computing its pixels one by one, and returns them as
 * RGBA bytes. `paintPicture` makes a `Painter`, whose `paint` lays down the shape, then the sign,
 * then the figure, and converts the result. The shape is described by distances from its outline,
 * negative inside, which `measure` stores in `distance_`; line, rim, fill and shadow are derived
 * from them. The layers share `pixels_`, in premultiplied floats, and blend with `cover`, so their
 * order decides what is on top. Grain comes from hashed noise, so the same look gives the same
 * picture.
 */
#include "engine/pictures/picturePainter.h"

#include <algorithm>
#include <cmath>
#include <numbers>

namespace {

struct Rgb {
  float r = 0, g = 0, b = 0;
  Rgb operator*(float f) const { return {r * f, g * f, b * f}; }
  Rgb operator+(const Rgb& o) const { return {r + o.r, g + o.g, b + o.b}; }
};
Rgb rgb(Color c) { return {c.r / 255.f, c.g / 255.f, c.b / 255.f}; }
Rgb mix(const Rgb& a, const Rgb& b, float share) { return a * (1 - share) + b * share; }
float clamped(float x) { return std::clamp(x, 0.f, 1.f); }
// Rises smoothly from 0 at `from` to 1 at `to`.
float ramp(float from, float to, float x) {
  // Also falls when `from` is above `to`: ramp(1, 0.7, 0.9) has t = 1/3 and gives about 0.26. The
  // two must differ, since their difference is the divisor.
  const float t = clamped((x - from) / (to - from));
  return t * t * (3 - 2 * t);
}
// The colour made lighter when `light` is above 0, or darker when it is below.
Rgb lit(const Rgb& c, float light) {
  return light >= 0 ? mix(c, {1, 0.98f, 0.9f}, std::min(light, 1.f))
                    : c * (1 + std::max(light, -1.f));
}
constexpr Rgb kLineColor{0.12f, 0.08f, 0.05f};

// ---- shapes

struct Corner {
  float x, y;  // 0 to 1, y downwards
};
constexpr Corner kShield[] = {{0, 0.04f},    {0.5f, 0},      {1, 0.04f}, {0.99f, 0.45f},
                              {0.9f, 0.68f}, {0.74f, 0.85f}, {0.5f, 1},  {0.26f, 0.85f},
                              {0.1f, 0.68f}, {0.01f, 0.45f}};
constexpr Corner kHexagon[] = {{0.5f, 0}, {1, 0.25f}, {1, 0.75f},
                               {0.5f, 1}, {0, 0.75f}, {0, 0.25f}};
constexpr Corner kDiamond[] = {{0.5f, 0}, {1, 0.5f}, {0.5f, 1}, {0, 0.5f}};

// The distance of a point from the polygon; negative inside.
template <std::size_t N>
float distanceTo(const Corner (&corners)[N], float x, float y, float width, float height) {
  float nearest = 1e9f;
  bool isInside = false;
  for (std::size_t i = 0, j = N - 1; i < N; j = i++) {
    const float ax = corners[i].x * width, ay = corners[i].y * height;
    const float bx = corners[j].x * width, by = corners[j].y * height;
    const float ex = bx - ax, ey = by - ay, wx = x - ax, wy = y - ay;
    // The nearest point of the edge, as a share of its length from corner `i`; clamped so that it
    // doesn't lie beyond the ends.
    const float along = clamped((wx * ex + wy * ey) / (ex * ex + ey * ey));
    const float dx = wx - ex * along, dy = wy - ey * along;
    nearest = std::min(nearest, dx * dx + dy * dy);
    // Counts the edges that a line from the point to the right crosses; an odd number means
    // inside. The first test also rules out level edges, for which the division would be by 0.
    if ((ay > y) != (by > y) && x < (bx - ax) * (y - ay) / (by - ay) + ax) isInside = !isInside;
  }
  return std::sqrt(nearest) * (isInside ? -1 : 1);
}

// For 100 x 40 with radius 8, the middle of the top edge has qy = 8 and gives 8 + 0 - 8 = 0, and
// the centre gives 0 - 12 - 8 = -20.
float distanceToBox(float x, float y, float width, float height, float radius) {
  radius = std::min(radius, std::min(width, height) / 2);
  const float qx = std::abs(x - width / 2) - width / 2 + radius;
  const float qy = std::abs(y - height / 2) - height / 2 + radius;
  const float ox = std::max(qx, 0.f), oy = std::max(qy, 0.f);
  return std::sqrt(ox * ox + oy * oy) + std::min(std::max(qx, qy), 0.f) - radius;
}

float distanceToShape(const PictureLook& look, float x, float y, float width, float height) {
  switch (look.shape) {
    case PictureLook::Shape::Shield:
      return distanceTo(kShield, x, y, width, height);
    case PictureLook::Shape::Hexagon:
      return distanceTo(kHexagon, x, y, width, height);
    case PictureLook::Shape::Diamond:
      return distanceTo(kDiamond, x, y, width, height);
    case PictureLook::Shape::Banner: {
      // Both ends are cut like a ribbon's.
      const float notch = height * 0.35f;
      // With a height of 40 the notch is 14 deep at y = 20 and shrinks to 0 at the corners.
      const float end = notch * (1 - std::abs(y / height * 2 - 1));
      return std::max({-y, y - height, end - x, x - width + end});
    }
    default:
      return distanceToBox(x, y, width, height, float(look.radius));
  }
}

// ---- materials

float random(int x, int y, int seed) {
  // Unsigned sums wrap around, which is well defined, so a point and a seed give the same value on
  // each run.
  std::uint32_t h = std::uint32_t(x) * 374761393u + std::uint32_t(y) * 668265263u +
                    std::uint32_t(seed) * 2246822519u;
  h = (h ^ (h >> 13)) * 1274126177u;
  return float((h ^ (h >> 16)) & 0xffff) / 65535.f;
}

// Smooth noise from 0 to 1 in cells of that size; it repeats after `period` pixels.
float noise(float x, float y, float cellX, float cellY, int period, int seed) {
  // A whole number of cells has to fit the period, or the pattern wouldn't join: 64 pixels with
  // cells of 9 make 7 cells of about 9.1.
  const int countX = std::max(1, int(float(period) / cellX + 0.5f));
  const int countY = std::max(1, int(float(period) / cellY + 0.5f));
  x *= float(countX) / float(period);
  y *= float(countY) / float(period);
  const float fx = std::floor(x), fy = std::floor(y);
  auto at = [&](int dx, int dy) {
    // `%` keeps the sign, so cell -1 of 7 becomes 6; points before the tile's start need this.
    auto wrapped = [](int i, int count) { return (i % count + count) % count; };
    return random(wrapped(int(fx) + dx, countX), wrapped(int(fy) + dy, countY), seed);
  };
  const float tx = ramp(0, 1, x - fx), ty = ramp(0, 1, y - fy);
  return (at(0, 0) * (1 - tx) + at(1, 0) * tx) * (1 - ty) +
         (at(0, 1) * (1 - tx) + at(1, 1) * tx) * ty;
}

// How much lighter (above 0) or darker (below 0) its grain makes a material at that point.
float grainAt(PictureLook::Grain grain, float x, float y, int period) {
  switch (grain) {
    case PictureLook::Grain::Parchment:
      return (noise(x, y, 32, 32, period, 1) - 0.5f) * 0.1f +
             (noise(x, y, 9, 7, period, 2) - 0.5f) * 0.06f +
             (noise(x, y, 14, 1.5f, period, 3) - 0.5f) * 0.05f;
    case PictureLook::Grain::Wood: {
      const float plank = float(period) / 2;
      const float within = y - std::floor(y / plank) * plank;
      // Each half period is a plank, with a dark joint at its top and a light line beneath it.
      const float seam = within < 1.6f ? -0.4f : within < 2.6f ? 0.1f : 0;
      return seam + (noise(x, y, 48, 3, period, 4) - 0.5f) * 0.2f +
             (noise(x, y, 30, 1.4f, period, 5) - 0.5f) * 0.12f;
    }
    case PictureLook::Grain::Stone:
      return (noise(x, y, 16, 16, period, 6) - 0.5f) * 0.09f +
             (noise(x, y, 5, 5, period, 7) - 0.5f) * 0.06f +
             (noise(x, y, 1.6f, 1.6f, period, 8) - 0.5f) * 0.05f;
    case PictureLook::Grain::Water: {
      // The sum lies between 0 and 1.5, so 0.75 is its middle; crests from 1.05 up get extra
      // light.
      const float wave = noise(x, y, 26, 8, period, 9) + noise(x, y, 13, 4, period, 10) * 0.5f;
      return (wave - 0.75f) * 0.3f + ramp(1.05f, 1.3f, wave) * 0.35f;
    }
    case PictureLook::Grain::Grass:
      return (noise(x, y, 24, 24, period, 11) - 0.5f) * 0.16f +
             (noise(x, y, 2.5f, 5, period, 12) - 0.5f) * 0.22f;
    default:
      return 0;
  }
}

// ---- the picture

class Painter {
 public:
  // Keeps a reference to `look`, which must outlive the painter. Without a tile size, the grain
  // repeats after 64 pixels and the fill gets its gradient.
  Painter(const PictureLook& look, int width, int height, int tileStart, int tileSize)
      : look_(look),
        width_(width),
        height_(height),
        tileStart_(tileStart),
        period_(tileSize > 0 ? tileSize : 64),
        isTiled_(tileSize > 0),
        pixels_(std::size_t(width) * height) {}

  std::vector<std::uint8_t> paint() {
    if (look_.shape != PictureLook::Shape::None) paintShape();
    if (look_.sign.opacity) paintSign();
    if (look_.figure.pixels) paintFigure();
    std::vector<std::uint8_t> bytes;
    bytes.reserve(pixels_.size() * 4);
    for (const Pixel& p : pixels_) {
      // Undoes the premultiplying: red 0.25 at opacity 0.5 becomes 0.5 and is stored as 128. For
      // an empty pixel the division would be by 0.
      const float f = p.a > 0 ? 1 / p.a : 0;
      for (float c : {p.color.r * f, p.color.g * f, p.color.b * f, p.a})
        bytes.push_back(std::uint8_t(clamped(c) * 255 + 0.5f));
    }
    return bytes;
  }

 private:
  struct Pixel {
    Rgb color;  // premultiplied
    float a = 0;
    void cover(const Rgb& c, float opacity) {
      color = c * opacity + color * (1 - opacity);
      a = opacity + a * (1 - opacity);
    }
  };

  float margin() const { return float(look_.shadow > 0 ? look_.shadow * 0.75 + 1 : 0); }

  void measure() {
    // The shape sits higher than the middle to leave room for its shadow: with a shadow of 8, 4.6
    // pixels stay free above it and 9.4 below.
    const float m = margin(), lift = float(look_.shadow) * 0.3f;
    const float w = float(width_) - 2 * m, h = float(height_) - 2 * m;
    distance_.resize(pixels_.size());
    for (int y = 0; y < height_; ++y)
      for (int x = 0; x < width_; ++x)
        distance_[index(x, y)] =
            distanceToShape(look_, float(x) + 0.5f - m, float(y) + 0.5f - m + lift, w, h);
  }
  std::size_t index(int x, int y) const { return std::size_t(y) * width_ + x; }
  float distance(int x, int y) const {
    return distance_[index(std::clamp(x, 0, width_ - 1), std::clamp(y, 0, height_ - 1))];
  }
  // 1 where the outline faces up, -1 where it faces down.
  float facing(int x, int y) const {
    // The distance grows outwards and y downwards, so at an upper edge dy is negative and the
    // result is positive.
    const float dx = distance(x + 1, y) - distance(x - 1, y);
    const float dy = distance(x, y + 1) - distance(x, y - 1);
    const float length = std::sqrt(dx * dx + dy * dy);
    return length > 0 ? -dy / length : 0;
  }

  void paintShape() {
    measure();
    const Rgb light = rgb(look_.fill.light), base = rgb(look_.fill.base),
              dark = rgb(look_.fill.dark);
    const float line = float(look_.lineWidth), rim = float(look_.rimWidth);
    // Where the fill begins: a line of 2 and a rim of 4 make 7, with the thin inner line after the
    // rim.
    const float inside = line + rim + (rim > 0 ? 1 : 0);
    for (int y = 0; y < height_; ++y)
      for (int x = 0; x < width_; ++x) {
        Pixel& pixel = pixels_[index(x, y)];
        const float d = distance(x, y);
        if (look_.shadow > 0) {
          const float s = float(look_.shadow);
          // Looks up the shape further up, so the shadow falls below it. With a shadow of 8 that
          // is 4 rows, and the softness spans 5.6 pixels to both sides of the edge.
          const float below = distance(x, y - int(s * 0.6f));
          pixel.cover({0, 0, 0}, 0.5f * ramp(s * 0.7f, -s * 0.7f, below));
        }
        const float fade = fadeAt(x, y) * closedAt(x, y);
        // Distance turned into coverage: half at the outline itself, full half a pixel inside,
        // which smooths the edge.
        const float whole = clamped(0.5f - d);
        if (whole <= 0 || fade <= 0) continue;
        const float opacity = float(look_.opacity) * fade;
        // From here on, layers cover the whole inside from their own outer edge, and the next one
        // leaves just a band of the last visible.
        if (line > 0)
          pixel.cover(kLineColor, whole * fade * (rim > 0 ? 1 : std::max(opacity, 0.f)));
        if (rim > 0) pixel.cover(rimColor(x, y, d + line, rim), clamped(0.5f - d - line) * fade);
        if (rim > 0 && opacity > 0)
          pixel.cover(kLineColor,
                      clamped(0.5f - d - line - rim) * fade * std::min(1.f, opacity * 2));
        const float body = clamped(0.5f - d - inside);
        if (body <= 0) continue;
        // Line and rim have been painted across the whole inside and would shine through a fill
        // that isn't opaque.
        if (rim > 0 && opacity < 1) clear(pixel, body);
        const float down = (float(y) + 0.5f) / float(height_);
        Rgb color = base;  // tiles have one colour throughout
        if (!isTiled_)
          color = down < 0.5f ? mix(light, base, down * 2) : mix(base, dark, down * 2 - 1);
        color = lit(color, shine(x, y, down, d + inside));
        pixel.cover(color, body * opacity);
      }
    if (look_.hasRivets) paintRivets();
  }

  // Removes what is under a translucent fill.
  void clear(Pixel& pixel, float share) {
    pixel.color = pixel.color * (1 - share);
    pixel.a *= 1 - share;
  }

  // 0 in the gap at the top of an open ring, 1 elsewhere.
  float closedAt(int x, int y) const {
    if (look_.gap <= 0) return 1;
    const float across = float(x) + 0.5f - float(width_) / 2;
    const float up = float(height_) / 2 - float(y) - 0.5f;
    // `gap` is the share of the full circle that is open: 0.25 takes 45 degrees to both sides of
    // the top. Multiplied by the radius, the angle beyond it becomes pixels, for a smooth cut.
    const float beyond = std::abs(std::atan2(across, up)) - float(look_.gap * std::numbers::pi);
    return clamped(0.5f + beyond * std::hypot(across, up));
  }

  float fadeAt(int x, int y) const {
    const float across = (float(x) + 0.5f) / float(width_),
                down = (float(y) + 0.5f) / float(height_);
    // A direction names the side at which the shape vanishes: `Down` is full at the top, `Left` at
    // the right.
    switch (look_.fade) {
      case PictureLook::Fade::Ends:
        return ramp(0, 0.3f, across) * ramp(1, 0.7f, across);
      case PictureLook::Fade::Down:
        return 1 - down;
      case PictureLook::Fade::Up:
        return down;
      case PictureLook::Fade::Left:
        return across;
      case PictureLook::Fade::Glow: {
        const float dx = across * 2 - 1, dy = down * 2 - 1;
        const float near = clamped(1 - std::sqrt(dx * dx + dy * dy));
        return near * near * (3 - 2 * near);
      }
      default:
        return 1;
    }
  }

  // The colour of the rim, a rounded bar of metal along the outline.
  Rgb rimColor(int x, int y, float depth, float width) const {
    const float across = clamped(-depth / width) * 2 - 1;  // -1 outside to 1 inside
    // On top of the shape this runs from 0.75 outside through 0.25 in the middle to -0.75 inside;
    // at the bottom, where `facing` is -1, the ends change places. That makes the bar look round.
    const float light = facing(x, y) * -across * 0.75f + (1 - across * across) * 0.25f;
    const Rgb base = rgb(look_.rim.base);
    return light > 0 ? mix(base, rgb(look_.rim.light), std::min(1.f, light * 1.3f))
                     : mix(base, rgb(look_.rim.dark), std::min(1.f, -light * 1.5f));
  }

  // Light and shadow on the fill; `depth` is negative within it.
  float shine(int x, int y, float down, float depth) const {
    float light = 0;
    if (look_.gloss > 0) {
      const float gloss = float(look_.gloss);
      light += gloss * 0.2f * ramp(0.52f, 0.46f, down);
      // The upper edge catches light, the lower one lies in shadow.
      const float edge = ramp(-3.5f, -0.5f, depth) * facing(x, y);
      light += edge > 0 ? gloss * 0.45f * edge : gloss * 0.3f * edge;
    }
    if (look_.hollow > 0) {
      // The shadow of a hollow reaches 12 pixels into a picture of 100 x 40, and not beyond 22 in
      // larger ones.
      const float reach = std::min(22.f, float(std::min(width_, height_)) * 0.3f);
      light -= float(look_.hollow) * 0.45f * std::pow(clamped(1 + depth / reach), 1.7f);
    }
    if (look_.grain != PictureLook::Grain::None)
      light += float(look_.grainDepth) *
               grainAt(look_.grain, float(x - tileStart_), float(y - tileStart_), period_);
    return light;
  }

  void paintRivets() {
    // Centres lie 7 pixels within the rim and are lifted like the shape in `measure`.
    const float inset = margin() + float(look_.lineWidth + look_.rimWidth) + 7, radius = 3.6f;
    const float lift = float(look_.shadow) * 0.3f;
    for (float cx : {inset, float(width_) - inset})
      for (float cy : {inset - lift, float(height_) - inset - lift})
        for (int y = int(cy - radius - 2); y <= int(cy + radius + 2); ++y)
          for (int x = int(cx - radius - 2); x <= int(cx + radius + 2); ++x) {
            if (x < 0 || y < 0 || x >= width_ || y >= height_) continue;
            const float dx = float(x) + 0.5f - cx, dy = float(y) + 0.5f - cy;
            const float d = std::sqrt(dx * dx + dy * dy);
            pixels_[index(x, y)].cover(kLineColor, 0.7f * clamped(radius + 1.5f - d));
            const float light = -(dx * 0.3f + dy) / radius;
            pixels_[index(x, y)].cover(
                light > 0 ? mix(rgb(look_.rim.base), rgb(look_.rim.light), clamped(light))
                          : mix(rgb(look_.rim.base), rgb(look_.rim.dark), clamped(-light)),
                clamped(radius + 0.5f - d));
          }
  }

  // ---- the sign

  // The mean opacity of a square of the sign's sheet around a point, all in pixels of the sheet.
  float signAt(float x, float y, float reach) const {
    // Pixels count by the area they share with the square: x = 2 with a reach of 0.5 takes half of
    // column 1 and half of column 2. Parts outside the sheet count as transparent, so signs fade
    // out at its border.
    const PictureLook::Sign& sign = look_.sign;
    const int left = int(std::floor(x - reach)), right = int(std::ceil(x + reach));
    const int top = int(std::floor(y - reach)), bottom = int(std::ceil(y + reach));
    float sum = 0, weights = 0;
    for (int j = top; j < bottom; ++j)
      for (int i = left; i < right; ++i) {
        const float wx = std::min(float(i + 1), x + reach) - std::max(float(i), x - reach);
        const float wy = std::min(float(j + 1), y + reach) - std::max(float(j), y - reach);
        weights += wx * wy;
        if (i < 0 || j < 0 || i >= sign.size || j >= sign.size) continue;
        sum += wx * wy * sign.opacity[j * sign.stride + i];
      }
    return weights > 0 ? sum / weights / 255 : 0;
  }

  // The sign's opacity at each pixel of the picture.
  std::vector<float> signShape(float size, float left, float top) const {
    std::vector<float> shape(pixels_.size(), 0);
    // Sheet pixels per picture pixel: 64 drawn at 32 gives 2, and the square then spans 2 pixels.
    // The minimum of 0.5 keeps an enlarged sign smooth.
    const float step = float(look_.sign.size) / size;
    const float reach = std::max(0.5f, step / 2);
    for (int y = std::max(0, int(top)); y < std::min(height_, int(top + size) + 1); ++y)
      for (int x = std::max(0, int(left)); x < std::min(width_, int(left + size) + 1); ++x) {
        float u = (float(x) + 0.5f - left) * step, v = (float(y) + 0.5f - top) * step;
        const float end = float(look_.sign.size);
        // Each round turns the position that is looked up, which turns the sign a quarter
        // clockwise: the picture's top left then shows the sheet's bottom left.
        for (int i = 0; i < look_.signTurns; ++i) {
          const float before = u;
          u = v;
          v = end - before;
        }
        // Coming after the turns in this lookup, the mirroring acts on the sheet before it is
        // turned.
        if (look_.isSignFlipped) u = end - u;
        shape[index(x, y)] = signAt(u, v, reach);
      }
    return shape;
  }

  std::vector<float> blurred(const std::vector<float>& shape, int radius) const {
    std::vector<float> half(shape.size()), whole(shape.size());
    // Averages along rows or columns with a running sum, so the cost doesn't grow with the radius.
    // Neighbours beyond the border count as empty, since the divisor stays the same.
    auto smooth = [&](const std::vector<float>& from, std::vector<float>& to, bool isAcross) {
      const int lines = isAcross ? height_ : width_, length = isAcross ? width_ : height_;
      for (int line = 0; line < lines; ++line) {
        auto at = [&](int i) { return isAcross ? index(i, line) : index(line, i); };
        float sum = 0;
        for (int i = 0; i < std::min(radius, length); ++i) sum += from[at(i)];
        for (int i = 0; i < length; ++i) {
          if (i + radius < length) sum += from[at(i + radius)];
          if (i - radius - 1 >= 0) sum -= from[at(i - radius - 1)];
          to[at(i)] = std::max(0.f, sum) / float(2 * radius + 1);
        }
      }
    };
    smooth(shape, half, true);
    smooth(half, whole, false);
    return whole;
  }

  void paintSign() {
    const float size = float(look_.signScale) * float(std::min(width_, height_));
    const float left = float(look_.signX) * float(width_) - size / 2;
    const float top = (float(height_) - size) / 2 - float(look_.shadow) * 0.3f;
    const std::vector<float> shape = signShape(size, left, top);
    const float opacity = float(look_.signOpacity);
    const Rgb light = rgb(look_.signHue.light), base = rgb(look_.signHue.base),
              dark = rgb(look_.signHue.dark);
    if (!look_.isSignFlat) {
      const int line = std::max(1, int(size / 40 + 0.5f));
      const std::vector<float> around = blurred(shape, line);
      const std::vector<float> below = blurred(shape, line + 1);
      for (int y = 0; y < height_; ++y)
        for (int x = 0; x < width_; ++x) {
          const float fall = y >= line + 1 ? below[index(x, y - line - 1)] : 0;
          Pixel& pixel = pixels_[index(x, y)];
          pixel.cover({0, 0, 0}, opacity * 0.45f * clamped(fall * 1.5f));
          // The factor makes the blurred edge nearly solid; what lies under the sign itself is
          // covered by the loop below.
          pixel.cover(kLineColor, opacity * clamped(around[index(x, y)] * 3.2f));
        }
    }
    const int step = std::max(1, int(size / 50));
    for (int y = 0; y < height_; ++y)
      for (int x = 0; x < width_; ++x) {
        const float here = shape[index(x, y)];
        if (here <= 0) continue;
        const float down = clamped((float(y) + 0.5f - top) / size);
        Rgb color = down < 0.5f ? mix(light, base, down * 2) : mix(base, dark, down * 2 - 1);
        if (!look_.isSignFlat) {
          // Raised: its upper edges are lit, its lower ones dark.
          const float above = y >= step ? shape[index(x, y - step)] : 0;
          const float under = y + step < height_ ? shape[index(x, y + step)] : 0;
          // At an upper edge `above` is near 0, which adds up to 0.55 of light; at a lower edge
          // `under` is, which takes away up to 0.35. Inside the sign both differences vanish.
          color = lit(color, clamped(here - above) * 0.55f - clamped(here - under) * 0.35f);
        }
        pixels_[index(x, y)].cover(color, here * opacity);
      }
  }

  // ---- the figure

  // The mean colour of the part of the figure between these edges, in pixels of the figure.
  Pixel figureAt(float left, float top, float right, float bottom) const {
    const PictureLook::Figure& figure = look_.figure;
    Pixel sum;
    float weights = 0;
    for (int y = int(std::floor(top)); float(y) < bottom; ++y)
      for (int x = int(std::floor(left)); float(x) < right; ++x) {
        const float weight = (std::min(float(x + 1), right) - std::max(float(x), left)) *
                             (std::min(float(y + 1), bottom) - std::max(float(y), top));
        weights += weight;
        if (x < 0 || y < 0 || x >= figure.width || y >= figure.height) continue;
        const std::uint8_t* p = figure.pixels + (std::size_t(y) * figure.width + x) * 4;
        // Colours are weighted by opacity, so that transparent pixels don't tint the mean. The sum
        // is premultiplied.
        const float a = float(p[3]) / 255 * weight;
        sum.color = sum.color + rgb({p[0], p[1], p[2]}) * a;
        sum.a += a;
      }
    if (weights > 0) sum.color = sum.color * (1 / weights), sum.a /= weights;
    return sum;
  }

  // Paints the figure, which stays within the rim.
  void paintFigure() {
    // The largest scale at which the whole figure fits: 200 x 200 in a picture of 100 x 50 gives
    // 0.25, before `signScale`.
    const float scale = std::min(float(width_) / float(look_.figure.width),
                                 float(height_) / float(look_.figure.height)) *
                        float(look_.signScale);
    const float left = float(look_.signX * width_) - float(look_.figure.width) * scale / 2;
    const float top = (float(height_) - float(look_.figure.height) * scale) / 2;
    const float inside = float(look_.lineWidth + look_.rimWidth);
    for (int y = 0; y < height_; ++y)
      for (int x = 0; x < width_; ++x) {
        const float u = (float(x) - left) / scale, v = (float(y) - top) / scale;
        const Pixel part = figureAt(u, v, u + 1 / scale, v + 1 / scale);
        // `distance_` is empty if no shape was painted; the figure may then fill the whole
        // picture.
        const float within = distance_.empty() ? 1 : clamped(0.5f - distance(x, y) - inside);
        const float opacity = part.a * within * float(look_.signOpacity);
        // The test also keeps the division by `part.a` from meeting 0. The mean colour is
        // premultiplied, and `cover` multiplies by the opacity itself.
        if (opacity > 0) pixels_[index(x, y)].cover(part.color * (1 / part.a), opacity);
      }
  }

  const PictureLook& look_;
  const int width_, height_, tileStart_, period_;
  const bool isTiled_;
  std::vector<Pixel> pixels_;
  std::vector<float> distance_;
};

}  // namespace

// Returns `width` x `height` pixels of 4 bytes, row by row from the top, with colours not
// premultiplied.
std::vector<std::uint8_t> paintPicture(const PictureLook& look, int width, int height,
                                       int tileStart, int tileSize) {
  return Painter(look, width, height, tileStart, tileSize).paint();
}
