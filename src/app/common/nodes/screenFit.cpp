/*
 * Adapts positions and heights to the current display height. `VornDDeviceFitOffset` goes by the
 * names of direct children, while `VornDParseCustomAdapt` reads a node's own config;
 * `VornDDeviceFitOffsetEx` runs the first and then the second on all descendants, so a `posy` or
 * `height` in a config replaces what a name led to. The `VornDAdjustFit…` functions add a
 * difference to current values, so repeating them shifts a node again.
 */
#include "app/common/nodes/screenFit.h"

#include <algorithm>

#include "app/common/device/coreHooks.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/strings/literalRecord.h"
#include "app/constdef/player/rechargeDef.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

namespace {

Node& layoutRootOf(Node& target) {
  static const Key ccsView("ccsView");
  Node* root = target.child(ccsView);
  return root ? *root : target;
}

void fitChild(Node& child, double designHeight, double height) {
  // Keeps the characters alive during the loop, as the words are views into this string.
  std::string name = child.name();
  for (std::string_view word : nameWords(name)) {
    if (word == "Size") child.setSize(child.width(), child.height() + height - designHeight);
    // Keeps the distance to the upper edge: designed for 960 and shown on 1136, y 900 becomes
    // 1076. `Center` keeps the proportion instead, so 480 becomes 568. Several words in one name
    // act in turn.
    if (word == "Top") child.setY(height - (designHeight - child.y()));
    if (word == "Center") child.setY(child.y() * height / designHeight);
    if (word == "Tile") setTiled(child);
  }
}

}  // namespace

std::vector<std::string_view> nameWords(std::string_view name) {
  std::vector<std::string_view> words;
  while (true) {
    std::size_t end = name.find('_');
    // There is at least one word, which is empty for an empty name. Two "_" in a row also give an
    // empty word.
    words.push_back(name.substr(0, end));
    if (end == name.npos) return words;
    name.remove_prefix(end + 1);
  }
}

void setTiled(Node& node) {
  if (auto* image = dynamic_cast<Image*>(&node)) image->setFill(Image::Fill::Tile);
}

void VornDDeviceFitOffset(Node& target, std::string_view screen, double designHeight) {
  double height = Stage::get().display().height;
  if (!screen.empty()) {
    Table advert = coreHooks().screenAdvert(screen);
    if (advert["ADType"].isTrue()) {
      // The advert's room is taken off the height before any child is fitted, so `Top` children
      // end up below it.
      height -= RECHARGE_AD_HEIGHT;
      target.fields().set("isADShow", advert);
    }
  }
  for (const Ref<Node>& child : layoutRootOf(target).children())
    fitChild(*child, designHeight, height);
}

void VornDDeviceFitOffsetEx(Node& target, std::string_view screen, double designHeight) {
  VornDDeviceFitOffset(target, screen, designHeight);
  VornDDoSomethingRecursive(layoutRootOf(target), &VornDParseCustomAdapt);
}

void fillScreen(Node& view) {
  const Display& display = Stage::get().display();
  Size screen{display.width, display.height};
  view.setSize(screen);
  VornDDeviceFitOffset(view);
  layoutRootOf(view).setSize(screen);
}

void VornDDoSomethingRecursive(Node& node, const Fn<void(Node&)>& function) {
  // A copy, so that the function may add or remove children during the walk. The references also
  // keep each child alive until its own descendants are done.
  std::vector<Ref<Node>> children = node.children();
  for (const Ref<Node>& child : children) {
    function(*child);
    VornDDoSomethingRecursive(*child, function);
  }
}

bool VornDIsGameGuide() { return coreHooks().isGuideRunning(); }

bool VornDIsNodeVisibleOnScroll(const Node& node, const Node* scroll, const Touch& touch) {
  if (VornDIsGameGuide()) return true;
  if (!scroll) scroll = node.parent();
  if (!scroll) return true;
  // The box is compared in the space of the scroll view's parent, so the touch is converted to
  // that first.
  Point at = scroll->parent() ? scroll->parent()->toNode(touch.at) : touch.at;
  return scroll->box().contains(at);
}

void VornDParseCustomAdapt(Node& node) {
  std::string config = node.adaptConfig();
  if (config.empty()) return;
  Table adapt = VornDUnserialize("{" + config + "}").table();
  if (double designHeight = adapt["common_fit"].num()) VornDDeviceFitOffset(node, {}, designHeight);

  double low = adapt["res"][1].num(), high = adapt["res"][2].num();
  // `low < high` keeps the division below from being by zero, and `std::clamp` needs its bounds in
  // order.
  if (adapt["mode"].num(1) == 1 && low < high) {
    double height = std::clamp(Stage::get().display().height, low, high);
    double share = (high - height) / (high - low);  // 0 on tall screens, 1 on short ones
    auto between = [&](const char* field, auto set) {
      Value range = adapt[field];
      // For `res` 960 to 1136, a height of 1048 gives a share of 0.5, and a range of 0.84 to 1
      // then gives 0.92.
      if (range.isTable()) set(range[2].num() - share * (range[2].num() - range[1].num()));
    };
    between("scale", [&](double scale) { node.setScale(scale); });
    between("posy", [&](double y) { node.setY(y); });
    between("height", [&](double h) { node.setSize(node.width(), h); });
  }
  // Comes after the scaling above. A gap of 0 is accepted too, since the test is for a number.
  if (adapt["center_layout"].isNumber())
    VornDToCenter(&node, adapt["center_layout"].num(), false, true);
}

double VornDGetDeltaFitHeight(double designH) { return Stage::get().display().height - designH; }

void VornDAdjustFitHeight(Node& node, bool isInverse, double designH) {
  double delta = VornDGetDeltaFitHeight(designH);
  node.setSize(node.width(), node.height() + (isInverse ? -delta : delta));
}

void VornDAdjustFitPos(Node& node, bool isInverse, double designH) {
  double delta = VornDGetDeltaFitHeight(designH);
  node.setY(node.y() + (isInverse ? -delta : delta));
}

void VornDAdjustFitHeightArray(const std::vector<Node*>& nodes, bool isInverse, double designH) {
  for (Node* node : nodes) {
    // The first null ends the list; nodes after it stay unchanged.
    if (!node) return;
    VornDAdjustFitHeight(*node, isInverse, designH);
  }
}

void VornDAdjustFitPosArray(const std::vector<Node*>& nodes, bool isInverse, double designH) {
  for (Node* node : nodes) {
    if (!node) return;
    VornDAdjustFitPos(*node, isInverse, designH);
  }
}
