// Multiplies a picture by the sum of all lights of the scene.
#include "shaders/lightNormalMesh/lights.glsl"
#include "shaders/parts/color.glsl"

in vec2 TextureCoordOut;
uniform vec4 u_color;  // the node's colour
uniform vec3 u_AmbientLightSourceColor;

#ifdef USE_NORMAL_MAPPING
uniform sampler2D u_normalTex;
vec3 normal() { return normalize(texture(u_normalTex, TextureCoordOut).rgb * 2.0 - 1.0); }
#elif defined(HAS_LIGHTS)
in vec3 v_normal;
vec3 normal() { return normalize(v_normal); }
#endif

#if MAX_DIRECTIONAL_LIGHT_NUM > 0
uniform vec3 u_DirLightSourceColor[MAX_DIRECTIONAL_LIGHT_NUM];
#ifdef USE_NORMAL_MAPPING
in vec3 v_dirLightDirection[MAX_DIRECTIONAL_LIGHT_NUM];
#define DIRECTION v_dirLightDirection
#else
uniform vec3 u_DirLightSourceDirection[MAX_DIRECTIONAL_LIGHT_NUM];
#define DIRECTION u_DirLightSourceDirection
#endif
#endif

#if MAX_POINT_LIGHT_NUM > 0
uniform vec3 u_PointLightSourceColor[MAX_POINT_LIGHT_NUM];
uniform float u_PointLightSourceRange[MAX_POINT_LIGHT_NUM];
in vec3 v_vertexToPointLightDirection[MAX_POINT_LIGHT_NUM];
#endif

#if MAX_SPOT_LIGHT_NUM > 0
uniform vec3 u_SpotLightSourceColor[MAX_SPOT_LIGHT_NUM];
uniform float u_SpotLightSourceRange[MAX_SPOT_LIGHT_NUM];
// Cosines of the angles at which the light ends, and at which it is full.
uniform vec2 u_SpotLightSourceCone[MAX_SPOT_LIGHT_NUM];
in vec3 v_vertexToSpotLightDirection[MAX_SPOT_LIGHT_NUM];
#ifdef USE_NORMAL_MAPPING
in vec3 v_spotLightDirection[MAX_SPOT_LIGHT_NUM];
#define SPOT_DIRECTION v_spotLightDirection
#else
uniform vec3 u_SpotLightSourceDirection[MAX_SPOT_LIGHT_NUM];
#define SPOT_DIRECTION u_SpotLightSourceDirection
#endif
#endif

// Returns the share of a light that arrives from a point; 0 from `range` on.
float fromPoint(vec3 normal, vec3 toLight, float range) {
  vec3 way = toLight / range;
  return max(dot(normal, normalize(toLight)), 0.0) * clamp(1.0 - dot(way, way), 0.0, 1.0);
}

void main() {
  vec4 color = texel(uTexture, TextureCoordOut);
  vec3 light = u_AmbientLightSourceColor;
#if MAX_DIRECTIONAL_LIGHT_NUM > 0
  for (int i = 0; i < MAX_DIRECTIONAL_LIGHT_NUM; ++i)
    light += u_DirLightSourceColor[i] * max(dot(normal(), -normalize(DIRECTION[i])), 0.0);
#endif
#if MAX_POINT_LIGHT_NUM > 0
  for (int i = 0; i < MAX_POINT_LIGHT_NUM; ++i)
    light += u_PointLightSourceColor[i] *
             fromPoint(normal(), v_vertexToPointLightDirection[i], u_PointLightSourceRange[i]);
#endif
#if MAX_SPOT_LIGHT_NUM > 0
  for (int i = 0; i < MAX_SPOT_LIGHT_NUM; ++i) {
    vec3 toLight = v_vertexToSpotLightDirection[i];
    float middle = dot(normalize(SPOT_DIRECTION[i]), -normalize(toLight));
    light += u_SpotLightSourceColor[i] *
             smoothstep(u_SpotLightSourceCone[i].x, u_SpotLightSourceCone[i].y, middle) *
             fromPoint(normal(), toLight, u_SpotLightSourceRange[i]);
  }
#endif
  fragColor = shown(vec4(color.rgb * light, color.a) * u_color);
}
