/*
 * Plays the report of a three-lane match as an animation driven by one clock, time_. read() turns
 * the report into duels per lane, enterRound() puts the fighters of each lane in place, and play()
 * derives from time_ what the round must show: the march to the middle, the strikes, the fall and
 * the way back. The lanes share round_, strikes_ and isDecided_, so they move in step. skipTo()
 * rebuilds the figures and sets time_ to the start of a round, after which play() goes on as
 * usual.
 */
#include "app/game/wars/allianceCompetition/battleAC.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/labels/labels.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/tabMachine/flowScheduler.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/player/armyDef.h"
#include "app/facade/battle/battlePlayController.h"
#include "app/state/contests/allianceCompetitionRead.h"

namespace {

constexpr int kTypes[] = {gArmyType::infantryDf, gArmyType::cavalry, gArmyType::archer,
                          gArmyType::charists};
constexpr int kSoldiers = 10;
constexpr double kPost = 70, kMeeting = 245, kWidth = 640, kGround = 62;
// Seconds from the start of a round, except kStrike, the interval between strikes. kMarch, kFall,
// kReturn and kRound must stay in rising order: advance() divides by kRound - kReturn, and the
// fall is due before the walk back.
constexpr double kRound = 3.4, kMarch = 1, kStrike = 0.55, kFall = 2.2, kReturn = 2.6;
constexpr double kRight = 90, kLeft = 270;  // the directions in which soldiers look
constexpr double kScale = 0.85, kNameY = -46, kNameWidth = 155, kNameSize = 23;
constexpr double kFallenName = 90;
constexpr Color kNames[] = {{150, 212, 255}, {255, 160, 140}}, kNameEdge{34, 20, 10};

// Returns how many soldiers of a fighter who hasn't fallen still stand: at least one.
int standingOf(double left, double power) {
  // With 35 left of 100 this gives ceil(3.5) = 4 soldiers, and with 1 of 100 still 1. A power of 0
  // counts as a full share, which avoids the division.
  const double share = power > 0 ? left / power : 1;
  return std::max(1, int(std::ceil(share * kSoldiers)));
}

}  // namespace

Tab battleAC::steps() {
  return {{"s1",
           [this](Context&, const Args& args) {
             read(args[0].table());
             call(g_t::schedulerCtrl(Value(this)), "clock");
             call(tabOf<battlePlayController>(), "battlePlayController");
             if (auto controller = getSub<battlePlayController>("battlePlayController"))
               controller->onSkip = [this](int round) { skipTo(round); };
             // The first fighters are placed before the tab in args[1] runs. play() ignores
             // updates until isPlaying_ is set.
             enterRound(0);
             call(Tab(args[1]), "s2");
           }},
          {"s3", [this](Context&) { isPlaying_ = true; }},
          {"update", [this](Context&, double seconds) { play(seconds); }},
          {"event", g_t::empty_event},
          {"final", [this](Context&) {
             for (Lane& lane : lanes_)
               for (Fighter& fighter : lane.fighters)
                 if (fighter.figures) fighter.figures->removeFromParent();
           }}};
}

// Reads the duels of each lane. The player's alliance stands on the left, even if it is the
// defender in the report.
void battleAC::read(const Table& report) {
  const bool isTrans =
      allianceCompetitionRead::transformBothAid(report["atkAid"], report["defAid"]).isTrans;
  for (int i = 0; i < 3; ++i) {
    Lane& lane = lanes_[i];
    lane.strip = &field_->at("Node_lane_" + std::to_string(i + 1));
    for (const LeagueDuel& fought : LeagueDuel::ofLane(report, i + 1)) {
      // If isTrans is false, an attacker's win gives loser = 1, the right side. If it is true, the
      // sides are swapped and the same win gives 0.
      Duel duel{.sides = {fought.side(!isTrans), fought.side(isTrans)},
                .loser = fought.isAttackWin() == isTrans ? 0 : 1};
      lane.duels.push_back(std::move(duel));
    }
  }
}

// The longest lane decides: lanes with 2, 5 and 3 duels make 5 rounds, and the shorter ones sit
// out the rest.
int battleAC::rounds() const {
  std::size_t most = 0;
  for (const Lane& lane : lanes_) most = std::max(most, lane.duels.size());
  return int(most);
}

double battleAC::getPlayPercent() const {
  // The last update can carry time_ past the end, hence the limit of 1. A match without duels
  // counts as fully played.
  return rounds() ? std::min(1.0, time_ / (rounds() * kRound)) : 1;
}

void battleAC::skipTo(int round) {
  // With 5 rounds, a request for round 9 becomes 4, the last index. Without duels the result is 0.
  round = std::clamp(round, 0, std::max(0, rounds() - 1));
  for (Lane& lane : lanes_) {
    for (Fighter& fighter : lane.fighters) {
      if (fighter.figures) fighter.figures->removeFromParent();
      fighter = {};
    }
    // Announces the fallen of the rounds before the target; the target round announces its own in
    // decide().
    for (int i = 0; i < std::min(round, int(lane.duels.size())); ++i)
      tellFallen(lane.duels[std::size_t(i)].fallen());
    // enterRound() below fills the lanes that still have a duel in this round. A lane that has run
    // out shows the end of its last duel instead, and its figures must exist before showOutcome()
    // touches them.
    if (round < int(lane.duels.size()) || lane.duels.empty()) continue;
    for (int side : {0, 1}) setFighter(lane, side, lane.duels.back());
    showOutcome(lane, lane.duels.back(), false);
  }
  // play() measures the round as time_ - round_ * kRound, so this makes the target round start at
  // 0. For round 2 it is 6.8.
  time_ = round * kRound;
  enterRound(round);
  isPlaying_ = true;
}

void battleAC::tellFallen(PlayerId uid) {
  upwardNotify(Table{{"name", "soldier_died"}, {"data", Table{{"uid", uid}}}});
}

// ---- a round

void battleAC::enterRound(int round) {
  round_ = round;
  strikes_ = 0;
  isDecided_ = false;
  for (Lane& lane : lanes_) {
    // A lane without a duel in this round keeps the figures of its last one.
    if (round >= int(lane.duels.size())) continue;
    for (int side : {0, 1}) setFighter(lane, side, lane.duels[std::size_t(round)]);
  }
}

void battleAC::setFighter(Lane& lane, int side, const Duel& duel) {
  Fighter& fighter = lane.fighters[std::size_t(side)];
  const LeagueDuel::Side& own = duel.sides[std::size_t(side)];
  // A member who fights on keeps their figures with the losses already shown; a new uid, or a lane
  // emptied by skipTo(), gets new ones.
  if (!fighter.figures || !(fighter.uid == own.uid)) {
    if (fighter.figures) fighter.figures->removeFromParent();
    const bool looksRight = (side == 0) != VornDFIsRA();
    const int type = kTypes[(long long)own.uid.num() % std::size(kTypes)];
    // The power is taken from the member's first duel on this side, not from the current one, so
    // that a skip into a later duel shows the earlier losses too. The search relies on `duel`
    // being one of lane.duels; otherwise there would be nothing to dereference.
    fighter = {.uid = own.uid,
               .figures = make<soldierFigures>(type, kSoldiers, looksRight ? kRight : kLeft),
               .power = std::ranges::find_if(lane.duels,
                                             [&](const Duel& fought) {
                                               return fought.sides[std::size_t(side)].uid ==
                                                      own.uid;
                                             })
                            ->sides[std::size_t(side)]
                            .before,
               .post = {looksRight ? kPost : kWidth - kPost, kGround}};
    fighter.figures->setScale(kScale);
    fighter.figures->setPosition(fighter.post);
    Ref<Text> name = VornDCreateLabel(
        {.text = own.name, .size = kNameSize, .color = kNames[side], .x = 0, .y = kNameY});
    name->setAnchor(0.5, 0.5);
    name->setOutline(kNameEdge, 2);
    VornDAutoScaleLabel(name.get(), kNameWidth);
    fighter.figures->addChild(name);
    fighter.name = name;
    lane.strip->addChild(fighter.figures);
    VornDSetNodeSchedulerAndManager(fighter.figures.get(),
                                    Ref<Scheduler>(&getScheduler().getEngineScheduler()),
                                    Ref<ActionManager>(&getScheduler().getActionManager()));
    fighter.figures->setAlive(standingOf(own.before, fighter.power), false);
  }
  fighter.figures->walk();
}

void battleAC::play(double seconds) {
  if (!isPlaying_) return;
  time_ += seconds;
  const double inRound = time_ - round_ * kRound;
  if (inRound >= kRound) {
    // A long frame can jump from before kFall past the end of the round. The outcome must still be
    // shown and the fallen announced before round_ changes.
    if (!isDecided_) decide();
    // time_ isn't reset, so the surplus counts towards the next round. One call enters at most one
    // round; later calls catch up.
    if (round_ + 1 < rounds()) return enterRound(round_ + 1);
    isPlaying_ = false;
    return;
  }
  advance(inRound);
  // Strikes come due at 1, 1.55 and 2.1 seconds. A fourth would be due at 2.65, after kFall.
  if (inRound >= kMarch && inRound < kFall && inRound >= kMarch + strikes_ * kStrike) strike();
  if (inRound >= kFall && !isDecided_) decide();
}

// Both fighters walk to the middle of the lane, and the winner walks back to their post.
void battleAC::advance(double time) {
  // The share of the way from post to meeting point. At 3.0 seconds it is 1 - 0.4 / 0.8 = 0.5,
  // which puts a fighter with post 70 at 157.5.
  const double share = time < kMarch    ? time / kMarch
                       : time < kReturn ? 1
                                        : 1 - std::min(1.0, (time - kReturn) / (kRound - kReturn));
  for (Lane& lane : lanes_) {
    if (round_ >= int(lane.duels.size())) continue;
    for (Fighter& fighter : lane.fighters) {
      // Goes by the post and not by the side, so it also holds when setFighter() has mirrored the
      // posts.
      const double meeting = fighter.post.x < kWidth / 2 ? kMeeting : kWidth - kMeeting;
      fighter.figures->setX(fighter.post.x + (meeting - fighter.post.x) * share);
    }
  }
}

void battleAC::strike() {
  ++strikes_;
  for (Lane& lane : lanes_)
    if (round_ < int(lane.duels.size()))
      for (Fighter& fighter : lane.fighters) fighter.figures->strike();
}

void battleAC::decide() {
  isDecided_ = true;
  for (Lane& lane : lanes_) {
    if (round_ >= int(lane.duels.size())) continue;
    const Duel& duel = lane.duels[std::size_t(round_)];
    showOutcome(lane, duel);
    tellFallen(duel.fallen());
  }
}

void battleAC::showOutcome(Lane& lane, const Duel& duel, bool isSeen) {
  for (std::size_t side : {0, 1}) {
    Fighter& fighter = lane.fighters[side];
    const bool isLoser = int(side) == duel.loser;
    // standingOf() returns at least 1, so the loser's 0 has to be given explicitly.
    fighter.figures->setAlive(isLoser ? 0 : standingOf(duel.sides[side].after, fighter.power),
                              isSeen);
    isLoser ? fighter.name->setOpacity(kFallenName) : fighter.figures->stand();
  }
}
