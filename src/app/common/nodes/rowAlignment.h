// Nodes side by side in a row, or one above the other in a column, with a gap of its own behind
// each: from the first one's edge, from a place, around a centre, within a limit.
//
// A row reads from left to right, or from right to left when `isRA` is set: its begin is then its
// right edge. `paddingArray` holds the gap behind each node; missing ones are 0. A list ends at its
// first missing node. The results are the whole length with all gaps.
#pragma once

#include <vector>

#include "engine/scene/node.h"

using NodeArray = std::vector<Node*>;
using Paddings = std::vector<double>;

// The same gap between all nodes of the row, and none behind the last.
Paddings evenPaddings(const NodeArray& row, double gap);

// The first node stays.
double VornDAlignNodeArray(const NodeArray& nodeArray, bool isRA = false,
                           const Paddings& paddingArray = {});
// A node that has the fields `__marginLeft` and `__marginRight` overlaps its neighbours by them.
double VornDAlignNodeArrayOnBeginX(double beginx, const NodeArray& nodeArray, bool isRA = false,
                                   const Paddings& paddingArray = {}, bool onlyVisible = false);
double VornDAlignNodeArrayOnCenterX(double centerx, const NodeArray& nodeArray, bool isRA = false,
                                    const Paddings& paddingArray = {});
// The row is moved when it reaches beyond `limitX`, on the right when `isLimitR` is set, else on
// the left.
double VornDAlignNodeArrayOnLimitX(const NodeArray& nodeArray, bool isRA,
                                   const Paddings& paddingArray, bool isLimitR, double limitX);
double VornDAlignNodeArrayOnBeginLimitX(double beginx, const NodeArray& nodeArray, bool isRA,
                                        const Paddings& paddingArray, bool isLimitR, double limitX);

// Columns run downwards from a top edge when `isUpDown` is set, else upwards from a bottom edge.
double VornDAlignNodeArrayV(const NodeArray& nodeArray, bool isUpDown = false,
                            const Paddings& paddingArray = {});
double VornDAlignNodeArrayOnBeginY(double beginy, const NodeArray& nodeArray, bool isUpDown = false,
                                   const Paddings& paddingArray = {});

// The outer edge at which a row or column would begin; the node's scale doesn't count.
double VornDGetNodeBeginX(const Node& node, bool isRA = false);
double VornDGetNodeBeginY(const Node& node, bool isUpDown = false);

// Each node's position in the middle of its equal share of the width.
void VornDAlignHNodesOnCenterX(const NodeArray& nodes, double posx, double totalWidth,
                               bool isRightAlign = false);

// Puts a node, a child of `parent`, at a point given in the space of `target`, from its lower left
// or from its anchor.
void VornDAlignPos(const Node& target, Point pos, Node& alginNode, const Node& parent);
void VornDAlignPosAR(const Node& target, Point pos, Node& alginNode, const Node& parent);
