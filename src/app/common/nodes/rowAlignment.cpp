/*
 * Places nodes one after another while a running `advance` tracks the room already used. The
 * `VornDAlignNodeArray…` variants for rows only work out a starting edge, from the first node, a
 * centre or a limit, and leave the placing to `VornDAlignNodeArrayOnBeginX`; columns do the same
 * through `VornDAlignNodeArrayOnBeginY`. Nothing is remembered between calls, so a row must be
 * aligned again after a size, scale or visibility changes. Nodes behind the first null keep their
 * place.
 */
#include "app/common/nodes/rowAlignment.h"

#include <algorithm>
#include <cmath>

namespace {

double paddingOf(const Paddings& paddings, std::size_t i) {
  return i < paddings.size() ? paddings[i] : 0;
}

// The number of nodes before the first null.
std::size_t countOf(const NodeArray& nodes) {
  return std::size_t(std::find(nodes.begin(), nodes.end(), nullptr) - nodes.begin());
}

// Reverses the placing formula of `VornDAlignNodeArrayOnBeginX`: x 50, anchor 0.5 and a scaled
// width of 20 give the left edge 40, and placing from 40 gives 50 again. So an unmirrored first
// node without margins stays put.
double scaledBeginX(const Node& node, bool isRA) {
  double width = node.width() * node.scaleX();
  return isRA ? node.x() + (1 - node.anchor().x) * width : node.x() - node.anchor().x * width;
}

// The row's length, including gaps. Ignores margins, and subtracts the width of mirrored nodes.
double rowLength(const NodeArray& nodes, const Paddings& paddings) {
  double length = 0;
  for (std::size_t i = 0; i < countOf(nodes); ++i)
    length += nodes[i]->width() * nodes[i]->scaleX() + paddingOf(paddings, i);
  return length;
}

}  // namespace

// An empty row needs its own case, as the unsigned `size() - 1` would wrap round to a huge count.
Paddings evenPaddings(const NodeArray& row, double gap) {
  return Paddings(row.empty() ? 0 : row.size() - 1, gap);
}

double VornDAlignNodeArrayOnBeginX(double beginx, const NodeArray& nodeArray, bool isRA,
                                   const Paddings& paddingArray, bool onlyVisible) {
  static const Key marginLeft("__marginLeft"), marginRight("__marginRight");
  double advance = 0;
  for (std::size_t i = 0; i < countOf(nodeArray); ++i) {
    Node& node = *nodeArray[i];
    // Skipped before `advance` grows, so the row closes up over a hidden node and its gap. The
    // index still counts it, which keeps the other nodes matched to their own gaps.
    if (onlyVisible && !node.isVisible()) continue;
    double scale = std::abs(node.scaleX());
    double width = node.width() * scale;
    double left = node.field(marginLeft).num() * scale;
    double right = node.field(marginRight).num() * scale;
    // From 100, a node of width 40 with anchor 0.5 and a gap of 10 gets x 120, and the next one
    // starts at 150. With `isRA` these are 80 and 50.
    node.setX(isRA ? beginx - advance - (1 - node.anchor().x) * width + right
                   : beginx + advance + node.anchor().x * width - left);
    // Must follow `setX`, which needs the room used before this node. Margins shorten the step:
    // width 40, gap 10 and two margins of 5 give 40.
    advance += width + paddingOf(paddingArray, i) - left - right;
  }
  return advance;
}

double VornDAlignNodeArray(const NodeArray& nodeArray, bool isRA, const Paddings& paddingArray) {
  if (countOf(nodeArray) == 0) return 0;
  return VornDAlignNodeArrayOnBeginX(scaledBeginX(*nodeArray[0], isRA), nodeArray, isRA,
                                     paddingArray);
}

double VornDAlignNodeArrayOnCenterX(double centerx, const NodeArray& nodeArray, bool isRA,
                                    const Paddings& paddingArray) {
  double half = rowLength(nodeArray, paddingArray) / 2;
  return VornDAlignNodeArrayOnBeginX(isRA ? centerx + half : centerx - half, nodeArray, isRA,
                                     paddingArray);
}

double VornDAlignNodeArrayOnLimitX(const NodeArray& nodeArray, bool isRA,
                                   const Paddings& paddingArray, bool isLimitR, double limitX) {
  if (countOf(nodeArray) == 0) return 0;
  return VornDAlignNodeArrayOnBeginLimitX(scaledBeginX(*nodeArray[0], isRA), nodeArray, isRA,
                                          paddingArray, isLimitR, limitX);
}

double VornDAlignNodeArrayOnBeginLimitX(double beginx, const NodeArray& nodeArray, bool isRA,
                                        const Paddings& paddingArray, bool isLimitR,
                                        double limitX) {
  double length = rowLength(nodeArray, paddingArray);
  // The limit is applied to the left edge in both directions, then turned back into a starting
  // edge. With `isRA`, begin 300 and length 200, the left edge is 100; a right limit of 250 pulls
  // it to 50, so the row starts at 250. A row that is too long sticks out on the other side.
  double left = isRA ? beginx - length : beginx;
  left = isLimitR ? std::min(left, limitX - length) : std::max(left, limitX);
  return VornDAlignNodeArrayOnBeginX(isRA ? left + length : left, nodeArray, isRA, paddingArray);
}

double VornDAlignNodeArrayOnBeginY(double beginy, const NodeArray& nodeArray, bool isUpDown,
                                   const Paddings& paddingArray) {
  double advance = 0;
  for (std::size_t i = 0; i < countOf(nodeArray); ++i) {
    Node& node = *nodeArray[i];
    double height = node.height() * node.scaleY();
    node.setY(isUpDown ? beginy - advance - (1 - node.anchor().y) * height
                       : beginy + advance + node.anchor().y * height);
    advance += height + paddingOf(paddingArray, i);
  }
  return advance;
}

double VornDAlignNodeArrayV(const NodeArray& nodeArray, bool isUpDown,
                            const Paddings& paddingArray) {
  if (countOf(nodeArray) == 0) return 0;
  const Node& first = *nodeArray[0];
  double height = first.height() * first.scaleY();
  double begin = isUpDown ? first.y() + (1 - first.anchor().y) * height
                          : first.y() - first.anchor().y * height;
  return VornDAlignNodeArrayOnBeginY(begin, nodeArray, isUpDown, paddingArray);
}

double VornDGetNodeBeginX(const Node& node, bool isRA) {
  return isRA ? node.x() + (1 - node.anchor().x) * node.width()
              : node.x() - node.anchor().x * node.width();
}

double VornDGetNodeBeginY(const Node& node, bool isUpDown) {
  return isUpDown ? node.y() + (1 - node.anchor().y) * node.height()
                  : node.y() - node.anchor().y * node.height();
}

void VornDAlignHNodesOnCenterX(const NodeArray& nodes, double posx, double totalWidth,
                               bool isRightAlign) {
  std::size_t count = countOf(nodes);
  // Not finite without nodes, but then the loop doesn't use it. A width of 300 for three nodes
  // gives middles at 50, 150 and 250.
  double share = totalWidth / double(count);
  for (std::size_t i = 0; i < count; ++i) {
    double middle = share * (double(i) + 0.5);
    nodes[i]->setX(isRightAlign ? posx + totalWidth - middle : posx + middle);
  }
}

void VornDAlignPos(const Node& target, Point pos, Node& alginNode, const Node& parent) {
  alginNode.setPosition(parent.toNode(target.toWorld(pos)));
}

void VornDAlignPosAR(const Node& target, Point pos, Node& alginNode, const Node& parent) {
  alginNode.setPosition(parent.toNode(target.toWorldFromAnchor(pos)));
}
