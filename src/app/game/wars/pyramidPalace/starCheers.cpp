/*
 * Decides whether a cheer may be sent, and draws the rising mark for one. cheerStar tests the
 * limit first, then a repeated cheer, and only reads the caller's table, so sending a cheer
 * doesn't change the counts there.
 */
#include "app/game/wars/pyramidPalace/starCheers.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "engine/scene/action.h"

namespace {

constexpr double kRiseSeconds = 0.5, kRise = 30;

}  // namespace

bool hasCheered(const Table& spot, int seasonNo, const PalacePlayer& star) {
  return spot["spotInfo"][std::to_string(seasonNo)][std::to_string(star.uid())].isTrue();
}

void cheerStar(const Table& spot, int seasonNo, const PalacePlayer& star) {
  if (spot["spotCount"].num() >= gPyramidHororStarPlayerSpotTimes) {
    VornDShowMsgTip(i18n("Hall_of_Fame_tips_03"));
  } else if (hasCheered(spot, seasonNo, star)) {
    VornDShowMsgTip(i18n("Hall_of_Fame_text_20"));
  } else if (star.uid()) {
    // A uid of 0 falls through without a request or a tip.
    module<pyramidNewPostSeasonWarCtrl>().reqCheerStarPlayer(seasonNo, star.uid());
  }
}

void showPlusOne(const Text& like, Node& parent, Point at) {
  const Ref<Node> plus = like.clone();
  static_cast<Text&>(*plus).setText("+1");
  plus->setPosition(at);
  parent.addChild(plus);
  // Moving and fading run together, and the clone then removes itself from the parent.
  plus->run(sequence(
      {parallel({moveBy(kRiseSeconds, {0, kRise}), fadeOut(kRiseSeconds)}), removeSelf()}));
}
