#include "app/state/player/guideCtrl.h"

PLAYER_MODULE(guideCtrl);
PLAYER_MODULE(kestNewGuideCtrl);

Request guideCtrl::completeModule(const Value& guideModule) {
  return ask("guideCtrl.completeModule", {guideModule});
}

bool guideCtrl::updateGuideModule(const Value& guideModule) {
  if (!isGuideNotCompleted(guideModule)) return false;
  announce("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", guideModule}});
  return true;
}

Request guideCtrl::CompleteGuideStep(const Value& step) {
  return ask("guideCtrl.CompleteGuideStep", {step});
}
