// The event in which an alliance holds out against waves of attackers. It takes place once a day.

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/constdef/world/romeActivityDef.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/battles/cityDefence.h"
#include "app/realm/shared/allianceNews.h"
#include "app/realm/shared/mails.h"
#include "app/realm/world/marchEnd.h"
#include "app/realm/world/marchNews.h"
#include "app/realm/world/marches.h"
#include "app/state/activities/romeActivityCtrl.h"
#include "app/state/alliance/allianceLog.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCell.h"
#include "app/state/world/realmMap.h"
#include "app/state/world/worldMapDefine.h"

namespace {

constexpr double kInterval = 300;  // seconds between waves, unless the server's constants set it
constexpr double kStages = 10;
constexpr double kPause = 86400;
constexpr CityTile kCamp{412, 390};  // the ruin that the raiders come from

double interval() { return ROME_ACTIVITY_TIMES_ATKTIME().value_or(kInterval); }
Table raiders() { return records("marches")["soulMarches"].table(); }

// The share of the attackers that a young city faces. It has few soldiers, and would lose all of
// them to an army that a grown city repels.
double shareForYoung() {
  constexpr double kGrown = 16;  // the castle level from which a city faces the whole army
  const double share = std::min(1.0, playerCity().getCastleLv() / kGrown);
  return share * share;
}

// Sends a wave, which attacks after `interval()`. A city that is away on a battlefield isn't
// attacked.
void sendWave(int wave, double now) {
  const auto home = module<realmMap>().city(ownUid());
  if (!home || worldMapDefine::isInWar()) return;
  const double share = shareForYoung();
  const int rank = 1 + int(wave / 2 * share);
  const Table army =
      Table::list({Table{{"id", 400 + rank}, {"num", std::ceil(150 * wave * share)}},
                   Table{{"id", 600 + rank}, {"num", std::ceil(100 * wave * share)}}});
  const Table from{{"x", kCamp.x},
                   {"y", kCamp.y},
                   {"lv", wave},
                   {"objType", gMapObjTypeDef::mapObjTypeRelics},
                   {"army", army}};
  const MarchQueue march = module<KingdomMapCell>().complete(
      Table{{"id", wave},
            {"queueType", gMapMoveLineServerType::moveLineTypeNpcAttack},
            {"status", gMapMoveLineStatusType::moveLineStatusTypeMoving},
            {"statusStartTime", now},
            {"statusEndTime", now + interval()},
            {"moveTime", interval()},
            {"armyFromType", gArmyFromType::rome},
            {"from", from}},
      0, {home->x(), home->y()});
  raiders().set(wave, march);
  marchNews::raidersCame(march);
}

// All successful defences of a raid share one report: the newest replaces the previous one, and is
// marked as read. Each defeat keeps its own report.
void tidyReports(const Mail& newest) {
  Table raid = records("romeActivity");
  if (const auto before = module<mailMgr>().query(raid["report"])) mails::drop(*before);
  newest.property().isRead(true);
  raid.set("report", newest.getID());
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::MAIL}});
}

bool holdsAgainst(const MarchQueue& raiders) {
  const int before = module<mailMgr>().getMails().size();
  const bool isHeld = holdsCity(
      {{"told", Table{{"key", "common_text_1222"}}}, {"picture", "Roma_full.png"}}, raiders);
  const List<Mail> mails = module<mailMgr>().getMails();
  if (isHeld && mails.size() > before) tidyReports(mails[before + 1]);
  return isHeld;
}

// Handles a wave's attack, and returns whether the city held out. Also returns true if the player
// has meanwhile moved the city to a battlefield.
bool meetWave(double now) {
  const ItIsStill then(now);
  Table coming = raiders();
  if (coming.isEmpty() || worldMapDefine::isInWar()) return true;
  records("romeActivity").set("hasCome", true);
  bool isHeld = true;
  for (const Table::Entry& e : coming) isHeld &= holdsAgainst(e.value);
  return isHeld;
}

void dropRaiders() {
  Table coming = raiders();
  for (const Table::Entry& e : coming) {
    const MarchQueue march = e.value;
    coming.set(e.key, {});
    marchNews::raidersLeft(march);
  }
}

void beginWave(int wave, double now) {
  dropRaiders();
  records("romeActivity").merge({{"times", wave}, {"nextAttackTime", now + interval()}});
  sendWave(wave, now);
  push("MESSAGE_SERVER_EVENTCENTER_ROMANSOUL_EVENTREFRESH");
}

void setRaid(int state, double now) {
  Table raid = records("romeActivity");
  const bool isRunning = state == gAllianceRomeActivityState::RUNNING;
  if (state == gAllianceRomeActivityState::FINISH && raid["hasCome"].isTrue() &&
      raid["lost"].num() == 0)
    allianceNews::add(gALogType::ROME_ACTIVITY,
                      {{"user", module<realmWorld>().own().uinfo().nickName()}});
  raid.merge(
      {{"isAllianceOpen", isRunning}, {"hasCome", false}, {"lost", 0}, {"begins", now + kPause}});
  if (isRunning) raid.set("report", {});
  if (isRunning) return beginWave(1, now);
  if (state == gAllianceRomeActivityState::NOT_OPEN) raid.set("times", 0);
  dropRaiders();
  push("MESSAGE_SERVER_EVENTCENTER_ROMANSOUL_EVENTREFRESH");
}
void setRaid(int state) { setRaid(state, serviceFunctions::systemTime()); }

const Rule setState(romeActivityCtrl::setState, [](int state) {
  setRaid(state);
  return Answer();
});

const FeatureEntry<GmCommand> command({"/krome", [](const std::vector<std::string>& words) {
                                         const bool ends = !words.empty() && words[0] == "end";
                                         setRaid(ends ? gAllianceRomeActivityState::FINISH
                                                      : gAllianceRomeActivityState::RUNNING);
                                       }});

// Handles the attacks that are due by `time`. The raid ends after the last attack, once the city
// has fallen too often, or if the player has left the alliance.
void attackUntil(double time) {
  const romeActivityCtrl& event = module<romeActivityCtrl>();
  Table raid = records("romeActivity");
  const bool isMember = module<realmWorld>().own().minfo().aid();
  const double stages = ROME_ACTIVITY_TOTAL_TIMES().value_or(kStages);
  for (auto next = event.queryQueue(ROME_ACTIVITY_ATTACK_KEY); next && next->finishTime() <= time;
       next = event.queryQueue(ROME_ACTIVITY_ATTACK_KEY)) {
    if (!meetWave(next->finishTime())) raid.set("lost", raid["lost"].num() + 1);
    if (event.times() >= stages || !isMember ||
        raid["lost"].integer() >= ROME_ACTIVITY_LORD_FAILED_MAX)
      return setRaid(gAllianceRomeActivityState::FINISH, time);
    beginWave(event.times() + 1, next->finishTime());
  }
}

// Called before each army arrives or leaves, so that each attack meets the soldiers who are in the
// city at that time.
const FeatureEntry<MarchSeason> season({&attackUntil});

const FeatureEntry<Clockwork> attacks({[](double, double now) {
  marches::advance(now);
  const bool isRunning = module<romeActivityCtrl>().isOpenAllianceRomeActivity(),
             isMember = module<realmWorld>().own().minfo().aid();
  Table raid = records("romeActivity");
  const double begins = raid["begins"].num();
  const bool isBeginner = playerCity().getCastleLv() <= CASTLE_LV5_LIMITED;
  if (isRunning) {
    attackUntil(now);
  } else if (!isMember) {
    // A player who leaves their alliance only briefly isn't a newcomer when they return, so they
    // can't escape the raid.
    if (begins && begins + kPause <= now) raid.set("begins", 0);
  } else if (!begins || (isBeginner && begins <= now)) {
    // Newcomers to an alliance and small cities get another day, as they would only lose.
    raid.set("begins", now + kPause);
  } else if (begins <= now) {
    setRaid(gAllianceRomeActivityState::RUNNING, now);
  }
}});

}  // namespace
