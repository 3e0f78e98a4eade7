#include "app/state/shop/salesRoomAgCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/salesRoomDef.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(salesRoomAgCtrl);

namespace {

constexpr int kActivity = gActivityTimeActivityID::SALESROOM_ACTIVITY;
constexpr int kPage = 8;
constexpr double kRun = 20 * 3600, kRest = 4 * 3600;  // seconds
constexpr MessageName kReturn = "MESSAGE_MARKET_TRADEBOARDRETURN";

long long ownUid() { return module<realmWorld>().own().minfo().uid(); }
bool isOwn(const AuctionOffer& offer) { return offer.ownUid().num() == double(ownUid()); }

}  // namespace

salesRoomAgCtrl::salesRoomAgCtrl() : state_(realm("salesRoom")) {
  timer_ = Scheduler::main().every(1, [this](double) {
    if (settle()) announce(kReturn);
  });
}

salesRoomAgCtrl::~salesRoomAgCtrl() { Scheduler::main().cancel(timer_); }

salesRoomAgCtrl::Phase salesRoomAgCtrl::getTimeAndStatus() const {
  return {state_["endTime"].num(), state_["status"].integer()};
}

void salesRoomAgCtrl::setStatus(int status) {
  const bool isRunning = status == gSalesRoomStatus::WILL_END_STATUS;
  state_.set("status", status);
  state_.set("endTime", serviceFunctions::systemTime() + (isRunning ? kRun : kRest));
}

double salesRoomAgCtrl::getNotReceiveGold() const {
  double gold = 0;
  for (const ReturnedGold& entry : List<ReturnedGold>(state_["returned"]))
    if (entry.show()) gold += entry.gold();
  return gold;
}

void salesRoomAgCtrl::note(int logType, const AuctionOffer& offer, const Table& more) {
  Table record{{"logType", logType},
               {"item", offer.item()},
               {"num", offer.num()},
               {"time", serviceFunctions::systemTime()}};
  record.merge(more);
  state_["log"].table().insert(1, record);
}

// What has ended goes to whoever bid most; and the next phase begins in its time. True if anything
// changed.
bool salesRoomAgCtrl::settle() {
  const Phase phase = getTimeAndStatus();
  const bool isOver = phase.time <= serviceFunctions::systemTime();
  if (isOver)
    setStatus(phase.status == gSalesRoomStatus::WILL_END_STATUS
                  ? gSalesRoomStatus::WILL_BEGIN_STATUS
                  : gSalesRoomStatus::WILL_END_STATUS);
  const int offered = state_["offers"].table().size();
  Table left;
  for (const AuctionOffer& offer : getAllItemsInfo()) {
    if (offer.endTime() > serviceFunctions::systemTime()) {
      left.push(offer);
    } else if (isOwn(offer)) {
      playerGoods::gain(offer.item(), offer.num());
      note(gSalesRoomLogType::SELF_GET_ITEM, offer);
    }
  }
  state_.set("offers", left);
  return isOver || left.size() != offered;
}

// ---- requests

Request salesRoomAgCtrl::sendInitMsg() {
  return putOff("salesRoomAgCtrl.sendInitMsg", [this] {
    settle();
    if (module<activityShowCtrl>().getStateByID(kActivity) == gActivityState::CLOSE)
      return answer("MESSAGE_MARKET_TRADEBOARDRETURN_CLOSE");
    answer(kReturn);
  });
}

std::string_view salesRoomAgCtrl::bid(const Value& shopID, double gold) {
  settle();
  for (AuctionOffer offer : getAllItemsInfo()) {
    if (offer.shopID() != shopID.num()) continue;
    if (isOwn(offer) || gold < offer.currSaleGold() + offer.plus())
      return gErrDef::Err_CONDITION_NOT_REACH;
    if (!playerGoods::pay(gIDDef::GOLD, gold)) return gErrDef::Err_GOLD_NOT_REACH;
    const auto other = module<realmWorld>().lord(offer.ownUid());
    offer.currSaleGold(gold);
    offer.ownUid(ownUid());
    if (!other) {
      note(gSalesRoomLogType::SELF_FIRST_PRICE, offer);
    } else {
      note(gSalesRoomLogType::MORE_THAN_OTHER_PRICE, offer,
           {{"otherInfo", Table{{"nickName", other->uinfo().nickName()},
                                {"kid", module<lordInfoCtrl>().getCurrentKid()}}}});
    }
    return gErrDef::Err_None;
  }
  return gErrDef::Err_BUY_GOOD_FAILED;  // it has ended
}

Request salesRoomAgCtrl::sendAddPlusMsg(const Value& shopID, const Value& gold) {
  return putOff("salesRoomAgCtrl.sendAddPlusMsg", std::tie(shopID, gold),
                [this](const Value& shopID, const Value& gold) {
                  const std::string_view error = bid(shopID, gold.num());
                  if (error == gErrDef::Err_None) return answer(kReturn);
                  refuse(error);
                  announce("MESSAGE_MARKET_TRADEBOARDRETURN_CLOSELOADING");
                });
}

void salesRoomAgCtrl::collect(ReturnedGold entry) {
  if (!entry.show()) return;
  entry.show(false);
  playerGoods::gain(gIDDef::GOLD, entry.gold());
}

Request salesRoomAgCtrl::sendReceiveOneGold(const ReturnedGold& entry) {
  return putOff("salesRoomAgCtrl.sendReceiveOneGold", std::tie(entry),
                [this](const ReturnedGold& entry) {
                  for (const ReturnedGold& own : List<ReturnedGold>(state_["returned"]))
                    if (own.time() == entry.time() && own.item() == entry.item() &&
                        own.gold() == entry.gold())
                      collect(own);
                  answer(kReturn);
                  announce("MESSAGE_MARKET_TRADEBOARDRETURN_GOLDRECORD",
                           page("returned", shownGold_ + 1 - kPage));
                });
}

Request salesRoomAgCtrl::sendReceiveGold() {
  return putOff("salesRoomAgCtrl.sendReceiveGold", [this] {
    for (const ReturnedGold& own : List<ReturnedGold>(state_["returned"])) collect(own);
    answer(kReturn);
    announce("MESSAGE_MARKET_TRADEBOARDRETURN_GOLDRECORD",
             page("returned", shownGold_ + 1 - kPage));
  });
}

Table salesRoomAgCtrl::page(Key list, int start) {
  const Table all = state_[list].table();
  const int last = std::min(start + kPage - 1, all.size());
  Table entries;
  for (int i = 1; i <= last; ++i) entries.push(all[i].table().copy());
  return {{"idx", last + 1}, {"datalog", entries}, {"wget", last < all.size()}};
}

Request salesRoomAgCtrl::sendGoldLogMsg(int start) {
  return putOff("salesRoomAgCtrl.sendGoldLogMsg", std::tie(start), [this](int start) {
    const Table reply = page("returned", start);
    shownGold_ = reply["datalog"].table().size();
    answer("MESSAGE_MARKET_TRADEBOARDRETURN_GOLDRECORD", reply);
  });
}

Request salesRoomAgCtrl::sendLogMsg(int start) {
  return putOff("salesRoomAgCtrl.sendLogMsg", std::tie(start), [this](int start) {
    answer("MESSAGE_MARKET_TRADEBOARDRETURN_RECORD", page("log", start));
  });
}
