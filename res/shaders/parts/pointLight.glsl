// The light of a lamp: everywhere, on surfaces that face the lamp, and reflected.
uniform vec3 lightAmbient, lightDiffuse, lightSpecular;
uniform vec3 lightColor;   // only for reflections
uniform float brightness;  // a greater value makes reflections smaller
uniform int blinn;         // 1: reflections depend on the direction between light and camera

float reflection(vec3 normal, vec3 toLight, vec3 toEye) {
  vec3 mirrored = 2.0 * dot(normal, toLight) * normal - toLight;
  float facing = blinn == 1 ? dot(normal, normalize(toLight + toEye)) : dot(toEye, mirrored);
  return pow(max(facing, 0.0), brightness);
}

// `mask` is how much of each channel the surface reflects.
vec3 lit(vec3 color, vec3 normal, vec3 toLight, vec3 toEye, vec3 mask) {
  return lightAmbient * color + lightDiffuse * max(dot(normal, toLight), 0.0) * color +
         lightSpecular * reflection(normal, toLight, toEye) * mask * lightColor;
}
