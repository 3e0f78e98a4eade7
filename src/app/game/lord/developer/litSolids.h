// Two lit solids: a cylinder, and the body that two crossing cylinders have in common. Their
// normals are passed as colours.
#pragma once

#include "engine/render/meshNode.h"

void createCylinder();
// `block` is the number of steps from pole to pole.
void createMouhefanggaiMesh(int block = 20);

Mesh getCylinderMeshInfo(double r = 10, double h = 10, int block = 360);
Mesh getMouhefanggaiMesh(double r = 10, int block = 720);
