// Keeps nodes in place relative to each other when texts, sizes or visibility change: chains of
// nodes with the gaps between them, and children that keep their top edge in place, keep to the
// middle of their parent, or stretch with it. Rotation is ignored.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/node.h"

struct BoundBox {
  double left, bottom, right, top;
  friend bool operator==(const BoundBox&, const BoundBox&) = default;
};
// The node's box in its parent's space, or in that of `ref`.
BoundBox VornDGetBoundBox(const Node& node, const Node* ref = nullptr);

// These functions move the node along one axis, to put the named edge or centre of its box at the
// given position.
void VornDSetNodeBottom(Node& node, double bottom);
void VornDSetNodeTop(Node& node, double top);
void VornDSetNodeLeft(Node& node, double left);
void VornDSetNodeRight(Node& node, double right);
void VornDSetNodeCenterX(Node& node, double centerX);
void VornDSetNodeCenterY(Node& node, double centerY);
void VornDCenterChild(Node& child);
void VornDCenterChildY(Node& child);

// A chain of nodes, and the gaps between them when it was made.
struct AchoringLayout {
  // The side of each node that faces the previous node: with "bottom", the chain goes upwards.
  std::string side;
  std::vector<Ref<Node>> nodes;
  std::vector<double> gaps;  // before each node; 0 for the first
};
// With `sort`, first sorts the caller's list by position, in the chain's direction.
AchoringLayout VornDCreateAchoringLayout(std::vector<Node*>& nodes, std::string_view side,
                                         bool sort = false);
// A chain of the parent's children: all of them, or those with the given names.
AchoringLayout VornDCreateAchoringLayoutForChildren(const Node& parent, std::string_view side,
                                                    bool sort = false);
AchoringLayout VornDCreateAchoringLayoutForChildren(const Node& parent, std::string_view side,
                                                    bool sort,
                                                    const std::vector<std::string>& names);
// Places the nodes again with the gaps of the layout. Hidden nodes take up no space.
void VornDLayout(const AchoringLayout& layout);

// Selects children by patterns for their names.
struct AnchorFilter {
  std::vector<std::string> includes;
  std::vector<std::string> excludes = {};
};
// Records which children keep the height of their top edge above the parent's lower edge, which
// keep to the parent's middle, and which stretch with the parent.
void VornDSaveAnchorInfo(Node& parent, const AnchorFilter& topChildren,
                         const AnchorFilter& centerChildren, const AnchorFilter& vStrechChildren);
// Repositions the recorded children after the parent's height has changed.
void VornDLayoutAchoredChildren(Node& parent);
// Call after the target's height has changed: makes its parent taller by the same amount and moves
// up the siblings above the target.
void VornDStrechHeight(Node& target, double oldHeight);
