// Shifts colours towards another hue, saturation and value within `timeDuration`.
uniform highp float time, timeDuration;
uniform int isShow;  // 0: colours stay as they are

const float kSmall = 0.001;  // avoids a division by 0 for gray and black

vec3 rgbToHsv(vec3 c) {
  float value = max(max(c.r, c.g), c.b), range = value - min(min(c.r, c.g), c.b);
  float part = 6.0 * range + kSmall, hue;
  if (c.r >= c.g && c.r >= c.b) {
    hue = (c.g - c.b) / part + (c.g < c.b ? 1.0 : 0.0);
  } else if (c.g >= c.b) {
    hue = 1.0 / 3.0 + (c.b - c.r) / part;
  } else {
    hue = 2.0 / 3.0 + (c.r - c.g) / part;
  }
  return vec3(hue, range / (value + kSmall), value);
}

vec3 hsvToRgb(vec3 hsv) {
  vec3 c = clamp(abs(6.0 * fract(hsv.x + vec3(1, 2.0 / 3.0, 1.0 / 3.0)) - 3.0) - 1.0, 0.0, 1.0);
  return hsv.z * (1.0 - hsv.y + hsv.y * c);
}

// `target` holds the degrees by which the hue turns, and factors for saturation and value.
vec3 shifted(vec3 color, vec3 target) {
  if (isShow == 0) return color;
  float progress = timeDuration > 0.0 ? clamp(time / timeDuration, 0.0, 1.0) : 1.0;
  vec3 hsv = rgbToHsv(color);
  hsv.x = fract(hsv.x + target.x / 360.0 * progress);
  hsv.yz = clamp(hsv.yz * (1.0 - (1.0 - target.yz) * progress), 0.0, 1.0);
  return hsvToRgb(hsv);
}
