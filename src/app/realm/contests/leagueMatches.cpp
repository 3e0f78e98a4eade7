#include "app/realm/contests/leagueMatches.h"

#include <algorithm>
#include <cmath>
#include <vector>

#include "app/constdef/player/armyDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/battles/reportedArmy.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/others/formerAlliances.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

READER_OPERATION(leagueMatches, own);  // called by the screens' samples

namespace {

constexpr int kLanes = allianceCompetitionCtrl::kLanes, kRounds = allianceCompetitionCtrl::kRounds;
// The id of a battle's record contains the round and the attacker. For a duel, its lane and place
// are added.
constexpr double kOfRound = 1e6, kOfBattle = 1e3, kOfLane = 100;

// Each of the other members brings `kHeroesOfMember` heroes, with ids from `kFirstHero` on.
constexpr int kFirstHero = 1401, kKnownHeroes = 8, kHeroesOfMember = 2;

Table competition() { return records("competition"); }
allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }

double battleRecord(int round, AllianceId atkAid) {
  return (round * kOfRound + atkAid.num()) * kOfBattle;
}

// Returns an alliance's lanes as they were in that round's battle, or as they are now.
Table lanesIn(int round, AllianceId aid) {
  const Value kept = competition()["fought"][std::to_string(round)][aid.text()];
  return kept.isTable() ? kept.table().deepCopy() : league().lanesOf((long long)aid.num());
}

// The stronger fighter wins, and goes on with the power that is left.
Table duel(Table atk, Table def) {
  double atkPower = atk["left"].num(), defPower = def["left"].num();
  double loss = std::min(atkPower, defPower) * 0.6;
  bool isAttackWin = atkPower >= defPower;
  atk.set("left", isAttackWin ? atkPower - loss : 0);
  def.set("left", isAttackWin ? 0 : defPower - loss);
  return {{"atkUid", atk["uid"]},           {"defUid", def["uid"]},
          {"atkNickName", atk["nickName"]}, {"defNickName", def["nickName"]},
          {"atkAllPower", atkPower},        {"defAllPower", defPower},
          {"atkRemainPower", atk["left"]},  {"defRemainPower", def["left"]},
          {"isAttackWin", isAttackWin}};
}

}  // namespace

// Over the rounds, everybody meets everybody: one alliance stays in place, and the others rotate
// around it.
Table leagueMatches::arrangement(int round) {
  std::vector<Value> group = competition()["group"].table().values();
  Table pairs;
  if (group.size() < 2) return pairs;
  std::rotate(group.begin() + 1, group.begin() + 1 + std::max(0, round - 1) % int(group.size() - 1),
              group.end());
  for (std::size_t i = 0; i < group.size() / 2; ++i)
    pairs.set(Key::of(group[i]), group[group.size() - 1 - i]);
  return pairs;
}

Table leagueMatches::report(int round, AllianceId atkAid, AllianceId defAid) {
  Table atk = lanesIn(round, atkAid), def = lanesIn(round, defAid), duels, winners, numbers;
  double record = battleRecord(round, atkAid);
  for (int lane = 1; lane <= kLanes; ++lane) {
    Table attackers = atk[lane].table(), defenders = def[lane].table(), fought;
    int a = 1, d = 1;
    while (a <= attackers.size() && d <= defenders.size()) {
      Table result = duel(attackers[a].table(), defenders[d].table());
      result.merge({{"atkAid", atkAid},
                    {"defAid", defAid},
                    {"warRecordId", record + lane * kOfLane + fought.size() + 1}});
      fought.push(result);
      result["isAttackWin"].isTrue() ? ++d : ++a;
    }
    bool isAttackWin = a <= attackers.size();
    duels.push(fought);
    winners.push(isAttackWin ? atkAid : defAid);
    numbers.push(Table{{"atkRemainNum", attackers.size() - a + 1},
                       {"atkAllNum", attackers.size()},
                       {"defRemainNum", defenders.size() - d + 1},
                       {"defAllNum", defenders.size()}});
  }
  Table shown;
  for (AllianceId aid : {atkAid, defAid})
    if (const auto alliance = allianceEver(aid))
      shown.set(aid.text(), allianceCompetitionCtrl::showInfo(*alliance));
  return {{"atkAid", atkAid},          {"defAid", defAid},
          {"allianceShowInfo", shown}, {"memberShowData", Table{{"atk", atk}, {"def", def}}},
          {"memberWarReport", duels},  {"branchWinner", winners},
          {"branchMemberNum", numbers}};
}

Table leagueMatches::own(int round) {
  const double own = double(module<realmWorld>().own().minfo().aid());
  for (const Table::Entry& pair : arrangement(round)) {
    const Value atk = pair.key, def = pair.value;
    if (atk.num() != own && def.num() != own) continue;
    Table match = report(round, atk, def);
    match.merge({{"round", round}, {"warRecordId", battleRecord(round, atk)}});
    return match;
  }
  return {};
}

int leagueMatches::lanesWon(const Table& match, AllianceId aid) {
  int lanes = 0;
  for (const Value& winner : match["branchWinner"].table().values())
    lanes += winner.num() == aid.num();
  return lanes;
}

double leagueMatches::destroyedIn(const LeagueDuel& duel, bool byAttacker) {
  return duel.side(!byAttacker).lost();
}

double leagueMatches::destroyedBy(const Table& match, AllianceId aid) {
  const bool isAttacker = match["atkAid"].num() == aid.num();
  double power = 0;
  for (int lane = 1; lane <= kLanes; ++lane)
    for (const LeagueDuel& duel : LeagueDuel::ofLane(match, lane))
      power += destroyedIn(duel, isAttacker);
  return power;
}

int leagueMatches::decidedRounds() {
  return league().foughtRounds() -
         (league().getStatusType() == gAllianceCompetitionViewState::battle);
}

// ---- requests

namespace {

Answer told(const Table& data) { return Answer(Table{{"retdata", data}}); }
Answer unknown(std::string_view error) { return Answer(Table{{"err", error}}); }

// During the sign-up, the results of the last season are gone, and the next groups aren't drawn
// yet.
bool hasMatches() { return league().getStatusType() != gAllianceCompetitionViewState::signUp; }

Table troopsOf(double power) {
  constexpr double kPowerOfTroop = 12;
  return Table::list({Table{{"id", 406}, {"num", std::floor(power / kPowerOfTroop / 4)}},
                      Table{{"id", 605}, {"num", std::floor(power / kPowerOfTroop / 6)}}});
}

const Rule memberInfo(allianceCompetitionCtrl::reqMemberInfo, [](PlayerId uid) -> Answer {
  auto lord = module<realmWorld>().lord(uid);
  if (!lord) return unknown(gErrDef::Err_UID_NOT_LEGAL);
  bool isOwn = lord->minfo().uid() == module<realmWorld>().own().minfo().uid();
  Table player = league().getACPlayerData(), heros, records;
  if (isOwn) {
    heros = player["heros"].table();
    for (const Value& id : heros.values())
      if (auto hero = module<heroCtrl>().getHero(id)) records.set(id.text(), *hero);
  } else {  // heroes that suit the castle's level
    const int castle = lord->uinfo().cityLevel();
    for (int place = 0; place < kHeroesOfMember; ++place) {
      const int id = kFirstHero + int(lord->minfo().uid() + place * 2) % kKnownHeroes;
      heros.push(id);
      records.set(
          std::to_string(id),
          Table{{"id", id}, {"lv", castle + 5 - place * 2}, {"star", heroRead::starsAt(castle)}});
    }
  }
  Table data{{"armies", isOwn ? player["armies"].table() : troopsOf(lord->uinfo().totalFc())},
             {"heros", heros},
             {"mapHeros", records},
             {"power", league().powerOf(*lord)}};
  return told({{"warData", data}});
});

const Rule groupRanks(allianceCompetitionCtrl::reqGroupRankInfo, []() -> Answer {
  if (!hasMatches()) return unknown(gErrDef::Err_CONDITION_NOT_REACH);
  Table infos, rounds;
  for (const Value& aid : competition()["group"].table().values())
    if (const auto alliance = allianceEver(aid))
      infos.set(aid.text(),
                Table{{"aid", aid},
                      {"kid", alliance->property().sourceKid()},
                      {"killPower", 0},
                      {"winFlags", Table()},
                      {"baseShowData",
                       Table{{"allianceShowInfo", allianceCompetitionCtrl::showInfo(*alliance)}}}});
  for (int round = 1; round <= kRounds; ++round) {
    Table pairs = leagueMatches::arrangement(round);
    rounds.push(pairs);
    if (round > leagueMatches::decidedRounds()) continue;
    for (const Table::Entry& pair : pairs) {
      Value atk = pair.key, def = pair.value;
      const Table match = leagueMatches::report(round, atk, def);
      const int lanes = leagueMatches::lanesWon(match, atk);
      double record = battleRecord(round, atk);
      auto set = [&](AllianceId aid, int won) {
        Table info = infos[aid.text()].table();
        info["winFlags"].table().set(
            std::to_string(round),
            Table{{"flag", won * 2 > kLanes}, {"score", won}, {"warRecordId", record}});
        info.set("killPower", info["killPower"].num() + leagueMatches::destroyedBy(match, aid));
      };
      set(atk, lanes);
      set(def, kLanes - lanes);
    }
  }
  return told({{"groupAllianceInfos", infos}, {"groupArrangement", rounds}});
});

// Returns the soldiers that a fighter of the match has left when their power is `power`. For the
// player, these come from the troops that they sent.
Table soldiersOf(const Table& match, PlayerId uid, double power) {
  const Table sent = league().getACPlayerData()["armies"].table();
  if (uid.num() != double(ownUid()) || sent.isEmpty()) return troopsOf(power);
  double whole = power;
  for (const char* side : {"atk", "def"})
    for (const Value& lane : match["memberShowData"][side].table().values())
      for (const Value& member : lane.table().values())
        if (member["uid"].num() == uid.num()) whole = member["power"].num();
  Table standing;
  for (const Value& troop : sent.values())
    standing.push(Table{{"id", troop["id"]},
                        {"num", std::floor(troop["num"].num() * (whole > 0 ? power / whole : 0))}});
  return standing;
}

double countOf(const Table& troops) {
  double count = 0;
  for (const Value& troop : troops.values()) count += troop["num"].num();
  return count;
}

// Returns one side of a duel in the form that battle reports use. Nobody dies in the league.
ReportedArmy armyIn(const Table& match, const LeagueDuel& duel, bool isAttacker) {
  const LeagueDuel::Side own = duel.side(isAttacker), other = duel.side(!isAttacker);
  const Table before = soldiersOf(match, own.uid, own.before),
              after = soldiersOf(match, own.uid, own.after);
  const double killed = countOf(soldiersOf(match, other.uid, other.before)) -
                        countOf(soldiersOf(match, other.uid, other.after));
  const double all = countOf(before);
  double soldiers = 0, told = 0;  // running totals over the kinds of soldiers
  Table items;
  for (int i = 1; i <= before.size(); ++i) {
    soldiers += before[i]["num"].num();
    const double kills = (all > 0 ? std::floor(killed * soldiers / all) : 0) - told;
    told += kills;
    items.push(Table{{"battleItemType", eWarObj::soldier},
                     {"battleItemId", before[i]["id"]},
                     {"lost", 0},
                     {"wounded", before[i]["num"].num() - after[i]["num"].num()},
                     {"survive", after[i]["num"]},
                     {"kill", kills}});
  }
  Table uinfo{{"id", own.uid}, {"nickName", own.name}};
  if (const auto lord = module<realmWorld>().lord(own.uid))
    uinfo.merge({{"iconID", lord->uinfo().iconID()}, {"avatar", lord->uinfo().avatar()}});
  return Table{{"uinfo", uinfo}, {"detailInfo", items}};
}

// Returns when the battle of a past round began. There is one battle a day.
double beginOf(int round) {
  using namespace allianceCompetitionRead;
  const bool isFought = league().getStatusType() == gAllianceCompetitionViewState::battle;
  const double last =
      league().getACStatusData().stateBeginTime() - (isFought ? 0 : getBattleTime());
  return last - (league().foughtRounds() - round) * (getPeriodTime() + getBattleTime());
}

const Rule warReport(allianceCompetitionCtrl::reqWarReport, [](double warRecordId) -> Answer {
  if (!hasMatches()) return refusal("common_text_699");
  double battle = std::floor(warRecordId / kOfBattle);
  int round = std::max(1, int(battle / kOfRound));
  Value atkAid = battle - round * kOfRound, defAid = leagueMatches::arrangement(round).byId(atkAid);
  if (defAid.isNothing()) return unknown(gErrDef::Err_ILLEGAL_PARAMS);
  Table found = leagueMatches::report(round, atkAid, defAid);
  if (battle * kOfBattle == warRecordId) return told({{"warReportData", found}});
  for (int lane = 1; lane <= kLanes; ++lane)
    for (const LeagueDuel& fought : LeagueDuel::ofLane(found, lane)) {
      if (fought.warRecordId() != warRecordId) continue;
      Table duel = fought.table.copy();
      duel.merge(
          {{"time", beginOf(round)},
           {"battleInfo", Table{{"attackArmyInfo", Table::list({armyIn(found, fought, true)})},
                                {"defenceArmyInfo", Table::list({armyIn(found, fought, false)})}}},
           {"playerInfo1", Table()},
           {"playerInfo2", Table()}});
      return told({{"warReportData", duel}});
    }
  return unknown(gErrDef::Err_ILLEGAL_PARAMS);
});

}  // namespace
