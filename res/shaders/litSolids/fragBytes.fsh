// Copper in a white light.
in vec3 v_normal, v_position;
uniform vec3 u_light;  // the direction to the light
uniform float u_lightIntensity;
uniform vec3 u_camera;

const vec3 kColor = vec3(0.8, 0.3, 0.0);

void main() {
  float facing = dot(v_normal, u_light);
  vec3 ambient = 0.2 * kColor, diffuse = kColor * u_lightIntensity * max(facing, 0.0);
  vec3 reflected = 2.0 * facing * v_normal - u_light;
  float shine = pow(max(dot(reflected, normalize(u_camera - v_position)), 0.0), 32.0);
  fragColor = vec4(ambient + diffuse + vec3(shine), 1.0);
}
