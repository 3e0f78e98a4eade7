/*
 * Draws a rectangle as a single quad without a texture, with the colour running from the bottom
 * edge to the top.
 */
#include "engine/gpu/canvas.h"

void Canvas::fill(const Rect& area, Color color) { fill(area, color, color); }

void Canvas::fill(const Rect& a, Color bottom, Color top) {
  float l = float(a.x), b = float(a.y), r = float(a.right()), t = float(a.top());
  Vertex quad[] = {
      {l, b, 0, 1, bottom}, {r, b, 1, 1, bottom}, {r, t, 1, 0, top}, {l, t, 0, 0, top}};
  quads(nullptr, quad, 4);
}
