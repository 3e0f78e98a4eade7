// Aligns nodes in a row or column, each followed by a gap of its own: from the first node's edge,
// from a given position, around a centre, or within a limit.
//
// A row runs from left to right, or from right to left when `isRA` is set: it then begins at its
// right edge. `paddingArray` holds the gap after each node; missing gaps are 0. A list ends at its
// first null. The `VornDAlignNodeArray…` functions return the total length, gaps included.
#pragma once

#include <vector>

#include "engine/scene/node.h"

using NodeArray = std::vector<Node*>;
using Paddings = std::vector<double>;

// The same gap after each node of the row except the last.
Paddings evenPaddings(const NodeArray& row, double gap);

// Aligns the other nodes to the first, which stays in place.
double VornDAlignNodeArray(const NodeArray& nodeArray, bool isRA = false,
                           const Paddings& paddingArray = {});
// Puts the row's edge at `beginx`. A node with the fields `__marginLeft` and `__marginRight`
// overlaps its neighbours by these widths.
double VornDAlignNodeArrayOnBeginX(double beginx, const NodeArray& nodeArray, bool isRA = false,
                                   const Paddings& paddingArray = {}, bool onlyVisible = false);
double VornDAlignNodeArrayOnCenterX(double centerx, const NodeArray& nodeArray, bool isRA = false,
                                    const Paddings& paddingArray = {});
// Shift the row so that it doesn't reach beyond `limitX`, a right limit when `isLimitR` is set,
// otherwise a left one.
double VornDAlignNodeArrayOnLimitX(const NodeArray& nodeArray, bool isRA,
                                   const Paddings& paddingArray, bool isLimitR, double limitX);
double VornDAlignNodeArrayOnBeginLimitX(double beginx, const NodeArray& nodeArray, bool isRA,
                                        const Paddings& paddingArray, bool isLimitR, double limitX);

// Columns run downwards from a top edge when `isUpDown` is set, else upwards from a bottom edge.
double VornDAlignNodeArrayV(const NodeArray& nodeArray, bool isUpDown = false,
                            const Paddings& paddingArray = {});
double VornDAlignNodeArrayOnBeginY(double beginy, const NodeArray& nodeArray, bool isUpDown = false,
                                   const Paddings& paddingArray = {});

// The node's edge at which a row or column would begin, ignoring the node's scale: its left or,
// with `isRA`, right edge, and its lower or, with `isUpDown`, upper edge.
double VornDGetNodeBeginX(const Node& node, bool isRA = false);
double VornDGetNodeBeginY(const Node& node, bool isUpDown = false);

// Divides `totalWidth`, from `posx` on, equally among the nodes and puts each one's x in the middle
// of its share.
void VornDAlignHNodesOnCenterX(const NodeArray& nodes, double posx, double totalWidth,
                               bool isRightAlign = false);

// Puts `alginNode`, a child of `parent`, at the point `pos` of `target`. `pos` counts from the
// lower left corner of `target` or, for `VornDAlignPosAR`, from its anchor.
void VornDAlignPos(const Node& target, Point pos, Node& alginNode, const Node& parent);
void VornDAlignPosAR(const Node& target, Point pos, Node& alginNode, const Node& parent);
