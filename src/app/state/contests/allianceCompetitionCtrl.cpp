/*
 * Runs the seasons of the alliance competition and answers what the views ask about states, lanes,
 * members and the shop. The data lives in the saved record "competition", which the methods read
 * and change in place. setState moves the season on: it updates the status, stores the lanes of
 * rounds that count as fought, enters the event in the schedule and announces the change.
 * stateAfter only tells which state comes next. lanesOf builds an alliance's lanes with the
 * strengths from powerOf, and the lists of members as well as the stored lanes are made from its
 * result.
 */
#include "app/state/contests/allianceCompetitionCtrl.h"

#include <algorithm>
#include <array>

#include "app/common/device/settings.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/cheatGMCtrl.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildLogic.h"
#include "app/state/contests/allianceCompetitionRead.h"
#include "app/state/contests/contestSchedule.h"
#include "app/state/heroes/heroCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/schedule/midnight.h"

PLAYER_MODULE(allianceCompetitionCtrl);

namespace {

// The realm knows only a few members of each other alliance, so each member fights with the power
// of several.
constexpr double kTroopsOfOthers = 2.5;

// The table shares its contents with the saved record, so setting a field in it, or in a table
// taken out of it, changes the record itself.
Table competition() { return records("competition"); }

// A damaged saved game may contain any number.
int seasonOf(const CompetitionStatus& status) { return std::clamp(status.season(), 0, 100000); }

// Ends the present state at once. As no begin time is passed, the next state begins now.
const FeatureEntry<GmCommand> nextState({"/lmzbs zt next", [](const std::vector<std::string>&) {
                                           auto& league = module<allianceCompetitionCtrl>();
                                           league.setState(league.stateAfter());
                                         }});

// How long a state that begins at `begin` lasts. Signing up takes a day, and so does each round.
// The pause before the next season takes about two days and ends at midnight.
double durationOf(int state, double begin) {
  using namespace allianceCompetitionRead;
  const double day = getPeriodTime() + getBattleTime();
  switch (gAllianceCompetitionViewMap[state]) {
    case gAllianceCompetitionViewState::prepare:
      return getPeriodTime();
    case gAllianceCompetitionViewState::battle:
      return getBattleTime();
    case gAllianceCompetitionViewState::warmUp:
      // Two days after the begin is only the target, which is then moved to a midnight. A pause
      // that begins on Monday at 20:00 aims at Wednesday 20:00 and ends four hours later, so it
      // lasts 52 hours.
      return nearestMidnight(begin + 2 * day) - begin;
    default:
      // The sign-up and any state without a case above take a whole day, preparation and battle
      // time together.
      return day;
  }
}

// Enters the competition in the schedule of events, as open from the sign-up to the end of the last
// round.
void schedule(const CompetitionStatus& status) {
  using namespace gAllianceCompetitionViewState;
  const int view = gAllianceCompetitionViewMap[status.state()];
  const bool isOpen = view == signUp || view == prepare || view == battle;
  // This is the end of the present state, so the status must already have its new begin time and
  // duration.
  double end = status.stateBeginTime() + status.stateDuration();
  if (isOpen) {
    const double fight = allianceCompetitionRead::getBattleTime();
    const int rounds = allianceCompetitionCtrl::kRounds - status.round();
    // Adds the rounds that haven't begun. In the sign-up the round is 0, so all five are added; in
    // round 2 three are.
    end += rounds * (allianceCompetitionRead::getPeriodTime() + fight);
    // During a preparation, the battle of the same round is still to come and isn't among the
    // rounds added above.
    if (view == prepare) end += fight;
  }
  scheduleContest(gActivityTimeActivityID::ALLIANCE_COMPETITION,
                  isOpen           ? gActivityState::OPEN
                  : view == warmUp ? gActivityState::PREPARE
                                   : gActivityState::CLOSE,
                  end);
}

double powerOfStrongestArmy() {
  constexpr int kHeroes = 2;  // heroes per army
  // Takes the first heroes of the list, so the result relies on getAllHeros putting the strongest
  // first.
  const List<Hero> best = module<heroCtrl>().getAllHeros();
  double power = 0;
  Table leading;
  for (int i = 1; i <= std::min(kHeroes, best.size()); ++i) {
    power += best[i].getCombat();
    leading.push(best[i].id());
  }
  const Table fighters = module<armyCtrl>().getFighters();
  std::vector<Value> kinds = module<armyCtrl>().getArmyIDList().values();
  // Filling the army with the strongest kinds first gives the greatest power for the limited room.
  std::ranges::stable_sort(kinds, std::greater(), &armyltCtrl::powerOf);
  double room = buildLogic::getExpArmyCount(leading).total;
  for (const Value& id : kinds) {
    // With room for 100, 60 fighters of the strongest kind and 80 of the next, 60 and 40 march.
    // Once the room is used up, the remaining kinds add 0.
    const double count = std::min(room, fighters.byId(id).num());
    power += armyltCtrl::powerOf(id) * count;
    room -= count;
  }
  return power;
}

// Removes the weakest members until `most` are left. The others keep their order.
void keepStrongest(Table lane, int most) {
  const auto power = [&lane](int place) { return lane[place]["power"].num(); };
  while (lane.size() > most) {
    int weakest = 1;
    for (int place = 2; place <= lane.size(); ++place)
      if (power(place) < power(weakest)) weakest = place;
    lane.remove(weakest);
  }
}

}  // namespace

// Gives access to the saved status, not a copy. setState relies on this and never writes the
// status back.
CompetitionStatus allianceCompetitionCtrl::getACStatusData() const {
  return competition()["status"].table();
}
Table allianceCompetitionCtrl::getACPlayerData() const { return competition()["player"].table(); }
bool allianceCompetitionCtrl::getByeMark() const { return competition()["hasBye"].isTrue(); }
// Gives -1 while a round is prepared or fought, and also when no rank is stored.
int allianceCompetitionCtrl::getHistoryRank() const {
  using namespace gAllianceCompetitionViewState;
  const int phase = getStatusType();
  return phase == prepare || phase == battle ? -1 : competition()["historyRank"].integer(-1);
}

// A number that tells rounds of different seasons apart: round 2 of season 3 is 32. The pause
// after season 3 already counts as 40, the same as the sign-up of season 4, so what is marked by
// this number carries over from one to the other.
int allianceCompetitionCtrl::getRound() const {
  const CompetitionStatus status = getACStatusData();
  const bool isOver = getStatusType() == gAllianceCompetitionViewState::warmUp;
  return isOver ? (seasonOf(status) + 1) * 10 : seasonOf(status) * 10 + status.round();
}

int allianceCompetitionCtrl::getStatusType() const {
  return gAllianceCompetitionViewMap[getACStatusData().state()];
}

// The state after the present one. A season consists of the sign-up, five rounds of preparation and
// battle, and the end.
int allianceCompetitionCtrl::stateAfter() const {
  using namespace gAllianceCompetitionState;
  const int state = getACStatusData().state();
  // Relies on the battle states having consecutive numbers, as the next line does for the
  // preparations. The preparation of round 2 leads to FIGHT_1 + 1, the battle of round 2.
  if (const int* round = gACPrepareRound.find(state)) return FIGHT_1 + *round - 1;
  if (const int* round = gACBattleRound.find(state))
    return *round < kRounds ? PREPARE_1 + *round : END;
  return state == NOT_OPEN || state == END ? APPLY : state == APPLY ? PREPARE_1 : NOT_OPEN;
}

void allianceCompetitionCtrl::setState(int state, std::optional<double> beginTime) {
  CompetitionStatus status = getACStatusData();
  // Still under the old status: rounds that it counts as fought but that have no lanes stored get
  // them before anything changes.
  keepFoughtLanes();
  if (state == gAllianceCompetitionState::APPLY) {
    status.season(seasonOf(status) + 1);
    status.round(0);
    // keepFoughtLanes skips rounds that have an entry, so lanes left from the last season would
    // pass for those of the new one.
    competition().set("fought", Table());
    competition().set("members", {});
    competition().set("historyGroupRank", Table());
  }
  const int *prepared = gACPrepareRound.find(state), *fought = gACBattleRound.find(state);
  // Other states leave the round alone. At the end of a season it therefore stays at the last
  // round, and foughtRounds still counts them all.
  if (prepared || fought) status.round(prepared ? *prepared : *fought);
  status.state(state);
  status.stateBeginTime(beginTime.value_or(serviceFunctions::systemTime()));
  // Needs the begin time set just before, since the length of the pause depends on it.
  status.stateDuration(durationOf(state, status.stateBeginTime()));
  // Must follow the changes to state and round, which foughtRounds reads. When a battle begins,
  // its round starts to count as fought, and its lanes are stored here as they are at that moment.
  keepFoughtLanes();
  schedule(status);
  announce("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE");
}

void allianceCompetitionCtrl::setBye(bool hasBye) {
  competition().set("hasBye", hasBye);
  announce("MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE");
}

// How many rounds have been fought, including the one whose battle is under way. The preparation
// of round 3 gives 2 and its battle gives 3. A preparation shifts both bounds by one, so after the
// subtraction the result lies between 0 and kRounds, whatever number was saved.
int allianceCompetitionCtrl::foughtRounds() const {
  const int isPrepared = getStatusType() == gAllianceCompetitionViewState::prepare;
  return std::clamp(getACStatusData().round(), isPrepared, kRounds + isPrepared) - isPrepared;
}

// ---- members and lanes

// A player who sent half of the strongest army they could lead fights with half of their power.
// The share never falls below what it was at the sign-up, so a player whose strongest army grows
// doesn't become weaker.
double allianceCompetitionCtrl::powerOf(const Member& member) const {
  const double all = member.uinfo().totalFc();
  const Table sent = getACPlayerData();
  // Only the player's own power is scaled, and only once armies were sent. Other members count in
  // full.
  if (member.minfo().uid() != ownUid() || !sent.has("armies")) return all;
  double fighting = 0;
  for (const Value& troop : sent["armies"].table().values())
    fighting += armyltCtrl::powerOf(troop["id"]) * troop["num"].num();
  for (const Value& id : sent["heros"].table().values())
    if (const auto hero = module<heroCtrl>().getHero(id)) fighting += hero->getCombat();
  const double share = fighting / std::max(1.0, powerOfStrongestArmy());
  // Suppose 300 of a possible 400 was sent and the share at the sign-up was 0.5: the share is
  // 0.75, and a power of 10000 counts as 7500. If the strongest army grows to 1000, 0.3 is below
  // 0.5, so 5000 counts.
  return std::floor(all * std::min(1.0, std::max(share, sent["share"].num())));
}

int allianceCompetitionCtrl::levelOf(long long aid) const {
  for (const Value& entry : competition()["season"].table().values())
    if (entry["aid"].num() == double(aid)) return entry["level"].integer();
  // An alliance that isn't listed for this season counts as level 1.
  return 1;
}

// The player's own alliance fights in the lanes stored at the sign-up, neither strengthened nor
// cut down. The members of other alliances are spread over the lanes here, strengthened and then
// limited in number. The result always has three lanes, which are empty for an unknown alliance.
Table allianceCompetitionCtrl::lanesOf(long long aid) const {
  realmWorld& world = module<realmWorld>();
  Table lanes = Table::list({Table(), Table(), Table()});
  auto add = [&](int lane, const Member& member, double share = 1) {
    PlayerInfo player = member.uinfo();
    const double power = powerOf(member) * share;
    lanes[lane].table().push(Table{
        {"uid", player.uid()}, {"nickName", player.nickName()}, {"power", power}, {"left", power}});
  };
  if (aid == world.own().minfo().aid()) {
    Table own = competition()["branchMember"].table();
    for (int lane = 1; lane <= kLanes; ++lane)
      for (const Value& uid : own[lane].table().values())
        if (auto member = world.lord(uid)) add(lane, *member);
    return lanes;
  }
  if (auto alliance = world.alliance(aid))
    for (const Member& member : world.members(*alliance))
      add(int(member.minfo().uid() % kLanes) + 1, member, kTroopsOfOthers);
  // The limit depends on the alliance's level and holds for each lane separately.
  const int most = allianceCompetitionRead::getBranchMaxPlayer(levelOf(aid));
  for (const Value& lane : lanes.values()) keepStrongest(lane.table(), most);
  return lanes;
}

Table allianceCompetitionCtrl::showInfo(const Alliance& alliance) {
  AllianceProperty property = alliance.property();
  return {{"abbr", property.abbr()},
          {"name", property.name()},
          {"allianceColour", property.allianceColour()},
          {"flag", property.flag()},
          {"kid", property.sourceKid()}};
}

std::optional<Table> allianceCompetitionCtrl::getACAllianceData() const {
  realmWorld& world = module<realmWorld>();
  auto alliance = world.alliance(world.own().minfo().aid());
  if (!alliance) return {};
  // The loop below adds to this list. Without the copy it would fill the saved one, which would
  // then no longer be empty before the first round.
  Table members = competition()["members"].table().copy();  // empty until the first round
  if (members.isEmpty())
    for (const Value& lane : getBranchAllMember().values())
      for (const Value& member : lane.table().values()) members.push(member["uid"]);
  return Table{{"level", competition()["level"]},
               {"members", members},
               {"branchMember", lanesOf(alliance->property().aid())},
               {"historyGroupRank", competition()["historyGroupRank"]},
               {"baseShowData", Table{{"allianceShowInfo", showInfo(*alliance)}}}};
}

// Looks through the fighting lanes before the reserves. 0 means that the player hasn't signed up.
int allianceCompetitionCtrl::getOwnSignBranch() const {
  for (const char* list : {"branchMember", "reserve"})
    for (int lane = 1; lane <= kLanes; ++lane)
      if (placeOfId(competition()[list][lane].table(), ownUid())) return lane;
  return 0;
}

bool allianceCompetitionCtrl::takesPart() const {
  const auto alliance = getACAllianceData();
  return alliance && (*alliance)["members"].table().size() >=
                         allianceCompetitionRead::getSignUpAllianceMinCount();
}

// The fighters of a lane come first, with its number as `newBranch`; its reserves follow with 0,
// which is how callers tell them apart.
Table allianceCompetitionCtrl::getBranchAllMember() const {
  Table lanes = lanesOf(module<realmWorld>().own().minfo().aid()), all;
  for (int lane = 1; lane <= kLanes; ++lane) {
    Table members;
    auto add = [&](PlayerId uid, const Value& power, int newBranch) {
      members.push(
          Table{{"uid", uid}, {"member", Table{{"power", power}, {"newBranch", newBranch}}}});
    };
    for (const Value& member : lanes[lane].table().values())
      add(member["uid"], member["power"], lane);
    for (const Value& uid : competition()["reserve"].table()[lane].table().values())
      if (auto lord = module<realmWorld>().lord(uid)) add(uid, powerOf(*lord), 0);
    // Empty lanes are added too, so that the place in the result is the lane's number.
    all.push(members);
  }
  return all;
}

int allianceCompetitionCtrl::signedUpIn(int lane) const {
  return competition()["branchMember"][lane].table().size() +
         competition()["reserve"][lane].table().size();
}

int allianceCompetitionCtrl::emptiestLane() const {
  // Among equally filled lanes the first one wins: with 4, 3 and 3 signed up, the result is 2.
  return std::ranges::min(std::array{1, 2, 3}, {}, [this](int lane) { return signedUpIn(lane); });
}

Table allianceCompetitionCtrl::getMemberInfoByUid(long long uid) const {
  auto lord = module<realmWorld>().lord(uid);
  // An unknown uid gives an empty table.
  if (!lord) return {};
  PlayerInfo player = lord->uinfo();
  return {{"nickName", player.nickName()},
          {"iconID", player.iconID()},
          {"avatar", player.avatar()},
          {"avatarFrameId", 0}};
}

// ---- shop

int allianceCompetitionCtrl::getKingdomStage() const {
  return competition()["kingdomStage"].integer();
}
int allianceCompetitionCtrl::getShopTerm() const { return competition()["shopTerm"].integer(); }
double allianceCompetitionCtrl::getCurrencyNum() const { return competition()["currency"].num(); }

double allianceCompetitionCtrl::getBuyCountByID(int itemID) const {
  return competition()["bought"].table().byId(itemID).num();
}

// `isThere` is true if the player can afford something in the shop and hasn't opened the shop in
// this round.
allianceCompetitionCtrl::Receivable allianceCompetitionCtrl::getReceiveStatusAndNum() const {
  // Visits are kept per player and marked by the number from getRound, so a new round brings the
  // hint back without anything being cleared.
  const Value visits = VornDConfigGet("AC:shopRedPoint~table", {.byUID = true});
  const Table goods = allianceCompetitionRead::getShopList(getKingdomStage(), getShopTerm());
  const bool canBuy = std::ranges::any_of(goods.values(), [this](const Value& row) {
    return row["pay"].num() <= getCurrencyNum() &&
           getBuyCountByID(row["itemID"].integer()) < row["itemLimit"].num();
  });
  return {canBuy && !visits[std::to_string(getRound())].isTrue(), 0};
}

// ---- requests

Request allianceCompetitionCtrl::reqGetInitData(bool isForMain) {
  const Request asked = getInitData(isForMain);
  return isForMain ? quietly(asked) : tellLoss(asked);  // the main screen can do without the answer
}

// ---- for the realm

void allianceCompetitionCtrl::keepFoughtLanes() {
  Table fought = competition()["fought"].table();
  for (int round = 1; round <= foughtRounds(); ++round) {
    // The lanes of a round are stored once. Members who join, leave or grow stronger later don't
    // change a round already fought, and repeated calls do no harm.
    if (fought[std::to_string(round)].isTable()) continue;
    Table lanes;
    // Stores the lanes of all alliances in the group, by alliance id. `fought` shares its contents
    // with the saved record, so nothing has to be written back.
    for (const Value& aid : competition()["group"].table().values())
      lanes.set(aid.text(), lanesOf((long long)aid.num()));
    fought.set(std::to_string(round), lanes);
  }
}
