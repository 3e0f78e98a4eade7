// Returns the distance to the next whole number in pixels. Where `value` doesn't change, there is
// no line.
float pixelsToLine(float value) {
  float perPixel = fwidth(value);
  return perPixel < 1e-5 ? 1e5 : abs(fract(value - 0.5) - 0.5) / perPixel;
}

// Returns 1 on the line, and 0 from `thickness` pixels on.
float lineStrength(float pixels, float thickness) {
  return (thickness - min(thickness, pixels)) / thickness;
}
