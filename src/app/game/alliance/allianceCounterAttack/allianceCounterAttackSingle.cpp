/*
 * Fills one row of the list of strikes with the rank, the attacker's head and name, the number of
 * victims and the gold. ctor builds the head and binds the button once, and initData replaces only
 * the contents, so a row can be used again for another strike. The button reads strike_ when it is
 * tapped and therefore opens the strike shown at that moment.
 */
#include "app/game/alliance/allianceCounterAttack/allianceCounterAttackSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/state/alliance/allianceDesRead.h"

VIEW_CLASS(allianceCounterAttackSingle);
VIEW_SAMPLE(allianceCounterAttackSingle, [] {
  return Args{sortedStrikes(module<allianceCounterAttackCtrl>().getStrikeList()).front(), 1};
});

namespace {

constexpr double kWidest = 280;  // the room between the head and the button

}  // namespace

void allianceCounterAttackSingle::ctor(const Args&) {
  head_ = createView<playerAvatarBox>();
  head_->node().setAnchor(0.5, 0.5);
  if (gzym()) head_->setPeperStyle();
  node().at("Node_head").addChild(head_.node());
  bindCellTap(node().at("Button_view"),
              [this] { openPanel("allianceCounterAttackRewardView", {strike_}); });
}

void allianceCounterAttackSingle::initData(const Args& strikeAndRank) {
  strike_ = strikeAndRank[0];
  // A missing rank counts as 1.
  showRank(strikeAndRank[1].integer(1));
  showHead();
  setChildText(node(), "Text_name", strikerName(strike_));
  setChildText(node(), "Text_count",
               i18n("Counterattack_text_01", {{"num", strike_.mapVictims().count()}}));
  setChildText(node(), "Text_gold", thousandsText(strikeGoal(strike_).gold));
  // Must follow the gold text, because its length decides whether the node fits into the room of
  // 280.
  VornDAutoScaleLabel(node().find("Node_gold"), kWidest);
}

void allianceCounterAttackSingle::showRank(int rank) {
  // The picture and the text come from the same lookup, so they agree on the rank.
  allianceDesRead::RankInfo info = allianceDesRead::getRankInfo(rank);
  node().at("Image_rank").showFrame(info.imgName);
  setChildText(node(), "Text_rank", info.strRank);
}

void allianceCounterAttackSingle::showHead() {
  head_->initWithData({{"playerId", strike_.nUid()},
                       {"imageId", strike_.nHeadID()},
                       {"avatar", strike_.strAvatarID()}});
}
