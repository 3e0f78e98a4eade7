// All colours as a solid: the hue goes around the axis, the saturation outwards and the lightness
// upwards.
#pragma once

#include "engine/render/meshNode.h"

void hslModel();
// Only the half from 90 to 270 degrees, which shows the colours inside.
void hslModel_2();

// The rim points are one degree apart, from the first angle to the last, both included.
Mesh hslCylinder(double radius, double height, int fromDegree, int toDegree);
