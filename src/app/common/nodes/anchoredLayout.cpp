/*
 * Computes the boxes of nodes from position, anchor and scaled size, and moves nodes by putting an
 * edge or centre of that box at a given place. Two kinds of layout build on this. A chain stores
 * the gaps between neighbours when it is made, and `VornDLayout` restores them later. For children
 * that follow their parent's height, `VornDSaveAnchorInfo` stores measurements in the parent's
 * fields, and `VornDLayoutAchoredChildren` applies them; save while the layout is still as
 * designed, and apply after the parent's height has changed.
 */
#include "app/common/nodes/anchoredLayout.h"

#include <algorithm>

#include "app/common/strings/textPattern.h"

namespace {

const Key kTopChildren("__topChildren");
const Key kCenterChildren("__centerChildren");
const Key kStretchChildren("__vStrechChildren");

double scaledWidth(const Node& node) { return node.width() * node.scaleX(); }
double scaledHeight(const Node& node) { return node.height() * node.scaleY(); }

// The gap between the given side of `box` and the facing side of `reference`.
double gapTo(std::string_view side, const BoundBox& box, const BoundBox& reference) {
  // The sign follows the axis, and `placeBeside` adds the gap back the same way. With "bottom", a
  // box from 130 above a reference that ends at 100 gives 30; with "top", a box that ends at 70
  // below a reference from 100 gives -30. Any other text than these three counts as "right".
  if (side == "bottom") return box.bottom - reference.top;
  if (side == "top") return box.top - reference.bottom;
  if (side == "left") return box.left - reference.right;
  return box.right - reference.left;
}

void placeBeside(std::string_view side, Node& node, const BoundBox& reference, double gap) {
  if (side == "bottom") return VornDSetNodeBottom(node, reference.top + gap);
  if (side == "top") return VornDSetNodeTop(node, reference.bottom + gap);
  if (side == "left") return VornDSetNodeLeft(node, reference.right + gap);
  VornDSetNodeRight(node, reference.left + gap);
}

void sortAlong(std::string_view side, std::vector<Node*>& nodes) {
  // Compares the nodes' positions, not the edges of their boxes. Nodes at the same position keep
  // their order in the list.
  std::stable_sort(nodes.begin(), nodes.end(), [&](const Node* a, const Node* b) {
    if (side == "bottom") return a->y() < b->y();
    if (side == "top") return a->y() > b->y();
    if (side == "left") return a->x() < b->x();
    return a->x() > b->x();
  });
}

// Lists the children that match the filter, each with the value of `measure`.
template <class Measure>
Table record(const Node& parent, const AnchorFilter& filter, Key field, Measure measure) {
  Table records;
  for (const Ref<Node>& child : parent.children())
    if (VornDMatchExPatterns(filter.includes, filter.excludes, child->name()))
      records.push(Table{{"child", child}, {field, measure(*child)}});
  return records;
}

template <class Apply>
void eachRecord(const Node& parent, Key list, Key field, Apply apply) {
  for (const Value& entry : parent.field(list).table().values())
    if (Ref<Node> child = entry["child"].object<Node>()) apply(*child, entry[field].num());
}

double centerY(const BoundBox& box) { return (box.bottom + box.top) / 2; }

}  // namespace

// With x 100, anchor 0.5, width 80 and scale 0.5, the scaled width is 40 and the box goes from 80
// to 120.
BoundBox VornDGetBoundBox(const Node& node, const Node* ref) {
  double left = node.x() - node.anchor().x * scaledWidth(node);
  double bottom = node.y() - node.anchor().y * scaledHeight(node);
  BoundBox box{left, bottom, left + scaledWidth(node), bottom + scaledHeight(node)};
  const Node* parent = node.parent();
  if (!ref || ref == parent) return box;
  // Goes through world space, since `ref` may be anywhere in the scene. The position of a node
  // without a parent already counts as a world position. Two corners are enough as long as nothing
  // is rotated.
  auto convert = [&](Point p) { return ref->toNode(parent ? parent->toWorld(p) : p); };
  Point lowerLeft = convert({box.left, box.bottom}), upperRight = convert({box.right, box.top});
  return {lowerLeft.x, lowerLeft.y, upperRight.x, upperRight.y};
}

void VornDSetNodeBottom(Node& node, double bottom) {
  node.setY(bottom + node.anchor().y * scaledHeight(node));
}
void VornDSetNodeTop(Node& node, double top) {
  node.setY(top + (node.anchor().y - 1) * scaledHeight(node));
}
void VornDSetNodeLeft(Node& node, double left) {
  node.setX(left + node.anchor().x * scaledWidth(node));
}
void VornDSetNodeRight(Node& node, double right) {
  node.setX(right + (node.anchor().x - 1) * scaledWidth(node));
}
void VornDSetNodeCenterX(Node& node, double centerX) {
  node.setX(centerX + (node.anchor().x - 0.5) * scaledWidth(node));
}
void VornDSetNodeCenterY(Node& node, double centerY) {
  node.setY(centerY + (node.anchor().y - 0.5) * scaledHeight(node));
}

void VornDCenterChild(Node& child) {
  if (!child.parent()) return;
  // Uses the parent's unscaled size, because a child's position is in the parent's own space,
  // before the parent's scale applies.
  VornDSetNodeCenterX(child, child.parent()->width() / 2);
  VornDCenterChildY(child);
}

void VornDCenterChildY(Node& child) {
  if (child.parent()) VornDSetNodeCenterY(child, child.parent()->height() / 2);
}

// ---- chains

AchoringLayout VornDCreateAchoringLayout(std::vector<Node*>& nodes, std::string_view side,
                                         bool sort) {
  if (sort) sortAlong(side, nodes);
  AchoringLayout layout{std::string(side), {nodes.begin(), nodes.end()}, {}};
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    // The previous node's box is converted to the space of this node's parent, so the nodes of a
    // chain may have different parents. `VornDLayout` converts in the same way, which makes the
    // stored gap fit.
    double gap = i == 0 ? 0
                        : gapTo(side, VornDGetBoundBox(*nodes[i]),
                                VornDGetBoundBox(*nodes[i - 1], nodes[i]->parent()));
    layout.gaps.push_back(gap);
  }
  return layout;
}

AchoringLayout VornDCreateAchoringLayoutForChildren(const Node& parent, std::string_view side,
                                                    bool sort) {
  std::vector<Node*> nodes;
  for (const Ref<Node>& child : parent.children()) nodes.push_back(child.get());
  return VornDCreateAchoringLayout(nodes, side, sort);
}

AchoringLayout VornDCreateAchoringLayoutForChildren(const Node& parent, std::string_view side,
                                                    bool sort,
                                                    const std::vector<std::string>& names) {
  std::vector<Node*> nodes;
  // Without `sort`, the order of the names is the order of the chain. Names without a child are
  // skipped.
  for (const std::string& name : names)
    if (Node* child = parent.child(name)) nodes.push_back(child);
  return VornDCreateAchoringLayout(nodes, side, sort);
}

void VornDLayout(const AchoringLayout& layout) {
  if (layout.nodes.empty()) return;
  // The last visible node so far, beside which the next node is placed. At first the first node.
  const Node* reference = layout.nodes[0].get();
  for (std::size_t i = 1; i < layout.nodes.size(); ++i) {
    Node& node = *layout.nodes[i];
    // Hidden nodes are placed too, but the next node doesn't line up with them. With "bottom", if
    // A ends at 100, B is hidden and C has a gap of 5, C starts at 105 whatever B's height and gap
    // are.
    placeBeside(layout.side, node, VornDGetBoundBox(*reference, node.parent()), layout.gaps[i]);
    if (node.isVisible()) reference = &node;
  }
}

// ---- children that follow their parent's height

void VornDSaveAnchorInfo(Node& parent, const AnchorFilter& topChildren,
                         const AnchorFilter& centerChildren, const AnchorFilter& vStrechChildren) {
  Table fields = parent.fields();
  fields.set(kTopChildren, record(parent, topChildren, "top",
                                  [](const Node& n) { return VornDGetBoundBox(n).top; }));
  // A child with its centre at 130 in a parent of height 200 gets the offset 30; when the parent
  // grows to 300, the centre moves to 180.
  fields.set(kCenterChildren, record(parent, centerChildren, "centerOffset", [&](const Node& n) {
               return centerY(VornDGetBoundBox(n)) - parent.height() / 2;
             }));
  // Compares unscaled heights, since the difference later goes into `setSize`. A child of 180 in a
  // parent of 200 gets -20, and so becomes 280 high in a parent of 300.
  fields.set(kStretchChildren, record(parent, vStrechChildren, "heightDiff",
                                      [&](const Node& n) { return n.height() - parent.height(); }));
}

void VornDLayoutAchoredChildren(Node& parent) {
  // Stretching comes first, because placing a top edge or a centre depends on the child's height.
  // A child in several lists would otherwise be placed by its old height.
  eachRecord(parent, kStretchChildren, "heightDiff", [&](Node& child, double difference) {
    child.setSize(child.width(), parent.height() + difference);
  });
  eachRecord(parent, kTopChildren, "top",
             [](Node& child, double top) { VornDSetNodeTop(child, top); });
  eachRecord(parent, kCenterChildren, "centerOffset", [&](Node& child, double offset) {
    VornDSetNodeCenterY(child, parent.height() / 2 + offset);
  });
}

// If the target grows from 50 to 80, siblings with a greater y move up by 30 and the parent
// becomes 30 taller; if it shrinks, they move down. Positions are compared, not boxes, so the
// target itself and siblings at the same y stay.
void VornDStrechHeight(Node& target, double oldHeight) {
  Node* parent = target.parent();
  if (!parent) return;
  double growth = target.height() - oldHeight;
  for (const Ref<Node>& sibling : parent->children())
    if (sibling->y() > target.y()) sibling->setY(sibling->y() + growth);
  parent->setSize(parent->width(), parent->height() + growth);
}
