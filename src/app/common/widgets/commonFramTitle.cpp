/*
 * Runs the title row of a panel: it passes a finished touch on the close button to the nearest
 * panel above it, keeps the title within its room and can swap the title for a row of resources.
 * Changes to the text, the font size or the room all end in `setTitleSize`, which fits the title
 * again. `getResWorldPos` and `setBackgroundAndTitleVisible` share one resource view, created when
 * first needed.
 */
#include "app/common/widgets/commonFramTitle.h"

#include "app/common/device/coreHooks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"
#include "engine/scene/touch.h"

VIEW_CLASS(commonFramTitle);
VIEW_OPERATION(commonFramTitle, setTitle);

namespace {

constexpr double kDropTime = 0.3;

// The panel that the title belongs to, or null.
basePanel* panelAround(const Node& node) {
  for (Node* n = node.parent(); n; n = n->parent())
    if (auto* panel = n->view<basePanel>()) return panel;
  return nullptr;
}

}  // namespace

void commonFramTitle::ctor(const Args&) {
  asCloser(*close_).onTouch([this](const Touch& touch) {
    basePanel* panel = panelAround(node());
    if (touch.phase != TouchPhase::Ended || !panel) return;
    coreHooks().playUiSound(1);
    panel->close(touch);
  });
  if (resourceRow_) resourceRow_->setVisible(false);
}

// The help button is only shown on screens that have given it a handler.
void commonFramTitle::onEnter() { help_->setVisible(bool(help_->touchHandler())); }

void commonFramTitle::setTitle(const std::string& text) {
  title_->setText(text);
  setTitleSize();
}

void commonFramTitle::setTitleSize() {
  title_->setScale(1);
  Size natural = title_->contentSize();
  // With the default room of 380, a title 475 wide is scaled to 0.8, and one that fits keeps scale
  // 1. Only the width of the room counts here.
  if (natural.width > titleRoom_.width) title_->setScale(titleRoom_.width / natural.width);
}

void commonFramTitle::setTitleWidthHeight(Size size) {
  titleRoom_ = size;
  setTitleSize();
}

void commonFramTitle::setTitleWidthEx(double width) {
  setTitleWidthHeight({width, titleRoom_.height});
}

void commonFramTitle::setFontSize(double size) {
  title_->setFontSize(size);
  setTitleSize();
}

void commonFramTitle::setTitleBgClickCallBack(Fn<void()> callBack) {
  background_->onClick(std::move(callBack));
}

void commonFramTitle::setBackgroundAndTitleVisible(bool isVisible) {
  bar_->setVisible(isVisible);
  if (!isVisible) resources();
  if (resourceRow_) resourceRow_->setVisible(!isVisible);
}

// Created on first use, as most screens only show their title.
View* commonFramTitle::resources() {
  if (!resources_ && resourceRow_)
    resources_ = VornDGetExtendChildFromCCSByName(&node(), resourceRow_->name());
  return resources_.get();
}

Point commonFramTitle::getResWorldPos(ResourceId resourceId) {
  View* shown = resources();
  Value icon =
      shown && shown->has("getResIcon") ? shown->call("getResIcon", {resourceId}) : Value();
  Ref<Node> node = icon.object<Node>();
  // Without a resource view or an icon for this id, the origin of the title row is returned
  // instead.
  return node ? node->toWorldFromAnchor({0, 0}) : this->node().toWorld(Point{0, 0});
}

void commonFramTitle::runAnimation() {
  if (!resourceRow_) return;
  double y = resourceRow_->y();
  // The row jumps up by 100 and then drops back to the y that was read before the jump.
  resourceRow_->setY(y + 100);
  resourceRow_->run(moveTo(kDropTime, {resourceRow_->x(), y}));
}
