// Passes on the direction of each light, in the space of the camera or, if a picture holds the
// normals, measured along the surface.
#include "shaders/lightNormalMesh/lights.glsl"

out vec2 TextureCoordOut;
#if MAX_POINT_LIGHT_NUM > 0
uniform vec3 u_PointLightSourcePosition[MAX_POINT_LIGHT_NUM];
out vec3 v_vertexToPointLightDirection[MAX_POINT_LIGHT_NUM];
#endif
#if MAX_SPOT_LIGHT_NUM > 0
uniform vec3 u_SpotLightSourcePosition[MAX_SPOT_LIGHT_NUM];
out vec3 v_vertexToSpotLightDirection[MAX_SPOT_LIGHT_NUM];
#endif

#ifdef USE_NORMAL_MAPPING
#if MAX_DIRECTIONAL_LIGHT_NUM > 0
uniform vec3 u_DirLightSourceDirection[MAX_DIRECTIONAL_LIGHT_NUM];
out vec3 v_dirLightDirection[MAX_DIRECTIONAL_LIGHT_NUM];
#endif
#if MAX_SPOT_LIGHT_NUM > 0
uniform vec3 u_SpotLightSourceDirection[MAX_SPOT_LIGHT_NUM];
out vec3 v_spotLightDirection[MAX_SPOT_LIGHT_NUM];
#endif
#elif defined(HAS_LIGHTS)
out vec3 v_normal;
#endif

void handOn(vec3 position, vec3 normal, vec3 tangent, vec3 binormal) {
  mat3 surface = mat3(1);
#ifdef USE_NORMAL_MAPPING
  // A vector multiplied from the left is measured along each column of the matrix.
  surface = mat3(normalize(uNormalMatrix * tangent), normalize(uNormalMatrix * binormal),
                 normalize(uNormalMatrix * normal));
#if MAX_DIRECTIONAL_LIGHT_NUM > 0
  for (int i = 0; i < MAX_DIRECTIONAL_LIGHT_NUM; ++i)
    v_dirLightDirection[i] = u_DirLightSourceDirection[i] * surface;
#endif
#if MAX_SPOT_LIGHT_NUM > 0
  for (int i = 0; i < MAX_SPOT_LIGHT_NUM; ++i)
    v_spotLightDirection[i] = u_SpotLightSourceDirection[i] * surface;
#endif
#elif defined(HAS_LIGHTS)
  v_normal = uNormalMatrix * normal;
#endif
#if MAX_POINT_LIGHT_NUM > 0
  for (int i = 0; i < MAX_POINT_LIGHT_NUM; ++i)
    v_vertexToPointLightDirection[i] = (u_PointLightSourcePosition[i] - position) * surface;
#endif
#if MAX_SPOT_LIGHT_NUM > 0
  for (int i = 0; i < MAX_SPOT_LIGHT_NUM; ++i)
    v_vertexToSpotLightDirection[i] = (u_SpotLightSourcePosition[i] - position) * surface;
#endif
}
