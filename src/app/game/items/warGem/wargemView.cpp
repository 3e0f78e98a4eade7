/*
 * Switches between two views under one title: the holes, which ctor() makes at once, and the
 * palace, which is made when its tab is first chosen. Taps and calls from outside both end in
 * switchToTargetType(), which sets btnTabType; initShowBtn() then derives from it which view is
 * visible and which button can be tapped, and renews the red point. Entering sends the guide's
 * checks after a short delay, and leaving unmarks the new gems if a tab has been tapped.
 */
#include "app/game/items/warGem/wargemView.h"

#include <tuple>

#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/progress/redPoints.h"
#include "engine/scene/stage.h"

VIEW_CLASS(wargemView);
VIEW_OPERATION(wargemView, switchToTargetType);
VIEW_OPERATION(wargemView, jumpToTargetColor);
VIEW_SAMPLE(wargemView, [] { return Args{}; });
VIEW_PHASE(wargemView, palace, [] {
  // The args are returned before the view exists, so the switch waits for the end of the frame. If
  // another panel is on top by then, the cast gives null and nothing happens.
  Stage::get().atFrameEnd([] {
    if (auto* gems = dynamic_cast<wargemView*>(VornDCurrentTopPanelFromManager()))
      gems->switchToTargetType(wargemView::eTabTypePalace);
  });
  return Args{};
});

namespace {

constexpr Point kInlayPlace{0, 798};
constexpr Color kOtherTab{167, 147, 126}, kChosenTab{40, 12, 4};
constexpr double kGuideDelay = 0.02;
// For each hall, the row of the holes in its colour, counted from 1.
constexpr int kRowOfColor[] = {2, 3, 1, 4, 5};

}  // namespace

void wargemView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  showTitle(*this, i18n("common_text_3878"));
  for (auto [button, type, title] :
       {std::tuple(&*inlayButton_, eTabTypeInlay, "common_text_3879"),
        std::tuple(&*palaceButton_, eTabTypePalace, "soulstone_hall_text_01")}) {
    button->setTitle(i18n(title));
    button->setPressZoom(false);
    bindClick(*button, [this, type = type] { OnBtnChangeClick(type); });
  }
  inlay_ = createView<wargemInlayView>();
  inlay_->node().setPosition(kInlayPlace);
  node().at("Top_Node").addChild(inlay_.node(), -1);

  Button& bag = node().at<Button>("Button_gem_bag");
  bag.setTitle(i18n("common_text_3880"));
  bindClick(bag, [] { VornDCreatePanel("wargemBagView")->show(); });
  initShowBtn();
}

void wargemView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_WARGEM_SOULHALL_NEW_POINT",
                  [this](const Table&) { refreshRedPoint(); });
}

void wargemView::onEnterPanel() {
  if (btnTabType != eTabTypeInlay) return;
  // The callback captures nothing, so it may run even after this panel has closed.
  VornDDelayCallOnce(
      "wargemView_guide",
      [] {
        VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", gGuideModule::WAR_GEM}});
        VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM",
                         {{"step", gGuideModuleStepCfg_zym::WAR_GEM}});
      },
      kGuideDelay);
}

void wargemView::onExitPanel() {
  if (haveSeenBag) module<warGemCtrl>().removeNewItems();
}

// Tells a tap from a switch made by code, which doesn't count as having seen the new gems.
void wargemView::OnBtnChangeClick(int type) {
  haveSeenBag = true;
  switchToTargetType(type);
}

void wargemView::switchToTargetType(int type) {
  btnTabType = type;
  initShowBtn();
}

void wargemView::initShowBtn() {
  // Has to come before showTab(), which needs the palace's node to make it visible.
  if (btnTabType == eTabTypePalace && !palace_.get()) createPalace();
  showTab(*inlayButton_, eTabTypeInlay, inlay_.node().get());
  showTab(*palaceButton_, eTabTypePalace, palace_.node().get());
  refreshRedPoint();
}

void wargemView::showTab(Button& button, int type, Node* view) {
  // The palace is null until its tab is first chosen.
  if (view) view->setVisible(type == btnTabType);
  button.setTouchEnabled(type != btnTabType);
  VornDSetTapButtonTextColor(button, kOtherTab, kChosenTab);
}

void wargemView::createPalace() {
  palace_ = VornDCreatePanel("wargemPalaceMain");
  palace_->node().setPosition(0, 0);
  node().at("Top_Node_Palace").addChild(palace_.node());
  // Called after addChild(), because the layout depends on the parent.
  palace_->call("doLayoutWithParent");
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"step", gGuideModuleStepCfg::wargemPalace}});
}

void wargemView::refreshRedPoint() {
  VornDShowRedPoint(node().at("Image_Red_Tip"),
                    module<warGemCtrl>().getNewUnlockedSubHall().count());
}

void wargemView::jumpToTargetColor(int index) {
  // Other indexes are ignored. Rows count from 1 and pages from 0: index 1 has row 2 and jumps to
  // page 1, index 3 has row 1 and jumps to page 0.
  if (index >= 1 && index <= int(std::size(kRowOfColor)))
    inlay_->jumpToPageIndex(kRowOfColor[index - 1] - 1);
}

Node* wargemView::gameGuide_getTarget(std::string_view itemName, const Table&) {
  if (itemName == "gemSingle") {
    wargemInlaySingle* hole = inlay_->guideHole();
    // A hole that already shows a gem is no target, so the guide gets null, as it does without a
    // hole.
    return hole && !hole->showsGem() ? &hole->touchArea() : nullptr;
  }
  if (itemName == "Button_help" && palace_.get())
    return VornDGetChildByName(palace_.get(), itemName);
  return VornDGetChildByName(this, itemName);
}
