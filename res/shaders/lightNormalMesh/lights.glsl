// Whoever builds the program says how many lights there are, and defines USE_NORMAL_MAPPING when
// the normals stand in a picture.
#ifndef MAX_DIRECTIONAL_LIGHT_NUM
#define MAX_DIRECTIONAL_LIGHT_NUM 0
#endif
#ifndef MAX_POINT_LIGHT_NUM
#define MAX_POINT_LIGHT_NUM 0
#endif
#ifndef MAX_SPOT_LIGHT_NUM
#define MAX_SPOT_LIGHT_NUM 0
#endif
#if MAX_DIRECTIONAL_LIGHT_NUM > 0 || MAX_POINT_LIGHT_NUM > 0 || MAX_SPOT_LIGHT_NUM > 0
#define HAS_LIGHTS
#endif
