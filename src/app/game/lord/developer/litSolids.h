// Two solids in the light: a cylinder, and the body that two crossing cylinders have in common.
// Their normals travel as colours.
#pragma once

#include "engine/render/meshNode.h"

void createCylinder();
// In that many steps from pole to pole.
void createMouhefanggaiMesh(int block = 20);

Mesh getCylinderMeshInfo(double r = 10, double h = 10, int block = 360);
Mesh getMouhefanggaiMesh(double r = 10, int block = 720);
