// All colours as a solid: around its axis the hue, outwards the saturation, upwards the lightness.
#pragma once

#include "engine/render/meshNode.h"

void hslModel();
// The half from 90 to 270 degrees, so that the colours inside are seen.
void hslModel_2();

// Rim points stand a degree apart, from the first angle to the last, both included.
Mesh hslCylinder(double radius, double height, int fromDegree, int toDegree);
