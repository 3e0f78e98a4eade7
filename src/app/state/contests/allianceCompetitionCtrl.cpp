#include "app/state/contests/allianceCompetitionCtrl.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "app/common/device/settings.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/alliance/allianceChange.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/base/putOff.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceCompetitionCtrl);

static const FeatureEntry<AllianceChange> allianceChange({.left = [] {
  module<allianceCompetitionCtrl>().clearSignUps();
}});

namespace {

constexpr int kRounds = 5;
constexpr int kLanes = 3;
// The id of a battle's record tells its round and attacker; a duel's lane and place are added to
// it.
constexpr double kOfRound = 1e6, kOfBattle = 1e3, kOfLane = 100;

// The realm knows few members of other alliances: each leads the troops of several.
constexpr double kTroopsOfOthers = 2.5;

// Heroes that members bring, by their ids.
constexpr int kFirstHero = 1401, kKnownHeroes = 8, kHeroesOfMember = 3;

// A season: signing up, then five rounds that are prepared and fought, then its end.
int stateAfter(int state) {
  using namespace gAllianceCompetitionState;
  if (const int* round = gACPrepareRound.find(state)) return FIGHT_1 + *round - 1;
  if (const int* round = gACBattleRound.find(state))
    return *round < kRounds ? PREPARE_1 + *round : END;
  return state == NOT_OPEN ? APPLY : state == APPLY ? PREPARE_1 : NOT_OPEN;
}

const FeatureEntry<GmCommand> nextState({"/lmzbs zt next", [](const std::vector<std::string>&) {
                                           auto& league = module<allianceCompetitionCtrl>();
                                           league.setState(
                                               stateAfter(league.getACStatusData().state()));
                                         }});

double battleRecord(int round, const Value& atkAid) {
  return (round * kOfRound + atkAid.num()) * kOfBattle;
}

Table showInfo(const Alliance& alliance) {
  AllianceProperty property = alliance.property();
  return {{"abbr", property.abbr()},
          {"name", property.name()},
          {"allianceColour", property.allianceColour()},
          {"flag", property.flag()},
          {"kid", property.sourceKid()}};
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

}  // namespace

allianceCompetitionCtrl::allianceCompetitionCtrl() : state_(realm("competition")) {
  for (int round = 1; round <= foughtRounds(); ++round) keepLanes(round);
  timer_ = Scheduler::main().every(1, [this](double) {
    const CompetitionStatus status = getACStatusData();
    if (status.stateBeginTime() + status.stateDuration() <= serviceFunctions::systemTime())
      setState(stateAfter(status.state()));
  });
}

allianceCompetitionCtrl::~allianceCompetitionCtrl() { Scheduler::main().cancel(timer_); }

int allianceCompetitionCtrl::getStatusType() const {
  return gAllianceCompetitionViewMap[getACStatusData().state()];
}

void allianceCompetitionCtrl::setState(int state) {
  CompetitionStatus status = getACStatusData();
  if (state == gAllianceCompetitionState::APPLY) {
    status.season(status.season() + 1);
    status.round(0);
    state_.set("fought", Table());
  }
  const int *prepared = gACPrepareRound.find(state), *fought = gACBattleRound.find(state);
  if (prepared || fought) status.round(prepared ? *prepared : *fought);
  if (fought) keepLanes(*fought);
  status.state(state);
  status.stateBeginTime(serviceFunctions::systemTime());
  status.stateDuration(fought ? allianceCompetitionRead::getBattleTime()
                              : allianceCompetitionRead::getPeriodTime());
  announce("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE");
}

void allianceCompetitionCtrl::setBye(bool hasBye) {
  state_.set("hasBye", hasBye);
  announce("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE");
}

void allianceCompetitionCtrl::clearSignUps() {
  for (const char* lists : {"branchMember", "reserve"})
    state_.set(lists, Table::list({Table(), Table(), Table()}));
}

int allianceCompetitionCtrl::foughtRounds() const {
  const bool isPrepared = getStatusType() == gAllianceCompetitionViewState::prepare;
  return std::clamp(getACStatusData().round() - isPrepared, 0, kRounds);
}

// ---- members and lanes

Table allianceCompetitionCtrl::lanesOf(const Value& aid) const {
  realmWorld& world = module<realmWorld>();
  Table lanes = Table::list({Table(), Table(), Table()});
  auto add = [&](int lane, const Member& member, double share = 1) {
    PlayerInfo player = member.uinfo();
    const double power = player.totalFc() * share;
    lanes[lane].table().push(Table{
        {"uid", player.uid()}, {"nickName", player.nickName()}, {"power", power}, {"left", power}});
  };
  if (aid.num() == world.own().minfo().aid()) {
    Table own = state_["branchMember"].table();
    for (int lane = 1; lane <= kLanes; ++lane)
      for (const Value& uid : own[lane].table().values())
        if (auto member = world.lord(uid)) add(lane, *member);
    return lanes;
  }
  if (auto alliance = world.alliance(aid))
    for (const Member& member : world.members(*alliance))
      add(int(member.minfo().uid() % kLanes) + 1, member, kTroopsOfOthers);
  return lanes;
}

// What the player changes later leaves the battles alone that have been fought.
void allianceCompetitionCtrl::keepLanes(int round) {
  Table lanes;
  for (const Value& aid : state_["group"].table().values()) lanes.set(aid.text(), lanesOf(aid));
  state_["fought"].table().set(std::to_string(round), lanes);
}

// An alliance as it went into that round's battle, or as it is now.
Table allianceCompetitionCtrl::lanesIn(int round, const Value& aid) const {
  const Value kept = state_["fought"][std::to_string(round)][aid.text()];
  return kept.isTable() ? kept.table().deepCopy() : lanesOf(aid);
}

std::optional<Table> allianceCompetitionCtrl::getACAllianceData() const {
  realmWorld& world = module<realmWorld>();
  auto alliance = world.alliance(world.own().minfo().aid());
  if (!alliance) return {};
  Table members, lanes = lanesOf(alliance->property().aid());
  for (const Value& lane : lanes.values())
    for (const Value& member : lane.table().values()) members.push(member["uid"]);
  return Table{{"level", state_["level"]},
               {"members", members},
               {"branchMember", lanes},
               {"historyGroupRank", state_["historyGroupRank"]},
               {"baseShowData", Table{{"allianceShowInfo", showInfo(*alliance)}}}};
}

int allianceCompetitionCtrl::getOwnSignBranch() const {
  Table lanes = state_["branchMember"].table();
  for (int lane = 1; lane <= kLanes; ++lane)
    if (placeOfId(lanes[lane].table(), module<realmWorld>().own().minfo().uid())) return lane;
  return 0;
}

Table allianceCompetitionCtrl::getBranchAllMember() const {
  Table lanes = lanesOf(module<realmWorld>().own().minfo().aid()), all;
  for (int lane = 1; lane <= kLanes; ++lane) {
    Table members;
    auto add = [&](const Value& uid, const Value& power, int newBranch) {
      members.push(
          Table{{"uid", uid}, {"member", Table{{"power", power}, {"newBranch", newBranch}}}});
    };
    for (const Value& member : lanes[lane].table().values())
      add(member["uid"], member["power"], lane);
    for (const Value& uid : state_["reserve"].table()[lane].table().values())
      if (auto lord = module<realmWorld>().lord(uid)) add(uid, lord->uinfo().totalFc(), 0);
    all.push(members);
  }
  return all;
}

Table allianceCompetitionCtrl::getMemberInfoByUid(const Value& uid) const {
  auto lord = module<realmWorld>().lord(uid);
  if (!lord) return {};
  PlayerInfo player = lord->uinfo();
  return {{"nickName", player.nickName()},
          {"iconID", player.iconID()},
          {"avatar", player.avatar()},
          {"avatarFrameId", 0}};
}

// ---- battles

// Everybody meets everybody: one alliance stays, the others go round it.
Table allianceCompetitionCtrl::arrangement(int round) const {
  std::vector<Value> group = state_["group"].table().values();
  Table pairs;
  if (group.size() < 2) return pairs;
  std::rotate(group.begin() + 1, group.begin() + 1 + (round - 1) % int(group.size() - 1),
              group.end());
  for (std::size_t i = 0; i < group.size() / 2; ++i)
    pairs.set(Key::of(group[i]), group[group.size() - 1 - i]);
  return pairs;
}

Table allianceCompetitionCtrl::report(int round, const Value& atkAid, const Value& defAid) const {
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
      shown.set(aid.text(), showInfo(*alliance));
  return {{"atkAid", atkAid},          {"defAid", defAid},
          {"allianceShowInfo", shown}, {"memberShowData", Table{{"atk", atk}, {"def", def}}},
          {"memberWarReport", duels},  {"branchWinner", winners},
          {"branchMemberNum", numbers}};
}

Table allianceCompetitionCtrl::ownReport(int round) const {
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

// ---- shop

double allianceCompetitionCtrl::getBuyCountByID(const Value& itemID) const {
  return state_["bought"].table().byId(itemID).num();
}

// There is something to buy that the player hasn't looked at in this round.
allianceCompetitionCtrl::Receivable allianceCompetitionCtrl::getReceiveStatusAndNum() const {
  const Value visits = VornDConfigGet("AC:shopRedPoint~table", {.byUID = true});
  return {getCurrencyNum() > 0 && !visits[std::to_string(getRound())].isTrue(), 0};
}

Request allianceCompetitionCtrl::reqShopExchange(const Value& itemID, double count) {
  return putOff(
      "allianceCompetitionCtrl.reqShopExchange", std::tie(itemID, count),
      [this](const Value& itemID, double count) {
        for (const Value& row :
             allianceCompetitionRead::getShopList(getKingdomStage(), getShopTerm()).values()) {
          if (row["itemID"].num() != itemID.num()) continue;
          double price = row["pay"].num() * count, bought = getBuyCountByID(itemID) + count;
          if (count < 1 || price > getCurrencyNum() || bought > row["itemLimit"].num())
            return refuse(gErrDef::Err_CONDITION_NOT_REACH);
          state_.set("currency", getCurrencyNum() - price);
          state_["bought"].table().setById(itemID, bought);
          playerGoods::gain(itemID, count);
          return answer("MESSAGE_ALLIACNE_COMPETITION_SHOP_CHANGE",
                        {{"buyResult", Table{{"itemId", itemID}, {"itemNum", count}}}});
        }
        refuse(gErrDef::Err_ILLEGAL_PARAMS);
      });
}

// ---- requests

Request allianceCompetitionCtrl::reqGetInitData(bool isForMain) {
  return putOff("allianceCompetitionCtrl.reqGetInitData", std::tie(isForMain),
                [this](bool isForMain) { answer("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE"); });
}

// Without a lane the player goes where most are missing. In his own lane he keeps his place.
Request allianceCompetitionCtrl::reqSignUp(int lane, const Table& heroes, const Table& troops) {
  return putOff(
      "allianceCompetitionCtrl.reqSignUp", std::tie(lane, heroes, troops),
      [this](int lane, const Table& heroes, const Table& troops) {
        Table lanes = state_["branchMember"].table();
        const long long uid = module<realmWorld>().own().minfo().uid();
        const int capacity = allianceCompetitionRead::getBranchMaxPlayer(state_["level"].integer());
        const int ownLane = getOwnSignBranch();
        auto countOf = [&](int each) { return lanes[each].table().size(); };
        if (lane == 0)
          lane = ownLane ? ownLane : std::ranges::min(std::array{1, 2, 3}, {}, countOf);
        const bool isOpen = getStatusType() == gAllianceCompetitionViewState::signUp;
        if (!isOpen || lane < 1 || lane > kLanes || (lane != ownLane && countOf(lane) >= capacity))
          return refuse(gErrDef::Err_CONDITION_NOT_REACH);
        if (lane != ownLane) {
          for (const Value& others : lanes.values()) removeId(others.table(), uid);
          lanes[lane].table().push(uid);
        }
        state_.set("player", Table{{"heros", heroes.deepCopy()}, {"armies", troops.deepCopy()}});
        answer("MESSAGE_ALLIACNE_COMPETITION_SIGN_UP_SUCCESS");
        announce("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE");
      });
}

Request allianceCompetitionCtrl::reqAdjustOrder(const Table& branchMember) {
  return putOff("allianceCompetitionCtrl.reqAdjustOrder", std::tie(branchMember),
                [this](const Table& branchMember) {
                  if (!allianceCompetitionRead::isAllianceLimit())
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  Table lanes;
                  for (int lane = 1; lane <= kLanes; ++lane) {
                    Table uids;
                    for (const Value& member : branchMember[lane].table().values())
                      uids.push(member.isTable() ? member["uid"] : member);
                    lanes.push(uids);
                  }
                  state_.set("branchMember", lanes);
                  answer();
                });
}

Request allianceCompetitionCtrl::reqMemberInfo(const Value& uid) {
  return putOff("allianceCompetitionCtrl.reqMemberInfo", std::tie(uid), [this](const Value& uid) {
    auto lord = module<realmWorld>().lord(uid);
    if (!lord) return answer({{"err", gErrDef::Err_UID_NOT_LEGAL}});
    bool isOwn = lord->minfo().uid() == module<realmWorld>().own().minfo().uid();
    // Troops as strong as the member, and heroes that befit his castle.
    constexpr double kPowerOfTroop = 12;
    Table armies = Table::list(
        {Table{{"id", 406}, {"num", std::floor(lord->uinfo().totalFc() / kPowerOfTroop / 4)}},
         Table{{"id", 605}, {"num", std::floor(lord->uinfo().totalFc() / kPowerOfTroop / 6)}}});
    Table player = getACPlayerData(), heros, records;
    if (isOwn) {
      heros = player["heros"].table();
      for (const Value& id : heros.values())
        if (auto hero = module<heroCtrl>().getHero(id)) records.set(id.text(), *hero);
    } else {
      const int castle = lord->uinfo().cityLevel();
      for (int place = 0; place < kHeroesOfMember; ++place) {
        const int id = kFirstHero + int(lord->minfo().uid() + place * 2) % kKnownHeroes;
        heros.push(id);
        records.set(std::to_string(id),
                    Table{{"id", id}, {"lv", castle + 5 - place * 2}, {"star", 1 + castle / 8}});
      }
    }
    Table data{{"armies", isOwn ? player["armies"].table() : armies},
               {"heros", heros},
               {"mapHeros", records},
               {"power", lord->uinfo().totalFc()}};
    answer({{"retdata", Table{{"warData", data}}}});
  });
}

Request allianceCompetitionCtrl::reqGroupRankInfo() {
  return putOff("allianceCompetitionCtrl.reqGroupRankInfo", [this] {
    Table infos, rounds;
    for (const Value& aid : state_["group"].table().values())
      if (auto alliance = module<realmWorld>().alliance(aid))
        infos.set(aid.text(),
                  Table{{"aid", aid},
                        {"kid", alliance->property().sourceKid()},
                        {"killPower", alliance->property().totalBattle()},
                        {"winFlags", Table()},
                        {"baseShowData", Table{{"allianceShowInfo", showInfo(*alliance)}}}});
    for (int round = 1; round <= kRounds; ++round) {
      Table pairs = arrangement(round);
      rounds.push(pairs);
      if (round > foughtRounds()) continue;
      for (const Table::Entry& pair : pairs) {
        Value atk = pair.key, def = pair.value;
        int lanes = 0;
        for (const Value& winner : report(round, atk, def)["branchWinner"].table().values())
          lanes += winner.num() == atk.num();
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
    answer({{"retdata", Table{{"groupAllianceInfos", infos}, {"groupArrangement", rounds}}}});
  });
}

Request allianceCompetitionCtrl::reqWarReport(const Value& warRecordId) {
  return putOff("allianceCompetitionCtrl.reqWarReport", std::tie(warRecordId),
                [this](const Value& warRecordId) {
                  double battle = std::floor(warRecordId.num() / kOfBattle);
                  int round = std::max(1, int(battle / kOfRound));
                  Value atkAid = battle - round * kOfRound,
                        defAid = arrangement(round).byId(atkAid);
                  if (defAid.isNothing()) return answer({{"err", gErrDef::Err_ILLEGAL_PARAMS}});
                  Table found = report(round, atkAid, defAid);
                  if (battle * kOfBattle == warRecordId.num())
                    return answer({{"retdata", Table{{"warReportData", found}}}});
                  for (const Value& lane : found["memberWarReport"].table().values())
                    for (const Value& fought : lane.table().values()) {
                      if (fought["warRecordId"].num() != warRecordId.num()) continue;
                      auto army = [&](const char* uid) {
                        return Table::list(
                            {Table{{"uinfo", module<realmWorld>().lord(fought[uid])->uinfo()}}});
                      };
                      Table duel = fought.table().copy();
                      duel.merge({{"time", getACStatusData().stateBeginTime()},
                                  {"battleInfo", Table{{"attackArmyInfo", army("atkUid")},
                                                       {"defenceArmyInfo", army("defUid")}}},
                                  {"playerInfo1", Table()},
                                  {"playerInfo2", Table()}});
                      return answer({{"retdata", Table{{"warReportData", duel}}}});
                    }
                  answer({{"err", gErrDef::Err_ILLEGAL_PARAMS}});
                });
}

Request allianceCompetitionCtrl::reqSeasonRank(int first, int last) {
  return putOff(
      "allianceCompetitionCtrl.reqSeasonRank", std::tie(first, last), [this](int first, int last) {
        Table ranks, own{{"rank", 0}, {"score", state_["level"]}};
        int place = 0;
        for (const Value& entry : state_["season"].table().values()) {
          auto alliance = module<realmWorld>().alliance(entry["aid"]);
          if (!alliance) continue;
          Table row = showInfo(*alliance);
          row.merge({{"rank", ++place}, {"score", entry["level"]}, {"aid", entry["aid"]}});
          if (entry["aid"].num() == module<realmWorld>().own().minfo().aid()) own = row.copy();
          if (place >= first && place <= last) ranks.push(row);
        }
        answer({{"retdata", Table{{"rankList", ranks}, {"myRank", own}}}});
      });
}
