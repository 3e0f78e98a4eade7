// The second edition: the treasure is gray until the player has enough points, but its offer can
// already be seen.
#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/analyticsDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/events/dailyQuests/dailyAwardTreasure.h"

namespace {

// Grays a treasure's picture and frame while isReached() is false, yet lets a tap open the offer
// at any score. Only a treasure that is already bought answers with a tip instead.
class zym_dailyAwardTreasure : public dailyAwardTreasure {
 public:
  void ctor(const Args&) override {
    // This ctor doesn't call the base's, so it has to bind the tap itself.
    bindCellTap(node().at("btn_icon"), [this] { tapped(); });
    shine_ = VornDCreatAnimation("dailyAwardTreasure", &node()).action;
    shine_->hold(0);
  }
  void setFrameNode(Node* image) override { frame_ = image; }

 protected:
  void showState() override {
    VornDSetNodeGray(&node().at("img_icon"), !isReached(), true);
    // The frame is optional and held weakly, so it may be unset or gone. setFrameNode doesn't gray
    // it; a frame that is set later keeps its look until the next showState.
    if (frame_) VornDSetNodeGray(frame_.lock().get(), !isReached(), true);
  }

  void setIsShowEffect(bool isShown) override {
    dailyAwardTreasure::setIsShowEffect(isShown);
    for (const char* part : {"ef_slot_11_31", "ef_slot_11_31_0"})
      node().at(part).setVisible(isShown);
    isShown ? shine_->play() : shine_->hold(0);
  }

  void tapped() override {
    userSDKManager::logEvent(TDonEvent::click_daily_baoxiang, {});
    if (isBought())
      VornDShowMsgTip(i18n("common_text_2701"));
    else
      openPanel("dailyAwardTreasureDetail", {record_});
  }

 private:
  Weak<Node> frame_;
  Ref<Timeline> shine_;
};
VIEW_OVERLAY(dailyAwardTreasure);

}  // namespace
