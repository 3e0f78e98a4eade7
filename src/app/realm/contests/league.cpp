// The alliance league: who signs up, how the lanes of two alliances fight, and what is told of it.
#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/realm/contests/prizes.h"
#include "app/realm/shared/goods.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"

namespace leagueMatches {
// Of the player's alliance in that round, as reqWarReport tells it.
Table own(int round);
}  // namespace leagueMatches
READER_OPERATION(leagueMatches, own);  // for samples

namespace {

constexpr int kLanes = allianceCompetitionCtrl::kLanes, kRounds = allianceCompetitionCtrl::kRounds;
// The id of a battle's record tells its round and attacker; a duel's lane and place are added to
// it.
constexpr double kOfRound = 1e6, kOfBattle = 1e3, kOfLane = 100;

// Heroes that members bring, by their ids.
constexpr int kFirstHero = 1401, kKnownHeroes = 8, kHeroesOfMember = 3;

constexpr int kNoPlace = -1;  // in a group

Table competition() { return records("competition"); }
allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }
Answer told(const Table& data) { return Answer(Table{{"retdata", data}}); }
Answer unknown(std::string_view error) { return Answer(Table{{"err", error}}); }

// ---- the player's alliance

// Those whom he leaves behind don't fight for his next one.
const FeatureEntry<AllianceChange> allianceChange({.left = [] {
  league().keepFoughtLanes();
  for (const char* lists : {"branchMember", "reserve"})
    competition().set(lists, Table::list({Table(), Table(), Table()}));
}});

long long ownAid() { return module<realmWorld>().own().minfo().aid(); }

int levelOf(long long aid) {
  for (const Value& entry : competition()["season"].table().values())
    if (entry["aid"].num() == double(aid)) return entry["level"].integer();
  return 1;
}

int capacityOfLane() {
  return allianceCompetitionRead::getBranchMaxPlayer(competition()["level"].integer());
}

int countIn(int lane) {
  return competition()["branchMember"][lane].table().size() +
         competition()["reserve"][lane].table().size();
}

int emptiestLane() { return std::ranges::min(std::array{1, 2, 3}, {}, &countIn); }

bool hasSignedUp(const Value& uid) {
  for (const char* list : {"branchMember", "reserve"})
    for (const Value& lane : competition()[list].table().values())
      if (placeOfId(lane.table(), uid)) return true;
  return false;
}

// Those who came too late for the last season fight in this one.
void callReserve() {
  for (int lane = 1; lane <= kLanes; ++lane) {
    for (const Value& uid : competition()["reserve"][lane].table().values())
      competition()["branchMember"][lane].table().push(uid);
    competition()["reserve"].table().set(lane, Table());
  }
}

// The strongest first. In each lane they leave a place to the player.
void signUpOthers() {
  const auto alliance = module<realmWorld>().alliance(ownAid());
  if (!alliance) return;
  std::vector<Member> members = module<realmWorld>().members(*alliance);
  std::ranges::stable_sort(members, std::ranges::greater(),
                           [](const Member& member) { return member.uinfo().totalFc(); });
  for (const Member& member : members) {
    const int lane = emptiestLane();
    if (countIn(lane) >= capacityOfLane() - 1) return;
    const long long uid = member.minfo().uid();
    if (uid != ownUid() && !hasSignedUp(uid) &&
        member.uinfo().cityLevel() >= allianceCompetitionRead::getSignUpCastleLevel())
      competition()["branchMember"][lane].table().push(uid);
  }
}

// As the lanes were shown during the sign-up, until officers change it.
void orderByPower() {
  const Table lanes = league().lanesOf(ownAid());
  for (int lane = 1; lane <= kLanes; ++lane) {
    std::vector<Value> members = lanes[lane].table().values();
    std::ranges::stable_sort(members, std::ranges::greater(),
                             [](const Value& member) { return member["power"].num(); });
    Table uids;
    for (const Value& member : members) uids.push(member["uid"]);
    competition()["branchMember"].table().set(lane, uids);
  }
}

void dropFormerMembers() {
  for (const char* list : {"branchMember", "reserve"})
    for (const Value& lane : competition()[list].table().values())
      for (const Value& uid : lane.table().values()) {
        const auto lord = module<realmWorld>().lord(uid);
        if (lord && lord->minfo().aid() == ownAid()) continue;
        league().keepFoughtLanes();
        removeId(lane.table(), uid);
      }
}

// An alliance of which too few have signed up sits the season out.
bool takesPart() {
  const auto alliance = league().getACAllianceData();
  return alliance && (*alliance)["members"].table().size() >=
                         allianceCompetitionRead::getSignUpAllianceMinCount();
}

// A group is the player's alliance with those whose tier is nearest.
void drawGroup() {
  constexpr int kGroup = 6;
  if (!ownAid()) return;
  const auto isOwn = [](const Value& entry) { return entry["aid"].num() == double(ownAid()); };
  std::vector<Value> season = competition()["season"].table().values();
  const int level = levelOf(ownAid());
  if (std::ranges::none_of(season, isOwn)) {
    season.push_back(Table{{"aid", ownAid()}, {"level", level}});
    competition().set("season", Table::listOf(season));
  }
  if (!takesPart()) std::erase_if(season, isOwn);
  std::ranges::stable_sort(season, {}, [&](const Value& entry) {
    return isOwn(entry) ? -1 : std::abs(entry["level"].integer() - level);
  });
  Table group;
  for (const Value& entry : season)
    if (group.size() < kGroup) group.push(entry["aid"]);
  competition().set("group", group);
}

bool isInGroup() { return placeOfId(competition()["group"].table(), ownAid()) != 0; }

// The player's next alliance has a tier of its own, and he no past in it.
void noteAlliance() {
  const Value known = competition()["aid"];
  if (!known.isNothing() && known.num() == double(ownAid())) return;
  competition().set("aid", ownAid());
  if (known.isNothing()) return;
  competition().set("level", levelOf(ownAid()));
  competition().set("historyRank", kNoPlace);
  competition().set("historyGroupRank", Table());
  signUpOthers();
  if (isInGroup() != takesPart()) drawGroup();
  push("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE");
}

// ---- battles

double battleRecord(int round, const Value& atkAid) {
  return (round * kOfRound + atkAid.num()) * kOfBattle;
}

// An alliance as it went into that round's battle, or as it is now.
Table lanesIn(int round, const Value& aid) {
  const Value kept = competition()["fought"][std::to_string(round)][aid.text()];
  return kept.isTable() ? kept.table().deepCopy() : league().lanesOf((long long)aid.num());
}

// The stronger wins and goes on with what it has left.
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

// Everybody meets everybody: one alliance stays, the others go round it.
Table arrangement(int round) {
  std::vector<Value> group = competition()["group"].table().values();
  Table pairs;
  if (group.size() < 2) return pairs;
  std::rotate(group.begin() + 1, group.begin() + 1 + (round - 1) % int(group.size() - 1),
              group.end());
  for (std::size_t i = 0; i < group.size() / 2; ++i)
    pairs.set(Key::of(group[i]), group[group.size() - 1 - i]);
  return pairs;
}

Table report(int round, const Value& atkAid, const Value& defAid) {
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
  for (const Value& aid : {atkAid, defAid})
    if (auto alliance = module<realmWorld>().alliance(aid))
      shown.set(aid.text(), allianceCompetitionCtrl::showInfo(*alliance));
  return {{"atkAid", atkAid},          {"defAid", defAid},
          {"allianceShowInfo", shown}, {"memberShowData", Table{{"atk", atk}, {"def", def}}},
          {"memberWarReport", duels},  {"branchWinner", winners},
          {"branchMemberNum", numbers}};
}

// ---- what it brings

constexpr int kPointsOfBattle = 3;
constexpr double kCoinsOfDuel = 20;

int lanesWon(const Table& match, const Value& aid) {
  int lanes = 0;
  for (const Value& winner : match["branchWinner"].table().values())
    lanes += winner.num() == aid.num();
  return lanes;
}

// The own alliance's place in the group after so many rounds; 0 when it isn't in it. Battles that
// were won count first, then lanes, then the strength of the alliance.
int placeAfter(int rounds) {
  using Score = std::tuple<int, int, double>;
  std::map<double, Score> scores;
  for (const Value& aid : competition()["group"].table().values()) {
    const auto alliance = module<realmWorld>().alliance(aid);
    scores[aid.num()] = {0, 0, alliance ? alliance->property().totalBattle() : 0};
  }
  for (int round = 1; round <= rounds; ++round)
    for (const Table::Entry& pair : arrangement(round)) {
      const Table match = report(round, pair.key, pair.value);
      for (const Value& aid : {Value(pair.key), pair.value}) {
        auto& [points, lanes, strength] = scores[aid.num()];
        const int won = lanesWon(match, aid);
        lanes += won;
        if (won * 2 > kLanes) points += kPointsOfBattle;
      }
    }
  const auto own = scores.find(double(ownAid()));
  if (own == scores.end()) return 0;
  return 1 + int(std::ranges::count_if(
                 scores, [&](const auto& other) { return other.second > own->second; }));
}

// A battle that is fought has no result yet.
int decidedRounds() {
  return league().foughtRounds() -
         (league().getStatusType() == gAllianceCompetitionViewState::battle);
}

// While a round lasts, the group stands as the battles before it have left it.
void noteStanding() {
  const CompetitionStatus status = league().getACStatusData();
  const double known = competition()["standingSince"].num();
  if (known == status.stateBeginTime()) return;
  competition()["historyGroupRank"].table().set(std::to_string(status.round()),
                                                placeAfter(decidedRounds()));
  competition().set("standingSince", status.stateBeginTime());
}

// Defeated enemies bring coins at once, and a reward when the season has ended.
void settleRound(int round) {
  const double own = double(module<realmWorld>().own().minfo().uid());
  std::map<double, int> defeated;
  for (const Value& lane : leagueMatches::own(round)["memberWarReport"].table().values())
    for (const Value& duel : lane.table().values())
      ++defeated[duel[duel["isAttackWin"].isTrue() ? "atkUid" : "defUid"].num()];
  const int count = defeated[own];
  if (!count) return;
  const bool isBest =
      std::ranges::all_of(defeated, [&](const auto& other) { return other.second <= count; });
  competition().set("currency", league().getCurrencyNum() + count * kCoinsOfDuel);
  competition().set("hasDefeated", true);
  if (isBest) competition().set("wasBest", true);
  push("MESSAGE_ALLIACNE_COMPETITION_SHOP_CHANGE");
}

void addPrizes(std::vector<Prize>& prizes, const Value& list) {
  for (const Value& row : list.table().values())
    prizes.push_back({row["itemId"].num(), row["count"].num()});
}

void settleSeason() {
  const Table skills = allianceCompetitionRead::getSkillReward();
  for (auto [mark, list, reason] : {std::tuple{"hasDefeated", "reward1", "showdown_tips_052"},
                                    {"wasBest", "reward2", "showdown_tips_053"}}) {
    std::vector<Prize> prizes;
    if (competition()[mark].isTrue()) addPrizes(prizes, skills[list]);
    givePrizes(reason, prizes);
    competition().set(mark, false);
  }
  const int place = placeAfter(kRounds), level = competition()["level"].integer();
  const auto tier = allianceCompetitionRead::getAllianceRank(level);
  competition().set("historyRank", place ? place : kNoPlace);
  if (!place || !tier) return;
  std::vector<Prize> prizes;
  const Table rewards = allianceCompetitionRead::getGroupRankRewardSpe(tier->mainRank());
  for (const Value& row : rewards["rankRewardList"].table().values()) {
    const Table places = row["rankIndex"].table();
    if (place >= places[1].num() && place <= places[places.size()].num())
      addPrizes(prizes, row["groupRankReward"]);
  }
  if (league().getOwnSignBranch())
    givePrizes(Table{{"key", "showdown_tips_041"}, {"num", place}}, prizes);
  const int stars =
      allianceCompetitionRead::getGroupRankReward(tier->mainRank(), place)["starNum"].integer();
  const int highest = allianceCompetitionRead::getMaxAllianceRank().level();
  const int reached = std::clamp(level + stars, 1, highest);
  competition().set("level", reached);
  for (const Value& entry : competition()["season"].table().values())
    if (entry["aid"].num() == double(ownAid())) entry.table().set("level", reached);

  // Every member receives those of the tier in which the season ends.
  std::vector<Prize> special;
  const int mainRank = allianceCompetitionRead::getAllianceRank(reached)->mainRank();
  addPrizes(special, allianceCompetitionRead::getGroupRankRewardSpe(mainRank)["speReward"]);
  givePrizes("showdown_tips_055", special);
}

void renewShop(double before, double now) {
  using serviceFunctions::getMondayZeroTime;
  if (getMondayZeroTime(before) == getMondayZeroTime(now)) return;
  competition().set("shopTerm", league().getShopTerm() + 1);
  competition().set("bought", Table());
  push("MESSAGE_ALLIACNE_COMPETITION_SHOP_CHANGE");
}

const FeatureEntry<Clockwork> seasons({[](double before, double now) {
  if (!competition()["status"].isTable()) return;  // its file is damaged: there is no league
  renewShop(before, now);
  noteAlliance();
  dropFormerMembers();
  for (;;) {
    const CompetitionStatus status = league().getACStatusData();
    const double end = status.stateBeginTime() + status.stateDuration();
    if (end > now) break;
    if (league().getStatusType() == gAllianceCompetitionViewState::battle) {
      settleRound(status.round());
      if (status.round() == kRounds) settleSeason();
    }
    league().setState(league().stateAfter(), end);
    const int state = league().getACStatusData().state();
    if (state == gAllianceCompetitionState::APPLY) callReserve();
    if (state != gAllianceCompetitionState::PREPARE_1) continue;
    orderByPower();
    drawGroup();
  }
  if (league().getStatusType() == gAllianceCompetitionViewState::signUp) signUpOthers();
  noteStanding();
}});

// ---- requests

const Rule exchange(
    "allianceCompetitionCtrl.reqShopExchange", [](int itemID, double count) -> Answer {
      for (const Value& row :
           allianceCompetitionRead::getShopList(league().getKingdomStage(), league().getShopTerm())
               .values()) {
        if (row["itemID"].num() != itemID) continue;
        double price = row["pay"].num() * count, bought = league().getBuyCountByID(itemID) + count;
        if (count < 1 || price > league().getCurrencyNum() || bought > row["itemLimit"].num())
          return refusal(gErrDef::Err_CONDITION_NOT_REACH);
        competition().set("currency", league().getCurrencyNum() - price);
        competition()["bought"].table().setById(itemID, bought);
        playerGoods::gain(itemID, count);
        return {"MESSAGE_ALLIACNE_COMPETITION_SHOP_CHANGE",
                {{"buyResult", Table{{"itemId", itemID}, {"itemNum", count}}}}};
      }
      return refusal(gErrDef::Err_ILLEGAL_PARAMS);
    });

const Rule look("allianceCompetitionCtrl.reqGetInitData", [](bool) -> Answer {
  noteStanding();
  return {"MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE"};
});

// Without a lane the player goes where most are missing. In his own lane he keeps his place.
const Rule signUp("allianceCompetitionCtrl.reqSignUp",
                  [](int lane, const Table& heroes, const Table& troops) -> Answer {
                    Table lanes = competition()["branchMember"].table();
                    const long long uid = module<realmWorld>().own().minfo().uid();
                    const int ownLane = league().getOwnSignBranch();
                    if (lane == 0) lane = ownLane ? ownLane : emptiestLane();
                    const bool isOpen =
                        league().getStatusType() == gAllianceCompetitionViewState::signUp;
                    if (!isOpen || lane < 1 || lane > kLanes ||
                        (lane != ownLane && countIn(lane) >= capacityOfLane()))
                      return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                    league().keepFoughtLanes();
                    if (lane != ownLane) {
                      for (const Value& others : lanes.values()) removeId(others.table(), uid);
                      lanes[lane].table().push(uid);
                    }
                    competition().set("player", Table{{"heros", heroes}, {"armies", troops}});
                    push("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE");
                    return {"MESSAGE_ALLIACNE_COMPETITION_SIGN_UP_SUCCESS"};
                  });

const Rule adjust("allianceCompetitionCtrl.reqAdjustOrder",
                  [](const Table& branchMember) -> Answer {
                    if (!allianceCompetitionRead::isAllianceLimit())
                      return refusal(gErrDef::Err_CONDITION_NOT_REACH);
                    Table lanes;
                    for (int lane = 1; lane <= kLanes; ++lane) {
                      Table uids;
                      for (const Value& member : branchMember[lane].table().values())
                        uids.push(member.isTable() ? member["uid"] : member);
                      lanes.push(uids);
                    }
                    league().keepFoughtLanes();
                    competition().set("branchMember", lanes);
                    return {};
                  });

// Troops that are as strong as a member.
Table troopsOf(double power) {
  constexpr double kPowerOfTroop = 12;
  return Table::list({Table{{"id", 406}, {"num", std::floor(power / kPowerOfTroop / 4)}},
                      Table{{"id", 605}, {"num", std::floor(power / kPowerOfTroop / 6)}}});
}

const Rule memberInfo("allianceCompetitionCtrl.reqMemberInfo", [](long long uid) -> Answer {
  auto lord = module<realmWorld>().lord(uid);
  if (!lord) return unknown(gErrDef::Err_UID_NOT_LEGAL);
  bool isOwn = lord->minfo().uid() == module<realmWorld>().own().minfo().uid();
  Table player = league().getACPlayerData(), heros, records;
  if (isOwn) {
    heros = player["heros"].table();
    for (const Value& id : heros.values())
      if (auto hero = module<heroCtrl>().getHero(id)) records.set(id.text(), *hero);
  } else {  // heroes that befit his castle
    const int castle = lord->uinfo().cityLevel();
    for (int place = 0; place < kHeroesOfMember; ++place) {
      const int id = kFirstHero + int(lord->minfo().uid() + place * 2) % kKnownHeroes;
      heros.push(id);
      records.set(std::to_string(id),
                  Table{{"id", id}, {"lv", castle + 5 - place * 2}, {"star", 1 + castle / 8}});
    }
  }
  Table data{{"armies", isOwn ? player["armies"].table() : troopsOf(lord->uinfo().totalFc())},
             {"heros", heros},
             {"mapHeros", records},
             {"power", league().powerOf(*lord)}};
  return told({{"warData", data}});
});

const Rule groupRanks("allianceCompetitionCtrl.reqGroupRankInfo", []() -> Answer {
  Table infos, rounds;
  for (const Value& aid : competition()["group"].table().values())
    if (auto alliance = module<realmWorld>().alliance(aid))
      infos.set(aid.text(),
                Table{{"aid", aid},
                      {"kid", alliance->property().sourceKid()},
                      {"killPower", alliance->property().totalBattle()},
                      {"winFlags", Table()},
                      {"baseShowData",
                       Table{{"allianceShowInfo", allianceCompetitionCtrl::showInfo(*alliance)}}}});
  for (int round = 1; round <= kRounds; ++round) {
    Table pairs = arrangement(round);
    rounds.push(pairs);
    if (round > decidedRounds()) continue;
    for (const Table::Entry& pair : pairs) {
      Value atk = pair.key, def = pair.value;
      const int lanes = lanesWon(report(round, atk, def), atk);
      double record = battleRecord(round, atk);
      auto set = [&](const Value& aid, int won) {
        infos[aid.text()]["winFlags"].table().set(
            std::to_string(round),
            Table{{"flag", won * 2 > kLanes}, {"score", won}, {"warRecordId", record}});
      };
      set(atk, lanes);
      set(def, kLanes - lanes);
    }
  }
  return told({{"groupAllianceInfos", infos}, {"groupArrangement", rounds}});
});

// A side of a duel, "atk" or "def", as reports of battles tell it.
Table armyIn(const Value& duel, const std::string& side) {
  const std::string other = side == "atk" ? "def" : "atk";
  auto troops = [&](const std::string& who, const char* power) {
    return troopsOf(duel[who + power].num());
  };
  const Table before = troops(side, "AllPower"), after = troops(side, "RemainPower"),
              enemies = troops(other, "AllPower"), enemiesLeft = troops(other, "RemainPower");
  Table items;
  for (int i = 1; i <= before.size(); ++i) {
    const double fallen = before[i]["num"].num() - after[i]["num"].num();
    const double wounded = std::floor(fallen / 2);
    items.push(Table{{"battleItemType", eWarObj::soldier},
                     {"battleItemId", before[i]["id"]},
                     {"lost", fallen - wounded},
                     {"wounded", wounded},
                     {"survive", after[i]["num"]},
                     {"kill", enemies[i]["num"].num() - enemiesLeft[i]["num"].num()}});
  }
  Table uinfo{{"id", duel[side + "Uid"]}, {"nickName", duel[side + "NickName"]}};
  if (const auto lord = module<realmWorld>().lord(duel[side + "Uid"]))
    uinfo.merge({{"iconID", lord->uinfo().iconID()}, {"avatar", lord->uinfo().avatar()}});
  return {{"uinfo", uinfo}, {"detailInfo", items}};
}

const Rule warReport("allianceCompetitionCtrl.reqWarReport", [](double warRecordId) -> Answer {
  double battle = std::floor(warRecordId / kOfBattle);
  int round = std::max(1, int(battle / kOfRound));
  Value atkAid = battle - round * kOfRound, defAid = arrangement(round).byId(atkAid);
  if (defAid.isNothing()) return unknown(gErrDef::Err_ILLEGAL_PARAMS);
  Table found = report(round, atkAid, defAid);
  if (battle * kOfBattle == warRecordId) return told({{"warReportData", found}});
  for (const Value& lane : found["memberWarReport"].table().values())
    for (const Value& fought : lane.table().values()) {
      if (fought["warRecordId"].num() != warRecordId) continue;
      Table duel = fought.table().copy();
      duel.merge({{"time", league().getACStatusData().stateBeginTime()},
                  {"battleInfo", Table{{"attackArmyInfo", Table::list({armyIn(fought, "atk")})},
                                       {"defenceArmyInfo", Table::list({armyIn(fought, "def")})}}},
                  {"playerInfo1", Table()},
                  {"playerInfo2", Table()}});
      return told({{"warReportData", duel}});
    }
  return unknown(gErrDef::Err_ILLEGAL_PARAMS);
});

const Rule seasonRanks("allianceCompetitionCtrl.reqSeasonRank", [](int first, int last) -> Answer {
  Table ranks, own{{"rank", 0}, {"score", competition()["level"]}};
  int place = 0;
  std::vector<Value> season = competition()["season"].table().values();
  std::ranges::stable_sort(season, std::greater(),
                           [](const Value& entry) { return entry["level"].num(); });
  for (const Value& entry : season) {
    auto alliance = module<realmWorld>().alliance(entry["aid"]);
    if (!alliance) continue;
    Table row = allianceCompetitionCtrl::showInfo(*alliance);
    row.merge({{"rank", ++place}, {"score", entry["level"]}, {"aid", entry["aid"]}});
    if (entry["aid"].num() == double(ownAid())) own = row.copy();
    if (place >= first && place <= last) ranks.push(row);
  }
  return told({{"rankList", ranks}, {"myRank", own}});
});

}  // namespace

Table leagueMatches::own(int round) {
  const double own = double(ownAid());
  for (const Table::Entry& pair : arrangement(round)) {
    const Value atk = pair.key, def = pair.value;
    if (atk.num() != own && def.num() != own) continue;
    Table match = report(round, atk, def);
    match.merge({{"round", round}, {"warRecordId", battleRecord(round, atk)}});
    return match;
  }
  return {};
}
