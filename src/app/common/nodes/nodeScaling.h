// Scaling nodes and pictures to a size.
#pragma once

#include <vector>

#include "engine/scene/node.h"

// Scales the node in proportion to fit into the size. Returns the scale.
double VornDSetBestScale(Node& node, Size size);
// Converts the margins {top, bottom, left, right} of a picture to the rectangle in its middle that
// stretches.
Rect gConverToCapInsets(const std::vector<double>& margins, Size size);

struct BestSize {
  Size size;
  double scale;
};
// Scales the size in proportion so that it just covers `limit`.
BestSize VornDGetBestSize(Size size, Size limit);
