/*
 * Works out the state of the alliance's treasures from the end times in the saved records, for the
 * player's own digs and for those of others that can be helped. Statuses are calculated on each
 * call and put into copies of the lists, so the records never hold them. Counts of rewards stay at
 * 0 during the pause after joining an alliance. The requests send the price that the matching
 * getter gives at that moment.
 */
#include "app/state/allianceWorks/allianceTreasureCtrl.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"

PLAYER_MODULE(allianceTreasureCtrl);

namespace {

constexpr double kDigGold = 30;
constexpr double kHelpedShare = 0.5;  // the share of the opening time that a helper saves

Value known(const char* part) { return records("allianceTreasures")[part]; }

// A time that has passed and an unset time of 0 both give 0, so callers that must tell them apart
// have to test the time itself.
double left(double time) { return std::max(0.0, time - serviceFunctions::systemTime()); }

// Owner and index together identify a treasure. The player's own digs are looked up with an owner
// of 0.
std::optional<Treasure> find(const char* list, long long ownUid, int index) {
  for (const Treasure& treasure : List<Treasure>(known(list)))
    if (treasure.index() == index && treasure.ownUid() == ownUid) return treasure;
  return {};
}

// Removes the treasures that aren't open yet: a player who changes alliance loses them.
void removeClosed(const char* list, const List<Treasure>& treasures) {
  // Runs from the back so that a removal doesn't shift the entries still to be visited. The
  // positions fit because `treasures` is a copy in the same order as the records.
  for (int i = treasures.size(); i > 0; --i)
    if (treasures[i].status() != gTreasureDigStatus::REWARD) known(list).table().remove(i);
}

}  // namespace

bool allianceTreasureCtrl::isOpenWith(int depotLv) {
  return gzym() || depotLv >= DEPOT_LV_ALLIANCE_TRRASURE;
}

// Uses the getters instead of the raw records because they fill in the present status, by which
// removeClosed decides.
void allianceTreasureCtrl::clear() {
  removeClosed("dug", getDigList());
  removeClosed("help", getHelpList());
}

// ---- digging

List<Treasure> allianceTreasureCtrl::getTreasureList() const { return known("offer"); }

List<Treasure> allianceTreasureCtrl::getDigList() const {
  List<Treasure> dug = known("dug").table().deepCopy();
  // Each Treasure refers to its entry's table, so setting the status changes the list. The deep
  // copy keeps that change out of the records.
  for (Treasure treasure : dug) treasure.status(getDigedBtnStatus(treasure.index()).status);
  return dug;
}

bool allianceTreasureCtrl::isOpening() const {
  return std::ranges::any_of(getDigList().table.values(), [](const Value& treasure) {
    return Treasure(treasure).status() != gTreasureDigStatus::REWARD;
  });
}

int allianceTreasureCtrl::getLeftChance() const { return known("leftChance").integer(); }
double allianceTreasureCtrl::getNextFreeTime() const { return left(known("freeTime").num()); }
double allianceTreasureCtrl::getNextAutoRefreshTime() const {
  return left(known("refreshTime").num());
}
// The refresh becomes free once the time of the automatic one has come.
double allianceTreasureCtrl::getRefreshCostGold() const {
  return getNextAutoRefreshTime() > 0 ? ALLIANCE_TREASURE_GOLD_REFRESH : 0;
}

// The chances are tested first: without one left, not even gold allows a dig.
allianceTreasureCtrl::DigButton allianceTreasureCtrl::getDigBtnStatus() const {
  if (getLeftChance() < 1) return {gTreasureBtnStatus::UNDIG, 0};
  if (!isDigging()) return {gTreasureBtnStatus::FREE, 0};
  return {gTreasureBtnStatus::COST_GOLD, kDigGold};
}

allianceTreasureCtrl::Dug allianceTreasureCtrl::getDigedBtnStatus(int index) const {
  auto treasure = find("dug", 0, index);
  if (!treasure) return {};
  double time = left(treasure->endTime());
  // The end of the time outranks any state of help. With 50 seconds left and a helper's name, the
  // result is BE_HELPED and 50; at 0 it is REWARD. An unknown index gives a default Dug.
  if (time <= 0) return {gTreasureDigStatus::REWARD, 0};
  if (!treasure->assistNickName().empty()) return {gTreasureDigStatus::BE_HELPED, time};
  return {
      treasure->isHelpCalled() ? gTreasureDigStatus::CALLED_HELP : gTreasureDigStatus::CALL_HELP,
      time};
}

// ---- helping

List<Treasure> allianceTreasureCtrl::getHelpList() const {
  List<Treasure> others = known("help").table().deepCopy();
  for (Treasure treasure : others) {
    // The first test is needed because left() also gives 0 for an unset time, and a treasure that
    // nobody has helped yet would look ready.
    const bool isReady = treasure.helpEndTime() > 0 && left(treasure.helpEndTime()) <= 0;
    treasure.status(isReady ? gTreasureDigStatus::REWARD : gTreasureDigStatus::CALLED_HELP);
    const auto lord = module<realmWorld>().lord(treasure.ownUid());
    // For an owner the realm doesn't know, the name and icon in the record stay as they are.
    if (!lord) continue;
    treasure.nickName(lord->uinfo().nickName());
    treasure.iconID(lord->uinfo().iconID());
  }
  return others;
}

int allianceTreasureCtrl::getHelpCount() const { return known("helpCount").integer(); }

bool allianceTreasureCtrl::isHelping() const {
  return std::ranges::any_of(getHelpList().table.values(), [](const Value& treasure) {
    return left(Treasure(treasure).helpEndTime()) > 0;
  });
}

allianceTreasureCtrl::Help allianceTreasureCtrl::getHelpDigStatus(long long ownUid,
                                                                  int index) const {
  auto treasure = find("help", ownUid, index);
  if (!treasure) return {};
  // An opening time of 3600 seconds gives 1800, which is both the length of the help and the basis
  // of its price in gold.
  double total = treasure->openTime() * kHelpedShare;
  Help help{0, serviceFunctions::timeConvertToGold(total), total, total};
  // A set end time means that help has begun, and it stays set after the time runs out, which is
  // how REWARD is recognized.
  if (treasure->helpEndTime() > 0) {
    help.time = left(treasure->helpEndTime());
    help.status = help.time > 0 ? gTreasureHelpStatus::HELPED : gTreasureHelpStatus::REWARD;
  } else {
    // A player helps with one treasure at a time, so a running help blocks all the others even
    // when helps are left.
    bool canHelp = getHelpCount() > 0 && !isHelping();
    help.status = canHelp ? gTreasureHelpStatus::CAN_HELP : gTreasureHelpStatus::CANNOT_HELP;
  }
  return help;
}

int allianceTreasureCtrl::getDigRewardCount() const {
  if (getJoin1hourTime() > 0) return 0;
  int count = 0;
  for (const Treasure& treasure : getDigList())
    count += treasure.status() == gTreasureDigStatus::REWARD;
  return count;
}

// Asks getHelpDigStatus for each treasure, because the status in the list is a gTreasureDigStatus
// and not a gTreasureHelpStatus.
int allianceTreasureCtrl::getHelpRewardCount() const {
  if (getJoin1hourTime() > 0) return 0;
  int count = 0;
  for (const Treasure& treasure : getHelpList())
    count +=
        getHelpDigStatus(treasure.ownUid(), treasure.index()).status == gTreasureHelpStatus::REWARD;
  return count;
}

// Counts down from the moment of joining and stays at 0 once kJoinPause has passed.
double allianceTreasureCtrl::getJoin1hourTime() const {
  return left(module<realmWorld>().own().minfo().joinTime() + kJoinPause);
}

// ---- requests

Request allianceTreasureCtrl::reqReFresh() { return refresh(getRefreshCostGold()); }
// The gold is 30 when the button says COST_GOLD and 0 otherwise.
Request allianceTreasureCtrl::reqDig(int index) { return dig(index, getDigBtnStatus().gold); }
