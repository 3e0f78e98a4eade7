// Like smoothstep, but `from` may be greater than `to`.
float softStep(float from, float to, float x) {
  float t = clamp((x - from) / (to - from), 0.0, 1.0);
  return t * t * (3.0 - 2.0 * t);
}
