// The auction of the market. Offers that have ended go to the highest bidder.

#include <algorithm>
#include <cmath>
#include <string>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/salesRoomDef.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/realm/shared/mails.h"
#include "app/realm/shared/newestFirst.h"
#include "app/state/base/passedEnds.h"
#include "app/state/base/realmFile.h"
#include "app/state/base/recordWrites.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/schedule/activityTimeRead.h"
#include "app/state/shop/salesRoomAgCtrl.h"
#include "engine/system/digest.h"

namespace {

constexpr int kActivity = gActivityTimeActivityID::SALESROOM_ACTIVITY;
constexpr int kPage = 8;
constexpr MessageName kReturn = "MESSAGE_MARKET_TRADEBOARDRETURN";
constexpr MessageName kGoldPage = "MESSAGE_MARKET_TRADEBOARDRETURN_GOLDRECORD";

Table state() { return records("salesRoom"); }
long long ownUid() { return module<realmWorld>().own().minfo().uid(); }
bool isOwn(const AuctionOffer& offer) { return offer.ownUid().num() == double(ownUid()); }

void note(int logType, const AuctionOffer& offer, const Table& more = {}) {
  Table record{{"logType", logType},
               {"item", offer.item()},
               {"num", offer.num()},
               {"time", serviceFunctions::systemTime()}};
  record.merge(more);
  noteNewestFirst(state()["log"].table(), record);
}

Table toldOf(const Member& lord) {
  return {{"otherInfo", Table{{"nickName", lord.uinfo().nickName()},
                              {"kid", module<lordInfoCtrl>().getMapSourceKid()}}}};
}

// Adds the new goods of the auction that began at `opened`. Offers that are still open stay.
void restock(Table offers, double opened, double now) {
  const Table goods = realmFile::readAsOf("salesRoom", opened)["offers"].table();
  for (AuctionOffer fresh : List<AuctionOffer>(goods)) {
    const bool isThere = std::ranges::any_of(offers.values(), [&](const Value& offer) {
      return offer["shopID"].num() == fresh.shopID();
    });
    if (isThere || fresh.endTime() <= now) continue;
    if (isOwn(fresh)) fresh.ownUid(0);
    offers.push(fresh);
  }
}

// An offer ends with the auction at the latest, because nobody could bid for it afterwards.
void endBy(AuctionOffer offer, double closing) {
  if (offer.endTime() > closing) offer.endTime(closing);
}

// When the market has opened; 0 while it is closed.
double marketBegin() {
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  const auto time = schedule.getTimeInfoByID(kActivity);
  if (!time || !schedule.isActivityOpen(kActivity)) return 0;
  return time->getFinishTime() - activityTimeRead::getDuration(kActivity, gActivityState::OPEN);
}

// Begins and ends the auctions and offers that are due. Returns whether anything has changed.
bool settle(double now) {
  const RecordsGoOn passes;
  salesRoomAgCtrl& auction = module<salesRoomAgCtrl>();
  bool hasChanged = false;
  double opened = 0;  // when the last auction began
  // The first auction begins when the market opens. Older offers end then, so that they don't keep
  // new goods away.
  if (const double market = marketBegin(); auction.getTimeAndStatus().since < market) {
    for (const AuctionOffer& old : auction.getAllItemsInfo()) endBy(old, market);
    auction.setStatus(gSalesRoomStatus::WILL_END_STATUS, market);
    opened = market;
    hasChanged = true;
  }
  for (PassedEnds passed(now); passed.take(auction.getTimeAndStatus().time); hasChanged = true) {
    const bool begins = auction.getTimeAndStatus().status != gSalesRoomStatus::WILL_END_STATUS;
    auction.setStatus(
        begins ? gSalesRoomStatus::WILL_END_STATUS : gSalesRoomStatus::WILL_BEGIN_STATUS,
        passed.time());
    if (begins) opened = passed.time();
  }
  Table left;
  for (const AuctionOffer& offer : auction.getAllItemsInfo()) {
    if (offer.endTime() > now) {
      left.push(offer);
      continue;
    }
    const ItIsStill then(offer.endTime());
    if (isOwn(offer)) {
      playerGoods::gain(offer.item(), offer.num());
      note(gSalesRoomLogType::SELF_GET_ITEM, offer);
    } else if (const auto winner = module<realmWorld>().lord(offer.ownUid());
               winner && offer.isLost()) {
      note(gSalesRoomLogType::OTHER_GET_ITEM, offer, toldOf(*winner));
    }
  }
  if (opened > 0) restock(left, opened, now);
  if (const auto phase = auction.getTimeAndStatus();
      phase.status == gSalesRoomStatus::WILL_END_STATUS)
    for (const Value& offer : left.values()) endBy(offer, phase.time);
  hasChanged |= left.size() != auction.getAllItemsInfo().size();
  state().set("offers", left);
  return hasChanged;
}

// ---- bids by other players

constexpr double kBidPause = 900;
constexpr int kBidChance = 25;  // out of a hundred, for each offer

// Records a higher bid. A late bid extends the offer, so that others have time for another bid.
void raise(AuctionOffer offer, double gold, long long uid) {
  offer.currSaleGold(gold);
  offer.ownUid(uid);
  if (offer.delayTime() > 0)
    offer.endTime(std::max(offer.endTime(), serviceFunctions::systemTime() + offer.delayTime()));
  endBy(offer, module<salesRoomAgCtrl>().getTimeAndStatus().time);
}

void topByAnother(AuctionOffer offer) {
  std::vector<Member> lords = module<realmWorld>().lords();
  std::erase_if(lords, [&](const Member& lord) {
    const long long uid = lord.minfo().uid();
    return uid == ownUid() || double(uid) == offer.ownUid().num();
  });
  if (lords.empty()) return;
  const double topped = offer.currSaleGold();
  if (isOwn(offer)) {
    note(gSalesRoomLogType::MORE_THAN_MY_PRICE, offer, {{"myGold", topped}});
    const ReturnedGold back = Table{{"show", true},
                                    {"gold", topped},
                                    {"item", offer.item()},
                                    {"num", offer.num()},
                                    {"time", serviceFunctions::systemTime()}};
    state()["returned"].table().insert(1, back);
    offer.isLost(true);
  }
  const Member& lord = lords[std::size_t(Random::whole(0, (long long)lords.size() - 1))];
  raise(offer, topped + offer.plus(), lord.minfo().uid());
}

// Returns when the market closed or will close, even if it has closed while the player was away.
double marketEnd() {
  const activityShowCtrl& schedule = module<activityShowCtrl>();
  const auto time = schedule.getTimeInfoByID(kActivity);
  if (!time) return 0;
  const int state = schedule.getStateByID(kActivity);
  return time->getFinishTime() -
         (state == gActivityState::OPEN ? 0 : activityTimeRead::getDuration(kActivity, state));
}

// Other players bid as long as the goods are worth it to them. Nobody bids while the market is
// closed, because the player couldn't answer.
bool othersBid(double before, double now) {
  const auto phase = module<salesRoomAgCtrl>().getTimeAndStatus();
  if (phase.status != gSalesRoomStatus::WILL_END_STATUS) return false;
  const RecordsGoOn passes;
  const double end = std::min({now, phase.time, marketEnd()});
  bool hasChanged = false;
  for (double at = (std::floor(before / kBidPause) + 1) * kBidPause; at <= end; at += kBidPause) {
    const ItIsStill then(at);
    for (const AuctionOffer& offer : module<salesRoomAgCtrl>().getAllItemsInfo()) {
      if (offer.endTime() <= at || offer.currSaleGold() + offer.plus() > offer.worth() ||
          Random::whole(1, 100) > kBidChance)
        continue;
      topByAnother(offer);
      hasChanged = true;
    }
  }
  return hasChanged;
}

const Rule look(salesRoomAgCtrl::sendInitMsg, []() -> Answer {
  settle(serviceFunctions::systemTime());
  if (module<activityShowCtrl>().getStateByID(kActivity) == gActivityState::CLOSE)
    return {"MESSAGE_MARKET_TRADEBOARDRETURN_CLOSE"};
  return {kReturn};
});

// ---- bids

// Somebody else has bid more in the meantime; the board shows it to the player.
constexpr std::string_view kTooLow = gErrDef::Err_ILLEGAL_PARAMS;

std::string_view bid(AuctionOffer offer, double gold) {
  if (isOwn(offer)) return kHasChanged;  // the player already has the highest bid
  if (gold < offer.currSaleGold() + offer.plus()) return kTooLow;
  if (!playerGoods::pay(gIDDef::GOLD, gold)) return gErrDef::Err_GOLD_NOT_REACH;
  const auto other = module<realmWorld>().lord(offer.ownUid());
  raise(offer, gold, ownUid());
  if (!other) {
    note(gSalesRoomLogType::SELF_FIRST_PRICE, offer);
  } else {
    note(gSalesRoomLogType::MORE_THAN_OTHER_PRICE, offer, toldOf(*other));
  }
  return gErrDef::Err_None;
}

const Rule bidMore(salesRoomAgCtrl::sendAddPlusMsg, [](int shopID, double gold) -> Answer {
  if (settle(serviceFunctions::systemTime())) push(kReturn);
  std::string_view error = kHasChanged;  // the offer has ended
  for (const AuctionOffer& offer : module<salesRoomAgCtrl>().getAllItemsInfo())
    if (offer.shopID() == shopID) error = bid(offer, gold);
  if (error == gErrDef::Err_None) return {kReturn};
  if (error == kTooLow) return {kReturn, {{"err", error}}};
  push("MESSAGE_MARKET_TRADEBOARDRETURN_CLOSELOADING");
  return refusal(error);
});

// ---- returned gold, and the log

Table page(Key list, int start) {
  const Table all = state()[list].table();
  const int last = std::min(start + kPage - 1, all.size());
  Table entries;
  for (int i = 1; i <= last; ++i) entries.push(all[i].table().copy());
  return {{"idx", last + 1}, {"datalog", entries}, {"wget", last < all.size()}};
}

// Removes the entries that the player has collected, so that the next ones move up.
Table goldPage(int start) {
  Table left;
  for (const ReturnedGold& entry : List<ReturnedGold>(state()["returned"]))
    if (entry.show()) left.push(entry);
  state().set("returned", left);
  return page("returned", start);
}

// Sends as many entries as the player has already been shown.
void pushGoldPage() {
  push(kGoldPage, goldPage(std::max(kPage, state()["shownGold"].integer()) - kPage + 1));
}

void collect(ReturnedGold entry) {
  if (!entry.show()) return;
  entry.show(false);
  playerGoods::gain(gIDDef::GOLD, entry.gold());
}

void collectEverything() {
  for (const ReturnedGold& own : List<ReturnedGold>(state()["returned"])) collect(own);
}

const FeatureEntry<Clockwork> course({[](double before, double now) {
  const int returned = state()["returned"].table().size();
  const bool isTopped = othersBid(before, now);
  if (settle(now) || isTopped) push(kReturn);
  // Players collect returned gold on the board. While the market is closed, so is the board, and
  // the player gets the gold at once, with a mail about it.
  const bool comesBack = !module<activityShowCtrl>().isActivityOpen(kActivity) &&
                         module<salesRoomAgCtrl>().getNotReceiveGold() > 0;
  if (comesBack) {
    mails::tell(Table{{"key", "common_text_2768"}}, Table{{"key", "auction_gold_back"}},
                Table::list({Table{{"id", gIDDef::GOLD},
                                   {"num", module<salesRoomAgCtrl>().getNotReceiveGold()}}}));
    collectEverything();
    push(kReturn);
  }
  if (comesBack || state()["returned"].table().size() > returned) pushGoldPage();
}});

const Rule collectOne(salesRoomAgCtrl::sendReceiveOneGold, [](const ReturnedGold& entry) {
  for (const ReturnedGold& own : List<ReturnedGold>(state()["returned"]))
    if (own.time() == entry.time() && own.item() == entry.item() && own.gold() == entry.gold())
      collect(own);
  pushGoldPage();
  return Answer(kReturn);
});

const Rule collectAll(salesRoomAgCtrl::sendReceiveGold, [] {
  collectEverything();
  pushGoldPage();
  return Answer(kReturn);
});

const Rule showGold(salesRoomAgCtrl::sendGoldLogMsg, [](int start) {
  const Table reply = goldPage(start);
  state().set("shownGold", reply["datalog"].table().size());
  return Answer(kGoldPage, reply);
});

const Rule showLog(salesRoomAgCtrl::sendLogMsg, [](int start) {
  return Answer("MESSAGE_MARKET_TRADEBOARDRETURN_RECORD", page("log", start));
});

}  // namespace
