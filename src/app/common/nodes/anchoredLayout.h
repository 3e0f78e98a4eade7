// Keeps nodes in place relative to each other when texts, sizes or visibility change: chains of
// nodes with the gaps between them, and children that hold to the top or middle of their parent or
// stretch with it. Rotation doesn't count.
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

// Each moves the node along one axis, so that the named edge or centre of its box stands there.
void VornDSetNodeBottom(Node& node, double bottom);
void VornDSetNodeTop(Node& node, double top);
void VornDSetNodeLeft(Node& node, double left);
void VornDSetNodeRight(Node& node, double right);
void VornDSetNodeCenterX(Node& node, double centerX);
void VornDSetNodeCenterY(Node& node, double centerY);
// Puts the node in the middle of its parent.
void VornDCenterChild(Node& child);
void VornDCenterChildY(Node& child);

// A chain of nodes with the gaps that it had when it was made.
struct AchoringLayout {
  // "bottom": each above the one before it; "top": below; "left": to its right; "right": to its
  // left.
  std::string side;
  std::vector<Ref<Node>> nodes;
  std::vector<double> gaps;  // before each node; the first has none
};
// `sort` puts the caller's list into the order of the side, by the nodes' positions.
AchoringLayout VornDCreateAchoringLayout(std::vector<Node*>& nodes, std::string_view side,
                                         bool sort = false);
// A chain of the children of those names, or of all.
AchoringLayout VornDCreateAchoringLayoutForChildren(const Node& parent, std::string_view side,
                                                    bool sort = false);
AchoringLayout VornDCreateAchoringLayoutForChildren(const Node& parent, std::string_view side,
                                                    bool sort,
                                                    const std::vector<std::string>& names);
// Restores the gaps; hidden nodes take no room.
void VornDLayout(const AchoringLayout& layout);

// Which children to remember, by patterns that their names match.
struct AnchorFilter {
  std::vector<std::string> includes;
  std::vector<std::string> excludes = {};
};
// Remembers which children hold to the top, which to the middle and which stretch.
void VornDSaveAnchorInfo(Node& parent, const AnchorFilter& topChildren,
                         const AnchorFilter& centerChildren, const AnchorFilter& vStrechChildren);
// Puts them in place after the parent's height has changed.
void VornDLayoutAchoredChildren(Node& parent);
// After the target's height has changed: its parent grows along, and what stands above moves up.
void VornDStrechHeight(Node& target, double oldHeight);
