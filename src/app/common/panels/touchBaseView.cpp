#include "app/common/panels/touchBaseView.h"

#include <algorithm>
#include <optional>

#include "app/common/nodes/screenFit.h"
#include "app/common/nodes/textFields.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/text/text.h"
#include "engine/widgets/panel.h"

VIEW_CLASS(touchBaseView);

namespace {

constexpr double kBackdropOpacity = 170;

// Whether the node itself shows something or takes touches, and doesn't cover the whole screen.
bool isSolid(const Node& node) {
  if (auto* panel = dynamic_cast<const Panel*>(&node);
      panel && !panel->hasBackground() && !panel->isTouchEnabled())
    return false;
  if (std::string_view(node.kind()) == "Node" && !node.isTouchEnabled()) return false;
  const Display& display = Stage::get().display();
  Rect box = node.worldBox();
  return box.width < display.width || box.height < display.height;
}

bool showsAt(const Node& node, Point at) {
  if (!node.isVisible()) return false;
  if (node.clips() && !node.hits(at)) return false;  // outside the visible part of a list
  if (node.hits(at) && isSolid(node)) return true;
  for (const Ref<Node>& child : node.children())
    if (showsAt(*child, at)) return true;
  return false;
}

// Extends `around` by all texts, touchable nodes and the title's ribbon, from the node down. Of a
// list, only the visible part counts.
void addNeeded(const Node& node, std::optional<Rect>& around) {
  if (!node.isVisible()) return;
  const bool isNeeded =
      node.isTouchEnabled() || dynamic_cast<const Text*>(&node) || node.name() == "Image_title";
  if ((isNeeded || node.clips()) && node.height() > 0 && isSolid(node))
    around = around ? around->united(node.worldBox()) : node.worldBox();
  if (node.clips()) return;
  for (const Ref<Node>& child : node.children()) addNeeded(*child, around);
}

std::optional<Rect> neededBox(const Node& root) {
  std::optional<Rect> around;
  for (const Ref<Node>& child : root.children()) addNeeded(*child, around);
  return around;
}

// On a screen lower than `kDesignHeight`, shrinks and moves a layout that doesn't fit, so that all
// of it can be read and tapped.
void fitIntoScreen(Node& root) {
  const double height = Stage::get().display().height;
  if (height >= kDesignHeight) return;
  const std::optional<Rect> before = neededBox(root);
  if (!before || (before->y >= 0 && before->top() <= height)) return;
  root.setScale(root.scale() * std::min(1.0, height / before->height));
  const Rect now = *neededBox(root);
  const double middle = before->x + before->width / 2 - now.x - now.width / 2;
  const double up = now.y < 0 ? -now.y : std::min(0.0, height - now.top());
  root.setPosition(root.position() + Point{middle, up});
}

// Whether the name of any child says how that child follows the height of the screen.
bool tellsItsPlace(const Node& root) {
  for (const Ref<Node>& child : root.children()) {
    std::string name = child->name();
    for (std::string_view word : nameWords(name))
      for (std::string_view known : {"Top", "Center", "Bottom", "Size", "FullScreenCenter"})
        if (word == known) return true;
  }
  return false;
}

}  // namespace

touchBaseView::touchBaseView() = default;
touchBaseView::~touchBaseView() = default;

void touchBaseView::construct() {
  basePanel::construct();
  isHidePrePanel = false;
  setBackGround(kBackdropOpacity);
  asCloser(node()).onTouch([this](const Touch& touch) {
    bool isOver = touch.phase == TouchPhase::Ended && touch.isTap();
    if (!isOver || !enableTouchCloseSelf || isContentAt(touch.at)) return;
    if (endsWriting()) return;  // closing would discard the text being entered
    if (node().scheduler().time() - shownAt_ < delayTouch) return;
    const Ref<Node> alive(&node());
    closeByPlayer();
    if (!alive->isOnStage()) endTaps();  // lets a quick second tap act on the screen below
  });
}

void touchBaseView::onEnterOther() {
  shownAt_ = node().scheduler().time();
  basePanel::onEnterOther();
  if (Node* root = node().child("ccsView")) fitIntoScreen(*root);
}

// Makes the panel cover the screen. Its content follows the height as the names of its children
// say, or else is centred vertically.
void touchBaseView::deviceFitOffset() {
  const Display& display = Stage::get().display();
  Node* root = node().child("ccsView");
  if (!root) return;
  double designHeight = options().height > 0 ? options().height : root->height();
  root->setSize(display.width, display.height);
  node().setSize(display.width, display.height);
  if (tellsItsPlace(*root)) return VornDDeviceFitOffsetEx(node(), {}, designHeight);
  for (const Ref<Node>& child : root->children())
    child->setY(child->y() + (display.height - designHeight) / 2);
  VornDDoSomethingRecursive(*root, &VornDParseCustomAdapt);
}

bool touchBaseView::isContentAt(Point world) const {
  Node* root = node().child("ccsView");
  return root && showsAt(*root, world);
}

void touchBaseView::closeByPlayer() {
  Fn<bool()> callBack = closeCallBack_;
  if (!callBack()) closePanel();
}

void touchBaseView::close(const Touch& touch) {
  if (touch.phase == TouchPhase::Ended) closeByPlayer();
}

void touchBaseView::onCloseByReturnBtn() { closeByPlayer(); }

Handle<touchBaseView> VornDCreateTouchPanel(std::string_view layoutName, double delayTouch) {
  Handle<touchBaseView> panel = createView<touchBaseView>(ViewTarget(std::string(layoutName)));
  panel->delayTouch = delayTouch;
  return panel;
}
