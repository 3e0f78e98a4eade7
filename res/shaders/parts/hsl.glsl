// Returns hue (from 0 to 1), saturation and lightness.
vec3 toHsl(vec3 c) {
  float high = max(max(c.r, c.g), c.b), low = min(min(c.r, c.g), c.b);
  float lightness = (high + low) / 2.0, range = high - low;
  if (range == 0.0) return vec3(0, 0, lightness);
  float saturation = range / (lightness > 0.5 ? 2.0 - 2.0 * lightness : 2.0 * lightness);
  float hue;
  if (c.r > c.g && c.r > c.b) {
    hue = (c.g - c.b) / range + (c.g < c.b ? 6.0 : 0.0);
  } else if (c.g > c.b) {
    hue = (c.b - c.r) / range + 2.0;
  } else {
    hue = (c.r - c.g) / range + 4.0;
  }
  return vec3(hue / 6.0, saturation, lightness);
}

float channelOfHue(float low, float high, float hue) {
  hue = hue < 0.0 ? hue + 1.0 : hue > 1.0 ? hue - 1.0 : hue;
  if (hue * 6.0 < 1.0) return low + (high - low) * hue * 6.0;
  if (hue * 2.0 < 1.0) return high;
  if (hue * 3.0 < 2.0) return low + (high - low) * (2.0 / 3.0 - hue) * 6.0;
  return low;
}

vec3 fromHsl(vec3 hsl) {
  float s = hsl.y, l = hsl.z;
  if (s == 0.0) return vec3(l);
  float high = l < 0.5 ? l * (1.0 + s) : l + s - l * s, low = 2.0 * l - high;
  return vec3(channelOfHue(low, high, hsl.x + 1.0 / 3.0), channelOfHue(low, high, hsl.x),
              channelOfHue(low, high, hsl.x - 1.0 / 3.0));
}
