// The second edition: a tap opens a full chest, and its contents are shown once the lid is open.
#include "app/common/effects/grayNodes.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/uidParams.h"
#include "app/constdef/analyticsDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/rewards/rewardPanels.h"
#include "app/game/events/dailyQuests/dailyAwardBox.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "engine/scene/stage.h"

namespace {

class zym_dailyAwardBox : public dailyAwardBox {
 public:
  void ctor(const Args& params) override {
    dailyAwardBox::ctor(params);
    lid_ = VornDCreatAnimation("dailyAwardBox", &node()).action;
    lid_->hold(0);
  }

  void onExit() override {
    dailyAwardBox::onExit();
    if (isOpening_) openBoxDelayDo();
  }

 protected:
  Cfg initCfg() const override { return {"task_01.png", {0, 0, 0}, {0, 0, 0}}; }

  void tapped() override {
    userSDKManager::logEvent(TDonEvent::click_daily_jindu_baoxiang, {});
    if (record_.isFull() && !module<newDailyQuestCtrl>().isDaiylChestClaimed(record_.index()))
      return void(module<newDailyQuestCtrl>().requestDailyReward(record_.index()));
    if (!isOpening_) openPanel("new_dailyAwardBoxDetail_zym", {record_});
  }

  void chgBoxState(bool isClaimed) override {
    dailyAwardBox::chgBoxState(isClaimed);
    if (isOpening_ && !isClaimed) openBoxDelayDo();  // a new day has begun
    if (!isOpening_) lid_->hold(isClaimed ? kOpen : 0);
  }

  // Holds the rewards back until the lid is open and the claim is confirmed.
  void setIsShowEffect(bool isShown) override {
    if (!isShown) return lid_->hold(0);
    if (std::exchange(isOpening_, true)) return;
    VornDSetNodeGray(&node().at("img_box"), false, true);
    gSetUidParam(kRewardForceWait, true);
    lid_->play({.isLooped = false});
    lid_->onEvent("playOver", [this] {
      waiting_ = node().every(0, [this](double) {
        if (!module<newDailyQuestCtrl>().isDaiylChestClaimed(record_.index())) return;
        chgBoxState(true);
        openBoxDelayDo();
      });
    });
  }

 private:
  static constexpr int kOpen = 70;

  void openBoxDelayDo() {
    node().cancel(std::exchange(waiting_, 0));
    isOpening_ = false;
    gSetUidParam(kRewardForceWait, false);
    // The box may be leaving the scene because all windows are being closed. The rewards must be
    // shown after that.
    Stage::get().atFrameEnd([] { VornDShowRewardPanel({}, {}, true); });
  }

  Ref<Timeline> lid_;
  TimerId waiting_ = 0;
  bool isOpening_ = false;
};
VIEW_OVERLAY(dailyAwardBox);

}  // namespace
