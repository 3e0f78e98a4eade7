// Drops on a window: some run down, others stay for a while. Each drop bends the picture behind it.
// Nothing is drawn between the drops.
#include "shaders/parts/softStep.glsl"

const float kPi = 3.1415926538;
const float kZoom = 1.3;

in vec2 v_texCoord;
uniform float u_time, u_seed;
uniform float u_densty;  // sets how many cells have a drop

float N21(vec2 cell) {
  return fract(sin(dot(cell, vec2(12.9898, 78.233)) + u_seed * 2.0 * kPi) * 4.37585453123);
}

vec3 N13(float p) {
  vec3 q = fract(vec3(p + u_seed * 123.45678) * vec3(0.1031, 0.11369, 0.13787));
  q += dot(q, q.yzx + 19.19);
  return fract(vec3((q.x + q.y) * q.z, (q.x + q.z) * q.y, (q.y + q.z) * q.x));
}

// Returns a value that rises to 1 at `top` and falls to 0 at 1.
float saw(float top, float x) { return softStep(0.0, top, x) * softStep(1.0, top, x); }

vec2 runningDrops(vec2 place) {
  vec2 cells = place * 6.0 / kZoom;
  cells.y += 0.25 * u_time;
  float n = N21(floor(cells));
  float t = mod(u_time + 2.0 * kPi * n, 2.0 * kPi);
  vec2 inCell = fract(cells) - 0.5;

  float w = (place.y - 0.5) * 10.0;
  float x = (n - 0.5) * 0.8;
  float wiggle = sin(w) * sin(w);
  x += (0.4 - abs(x)) * sin(3.0 * w) * wiggle * wiggle * wiggle * 0.45;
  float y = -0.45 * sin(t + sin(t + 0.5 * sin(t))) - (inCell.x - x) * (inCell.x - x);

  vec2 fromDrop = inCell - vec2(x, y);
  float drop = softStep(0.05, 0.03, length(fromDrop));
  vec2 fromTrail = inCell - vec2(x, 0.25 * t);
  fromTrail.y = (fract(8.0 * fromTrail.y) - 0.5) / 8.0;
  float trail = softStep(0.03, 0.01, length(fromTrail)) * softStep(0.5, y, inCell.y) *
                softStep(-0.05, 0.05, fromDrop.y);
  return (drop * fromDrop + trail * fromTrail) * step(n, 0.4 * u_densty);
}

vec2 standingDrops(vec2 place) {
  vec2 cells = place * vec2(0.7, 1) * 30.0 / kZoom;
  vec2 cell = floor(cells);
  float n = N21(cell);
  vec3 m = N13(107.45 * cell.x + 3543.654 * cell.y);
  vec2 fromDrop = fract(cells) - 0.5 - (m.xy - 0.5) * 0.6;
  float fade = saw(0.025, fract(u_time / 2.0 + m.z));
  float size = N21(vec2(3, 5) * cell) / 5.0 + 0.1;
  float amount = softStep(size, 0.03, length(fromDrop)) * fade * fract(10.0 * m.z) *
                 step(n, 0.25 * u_densty);
  return amount * fromDrop * 0.45;
}

void main() {
  vec2 bend = standingDrops(v_texCoord) + runningDrops(v_texCoord);
  float shine = max(bend.x - bend.y, 0.0) * 1.5;
  vec4 behind = texture(uTexture, v_texCoord + bend);
  fragColor = vec4(behind.rgb + shine * behind.a, behind.a) * step(0.001, length(bend));
}
