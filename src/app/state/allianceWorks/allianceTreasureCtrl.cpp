#include "app/state/allianceWorks/allianceTreasureCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "engine/base/scheduler.h"
#include "engine/system/digest.h"

PLAYER_MODULE(allianceTreasureCtrl);

namespace {

const ConfigTable treasures("allianceTreasure");

constexpr int kOffered = 5;
constexpr double kFreeDigPause = 4 * 3600;
constexpr double kRefreshInterval = 6 * 3600;
constexpr double kJoinPause = 3600;
constexpr double kDigGold = 30;
constexpr double kHelpedShare = 0.5;  // of the opening that a helper saves

double left(double time) { return std::max(0.0, time - serviceFunctions::systemTime()); }

}  // namespace

allianceTreasureCtrl::allianceTreasureCtrl() : state_(realm("allianceTreasures")) {
  for (Treasure treasure : getHelpList()) {
    auto lord = module<realmWorld>().lord(treasure.ownUid());
    if (!lord) continue;
    treasure.nickName(lord->uinfo().nickName());
    treasure.iconID(lord->uinfo().iconID());
  }
  if (getTreasureList().size() == 0) fillOffer();
  VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH", [this](const Table&) {
    const Table first = realm("allianceTreasures");
    for (const char* count : {"leftChance", "helpCount"}) state_.set(count, first[count]);
    announce("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH");
  });
  followedTo_ = serviceFunctions::systemTime();
  timer_ = Scheduler::main().every(1, [this](double) { follow(); });
}

void allianceTreasureCtrl::clear() {
  for (const Value& treasure : getDigList().table.values())
    if (treasure["status"] != gTreasureDigStatus::REWARD) remove("dug", treasure);
  for (const Value& treasure : getHelpList().table.values())
    if (treasure["status"] != gTreasureDigStatus::REWARD) remove("help", treasure);
}

allianceTreasureCtrl::~allianceTreasureCtrl() { Scheduler::main().cancel(timer_); }

// Treasures open, help earns its reward and new treasures come by themselves.
void allianceTreasureCtrl::follow() {
  const double now = serviceFunctions::systemTime(), before = std::exchange(followedTo_, now);
  auto hasEnded = [=](double time) { return time > before && time <= now; };
  bool isOpened = false, isHelped = false;
  for (const Treasure& treasure : List<Treasure>(state_["dug"]))
    isOpened |= hasEnded(treasure.endTime());
  for (const Treasure& treasure : List<Treasure>(state_["help"]))
    isHelped |= hasEnded(treasure.helpEndTime());
  if (isOpened) announce("MESSAGE_ALLIANCE_TREASURE_DIGLIST_REFRESH");
  if (isHelped) announce("MESSAGE_ALLIANCE_TREASURE_HELPLIST_REFRESH");
  if (isOpened || isHelped) tellBadges();
  if (!hasEnded(state_["refreshTime"].num())) return;
  fillOffer();
  announce("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH", {{"isRefresh", true}});
}

void allianceTreasureCtrl::fillOffer() {
  Table offer, rows = treasures.rows();
  std::vector<Value> ids;
  for (const Table::Entry& e : rows) ids.push_back(parseNumber(e.key.text()));
  int index = state_["lastIndex"].integer();
  for (int i = 0; i < kOffered && !ids.empty(); ++i) {
    Value id = ids[Random::whole(0, ids.size() - 1)];
    Table treasure = treasures.row(id).deepCopy();
    treasure.merge({{"teasureID", id}, {"index", ++index}});
    offer.push(treasure);
  }
  state_.set("lastIndex", index);
  state_.set("offer", offer);
  state_.set("refreshTime", serviceFunctions::systemTime() + kRefreshInterval);
}

std::optional<Treasure> allianceTreasureCtrl::find(const char* list, const Value& ownUid,
                                                   int index) const {
  for (const Treasure& treasure : List<Treasure>(state_[list]))
    if (treasure.index() == index && (ownUid.isNothing() || treasure.ownUid() == ownUid.num()))
      return treasure;
  return {};
}

void allianceTreasureCtrl::remove(const char* list, const Treasure& treasure) {
  Table all = state_[list].table();
  for (int i = 1; i <= all.size(); ++i)
    if (all[i].table() == treasure.table) return void(all.remove(i));
}

void allianceTreasureCtrl::tellBadges() {
  announce("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE}});
}

// ---- digging

List<Treasure> allianceTreasureCtrl::getDigList() const {
  List<Treasure> dug = state_["dug"].table();
  for (Treasure treasure : dug) treasure.status(getDigedBtnStatus(treasure.index()).status);
  return dug;
}

double allianceTreasureCtrl::getNextFreeTime() const { return left(state_["freeTime"].num()); }
double allianceTreasureCtrl::getNextAutoRefreshTime() const {
  return left(state_["refreshTime"].num());
}
double allianceTreasureCtrl::getRefreshCostGold() const {
  return getNextAutoRefreshTime() > 0 ? ALLIANCE_TREASURE_GOLD_REFRESH : 0;
}

allianceTreasureCtrl::DigButton allianceTreasureCtrl::getDigBtnStatus() const {
  if (getLeftChance() < 1) return {gTreasureBtnStatus::UNDIG, 0};
  if (!isDigging()) return {gTreasureBtnStatus::FREE, 0};
  return {gTreasureBtnStatus::COST_GOLD, kDigGold};
}

allianceTreasureCtrl::Dug allianceTreasureCtrl::getDigedBtnStatus(int index) const {
  auto treasure = find("dug", {}, index);
  if (!treasure) return {};
  double time = left(treasure->endTime());
  if (time <= 0) return {gTreasureDigStatus::REWARD, 0};
  if (!treasure->assistNickName().empty()) return {gTreasureDigStatus::BE_HELPED, time};
  return {
      treasure->isHelpCalled() ? gTreasureDigStatus::CALLED_HELP : gTreasureDigStatus::CALL_HELP,
      time};
}

// ---- helping

List<Treasure> allianceTreasureCtrl::getHelpList() const {
  List<Treasure> others = state_["help"].table();
  for (Treasure treasure : others) {
    const bool isReady = treasure.helpEndTime() > 0 && left(treasure.helpEndTime()) <= 0;
    treasure.status(isReady ? gTreasureDigStatus::REWARD : gTreasureDigStatus::CALLED_HELP);
  }
  return others;
}

bool allianceTreasureCtrl::isHelping() const {
  return std::ranges::any_of(getHelpList().table.values(), [](const Value& treasure) {
    return left(Treasure(treasure).helpEndTime()) > 0;
  });
}

allianceTreasureCtrl::Help allianceTreasureCtrl::getHelpDigStatus(const Value& ownUid,
                                                                  int index) const {
  auto treasure = find("help", ownUid, index);
  if (!treasure) return {};
  double total = treasure->openTime() * kHelpedShare;
  Help help{0, serviceFunctions::timeConvertToGold(total), total, total};
  if (treasure->helpEndTime() > 0) {
    help.time = left(treasure->helpEndTime());
    help.status = help.time > 0 ? gTreasureHelpStatus::HELPED : gTreasureHelpStatus::REWARD;
  } else {
    bool canHelp = getHelpCount() > 0 && !isHelping();
    help.status = canHelp ? gTreasureHelpStatus::CAN_HELP : gTreasureHelpStatus::CANNOT_HELP;
  }
  return help;
}

int allianceTreasureCtrl::getDigRewardCount() const {
  int count = 0;
  for (const Treasure& treasure : getDigList())
    count += treasure.status() == gTreasureDigStatus::REWARD;
  return count;
}

int allianceTreasureCtrl::getHelpRewardCount() const {
  int count = 0;
  for (const Treasure& treasure : getHelpList())
    count +=
        getHelpDigStatus(treasure.ownUid(), treasure.index()).status == gTreasureHelpStatus::REWARD;
  return count;
}

double allianceTreasureCtrl::getJoin1hourTime() const {
  return left(module<realmWorld>().own().minfo().joinTime() + kJoinPause);
}

// ---- requests

Request allianceTreasureCtrl::reqInitData() {
  return putOff("allianceTreasureCtrl.reqInitData", [this] {
    if (getNextAutoRefreshTime() <= 0) fillOffer();
    answer("MESSAGE_ALLIANCE_TREASURE_INIT_BACK");
  });
}

Request allianceTreasureCtrl::reqReFresh() {
  return putOff("allianceTreasureCtrl.reqReFresh", [this] {
    if (!playerGoods::pay(gIDDef::GOLD, getRefreshCostGold())) {
      refuse(gErrDef::Err_GOLD_NOT_REACH);
      return announce("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH",
                      {{"err", gErrDef::Err_GOLD_NOT_REACH}});
    }
    fillOffer();
    answer("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH", {{"isRefresh", true}});
  });
}

Request allianceTreasureCtrl::reqDig(int index) {
  return putOff("allianceTreasureCtrl.reqDig", std::tie(index), [this](int index) {
    auto treasure = find("offer", {}, index);
    DigButton button = getDigBtnStatus();
    if (!treasure || button.status == gTreasureBtnStatus::UNDIG || getJoin1hourTime() > 0)
      return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    if (!playerGoods::pay(gIDDef::GOLD, button.gold)) return refuse(gErrDef::Err_GOLD_NOT_REACH);
    double now = serviceFunctions::systemTime();
    if (button.status == gTreasureBtnStatus::FREE) state_.set("freeTime", now + kFreeDigPause);
    state_.set("leftChance", getLeftChance() - 1);
    remove("offer", *treasure);
    treasure->endTime(now + treasure->openTime());
    state_["dug"].table().push(*treasure);
    answer("MESSAGE_ALLIANCE_STORE_DIG_REFRESH", {{"index", index}});
  });
}

Request allianceTreasureCtrl::reqCallHelp(int index) {
  return putOff("allianceTreasureCtrl.reqCallHelp", std::tie(index), [this](int index) {
    auto treasure = find("dug", {}, index);
    if (!treasure) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
    treasure->isHelpCalled(true);
    answer("MESSAGE_ALLIANCE_TREASURE_DIGLIST_REFRESH");
  });
}

Request allianceTreasureCtrl::reqHelpAlies(const Value& ownUid, int index) {
  return putOff("allianceTreasureCtrl.reqHelpAlies", std::tie(ownUid, index),
                [this](const Value& ownUid, int index) {
                  auto treasure = find("help", ownUid, index);
                  Help help = getHelpDigStatus(ownUid, index);
                  if (help.status != gTreasureHelpStatus::CAN_HELP)
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  treasure->helpEndTime(serviceFunctions::systemTime() + help.totalTime);
                  state_.set("helpCount", getHelpCount() - 1);
                  answer("MESSAGE_ALLIANCE_TREASURE_HELPLIST_REFRESH");
                });
}

Request allianceTreasureCtrl::reqHelpAliesByGold(const Value& ownUid, int index) {
  return putOff("allianceTreasureCtrl.reqHelpAliesByGold", std::tie(ownUid, index),
                [this](const Value& ownUid, int index) {
                  auto treasure = find("help", ownUid, index);
                  Help help = getHelpDigStatus(ownUid, index);
                  bool isNew = help.status == gTreasureHelpStatus::CAN_HELP;
                  if (!isNew && help.status != gTreasureHelpStatus::HELPED)
                    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  // What the player was asked for: the full price, falling with the time.
                  const double price =
                      std::max(1.0, std::floor(help.gold * help.time / help.totalTime));
                  if (!playerGoods::pay(gIDDef::GOLD, price))
                    return refuse(gErrDef::Err_GOLD_NOT_REACH);
                  if (isNew) state_.set("helpCount", getHelpCount() - 1);
                  treasure->helpEndTime(serviceFunctions::systemTime());
                  answer("MESSAGE_ALLIANCE_TREASURE_HELPLIST_REFRESH");
                  tellBadges();
                });
}

Request allianceTreasureCtrl::reqReceive(int type, const Value& ownUid, int index) {
  return putOff("allianceTreasureCtrl.reqReceive", std::tie(type, ownUid, index),
                [this](int type, const Value& ownUid, int index) {
                  bool isOwn = type == 1;
                  const char* list = isOwn ? "dug" : "help";
                  auto treasure = find(list, isOwn ? Value() : ownUid, index);
                  bool isReady =
                      treasure &&
                      (isOwn
                           ? getDigedBtnStatus(index).status == gTreasureDigStatus::REWARD
                           : getHelpDigStatus(ownUid, index).status == gTreasureHelpStatus::REWARD);
                  if (!isReady) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
                  playerGoods::gainList(treasure->award());
                  remove(list, *treasure);
                  if (isOwn) {
                    answer("MESSAGE_ALLIANCE_TREASURE_DIGLIST_REFRESH");
                  } else {
                    answer("MESSAGE_ALLIANCE_TREASURE_HELPLIST_REFRESH");
                  }
                  tellBadges();
                });
}
