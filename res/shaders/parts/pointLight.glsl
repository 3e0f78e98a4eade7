// Light from one point: on all sides, on what faces it, and its reflection.
uniform vec3 lightAmbient, lightDiffuse, lightSpecular;
uniform vec3 lightColor;   // of the reflection alone
uniform float brightness;  // the greater, the smaller the reflection
uniform int blinn;         // 1: reflects by the direction between light and eye

float reflection(vec3 normal, vec3 toLight, vec3 toEye) {
  vec3 mirrored = 2.0 * dot(normal, toLight) * normal - toLight;
  float facing = blinn == 1 ? dot(normal, normalize(toLight + toEye)) : dot(toEye, mirrored);
  return pow(max(facing, 0.0), brightness);
}

// `mask` is how much each colour is reflected there.
vec3 lit(vec3 color, vec3 normal, vec3 toLight, vec3 toEye, vec3 mask) {
  return lightAmbient * color + lightDiffuse * max(dot(normal, toLight), 0.0) * color +
         lightSpecular * reflection(normal, toLight, toEye) * mask * lightColor;
}
