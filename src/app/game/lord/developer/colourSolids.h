// All colours as a solid: the hue goes around the axis, the saturation outwards and the lightness
// upwards.
#pragma once

#include "engine/render/meshNode.h"

void hslModel();
// Shows only the half from 90 to 270 degrees, so that the colours inside are visible.
void hslModel_2();

// Returns the part of the solid between two angles. Its rim has a point for each degree, including
// both ends.
Mesh hslCylinder(double radius, double height, int fromDegree, int toDegree);
