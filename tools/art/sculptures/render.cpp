// Draws solids whose parts blend into each other, with light from the upper left and dark outlines.
//
//     render < scene > pixels
//
// The scene comes from sculptor.py, in lines of numbers. x runs to the right, y upwards, z to the
// viewer. The pixels are rows of red, green, blue and opacity.
#include <algorithm>
#include <array>
#include <cmath>
#include <cstdio>
#include <iostream>
#include <string>
#include <thread>
#include <vector>

namespace {

// Serves as point, direction and color. The product of two is taken component by component, which
// tints one color with another.
struct V {
  float x = 0, y = 0, z = 0;
  V operator+(V o) const { return {x + o.x, y + o.y, z + o.z}; }
  V operator-(V o) const { return {x - o.x, y - o.y, z - o.z}; }
  V operator*(float s) const { return {x * s, y * s, z * s}; }
  V operator*(V o) const { return {x * o.x, y * o.y, z * o.z}; }
};
float dot(V a, V b) { return a.x * b.x + a.y * b.y + a.z * b.z; }
float length(V a) { return std::sqrt(dot(a, a)); }
// The lower bound keeps a zero vector from dividing by zero; it stays zero.
V unit(V a) { return a * (1 / std::max(length(a), 1e-9f)); }
V mix(V a, V b, float t) { return a + (b - a) * t; }
float clamp(float t) { return std::clamp(t, 0.f, 1.f); }
float far(float x, float y) { return std::sqrt(x * x + y * y); }
// Goes from 0 to 1 with a gentle start and end. `from` may be the larger one, which turns the
// curve around: smooth(0.32f, 0, t) is 1 at t = 0 and 0 from t = 0.32 on.
float smooth(float from, float to, float t) {
  t = clamp((t - from) / (to - from));
  return t * t * (3 - 2 * t);
}

// The scene gives a shape as its number, so the order here is part of the input format.
enum Shape { kBall, kBone, kBox, kTube, kRing, kPlate };

struct Part {
  int shape = 0, body = 0;
  bool cuts = false;
  V middle, axes[3];   // the directions of the part's own axes
  // Ball: three radii. Bone: lower and upper radius, and how far apart the two centers are. Box:
  // three half sides and the rounding. Tube: half the height, lower and upper radius, rounding.
  // Ring: radius of the ring and of its cross-section. Plate: half the thickness, the bend along x
  // and along y, then height and frequency of a ripple.
  float size[5] = {};  // their meaning depends on the shape
  V color;
  float reach = 0;            // from the middle to the farthest point
  std::vector<float> xs, ys;  // the outline of a plate
};

struct Body {
  // `softness` is the difference in distance below which parts blend. A negative `shine` makes the
  // body glow, a positive one makes it metallic. `grain` scales the place before the pattern is
  // looked up, so a larger one makes the pattern finer.
  float softness = 0, shine = 0, pattern = 0, grain = 1;
};

const V kLight = unit({-0.62f, 0.74f, 0.66f});

// `main` fills both lists before it starts any thread. Afterwards they are only read, so they need
// no lock.
std::vector<Body> bodies;
std::vector<Part> parts;

// The lower ball sits at the origin, the upper one at y = tall, which must not be 0. `b` and `a`
// are the sine and cosine of the side's slope, and `k` is the position along that side. Below 0
// the lower ball is nearest, beyond a * tall the upper one. With radii 3 and 1 and a height of 4,
// b is 0.5.
float boneDistance(V p, float low, float high,
                   float tall) {  // a ball below, a ball above, and all between them
  const float q = far(p.x, p.z), b = (low - high) / tall, a = std::sqrt(std::max(0.f, 1 - b * b));
  const float k = -b * q + a * p.y;
  if (k < 0) return far(q, p.y) - low;
  if (k > a * tall) return far(q, p.y - tall) - high;
  return q * a + p.y * b - low;
}

// The origin is halfway up. (cx, cy) leads from the nearer flat end to the point and (bx, by) from
// the slanted side, where t runs from the upper rim to the lower one. The shorter of both counts,
// and it is negative only for a point within the side and between the ends.
float tubeDistance(V p, float half, float low, float high) {  // a rod with flat ends
  const float q = far(p.x, p.z);
  const float cx = q - std::min(q, p.y < 0 ? low : high), cy = std::abs(p.y) - half;
  const float dx = high - low, dy = 2 * half;
  const float t = clamp(((high - q) * dx + (half - p.y) * dy) / (dx * dx + dy * dy));
  const float bx = q - high + dx * t, by = p.y - half + dy * t;
  const float inside = bx < 0 && cy < 0 ? -1.f : 1.f;
  return inside * std::sqrt(std::min(cx * cx + cy * cy, bx * bx + by * by));
}

float plateDistance(const Part& s, V p) {
  // Beyond its reach, a plate isn't bent any further.
  const float x = std::clamp(p.x, -s.reach, s.reach), y = std::clamp(p.y, -s.reach, s.reach);
  // Taking the height of the bent surface away from z lets the rest treat the plate as flat.
  const float z = p.z - s.size[1] * x * x - s.size[2] * y * y - s.size[3] * std::sin(x * s.size[4]);
  const size_t n = s.xs.size();
  float best = 1e9f, side = 1;
  for (size_t i = 0, j = n - 1; i < n; j = i++) {
    const float ex = s.xs[j] - s.xs[i], ey = s.ys[j] - s.ys[i], wx = p.x - s.xs[i],
                wy = p.y - s.ys[i];
    const float t = clamp((wx * ex + wy * ey) / std::max(ex * ex + ey * ey, 1e-9f));
    const float bx = wx - ex * t, by = wy - ey * t;
    best = std::min(best, bx * bx + by * by);
    // Each edge that passes the point on one side flips the sign, so an odd number of them means
    // inside. Pairing >= with < counts a corner shared by two edges only once.
    const bool a = p.y >= s.ys[i], b = p.y<s.ys[j], c = ex * wy> ey * wx;
    if ((a && b && c) || (!a && !b && !c)) side = -side;
  }
  const float flat = side * std::sqrt(best), deep = std::abs(z) - s.size[0];
  // Outside, both overshoots combine: 3 beside the outline and 4 above the face make 5. Inside,
  // the nearer face counts: -2 and -0.5 make -0.5.
  return std::min(std::max(flat, deep), 0.f) + far(std::max(flat, 0.f), std::max(deep, 0.f));
}

// Returns how far a place is from the part's surface, negative inside. The dot products express
// the place in the part's own axes, which only keeps lengths if these are perpendicular and have
// length 1.
float distance(const Part& s, V at) {
  const V q = at - s.middle;
  const V p = {dot(q, s.axes[0]), dot(q, s.axes[1]), dot(q, s.axes[2])};
  const float* v = s.size;
  switch (s.shape) {
    case kBall: {
      const V a = {p.x / v[0], p.y / v[1], p.z / v[2]}, b = {a.x / v[0], a.y / v[1], a.z / v[2]};
      const float k = length(a);
      // Exact for a sphere, an estimate for other ellipsoids. With radius 2 and a point 3 away, k
      // is 1.5 and b has length 0.75, which gives 1.5 * 0.5 / 0.75 = 1. At the very center the
      // formula would give 0, as if the surface were there, hence the special case.
      return k < 1e-4f ? -std::min({v[0], v[1], v[2]}) : k * (k - 1) / std::max(length(b), 1e-9f);
    }
    case kBone:
      return boneDistance(p, v[0], v[1], v[2]);
    case kBox: {
      const V d = {std::abs(p.x) - v[0], std::abs(p.y) - v[1], std::abs(p.z) - v[2]};
      const V out = {std::max(d.x, 0.f), std::max(d.y, 0.f), std::max(d.z, 0.f)};
      return length(out) + std::min(std::max({d.x, d.y, d.z}), 0.f) - v[3];
    }
    case kTube:
      return tubeDistance(p, v[0], v[1], v[2]) - v[3];
    case kRing:
      return far(far(p.x, p.z) - v[0], p.y) - v[1];
    default:
      return plateDistance(s, p);
  }
}

struct Hit {
  // This value stands for "nothing found yet", and `nearest` recognizes it by being above 1e8.
  float away = 1e9f;
  int body = -1;
  V color, place;  // `place` is measured along the axes of the nearest part
};

// The parts are sorted by their bodies. Those of one body blend into each other, and cuts come
// last.
template <bool isWhole>
Hit nearest(const std::vector<const Part*>& near, V at) {
  Hit best;
  for (size_t i = 0; i < near.size();) {
    const int body = near[i]->body;
    const float soft = bodies[body].softness;
    Hit here;
    float closest = 1e9f;
    for (; i < near.size() && near[i]->body == body; i++) {
      const Part& part = *near[i];
      // Most parts are too far away to change anything.
      const V q = at - part.middle;
      // A part matters only if it can come closer than the best distance so far, plus the
      // blending. With a reach of 5, a distance of 2 and a softness of 1, its middle may be 8
      // away. A cut matters only if it reaches deeper than the surface is near, here 5 - 2 = 3. A
      // negative room has to be tested first, since squaring would hide the sign.
      const float room =
          part.reach + (part.cuts ? -here.away : std::min(here.away, best.away) + soft);
      if (room < 0 || dot(q, q) > room * room) continue;
      const float d = distance(part, at);
      if (part.cuts) {
        // Being inside the cut counts as being outside the body. This only affects parts that were
        // already joined, so a part that came after its cut would fill the hole again.
        here.away = std::max(here.away, -d);
        continue;
      }
      if constexpr (isWhole) {
        // The share of the new part's color, one half where both are equally near. With softness 2
        // and distances of 3 before and 2.5 now, it is 0.625. This must happen before `here.away`
        // changes below.
        const float t =
            soft ? clamp(0.5f + (here.away - d) / soft * 0.5f) : (d < here.away ? 1.f : 0.f);
        here.color = here.away > 1e8f ? part.color : mix(here.color, part.color, t);
        if (d < closest) {
          closest = d;
          const V q = at - part.middle;
          here.place = {dot(q, part.axes[0]), dot(q, part.axes[1]), dot(q, part.axes[2])};
        }
      }
      // A smooth minimum. Two parts at distance 1 with softness 2 give h = 1 and a distance of 1 -
      // 2 / 4 = 0.5, which fills the seam. From a difference of `soft` on, it is the plain
      // minimum.
      const float h = soft ? std::max(soft - std::abs(here.away - d), 0.f) / soft : 0;
      here.away = std::min(here.away, d) - h * h * soft / 4;
    }
    // Different bodies don't blend: the nearer one wins, and the earlier one if they are equally
    // near.
    if (here.away < best.away) {
      best = here;
      best.body = body;
    }
  }
  return best;
}

// Collects the parts that a ray may meet, and those that parallel rays up to `beside` away may
// meet.
void choose(V from, V way, std::vector<const Part*>& out, float beside = 0) {
  out.clear();
  for (const Part& part : parts) {
    const V q = part.middle - from;
    const float along = dot(q, way);
    const float r = part.reach + bodies[part.body].softness + beside;
    // Compares the squared distance between the part's middle and the line through `from`, so
    // `way` must have length 1. Parts behind the start are kept too. Softness counts because
    // blending swells the surface.
    if (dot(q, q) - along * along < r * r) out.push_back(&part);
  }
}

// Walks along the ray by the distance to the nearest surface and returns how far it got, or -1 if
// it meets nothing before `end` or within 160 steps.
float march(const std::vector<const Part*>& near, V from, V way, float end) {
  if (near.empty()) return -1;
  float t = 0;
  for (int i = 0; i < 160 && t < end; i++) {
    const float d = nearest<false>(near, from + way * t).away;
    if (d < 0.03f) return t;
    // Distances to ellipsoids and bent plates are not exact and can be too large, so a full step
    // might jump through a thin part.
    t += d * 0.8f;
  }
  return -1;
}

// Returns how much sunlight reaches a place. Things that are far from it throw soft shadows.
float sunAt(const std::vector<const Part*>& near, V from) {
  float seen = 1;
  for (float t = 0.4f; t < 160 && !near.empty();) {
    const float d = nearest<false>(near, from + kLight * t).away;
    // The same gap shades less the nearer it is. A gap of 1 gives full light at t = 10.5, but only
    // 0.5 + 6 / 60 = 0.6 at t = 58.5. The darkest spot on the way decides.
    seen = std::min(seen, 0.5f + 6 * d / (t + 1.5f));
    if (seen <= 0) return 0;
    // The smallest step keeps the loop moving where the ray grazes a surface or is inside one.
    t += std::max(0.35f, d * 0.8f);
  }
  return smooth(0, 1, seen);
}

// Gives each grid point a fixed number from 0 to 1, so all threads and runs see the same pattern.
// The arithmetic is unsigned because it overflows on purpose.
float hashed(int x, int y, int z) {
  unsigned n = unsigned(x) * 374761393u + unsigned(y) * 668265263u + unsigned(z) * 2147483647u;
  n = (n ^ (n >> 13)) * 1274126177u;
  return float((n ^ (n >> 16)) & 0xffff) / 65535.f;
}

// Blends the numbers of the eight surrounding grid points. The bits of `i` pick the corner: 5
// means x + 1, y, z + 1 with the weight u * (1 - v) * w. Rounding must go down, not towards zero,
// or the cells around 0 would be wrong.
float noise(V p) {
  const int x = int(std::floor(p.x)), y = int(std::floor(p.y)), z = int(std::floor(p.z));
  const float u = smooth(0, 1, p.x - x), v = smooth(0, 1, p.y - y), w = smooth(0, 1, p.z - z);
  float sum = 0;
  for (int i = 0; i < 8; i++)
    sum += hashed(x + (i & 1), y + (i >> 1 & 1), z + (i >> 2)) * (i & 1 ? u : 1 - u) *
           (i & 2 ? v : 1 - v) * (i & 4 ? w : 1 - w);
  return sum;
}

// These numbers come from the scene as well, in `Body::pattern`.
enum Pattern { kPlain, kMail, kWood, kFur, kScales, kCloth, kStone, kBlocks, kHair };

// Returns how much a pattern brightens a place, from about -1 to 1.
float patternAt(int pattern, V p) {
  switch (pattern) {
    case kMail: {
      const float row = std::floor(p.y);
      const float x = p.x + p.z + (int(row) & 1 ? 0.5f : 0);
      return far(x - std::floor(x) - 0.5f, p.y - row - 0.5f) < 0.34f ? 0.25f : -0.45f;
    }
    case kWood:
      // The low factor for y stretches the noise into streaks along the part's own y axis. Fur,
      // hair and cloth work the same way.
      return (noise({p.x * 2.4f, p.y * 0.25f, p.z * 2.4f}) - 0.5f) * 1.3f;
    case kFur:
      return (noise({p.x * 1.6f, p.y * 0.5f, p.z * 1.6f}) - 0.5f) * 1.1f;
    case kHair:
      return (noise({p.x * 2.2f, p.y * 0.12f, p.z * 2.2f}) - 0.5f) * 1.5f;
    case kScales: {
      const float row = std::floor(p.y);
      float x = p.x + p.z * 0.7f + (int(row) & 1 ? 0.5f : 0);
      x -= std::floor(x) + 0.5f;
      const float y = p.y - row;
      // The bright area has a round lower edge: it begins at y = 0.05 in the middle of a scale and
      // at 0.9 at its sides. It is brightest at the bottom and fades upwards.
      return y < 0.9f - std::sqrt(std::max(0.f, 0.25f - x * x)) * 1.7f ? -0.5f : 0.3f * (1 - y);
    }
    case kCloth:
      return (noise({p.x * 0.7f, p.y * 0.12f, p.z * 0.7f}) - 0.5f) * 0.8f;
    case kStone:
      return (noise(p * 0.5f) - 0.5f) * 0.8f + (noise(p * 1.7f) - 0.5f) * 0.5f;
    case kBlocks: {
      const float row = std::floor(p.y), x = (p.x + p.z) * 0.5f + (int(row) & 1 ? 0.5f : 0);
      const float u = x - std::floor(x), v = p.y - row;
      // Blocks are two units wide because x was halved, so 0.035 here is as wide a joint as 0.07
      // is for the rows.
      if (std::min(u, 1 - u) < 0.035f || std::min(v, 1 - v) < 0.07f) return -0.75f;
      return (hashed(int(std::floor(x)), int(row), 7) - 0.5f) * 0.7f +
             (noise(p * 3.f) - 0.5f) * 0.4f;
    }
    default:
      return 0;
  }
}

const V kBehind = unit({0.8f, 0.35f, -0.5f});
const V kWarm = {1, 0.953f, 0.812f}, kCool = {0.11f, 0.1f, 0.22f}, kInk = {0.165f, 0.094f, 0.063f};

struct Sample {
  float away = 1e9f;
  int body = -1;
  V color;
};

// Values that take long to compute. The samples of a pixel share them if they show the same body.
struct Around {
  int body = -1;
  float sun = 1, open = 1;
};

// Computes shadow and openness for one place, with parts chosen anew, since those near the view
// ray are not the ones towards the sun.
Around lookAround(int body, V at, V n) {
  Around around{body};
  std::vector<const Part*> others;
  choose(at, kLight, others);
  // Starts a little off the surface, so that the surface doesn't shade itself.
  around.sun = sunAt(others, at + n * 0.4f);
  others.clear();
  for (const Part& part : parts)
    if (length(part.middle - at) < part.reach + 10) others.push_back(&part);
  // Probes the space above the surface. In the open, the nearest thing is about `step` away and
  // nothing is lost; if it is only 1.5 away at step 3, 0.12 is lost.
  for (float step : {1.2f, 3.f, 6.f})
    around.open -= std::max(0.f, step - nearest<false>(others, at + n * step).away) / step * 0.24f;
  return around;
}

Sample shade(const std::vector<const Part*>& near, V at, float away, Around& around) {
  Sample pixel;
  const Hit hit = nearest<true>(near, at);
  pixel.away = away;
  pixel.body = hit.body;
  const float e = 0.06f;
  // Four corners of a tetrahedron give the direction in which the distance grows. Since they add
  // up to zero, the distance itself cancels out.
  const V k[4] = {{1, -1, -1}, {-1, -1, 1}, {-1, 1, -1}, {1, 1, 1}};
  V n;
  for (V one : k) n = n + one * nearest<false>(near, at + one * e).away;
  n = unit(n);

  const Body& body = bodies[hit.body];
  if (body.shine < 0) {  // the body glows by itself
    pixel.color = mix(hit.color, {1, 0.98f, 0.86f}, smooth(0.45f, 1, n.z) * 0.55f);
    return pixel;
  }
  // The first sample of a body in this pixel computes these values, and the following ones reuse
  // them until another body shows up.
  if (around.body != hit.body) around = lookAround(hit.body, at, n);
  const auto [_, sun, open] = around;

  const float facing = dot(n, kLight);
  // A fully lit, open place ends at 0.42 + 0.78 = 1.2. The same place in full shadow gets about
  // 0.77, and one that faces away 0.42. A closed-in place loses up to half of that. Above 1 the
  // color turns warmer, below 1 darker and cooler.
  float light = smooth(-0.25f, 0.95f, facing) * (0.45f + 0.55f * sun);
  light = 0.42f + light * 0.78f;
  light *= 0.5f + 0.5f * clamp(open);
  V albedo = hit.color;
  const float tone = patternAt(int(body.pattern), hit.place * body.grain) * 0.5f;
  albedo = tone > 0 ? mix(albedo, {1, 0.95f, 0.82f}, tone * 0.5f)
                    : mix(albedo, {0.14f, 0.08f, 0.1f}, -tone * 0.8f);
  V color = light >= 1 ? mix(albedo, kWarm, std::min(1.f, (light - 1) * 1.1f))
                       : mix(albedo, mix(kCool, albedo * albedo * 0.5f, 0.6f),
                             std::min(1.f, (1 - light) * 1.02f));
  if (body.shine > 0) {
    // Metal reflects a bright sky, a dark horizon and warm ground.
    const V r = n * (2 * n.z) - V{0, 0, 1};
    const float sky = smooth(-0.05f, 0.7f, r.y - r.x * 0.35f),
                edge = smooth(0.32f, 0, std::abs(r.y - r.x * 0.35f + 0.12f));
    color = mix(color, mix({0.36f, 0.25f, 0.2f}, {0.98f, 0.99f, 1}, sky) * (0.35f + 0.65f * light),
                body.shine * (0.16f + 0.16f * sky));
    color = mix(color, albedo * V{0.3f, 0.3f, 0.42f}, edge * body.shine * 0.62f);
    // All view rays are parallel, so one direction halfway between light and viewer serves every
    // pixel. More shine raises the exponent, which makes the spot smaller.
    const V half = unit(kLight + V{0, 0, 1});
    const float spark =
        std::pow(std::max(0.f, dot(n, half)), 10 + 50 * body.shine) * (0.1f + 0.9f * sun);
    color = mix(color, {1, 1, 0.96f}, clamp(spark * body.shine * 1.3f));
  }
  // A light from behind that shows only where the surface turns away from the viewer.
  const float rim = std::pow(clamp(1 - n.z), 2.2f) * clamp(dot(n, kBehind)) * clamp(open);
  color = mix(color, {1, 0.86f, 0.62f}, clamp(rim * 0.75f));
  pixel.color = color;
  return pixel;
}

// Thread t takes every n-th item: with 4 threads, the second does 1, 5, 9 and so on, which spreads
// costly rows evenly. It returns only after all threads have ended, so `work` may refer to the
// caller's variables, but different items must not write to the same place.
template <typename Work>
void inParallel(int count, Work work) {
  const int threads = std::max(1u, std::thread::hardware_concurrency());
  std::vector<std::thread> all;
  for (int t = 0; t < threads; t++)
    all.emplace_back([=] {
      for (int i = t; i < count; i += threads) work(i);
    });
  for (std::thread& thread : all) thread.join();
}

}  // namespace

// Works in three passes: shade all samples, find the lines by comparing neighboring samples, then
// average the samples of each pixel. Each pass needs the complete result of the one before.
int main() {
  // Width and height in pixels, samples along a pixel's side, the size of a pixel, the left and the
  // upper edge, and the widths of the outline and of the lines inside.
  int width, height, samples;
  float scale, left, top, outline, line;
  std::cin >> width >> height >> samples >> scale >> left >> top >> outline >> line;
  int count;
  std::cin >> count;
  bodies.resize(count);
  for (Body& b : bodies) std::cin >> b.softness >> b.shine >> b.pattern >> b.grain;
  std::cin >> count;
  parts.resize(count);
  for (Part& p : parts) {
    int corners;
    // `nearest` relies on the order of the parts: grouped by body, with each body's cuts at its
    // end.
    std::cin >> p.shape >> p.body >> p.cuts >> p.middle.x >> p.middle.y >> p.middle.z;
    for (V& a : p.axes) std::cin >> a.x >> a.y >> a.z;
    for (float& f : p.size) std::cin >> f;
    std::cin >> p.color.x >> p.color.y >> p.color.z >> p.reach >> corners;
    p.xs.resize(corners), p.ys.resize(corners);
    for (int i = 0; i < corners; i++) std::cin >> p.xs[i] >> p.ys[i];
  }

  const int w = width * samples, h = height * samples;
  std::vector<Sample> pixels(size_t(w) * h);
  const float step = scale / float(samples);
  inParallel(height, [&](int row) {
    std::vector<const Part*> near;
    for (int column = 0; column < width; column++) {
      const V middle = {left + (float(column) + 0.5f) * scale, top - (float(row) + 0.5f) * scale,
                        0};
      // One choice serves all samples of the pixel, as none is farther than `scale` from its
      // middle.
      choose(middle, {0, 0, -1}, near, scale);
      float front = -500;  // where the first part begins
      for (const Part* part : near)
        front = std::max(front, part->middle.z + part->reach + bodies[part->body].softness);
      Around around;
      for (int i = 0; i < samples * samples && !near.empty(); i++) {
        const int x = column * samples + i % samples, y = row * samples + i / samples;
        const V from = {left + (float(x) + 0.5f) * step, top - (float(y) + 0.5f) * step, front};
        const float t = march(near, from, {0, 0, -1}, front + 500);
        // Subtracting `front`, which differs between pixels, turns the way into a depth that
        // neighbors can compare. It equals -z.
        if (t >= 0) pixels[size_t(y) * w + x] = shade(near, from + V{0, 0, -t}, t - front, around);
      }
    }
  });

  // Dark lines: around the whole sculpture, and where something is in front of something else.
  std::vector<float> ink(pixels.size()), cover(pixels.size());
  // From here on, widths are counted in samples, not in pixels.
  const float outer = outline * samples, inner = line * samples;
  inParallel(h, [&](int y) {
    for (int x = 0; x < w; x++) {
      const size_t at = size_t(y) * w + x;
      const Sample& here = pixels[at];
      const int reach = int(std::ceil(here.body < 0 ? outer : inner));
      for (int dy = -reach; dy <= reach; dy++)
        for (int dx = -reach; dx <= reach; dx++) {
          const int nx = x + dx, ny = y + dy;
          if (nx < 0 || ny < 0 || nx >= w || ny >= h) continue;
          const float away = far(float(dx), float(dy));
          const Sample& other = pixels[size_t(ny) * w + nx];
          if (here.body < 0) {
            // The half softens the outline's rim: with a width of 3, a sample 2.5 away is covered
            // fully and one 3 away by half.
            if (other.body >= 0) cover[at] = std::max(cover[at], clamp(outer + 0.5f - away));
          } else if (other.body >= 0 && away <= inner) {
            const float step =
                here.away - other.away;  // positive if this sample is behind the other one
            // Only the sample behind gets the line, so an edge isn't inked on both sides. Within
            // one body, the limit grows with the distance between the samples, or steep slopes
            // would count as edges. For away 2, scale 0.5 and 2 samples it is 3 + 1.6 = 4.6.
            const bool isEdge = other.body != here.body
                                    ? step > 0.25f
                                    : step > 3.f + 0.8f * away * scale / samples * 4;
            if (isEdge)
              ink[at] = std::max(
                  ink[at],
                  clamp(inner + 0.5f - away) *
                      (other.body != here.body ? smooth(0.25f, 2, step) * 0.5f + 0.4f : 0.75f));
          }
        }
    }
  });

  std::string out(size_t(width) * height * 4, '\0');
  for (int y = 0; y < height; y++)
    for (int x = 0; x < width; x++) {
      V sum;
      float opacity = 0;
      for (int i = 0; i < samples * samples; i++) {
        const size_t at = size_t(y * samples + i / samples) * w + x * samples + i % samples;
        const bool isThere = pixels[at].body >= 0;
        const float a = isThere ? 1 : cover[at];
        sum = sum + (isThere ? mix(pixels[at].color, kInk, ink[at]) : kInk) * a;
        opacity += a;
      }
      char* p = &out[(size_t(y) * width + x) * 4];
      // Colors were weighted by their opacity, so dividing by its sum keeps empty samples from
      // darkening the rim. One solid sample and one half covered out of 4 give an opacity of 1.5 /
      // 4, which is written as 96.
      const V c = opacity > 0 ? sum * (1 / opacity) : V{};
      const float values[] = {c.x, c.y, c.z, opacity / float(samples * samples)};
      for (int i = 0; i < 4; i++) p[i] = char(int(clamp(values[i]) * 255 + 0.5f));
    }
  std::fwrite(out.data(), 1, out.size(), stdout);
}
