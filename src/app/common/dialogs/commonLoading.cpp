#include "app/common/dialogs/commonLoading.h"

#include <algorithm>

#include "app/common/device/coreHooks.h"
#include "app/common/panels/backKey.h"
#include "app/common/panels/gamePanelManager.h"
#include "engine/layout/layout.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/widgets/panel.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(commonLoading);
VIEW_CLASS(commonNewLoading);
VIEW_CLASS(commonNewZYMLoading);

namespace {

constexpr double kShadow = 120;
constexpr double kTurnTime = 1.2;
constexpr int kAboveAll = 9999;

bool hasCloseButton(const Node& node, Point at) {
  static const Key close("Button_close");
  if (!node.isVisible()) return false;
  return (node.nameKey() == close && node.hits(at)) ||
         std::ranges::any_of(node.children(),
                             [at](const Ref<Node>& child) { return hasCloseButton(*child, at); });
}

// Lets the player leave during a wait: tapping a close button under the mark acts like the back
// key.
void leaveScreen(const Touch& touch) {
  if (touch.phase != TouchPhase::Ended || !touch.isTap()) return;
  if (!VornDCurrentTopPanelFromManager() || !hasCloseButton(*Stage::get().scene(), touch.at))
    return;
  coreHooks().playUiSound(1);
  pressBackKey();
}

// The middle of the parent's visible area. In a list, the mark is part of the scrolled content, so
// its position depends on how far the list is scrolled. Pulling the list beyond its end doesn't
// count.
Point middleOf(const Node& parent) {
  const Point middle{parent.width() / 2, parent.height() / 2};
  auto* list = dynamic_cast<const ScrollView*>(&parent);
  return list ? middle - Point{list->innerPosition().x, std::min(0.0, list->innerPosition().y)}
              : middle;
}

}  // namespace

Ref<Node> commonLoading::makeNode(const ViewTarget&) {
  Ref<Panel> panel = make<Panel>();
  panel->setName(classKey());
  panel->onTouch(leaveScreen);
  return panel;
}

Panel& commonLoading::panel() const { return static_cast<Panel&>(node()); }

void commonLoading::ctor(const Args&) {
  effect_ = tryLoadLayout("commonLoadingEffect");
  if (!effect_) return;
  effect_->setAnchor(0.5, 0.5);
  node().addChild(effect_);
  if (Node* wheel = effect_->find("Node_wheel_FNoChange"))
    wheel->run(repeatForever(rotateBy(kTurnTime, 360)));
}

void commonLoading::showLoading(Node& parent, const LoadingOptions& options) {
  mark_ = options.mark;
  node().setSize(options.size == Size() ? parent.size() : options.size);
  node().setAnchor(0.5, 0.5);
  node().setPosition(middleOf(parent));
  if (effect_) {
    effect_->setPosition(node().width() / 2, node().height() / 2);
    // Scales the effect down to fit a small parent, such as a button.
    double room = std::min(node().width(), node().height());
    if (room > 0 && room < effect_->height()) effect_->setScale(room / effect_->height());
  }
  if (options.isTransparent) hideLoadingEffect();
  if (options.isShadow) setBackground(kShadow);
  parent.addChild(Ref<Node>(&node()), kAboveAll);
  node().after(options.timeOut > 0 ? options.timeOut : LoadingOptions().timeOut,
               [this] { node().removeFromParent(); });
}

void commonLoading::closeLoading(Node&, const std::string& mark) {
  if (mark.empty() || mark_.empty() || mark == mark_) node().removeFromParent();
}

void commonLoading::hideLoadingEffect() {
  if (effect_) effect_->setVisible(false);
}

void commonLoading::setBackground(double opacity) { panel().setBackground({0, 0, 0}, opacity); }
