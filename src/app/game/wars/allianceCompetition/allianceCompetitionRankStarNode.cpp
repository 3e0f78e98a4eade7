/*
 * Shows the alliance's tier as an emblem with a name and either single stars or a star count, and
 * animates changes. `refreshView` stores the record that is on screen. `tabMain` works out the old
 * level from the round's result, while `tabRefreshView` takes it from the stored record; both hand
 * the old and new level to `tabShowAction` and end with a fresh `refreshView`.
 */
#include "app/game/wars/allianceCompetition/allianceCompetitionRankStarNode.h"

#include "app/common/device/settings.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/tabMachine/g_t.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "engine/layout/layout.h"
#include "engine/layout/timeline.h"
#include "engine/pictures/sprite.h"

VIEW_CLASS(allianceCompetitionRankStarNode);

namespace {

constexpr const char* kShownRounds = "AC:allianceCompetitionRankStarNode~table";
constexpr const char *kSweep = "ACShuaguang", *kStarEffect = "ACStarEf_01";
constexpr int kStars = 5, kMostSlots = 5;
constexpr double kGap = 10;
constexpr double kPitch = 48, kLowest = -106, kBend = 0.0042;  // the arc of stars below the emblem

std::string roundKey() { return std::to_string(module<allianceCompetitionCtrl>().getRound()); }

}  // namespace

Ref<Node> allianceCompetitionRankStarNode::makeNode(const ViewTarget&) {
  return loadLayout("allianceCompetitionRankStarNode");
}

void allianceCompetitionRankStarNode::ctor(const Args&) {
  useController = true;
  // `showAction` picks a node by `mainRank_`, which `refreshView` sets, so the order matters.
  refreshView();
  showAction();
}

Image* allianceCompetitionRankStarNode::star(int place) const {
  return dynamic_cast<Image*>(node().find("Image_star_" + std::to_string(place)));
}

void allianceCompetitionRankStarNode::refreshView() {
  using namespace allianceCompetitionRead;
  alliance_ = module<allianceCompetitionCtrl>().getACAllianceData().value_or(Table());
  isMember_ = module<allianceMgr>().hasJoinAlliance();
  const int level = alliance_["level"].integer(1);
  // Those without an alliance see the highest tier with five star places. A member whose level
  // maps to no tier gets the highest tier too, but with that tier's own number of places.
  CompetitionTier tier = getMaxAllianceRank();
  if (isMember_)
    tier = getAllianceRank(level).value_or(tier);
  else
    tier.maxStar(kMostSlots);
  mainRank_ = tier.mainRank();

  node().at("Image_stage_icon").showFrame(tier.rankImage());
  Text& name = node().at<Text>("Text_stage");
  name.setText(competitionParts::tierName(tier));
  const bool hasLevel = isMember_ && !alliance_["level"].isNothing();
  name.setTextColor(getRankNameAndColor(hasLevel ? level : getMaxAllianceRank().level()).color);

  // At R6 a member's stars are given as a number: 12 stars read "X12", or "12X" in a mirrored
  // layout.
  const bool isCounted = isMember_ && mainRank_ == gACMainRankType::R6;
  Node& count = node().at("Node_max_star");
  count.setVisible(isCounted);
  node().at("Node_star").setVisible(!isCounted);
  if (!isCounted) return showStars(tier);
  const std::string stars = std::to_string(tier.starLv());
  setChildText(count, "fnt_star", VornDFIsRA() ? stars + "X" : "X" + stars);
  VornDToCenter(&count, kGap, VornDFIsRA(), true, true);
}

void allianceCompetitionRankStarNode::showStars(const CompetitionTier& tier) {
  for (int i = 1; i <= kStars; ++i) {
    Image& image = *star(i);
    image.setVisible(i <= tier.maxStar());
    image.setGray(i > tier.starLv());
    // Centres the row on 0: three places give -48, 0 and 48, four give -72, -24, 24 and 72.
    const double x = (i - (tier.maxStar() + 1) / 2.0) * kPitch;
    image.setPosition(VornDFIsRA() ? -x : x, kLowest + x * x * kBend);
  }
}

void allianceCompetitionRankStarNode::showAction() {
  playTimeline(node(), "allianceCompetitionRankStarNode");
  for (int rank = gACMainRankType::R4; rank <= gACMainRankType::R6; ++rank)
    node().at("duanwei_" + std::to_string(rank)).setVisible(rank == mainRank_);
}

// ---- changes

Tab allianceCompetitionRankStarNode::tabMain() {
  return {
      {"s1",
       [this](Context& c) {
         const int place = module<allianceCompetitionCtrl>().getHistoryRank();
         // Nothing is played if this round's change has been shown before, if the place is
         // negative, or if the record has no level.
         if (VornDConfigGet(kShownRounds, {.byUID = true})[roundKey()].isTrue() || place < 0 ||
             alliance_["level"].isNothing())
           return c.thenStop();
         const int level = alliance_["level"].integer();
         const auto tier = allianceCompetitionRead::getAllianceRank(level);
         if (!tier) return c.thenStop();
         const Table row =
             allianceCompetitionRead::getGroupRankReward(tier->mainRank(), std::max(place, 1));
         // The old level isn't stored, so the stars that came with the place are taken off again:
         // level 12 after +3 started at 9, after -2 at 14.
         c.call(tabShowAction(level - row["starNum"].integer(), level), "s2");
       }},
      {"s3", [this](Context&) { refreshView(); }},
  };
}

Tab allianceCompetitionRankStarNode::tabRefreshView(const Table& rankInfo) {
  return {
      {"s1",
       [this, rankInfo](Context& c) {
         const int shown = alliance_["level"].integer(), level = rankInfo["level"].integer();
         // If there is nothing to animate, the view is still refreshed. The refresh reads the
         // controller's record, not `rankInfo`.
         if (!isMember_ || rankInfo.isEmpty() || level == shown) return c.thenStart("s3");
         c.call(tabShowAction(shown, level), "s2");
       }},
      {"s3", [this](Context&) { refreshView(); }},
  };
}

Tab allianceCompetitionRankStarNode::tabShowAction(int oldLevel, int newLevel) {
  return {{"s1", [this, oldLevel, newLevel](Context& c) {
             // The round is marked before the animation starts, so an interrupted one isn't played
             // again by `tabMain`. Working on a copy of the stored table keeps the marks of other
             // rounds.
             Table shown = VornDConfigGet(kShownRounds, {.byUID = true}).table().copy();
             shown.set(roundKey(), true);
             VornDConfigSet(kShownRounds, shown, {.byUID = true});

             const auto before = allianceCompetitionRead::getAllianceRank(oldLevel);
             const auto now = allianceCompetitionRead::getAllianceRank(newLevel);
             if (!before || !now) return;
             if (before->mainRank() != now->mainRank()) {
               Ref<Node> sweep = loadLayout(kSweep);
               node().at("Node_shuaguang").addChild(sweep);
               playTimeline(*sweep, kSweep, {.isLooped = false});
             }
             // In a new sub-rank the stars are played from the first. In the same one, going from
             // 2 to 4 stars leaves 1 and 2 lit and plays 3 and 4; going from 4 to 2 plays none,
             // and the final refresh greys the lost stars.
             int first = 1;
             if (before->subRank() == now->subRank()) {
               first = before->starLv() + 1;
               for (int i = 1; i <= kStars; ++i) star(i)->setGray(i >= first);
             }
             g_t::Entries stars;
             for (int i = first; i <= now->starLv(); ++i) stars.push_back(tabShowStar(i));
             if (!stars.empty()) c.call(g_t::joinWithArray(stars), "stars");
           }}};
}

Tab allianceCompetitionRankStarNode::tabShowStar(int place) {
  return {
      {"s1",
       [this, place](Context& c) {
         Image* image = star(place);
         // A level can bring more stars than there are images. Stopping here also keeps the last
         // step from using a null image.
         if (!image) return c.thenStop();
         Ref<Node> effect = loadLayout(kStarEffect);
         effect->setPosition(image->width() / 2, image->height() / 2);
         image->addChild(effect);
         c.call(g_t::waitForLastFrame(playTimeline(*effect, kStarEffect, {.isLooped = false})),
                "s2");
       }},
      {"s3", [this, place](Context&) { star(place)->setGray(false); }},
  };
}
