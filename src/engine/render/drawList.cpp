/*
 * Flattens a tree of nodes into a list of drawing steps. `collect` starts `visit`, which walks the
 * tree depth first, combines transforms and tints on the way down and appends steps to the list
 * `target_` points at. Subtrees with a `globalZ` above 0 go to lists of their own, which are
 * sorted and appended afterwards. Only then does `gatherGroups` reorder the result, as members and
 * anchor may come from different lists.
 */
#include "engine/render/drawList.h"

#include <algorithm>
#include <cmath>

#include "engine/models/modelNode.h"
#include "engine/render/meshNode.h"
#include "engine/scene/hiddenMask.h"

namespace {

// Rounds to the nearest: 0.5 gives 128. The share must lie between 0 and 1.
std::uint8_t byte(float share) { return std::uint8_t(share * 255 + 0.5f); }

// Moves a picture drawn at its own size to whole pixels, which keeps it sharp.
Transform onWholePixels(Transform t) {
  // Only unrotated, unscaled or mirrored pictures qualify, so a shift of 10.6 becomes 11 for them.
  // Others are resampled anyway.
  if (t.b != 0 || t.c != 0 || std::abs(t.a) != 1 || std::abs(t.d) != 1) return t;
  t.tx = std::floor(t.tx + 0.5);
  t.ty = std::floor(t.ty + 0.5);
  return t;
}

bool isSolid(const Node& node) {
  if (auto* mesh = dynamic_cast<const MeshNode*>(&node)) return mesh->mesh().dimensions == 3;
  return dynamic_cast<const ModelNode*>(&node) != nullptr;
}

// Returns the transform to the parent. A node tilted out of the screen's plane appears narrower;
// solid nodes apply their tilt themselves.
Transform seen(const Node& node) {
  // The tilt is applied around the anchor, which therefore stays in place. A turn of 60 degrees
  // about y gives cos = 0.5, so the node appears half as wide.
  const Transform flat = node.toParent();
  const Vec3 turn = node.rotation3D();
  if ((turn.x == 0 && turn.y == 0) || isSolid(node)) return flat;
  const double x = turn.x * M_PI / 180, y = turn.y * M_PI / 180;
  const Transform tilt{std::cos(y), std::sin(x) * std::sin(y), 0, std::cos(x), 0, 0};
  const Point pivot = flat(Point{node.anchor().x * node.width(), node.anchor().y * node.height()});
  return Transform{1, 0, 0, 1, pivot.x, pivot.y} * tilt *
         Transform{1, 0, 0, 1, -pivot.x, -pivot.y} * flat;
}

}  // namespace

void DrawList::collect(Node& root, const Transform& toPixels) {
  items_.clear();
  layers_.clear();
  target_ = &items_;
  hasAnchors_ = false;
  visit(root, toPixels, Tint(), 0);
  // A stable sort keeps subtrees with the same `globalZ` in the order they were collected.
  std::stable_sort(layers_.begin(), layers_.end(),
                   [](const Layer& a, const Layer& b) { return a.order < b.order; });
  for (const Layer& layer : layers_)
    items_.insert(items_.end(), layer.items.begin(), layer.items.end());
  if (hasAnchors_) gatherGroups();
}

void DrawList::add(Node& node, const Transform& transform, Color tint, Step step, int group) {
  target_->push_back({&node, transform, tint, step, group});
}

void DrawList::visit(Node& node, const Transform& parent, const Tint& cascaded, int group) {
  if (isHidden(node)) return;
  const Color color = node.color();
  // Shares are passed down as floats and rounded only for the item, so rounding errors don't add
  // up with depth.
  const Tint own{cascaded.r * (color.r / 255.f), cascaded.g * (color.g / 255.f),
                 cascaded.b * (color.b / 255.f), cascaded.a * float(node.opacity() / 255)};
  const Color tint{byte(own.r), byte(own.g), byte(own.b), byte(own.a)};
  // An invisible node is still visited when its opacity doesn't cascade, because its children may
  // be visible.
  if (tint.a == 0 && (node.opacityCascades() || node.children().empty())) return;
  const Transform transform = parent * seen(node);
  // A node with a scale of 0 isn't visible.
  if (transform.a * transform.d == transform.b * transform.c) return;

  std::vector<Item>* outer = target_;
  std::vector<Item> above;
  // The whole subtree is collected apart, so it also leaves the clips of its ancestors in the
  // outer list.
  if (node.globalZ() > 0) target_ = &above;

  const int outerGroup = group;
  if (node.groupID() != 0 && !node.isGroupAnchor()) group = node.groupID();
  // Children join the node's group if it groups them. Below a node without a group, or an anchor,
  // they stay in the outer group; below a plain member they belong to none.
  const int groupBelow = node.groupsChildren()                         ? node.groupID()
                         : node.groupID() == 0 || node.isGroupAnchor() ? outerGroup
                                                                       : 0;
  hasAnchors_ |= node.isGroupAnchor();
  Tint below = cascaded;
  if (node.opacityCascades()) below.a = own.a;
  if (node.colorCascades()) below.r = own.r, below.g = own.g, below.b = own.b;

  // Only the node's own steps are rounded. Children build on the exact transform, so the shifts
  // don't accumulate.
  const Transform sharp = onWholePixels(transform);
  if (node.clips()) add(node, sharp, tint, Step::BeginClip, group);
  const std::vector<Ref<Node>>& children = node.children();
  // This relies on children sorted by z: the first one with z of 0 or more ends the part drawn
  // below the node.
  std::size_t i = 0;
  for (; i < children.size() && children[i]->z() < 0; ++i)
    visit(*children[i], transform, below, groupBelow);
  add(node, sharp, tint, Step::Draw, group);
  for (; i < children.size(); ++i) visit(*children[i], transform, below, groupBelow);
  add(node, sharp, tint, Step::AfterChildren, group);
  if (node.clips()) add(node, sharp, tint, Step::EndClip, group);

  target_ = outer;
  if (!above.empty()) layers_.push_back({node.globalZ(), std::move(above)});
}

// Puts the members of each group directly after the group's anchor. They keep their order.
void DrawList::gatherGroups() {
  // The groups hold pointers into `items_`, which therefore must stay unchanged until `ordered` is
  // complete.
  struct Group {
    int id;
    std::vector<const Item*> members;
    bool isDrawn = false;
  };
  std::vector<Group> groups;
  auto find = [&](int id) -> Group* {
    for (Group& group : groups)
      if (group.id == id) return &group;
    return nullptr;
  };
  auto isAnchor = [](const Item& item) {
    return item.step == Step::Draw && item.node->isGroupAnchor();
  };
  for (const Item& item : items_)
    if (isAnchor(item) && !find(item.node->groupID())) groups.push_back({item.node->groupID()});

  std::vector<const Item*> others;
  // Given a, m (group 5), the anchor of 5 and b, `others` gets a, the anchor and b, and the result
  // is a, anchor, m, b. Items whose group has no anchor keep their place.
  for (const Item& item : items_) {
    Group* group = item.group ? find(item.group) : nullptr;
    (group ? group->members : others).push_back(&item);
  }

  std::vector<Item> ordered;
  ordered.reserve(items_.size());
  // A member may itself be the anchor of another group.
  auto put = [&](auto& put, const std::vector<const Item*>& items) -> void {
    for (const Item* item : items) {
      ordered.push_back(*item);
      Group* anchored = isAnchor(*item) ? find(item->node->groupID()) : nullptr;
      // When several anchors share an id, only the first one reached gets the members.
      if (!anchored || anchored->isDrawn) continue;
      anchored->isDrawn = true;
      put(put, anchored->members);
    }
  };
  put(put, others);
  items_ = std::move(ordered);
}
