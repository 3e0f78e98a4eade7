// Moves a vertex with up to four joints of a model.
#define SKINNING_JOINT_COUNT 60

in vec4 a_blendWeight, a_blendIndex;
uniform vec4 u_matrixPalette[SKINNING_JOINT_COUNT * 3];  // three rows for each joint

mat3x4 joint(float index, float weight) {
  int row = int(index) * 3;
  return weight * mat3x4(u_matrixPalette[row], u_matrixPalette[row + 1], u_matrixPalette[row + 2]);
}

// Returns a matrix to be multiplied from the left: by (position, 1) or by (direction, 0).
mat3x4 joints() {
  mat3x4 rows = joint(a_blendIndex.x, a_blendWeight.x);
  // The first weight that isn't above 0 ends the list.
  if (a_blendWeight.y <= 0.0) return rows;
  rows += joint(a_blendIndex.y, a_blendWeight.y);
  if (a_blendWeight.z <= 0.0) return rows;
  rows += joint(a_blendIndex.z, a_blendWeight.z);
  if (a_blendWeight.w <= 0.0) return rows;
  return rows + joint(a_blendIndex.w, a_blendWeight.w);
}
