/*
 * Shows a present's picture, its count and the range of its effect, and tells taps, holds and
 * drags apart. initData() must set the id before onMessageListener() runs, since the listener and
 * its tag are both made from it. touched() starts a delayed tip on a press and drops it at the
 * next event that isn't a move; a tap goes to the handler set by the owner.
 */
#include "app/game/items/companions/beautyPresentSingle.h"

#include <cmath>

#include "app/common/dialogs/tipPlacement.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "engine/scene/action.h"
#include "engine/scene/touch.h"

VIEW_CLASS(beautyPresentSingle, .isPart = true);

namespace {
constexpr double kTipDelay = 0.5;
}

void beautyPresentSingle::ctor(const Args&) {
  selected_->setVisible(false);
  node().setAnchor(0.5, 0);
  // Touches also reach the nodes beneath, so a drag that starts on a cell can still scroll them.
  node().setSwallowsTouches(false);
  panel_->setSwallowsTouches(false);
  panel_->onTouch([this](const Touch& touch) { touched(touch); });
}

void beautyPresentSingle::initData(const Args& data) {
  itemId_ = data[0];
  image_->showFrame(itemDesRead::getIcon(itemId_));
  refreshCount();
  const auto [least, most] = backpackltCtrl::getBeautyGoodFeelDes(itemId_);
  love_->setText(std::to_string(least) + "~" + std::to_string(most));
}

void beautyPresentSingle::refreshCount() {
  count_ = module<backpackCtrl>().getItemCount(itemId_);
  num_->setText(thousandsText(count_));
}

void beautyPresentSingle::setSelected(bool flag) {
  isSelected_ = flag;
  selected_->setVisible(flag);
}

void beautyPresentSingle::onMessageListener() {
  // Id 0 stands for no present, so there is no count to watch.
  if (itemId_.num() == 0) return;
  module<backpackCtrl>().addItemChangeEvent(
      itemId_, own([this](const Value&, double) { refreshCount(); }), tag());
}

void beautyPresentSingle::onExitPanel() { module<backpackCtrl>().removeEventListenersByTag(tag()); }

void beautyPresentSingle::touched(const Touch& touch) {
  if (touch.phase == TouchPhase::Moved) {
    // One drag is enough: the touch can't become a tap again, even if the finger returns.
    isMoved_ = isMoved_ || touch.isDragged;
    return;
  }
  node().stopAction(pendingTip_);
  hideTip();
  if (touch.phase == TouchPhase::Began) {
    isMoved_ = false;
    pendingTip_ = node().run(sequence({delay(kTipDelay), [this] { showTip(); }}));
    return;
  }
  // A hold that has shown the tip still counts as a tap if the finger is lifted without dragging.
  const bool isTap = touch.phase == TouchPhase::Ended && !isMoved_;
  isMoved_ = false;
  if (!isTap) return;
  VornDPlaySound();
  // The owner is called first, so if it clears the selection of its cells, this one still ends up
  // selected.
  clickHandler_(*this);
  setSelected(true);
}

void beautyPresentSingle::showTip() {
  Handle<basePanel> tip = VornDCreatePanel("commonItemTips");
  tip->initData({itemId_});
  gItemTip_ = Weak<Node>(&tip->node());
  VornDFAutoAlignCommonItemTipsEx(node().parent(), *image_, *tip);
}

void beautyPresentSingle::hideTip() {
  if (Ref<Node> tip = gItemTip_.lock()) tip->removeFromParent();
  gItemTip_ = {};
}
