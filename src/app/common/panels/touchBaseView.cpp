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

// A node that shows something, other than one that fills the whole screen.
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
  if (node.clips() && !node.hits(at)) return false;  // of a long list only a part is seen
  if (node.hits(at) && isSolid(node)) return true;
  for (const Ref<Node>& child : node.children())
    if (showsAt(*child, at)) return true;
  return false;
}

// Around all that is read or tapped below the node, and the ribbon of the title; a list counts as
// far as it is seen.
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

// On a screen lower than layouts are made for, what is higher than that becomes smaller, and all of
// it can be read and tapped.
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

// Whether a name of the layout says how it follows the height of the screen.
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
    if (endsWriting()) return;  // what was written would be lost
    if (node().scheduler().time() - shownAt_ < delayTouch) return;
    const Ref<Node> alive(&node());
    closeByPlayer();
    if (!alive->isOnStage()) endTaps();  // what lies there was seen before
  });
}

void touchBaseView::onEnterOther() {
  shownAt_ = node().scheduler().time();
  basePanel::onEnterOther();
  if (Node* root = node().child("ccsView")) fitIntoScreen(*root);
}

// The panel covers the screen; its content follows the height as its names say, else it stands in
// the middle.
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
