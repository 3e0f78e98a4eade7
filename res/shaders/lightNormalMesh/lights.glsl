// The code that builds the program defines how many lights there are, and USE_NORMAL_MAPPING if a
// picture holds the normals.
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
