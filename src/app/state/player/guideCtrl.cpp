#include "app/state/player/guideCtrl.h"

#include "app/state/base/explainedRefusal.h"

PLAYER_MODULE(guideCtrl);
PLAYER_MODULE(kestNewGuideCtrl);

void guideCtrl::completeModule(const Value& guideModule) {
  quietly(ask("guideCtrl.completeModule", {guideModule}));
}

bool guideCtrl::updateGuideModule(const Value& guideModule) {
  if (!isGuideNotCompleted(guideModule)) return false;
  announce("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", guideModule}});
  return true;
}

void guideCtrl::CompleteGuideStep(const Value& step) {
  quietly(ask("guideCtrl.CompleteGuideStep", {step}));
}
