// The second edition: the rows are closer together, and the screen starts this edition's guide.
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/city/guideDef.h"
#include "app/game/events/signIn/dailyLoginView.h"

namespace {

class zym_dailyDetailView : public dailyDetailView {
 protected:
  double singleH() const override { return 145; }
};
VIEW_OVERLAY(dailyDetailView, .isPart = true);

class zym_dailyLoginView : public dailyLoginView {
 protected:
  void checkGuide() override {
    VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE_ZYM",
                     {{"step", gGuideModuleStepCfg_zym::LOGIN_REWARD}});
  }
};
VIEW_OVERLAY(dailyLoginView);

}  // namespace
