/*
 * Works out proportional scales for fitting inside or covering a size, and the stretchable middle
 * of a picture.
 */
#include "app/common/nodes/nodeScaling.h"

#include <algorithm>

double VornDSetBestScale(Node& node, Size size) {
  // The smaller ratio keeps both sides within the size.
  double scale = std::min(size.width / node.width(), size.height / node.height());
  node.setScale(scale);
  return scale;
}

Rect gConverToCapInsets(const std::vector<double>& margins, Size size) {
  double top = margins.at(0), bottom = margins.at(1), left = margins.at(2), right = margins.at(3);
  return {left, top, size.width - right - left, size.height - top - bottom};
}

BestSize VornDGetBestSize(Size size, Size limit) {
  // Compares proportions to find the side that decides. Covering 200 by 200 with 100 by 50 takes
  // the height: scale 4 gives 400 by 200.
  bool isLimitTaller = limit.width / limit.height <= size.width / size.height;
  double scale = isLimitTaller ? limit.height / size.height : limit.width / size.width;
  return {{size.width * scale, size.height * scale}, scale};
}
