// Scaling nodes and pictures to a size.
#pragma once

#include <vector>

#include "engine/scene/node.h"

// Scales the node so that it just fits the size. Returns the scale.
double VornDSetBestScale(Node& node, Size size);
// Margins {top, bottom, left, right} of a picture as the part in its middle that stretches.
Rect gConverToCapInsets(const std::vector<double>& margins, Size size);

struct BestSize {
  Size size;
  double scale;
};
// The size scaled so that it just covers the limit.
BestSize VornDGetBestSize(Size size, Size limit);
