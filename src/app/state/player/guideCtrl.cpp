#include "app/state/player/guideCtrl.h"

PLAYER_MODULE(guideCtrl);
PLAYER_MODULE(kestNewGuideCtrl);

void guideCtrl::completeModule(const Value& guideModule) {
  guide_["unfinishedModules"].table().setById(guideModule, {});
}

void guideCtrl::CompleteGuideStep(const Value& step) {
  guide_["unfinishedSteps"].table().setById(step, {});
}
