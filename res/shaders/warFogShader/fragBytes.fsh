// A round patch of fog. Its rim is wavy, and differs from patch to patch.
in vec2 place, middle;

void main() {
  vec2 way = place - middle;
  float angle = way == vec2(0) ? 0.0 : atan(way.y, way.x);
  float inner = 0.5 + 0.1 * sin(1.0 + 2.0 * angle + middle.y);
  float outer = 1.0 + 0.3 * sin(2.0 + angle + middle.x * middle.y);
  fragColor = vec4(vec3(1.0 - smoothstep(inner, outer, length(way))), 1);
}
