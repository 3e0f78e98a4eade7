// How far the next whole number is, in pixels. Where the value stays the same no line is crossed.
float pixelsToLine(float value) {
  float perPixel = fwidth(value);
  return perPixel < 1e-5 ? 1e5 : abs(fract(value - 0.5) - 0.5) / perPixel;
}

// 1 on the line, 0 from `thickness` pixels on.
float lineStrength(float pixels, float thickness) {
  return (thickness - min(thickness, pixels)) / thickness;
}
