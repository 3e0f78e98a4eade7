#include "app/state/player/guideCtrl.h"

PLAYER_MODULE(guideCtrl);
PLAYER_MODULE(kestNewGuideCtrl);

bool guideCtrl::updateGuideModule(const Value& guideModule) {
  if (!isGuideNotCompleted(guideModule)) return false;
  announce("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", guideModule}});
  return true;
}
