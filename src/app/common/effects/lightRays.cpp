/*
 * Draws a fan of glowing rays that turns with the scheduler's time, so no angle is stored between
 * draws. Each ray fades out towards its tip and sides, and the whole fan goes to the canvas as one
 * list of triangles.
 */
#include "app/common/effects/lightRays.h"

#include <cmath>
#include <vector>

#include "engine/gpu/canvas.h"

lightRays::lightRays(double length, Color color) : length_(length), light_(color) {}

void lightRays::draw(Canvas& canvas) {
  constexpr int kRays = 14;
  constexpr double kTurn = 0.22;  // radians a second
  constexpr double kWidth = 0.2;  // radians from a ray's middle to its side
  const double turned = scheduler().time() * kTurn;
  Color dark = light_;
  dark.a = 0;
  const auto at = [](double angle, double length, Color color) {
    return Vertex{float(std::cos(angle) * length), float(std::sin(angle) * length), 0, 0, color};
  };
  std::vector<Vertex> vertices;
  for (int i = 0; i < kRays; ++i) {
    const double middle = turned + 2 * M_PI * i / kRays;
    // Every second ray is shorter, 210 instead of 300 by default; an even `kRays` keeps them
    // alternating all around.
    const double length = length_ * (i % 2 ? 0.7 : 1);
    // Brightest along its middle, and nothing at its edge.
    const Vertex begin = at(0, 0, dark), bright = at(middle, length * 0.36, light_),
                 end = at(middle, length, dark);
    // Two triangles for each side, thus 12 vertices a ray.
    for (double side : {-kWidth, kWidth}) {
      const Vertex edge = at(middle + side, length * 0.8, dark);
      vertices.insert(vertices.end(), {begin, bright, edge, bright, end, edge});
    }
  }
  canvas.setBlend(Blend::Glow);
  canvas.triangles(nullptr, vertices.data(), int(vertices.size()));
}
