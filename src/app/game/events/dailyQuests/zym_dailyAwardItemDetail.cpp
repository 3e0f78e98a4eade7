// The second edition: the progress is shown in the common progress bar.
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/constdef/analyticsDef.h"
#include "app/facade/native/userSDKManager.h"
#include "app/game/events/dailyQuests/dailyAwardItemDetail.h"

namespace {

// Fills in the base's hooks for progress, the go button and its log event. The base ctor runs
// first, then bar_ is fetched, which updateProgress needs.
class zym_dailyAwardItemDetail : public dailyAwardItemDetail {
 public:
  void ctor(const Args& params) override {
    dailyAwardItemDetail::ctor(params);
    bar_ = extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_bar");
    bar_->setHideParticlePercentList({0, 1});
  }

 protected:
  // The bar takes the two numbers in the opposite order: 2 of 5 arrives as (2, 5) and is passed on
  // as {5, 2}.
  void updateProgress(double done, double most) override { bar_->setProgressDate({most, done}); }
  void setGoVisible(bool isVisible) override { go_->setVisible(isVisible); }
  void logGo() override { userSDKManager::logEvent(TDonEvent::click_task_daily_go_btn, {}); }

 private:
  Handle<commonProgressBar> bar_;
};
VIEW_OVERLAY(dailyAwardItemDetail);

}  // namespace
