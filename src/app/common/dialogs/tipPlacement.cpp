/*
 * Positions tips and puts them into a drawing group that lies above the screens. A tip stays a
 * child of its parent, but carries the group number of a container that makeSureOfContainer adds
 * to the scene, so the container has to exist first. For item tips, a wished position is computed
 * in the scene, corrected by VornDFReposCommonItemTipsEx and converted for the parent. Skill tips
 * also share a touch layer, which reports taps as messages.
 */
#include "app/common/dialogs/tipPlacement.h"

#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/rowAlignment.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/widgets/panel.h"

namespace {

constexpr int kTipGroup = 99999;
constexpr int kAboveScreens = 10000;
constexpr double kAboveAll = 1;  // keeps taps on the tip from reaching what lies below it
constexpr double kScreenWidth = 640;

// Adds the node that gives all tips their place in the drawing order.
void makeSureOfContainer() {
  Node* scene = Stage::get().scene();
  // Looking the container up by name keeps it to one per scene; a new scene gets its own on the
  // first tip.
  if (!scene || scene->child("commonItemTipsContainer")) return;
  Node* container = scene->add(make<Node>("commonItemTipsContainer"), kAboveScreens);
  container->setGroupID(kTipGroup, true);
}

void addTip(Node& parent, View& tip) {
  tip.node().setGroupsChildren(true);
  tip.node().setGroupID(kTipGroup);
  parent.addChild(Ref<Node>(&tip.node()), 1);
}

// Returns the scene's touch layer, creating it on first use. It lets touches through, so nodes
// below still receive them. The caller must have checked that there is a scene.
Node& skillTipLayer() {
  constexpr const char* kName = "commonSkillTipsAutoRemoveContainer";
  constexpr double kLayerHeight = 2000;
  Node& scene = *Stage::get().scene();
  if (Node* known = scene.child(kName)) return *known;
  Ref<Panel> layer = make<Panel>(Size{Stage::get().display().width, kLayerHeight});
  layer->setName(kName);
  layer->setSwallowsTouches(false);
  return *scene.add(layer, kAboveScreens);
}

}  // namespace

void VornDFAutoAlignCommonItemTipsEx(Node* parent, const Node& target, View& tip,
                                     const TipTransform& transform, double zoom,
                                     std::optional<double> scale) {
  Node* scene = Stage::get().scene();
  if (!scene) return;
  makeSureOfContainer();
  Node& owner = parent ? *parent : *scene;
  Node& node = tip.node();
  // The tip hangs from its upper left corner or, in a mirrored layout, its upper right one. The
  // limits in VornDFReposCommonItemTipsEx depend on this.
  node.setAnchor(VornDFIsRA() ? 1 : 0, 1);

  Size natural = transform.size.value_or(target.size());
  double ownScale = transform.scale.value_or(target.scaleX());
  Size real{natural.width * ownScale, natural.height * ownScale};
  Point anchor = transform.anchorPoint.value_or(target.anchor());
  // The y part leads from the target's anchor to its upper edge while enlarged: with height 100,
  // anchor 0.5 and zoom 1.2 it is 0.5 * 100 * 1.2 = 60.
  Point offset{VornDFSign(anchor.x) * real.width * zoom, (1 - anchor.y) * real.height * zoom};
  VornDAlignPosAR(target, transform.position.value_or(offset), node, *scene);

  Point at = VornDFReposCommonItemTipsEx(node.position(), real, tip, target, zoom, &owner);
  // The corrected point is in the scene's coordinates, but the tip becomes a child of the owner,
  // so it is converted by way of world coordinates.
  node.setPosition(owner.toNode(scene->toWorld(at)));
  addTip(owner, tip);
  if (scale) node.setScale(*scale);
}

Point VornDFReposCommonItemTipsEx(Point at, Size target, View& tip, const Node& targetNode,
                                  double zoom, const Node* parent) {
  double width = tip.call("getBgWidth").num(), height = tip.call("getBgHeight").num();
  double scale = 1;
  // The tip's size on the screen depends on the scales of its ancestors too: a background 300 wide
  // under a parent scaled by 0.5 counts as 150.
  for (const Node* n = parent; n; n = n->parent()) scale *= n->scaleX();
  scale *= tip.node().scaleX();
  width *= scale;
  // The position is that of the tip's upper edge, so raising it by the height leaves the lower
  // edge 5 above the given point.
  at.y += height * scale + 5;
  bool isMirrored = VornDFIsRA(), isOnLeft = targetNode.x() < kScreenWidth / 2;
  double screenHeight = Stage::get().display().height;
  // Without room above, the upper edge stops 3 below the top of the screen, and the tip moves
  // sideways so as not to cover the target.
  if (at.y > screenHeight) {
    at.y = screenHeight - 3;
    if (isMirrored) {
      at.x += targetNode.x() > kScreenWidth / 2 ? -target.width * zoom : width;
    } else {
      at.x += isOnLeft ? target.width / zoom : -width;
    }
  }
  // Here x is the left edge: a tip 300 wide stays between 0 and 340. The limit 0 is applied last,
  // so a tip wider than the screen starts at its left edge.
  if (!isMirrored) at.x = std::max(0.0, std::min(at.x, kScreenWidth - width));
  // When mirrored, x is the right edge and stays between the tip's width and 640.
  if (isMirrored && at.x > kScreenWidth) at.x = kScreenWidth;
  if (isMirrored && at.x - width < 0) at.x = width;
  return at;
}

void VornDFAutoAlignCommonSortTipsEx(Node& parent, const Node&, View& tip) {
  makeSureOfContainer();
  addTip(parent, tip);
}

void VornDFAutoAlignHeroSkillTipsEx(View& parent, const Node& target, View& tip,
                                    const Value& groupTag) {
  if (!Stage::get().scene()) return;
  makeSureOfContainer();
  Node& layer = skillTipLayer();
  layer.setVisible(true);
  // The layer keeps this handler, so the handler holds the layer weakly; a strong reference would
  // keep both alive for good.
  layer.onTouch([node = Weak<Node>(&layer), groupTag](const Touch& touch) {
    if (touch.phase != TouchPhase::Ended) return;
    VornDSendMessage(
        "MESSAGE_UI_COMMON_SKILL_TIP",
        {{"groupTag", groupTag}, {"item", node.lock()}, {"x", touch.at.x}, {"y", touch.at.y}});
  });

  Point origin = parent.node().toWorld(Point{0, 0});
  double offset = parent.has("getSkillTipOffsetY") ? parent.call("getSkillTipOffsetY").num() : 0;
  double x = parent.node().toNode({kScreenWidth / 2, origin.y}).x;
  tip.node().setPosition(x, offset);
  addTip(parent.node(), tip);
  tip.node().setGlobalZ(kAboveAll);
  // The height left above the tip's origin, less a margin of 50: a display 1136 high, a parent at
  // 300 and an offset of 100 leave 686.
  double room = Stage::get().display().height - origin.y - 50 - offset;
  if (tip.has("setMaxContentHeight")) tip.call("setMaxContentHeight", {room});
  if (tip.has("setArrowPositionX")) {
    // The arrow's place is measured in the tip's own coordinates, so the tip must already have its
    // position and parent.
    Point foot = target.toWorld(Point{target.width() / 2, 0});
    tip.call("setArrowPositionX", {tip.node().toNode(foot).x});
  }
}
