/*
 * Plays a recorded battle as a chain of timed steps. s1 builds the groups from the script and the
 * position tables, then play starts the loop: the march, one fight for each round, the cheer and
 * the result. The outcome comes from the script; each group's hp only follows the recorded hits.
 * play can also jump to a round at any time, for which it ends the running loop, makes pending
 * callbacks lapse and sets the hp anew from the script.
 */
#include "app/facade/battle/battle.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/flowScheduler.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/player/armyDef.h"
#include "app/state/battles/battleInfoHelper.h"
#include "app/state/battles/soldierConfig.h"
#include "app/state/heroes/heroSkillltCtrl.h"
#include "engine/scene/action.h"
#include "engine/text/text.h"

namespace {

constexpr double kMarchTime = 2.2;
// Has to outlast the latest impact of a round, at 0.55 + 0.3 = 0.85 seconds; otherwise losses
// would land during the next round.
constexpr double kRoundTime = 1.15;
constexpr double kHeroBlow = 0.55;  // heroes strike this long after the soldiers
constexpr double kBlowTime = 0.3;   // from the start of a strike to its impact
constexpr double kShotTime = 0.16;  // how long a projectile flies
constexpr double kLunge = 26, kLungeTime = 0.16;
constexpr double kBarHeight = 62, kBeastBarHeight = 88, kBarScale = 0.52;
constexpr int kMostBeasts = 2;  // in a group
constexpr double kLossRise = 44, kLossTime = 0.8;
constexpr double kBuffTime = 0.9, kBuffScale = 0.5;
constexpr double kCheerTime = 1.2, kHop = 12;
constexpr double kUp = 0, kDown = 180;  // directions in which soldiers face

Point pointOf(const Value& point) { return {point["x"].num(), point["y"].num()}; }

// Reading stops at the first character that isn't a digit, so "10-1" gives 10.
int typeOf(const std::string& place) { return std::atoi(place.c_str()); }

// The picture of `lord` if it is a monster, otherwise "".
std::string beastOf(const Value& lord) {
  // For example, "head_monster_5" becomes "icon_monster_5", as substr(4) drops only "head".
  const std::string head = lord["picture"].text();
  const bool isBeast = head.starts_with("head_monster_") || head.starts_with("head_boss_");
  return isBeast ? "icon" + head.substr(4) : "";
}

}  // namespace

Tab battle::steps() {
  static const Tab tab{{"s1", &battle::s1}, {"event", g_t::empty_event}, {"final", &battle::final}};
  return tab;
}

void battle::s1(const Args& args) {
  if (!begin(args)) return;
  // Skipping to a round works like a start from that round.
  playController()->onSkip = [this](int round) { play(round); };
  // A copy, because refreshLords writes the current hp into it.
  state_ = battleInfoHelper::getTestBattleInfo().table.copy();
  placeGroups(false, args[1].table());
  placeGroups(true, args[2].table());
  play(0);
}

void battle::final() {
  // These nodes hang in the screen's own tree, so they would stay there after the battle's flow
  // has ended.
  for (const std::vector<Group>& side : groups_)
    for (const Group& group : side) {
      if (group.figures) group.figures->removeFromParent();
      if (group.trap) group.trap->removeFromParent();
      if (group.bar) group.bar->closePanel();
    }
  for (const Weak<Node>& node : passing_)
    if (node) node->removeFromParent();
}

// Builds a side's groups in the order of the script. Hits name groups by their index, and other
// methods use the same index for script_ and groups_, so no group may be left out or moved. Call
// it once for each side, since it appends.
void battle::placeGroups(bool isAtk, const Table& places) {
  Node& field = stage().getBattleNodeParent();
  Node* bars = stage().panel().node().find("Node_Battle_HpBar_Group");
  const std::string beast = beastOf(state_["lordInfo"][isAtk ? "atk" : "def"]);
  const double barHeight = beast.empty() ? kBarHeight : kBeastBarHeight;
  for (const BattleScript::Group& from : script_.side(isAtk).groups) {
    const Value place = places[from.place];
    Group group{
        .src = pointOf(place["src"]), .dest = pointOf(place["dest"]), .type = typeOf(from.place)};
    // Marching soldiers get figures and traps get a sprite; any other type gets only a bar.
    if (group.type < gArmyType::trap || group.type == gArmyType::elite) {
      int count = soldierFigures::countFor(group.type, from.num);
      if (!beast.empty()) count = std::min(count, kMostBeasts);
      group.figures = make<soldierFigures>(group.type, count, isAtk ? kUp : kDown, beast);
      drive(*group.figures);
      field.addChild(group.figures);
    } else if (group.type == gArmyType::trap) {
      group.trap = make<Sprite>("battle_trap_" + from.place.substr(2) + ".png");
      group.trap->setPosition(group.dest);
      field.addChild(group.trap);
    }
    group.bar = createView<battleHpBar>();
    group.bar->setHpBarStyle(isAtk ? "blue" : "red");
    group.bar->setIcon(soldierConfig::getSoldierIcon(from.place));
    group.bar->node().setScale(kBarScale);
    // The bar stands where the march ends and doesn't move with the figures, which is why march
    // shows it only on their arrival.
    group.bar->node().setPosition(group.dest + Point{0, barHeight});
    if (bars) bars->addChild(group.bar.node());
    groups(isAtk).push_back(std::move(group));
  }
}

// ---- the course of the battle

void battle::play(int round) {
  // The old loop has to end first, or its steps would go on moving the groups that are reset
  // below.
  abort("loop");
  // Callbacks that run has already scheduled hold the old number and will do nothing.
  ++course_;
  if (!hasStage()) return;
  // Counts the losses of all rounds before this one, so that jumping back works as well as jumping
  // ahead.
  setHp(round);
  for (bool isAtk : {false, true})
    for (Group& group : groups(isAtk)) {
      group.bar->node().setVisible(false);
      if (!group.figures) continue;
      // Ends a march or lunge that is still under way; it would otherwise pull the figures away
      // from the position set below.
      group.figures->stopActions();
      group.figures->stand();
      group.figures->setPosition(round ? group.dest : group.src);
      // Nearer groups are drawn on top.
      group.figures->setZ(int(2000 - group.dest.y));
    }
  call(loop(round), "loop");
}

Tab battle::loop(int round) {
  // The name given to a call decides what follows it: when "camera1" ends, "camera2" runs, and
  // "s2" leads to "s3". Renaming a call or a step therefore needs its partner renamed too.
  return {
      {"s1",
       [this, round](Context& c) {
         c.v.set("round", round);
         // A jump to a later round leaves out the camera move, the presentation, the march and the
         // buffs.
         if (round > 0) return c.start("fight1");
         stage().resetScene();
         c.call(stage().tabMoveBattleScene(), "camera1");
       }},
      {"camera2", [this](Context& c) { c.call(stage().tabPrepare(), "s2"); }},
      // The screen stops "s2" early if the player taps to skip the presentation of the heroes.
      {"s3",
       [this](Context& c) {
         // No step follows the name "ambience", so the loop doesn't wait for this effect.
         c.call(stage().tabShowRandomBattleEnEff(), "ambience");
         c.call(g_t::join(march(), stage().tabShowHeadIcon()), "s4");
       }},
      {"s5", [this](Context& c) { c.call(stage().tabShowBattleBuff(), "buffs1"); }},
      {"buffs2", [](Context& c) { c.start("fight1"); }},
      {"fight1",
       [this](Context& c) {
         const int round = c.v["round"].integer();
         // With 3 rounds, fights run for 0, 1 and 2, and the value 3 leads to the end. A script
         // without rounds goes straight there.
         if (round >= int(script_.rounds.size())) return c.thenStart("end1");
         c.v.set("round", round + 1);
         c.call(fight(round), "fight2");
       }},
      {"fight3", [](Context& c) { c.thenStart("fight1"); }},
      {"end1",
       [this](Context& c) {
         // Takes the final hp from the script, so that the cheer shows exactly its survivors.
         setHp(int(script_.rounds.size()));
         c.call(tabPlayWinCheer(), "end2");
       }},
      {"end3", [this](Context& c) { c.call(tabShowResult(), "end4", {"answer"}); }},
      {"end5",
       [this](Context& c) {
         // play aborts the loop to which this very step belongs, so it may only run once the step
         // has returned.
         if (c.v["answer"] == "replay") return run(0, [this] { play(0); });
         if (hasStage() && stage().onBattleEnd) stage().onBattleEnd();
       }},
  };
}

// Calls `call` after `after` seconds, but never before the current step has returned. Does nothing
// if the player has moved to another round by then.
void battle::run(double after, Fn<void()> call) {
  // The engine's scheduler doesn't know when this battle ends, so the callback itself checks that
  // the battle still exists, hasn't stopped and is on the same course.
  getScheduler().getEngineScheduler().after(
      after, [self = Weak<battle>(this), course = course_, call = std::move(call)] {
        if (self && !self->isStopped() && self->course_ == course) call();
      });
}

Tab battle::march() {
  return {
      {"s1",
       [this](Context& c) {
         for (bool isAtk : {false, true})
           for (Group& group : groups(isAtk)) {
             // Groups without figures have no march to wait for, so their bars show at once.
             if (!group.figures) {
               group.bar->node().setVisible(group.hp > 0);
               continue;
             }
             group.figures->walk();
             // Takes as long as the delay below, so the figures arrive just as "s3" makes them
             // stand.
             group.figures->run(moveTo(kMarchTime, group.dest));
           }
         c.call(g_t::delay(kMarchTime), "s2");
       }},
      {"s3",
       [this](Context&) {
         for (bool isAtk : {false, true})
           for (Group& group : groups(isAtk)) {
             group.bar->node().setVisible(group.hp > 0);
             if (group.figures) group.figures->stand();
           }
       }},
  };
}

Tab battle::fight(int round) {
  return {{"s1", [this, round](Context& c) {
             // The round's losses, summed up by group. Those that heroes cause are separate from
             // those that soldiers cause.
             std::vector<BattleScript::Hit> losses;
             // A negative hit.by marks a hero's blow. Each hit is struck separately, while its
             // loss is added to those that land on the same group at the same moment.
             for (const BattleScript::Hit& hit : script_.rounds[std::size_t(round)]) {
               run(hit.by < 0 ? kHeroBlow : 0, [this, hit] { strike(hit); });
               // Soldiers' hits of 100 and 50 and a hero's hit of 80 on one group give two losses:
               // 150 after 0.3 seconds and 80 after 0.85.
               auto same = std::ranges::find_if(losses, [&](const BattleScript::Hit& loss) {
                 return loss.isAtk == hit.isAtk && loss.to == hit.to &&
                        (loss.by < 0) == (hit.by < 0);
               });
               if (same == losses.end()) {
                 losses.push_back(hit);
               } else {
                 same->hp += hit.hp;
               }
             }
             for (const BattleScript::Hit& loss : losses)
               run(kBlowTime + (loss.by < 0 ? kHeroBlow : 0), [this, loss] { land(loss); });
             // Once for each wave of impacts, scheduled after the landings whose results it adds
             // up.
             for (double begin : {0.0, kHeroBlow})
               run(begin + kBlowTime, [this] { refreshLords(); });
             c.call(g_t::delay(kRoundTime), "wait");
           }}};
}

// ---- blows

void battle::strike(const BattleScript::Hit& hit) {
  if (!hasStage()) return;
  // hit.isAtk tells which side strikes, so the target is in the other side's list.
  const Group& to = groups(!hit.isAtk)[std::size_t(hit.to)];
  // A hero has no figure on the field: the blow shows as the skill's icon at the target's bar, and
  // land brings the loss later.
  if (hit.by < 0) {
    const Value hero = state_["lordInfo"][hit.isAtk ? "atk" : "def"]["heros"][hit.hero];
    call(to.bar->tabAddBuff(heroSkillltCtrl::getSkillIcon(hero["skillId"].integer()),
                            "skill" + std::to_string(hit.hero)),
         "skill");
    return;
  }
  Group& by = groups(hit.isAtk)[std::size_t(hit.by)];
  const Point way = to.dest - by.dest;
  // With x before y, atan2 measures from straight up, clockwise: a target above gives 0, as kUp,
  // one to the right 90, and one below 180, as kDown.
  if (by.figures) {
    by.figures->look(std::atan2(way.x, way.y) * 180 / M_PI);
    by.figures->strike();
  }
  // Monsters lunge at the target even if their soldier type shoots.
  const bool isBeast = by.figures && by.figures->isBeast();
  if (soldierFigures::isShooting(by.type) && !isBeast) {
    Ref<Node> shot = VornDCreateCSBNode("battleShot");
    if (!shot) return;
    drive(*shot);
    stage().getBattleNodeParent().addChild(shot, 3000);
    passing_.emplace_back(shot);
    call(stage().tabMoveNodeToPos(by.dest, to.dest, shot), "shot");
    // The projectile is gone after 0.16 seconds, before the loss lands at 0.3.
    shot->run(sequence({delay(kShotTime), removeSelf()}));
  } else if (const double length = std::hypot(way.x, way.y); by.figures && length > 0) {
    // Shortens the way to 26 units: for (30, 40), the length is 50 and the lunge (15.6, 20.8). The
    // check for a length above 0 prevents a division by zero.
    const Point lunge = way * (kLunge / length);
    by.figures->run(sequence(
        {moveTo(kLungeTime, by.dest + lunge), delay(kLungeTime), moveTo(kLungeTime, by.dest)}));
  }
}

void battle::land(const BattleScript::Hit& hit) {
  if (!hasStage()) return;
  Group& to = groups(!hit.isAtk)[std::size_t(hit.to)];
  // A summed loss may exceed what the group has left, so hp stops at 0.
  to.hp = std::max(to.hp - hit.hp, 0.0);
  updateGroup(!hit.isAtk, hit.to);
  showLoss(hit, to);
}

void battle::showLoss(const BattleScript::Hit& hit, const Group& group) {
  const bool isSkill = hit.by < 0;
  Node* layer =
      stage().panel().node().find(isSkill ? "Damage_Skill_Text_Group" : "Damage_Common_Text_Group");
  Ref<Node> loss = VornDCreateCSBNode(isSkill ? "battleSkillLoss" : "battleLoss");
  // Without the layer or the layout only the text is missing; the hp has already been updated.
  if (!layer || !loss) return;
  loss->at<Text>("Text_loss").setText("-" + thousandsText(std::floor(hit.hp)));
  loss->setPosition(group.dest);
  drive(*loss);
  layer->addChild(loss);
  passing_.emplace_back(loss);
  loss->run(sequence({moveBy(kLossTime, {0, kLossRise}), removeSelf()}));
}

void battle::updateGroup(bool isAtk, int place) {
  Group& group = groups(isAtk)[std::size_t(place)];
  const BattleScript::Group& whole = script_.side(isAtk).groups[std::size_t(place)];
  group.bar->updateHp(group.hp);
  // Hides the bar of a fallen group, but never shows one again; march does that.
  if (group.hp <= 0) group.bar->node().setVisible(false);
  if (group.trap) group.trap->setVisible(group.hp > 0);
  if (!group.figures) return;
  const int all = group.figures->count();
  // Rounding up keeps a figure standing as long as any hp is left: with 4 figures and 1000 hp, 500
  // leaves 2 figures and 10 still leaves 1. A group that began with no hp gets 0 without a
  // division.
  group.figures->setAlive(whole.hp > 0 ? int(std::ceil(all * group.hp / whole.hp)) : 0);
}

void battle::setHp(int round) {
  for (bool isAtk : {false, true}) {
    const std::vector<double> left = script_.hpAfter(isAtk, round);
    for (std::size_t i = 0; i < left.size(); ++i) {
      Group& group = groups(isAtk)[i];
      group.hp = left[i];
      // Gives the bar the group's full hp along with the current one, before updateGroup updates
      // it.
      group.bar->initData(Args{group.hp, script_.side(isAtk).groups[i].hp});
      updateGroup(isAtk, int(i));
    }
  }
  refreshLords();
}

void battle::refreshLords() {
  if (!hasStage()) return;
  // Index 0 is the defender and 1 the attacker here, the reverse of groups_.
  double left[2] = {0, 0};
  for (bool isAtk : {false, true})
    for (const Group& group : groups(isAtk)) left[isAtk] += group.hp;
  state_.set("curAttackHp", left[true]);
  state_.set("curDefenceHp", left[false]);
  stage().refreshView(state_);
}

// ---- flows that the screen starts

Tab battle::tabShowStartBuff(const Table& buffs) {
  return {
      {"s1",
       [this, buffs](Context& c) {
         for (bool isAtk : {false, true})
           for (std::size_t i = 0; i < groups(isAtk).size(); ++i) {
             const Group& group = groups(isAtk)[i];
             // Buffs are looked up by the script group's key, and fallen groups get none.
             if (!buffs.has(script_.side(isAtk).groups[i].key) || group.hp <= 0) continue;
             c.call(group.bar->tabAddStartBuff("battle_buff_attack.png", kBuffScale, "buff", 0),
                    "buff");
           }
         c.call(g_t::delay(kBuffTime), "s2");
       }},
      {"s3", [](Context& c) { c.thenStop(); }},
  };
}

Tab battle::tabPlayWinCheer() {
  return {{"s1", [this](Context& c) {
             // Only survivors with figures jump, four times on the spot. The loop sets the final
             // hp before it calls this.
             for (const Group& group : groups(isAtkWin()))
               if (group.figures && group.hp > 0)
                 group.figures->run(jumpTo(kCheerTime, group.dest, kHop, 4));
             c.call(g_t::delay(kCheerTime), "cheer");
           }}};
}
