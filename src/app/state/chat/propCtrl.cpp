#include "app/state/chat/propCtrl.h"

#include <algorithm>

#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/configTable.h"
#include "app/state/base/putOff.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/paidOrders.h"
#include "engine/system/digest.h"

PLAYER_MODULE(propCtrl);

namespace {

const ConfigTable packets("redPacket");

const FeatureEntry<PaidEffect> paid({gBuyType::RED_ENVELOPES,
                                     [](const Value& rid, const Value& orderID) {
                                       return module<propCtrl>().sendPaid(rid, orderID);
                                     }});

Table phrasePacket() { return packets.rows()["secret"].table(); }

}  // namespace

propCtrl::propCtrl() : jokes_(realm("jokes")["jokes"].table()) {}

Table propCtrl::getRechargeRedEnvelopesList() const {
  return packets.rows()["offers"].table().deepCopy();
}

Request propCtrl::checkRechargeGoldGift(int type, int shares, const std::string& text,
                                        const Value& rid) {
  return putOff("propCtrl.checkRechargeGoldGift", std::tie(type, shares, text, rid),
                [this](int type, int shares, const std::string& text, const Value& rid) {
                  const Table offers = getRechargeRedEnvelopesList();
                  const bool isOffered = std::ranges::any_of(
                      offers.values(),
                      [&](const Value& offer) { return offer["rid"].num() == rid.num(); });
                  const bool isSharable =
                      shares >= REDBAG_RECHARGE_SEND_MIN && shares <= REDBAG_RECHARGE_SEND_MAX;
                  const bool hasReceivers =
                      type == 2 || (type == 1 && module<allianceMgr>().hasJoinAlliance());
                  if (!isOffered || !isSharable || !hasReceivers)
                    return answer("MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTCEHCKFAIL");
                  const std::string orderID = module<paidOrders>().open();
                  orders_.set(orderID, Table{{"type", type}, {"shares", shares}, {"text", text}});
                  answer("MESSAGE_SERVER_RECHARGECENTER_REDPACKETRECHARGE", {{"orderID", orderID}});
                });
}

Table propCtrl::sendPaid(const Value& rid, const Value& orderID) {
  Table gold;
  for (const Value& offer : getRechargeRedEnvelopesList().values())
    if (offer["rid"].num() == rid.num()) gold = offer["result"].table();
  const Value packet = orders_[orderID.text()];
  if (packet.isNothing()) {
    playerGoods::gainList(gold);
    return playerGoods::records(gold);
  }
  orders_.set(orderID.text(), {});
  module<redenvelopesCtrl>().give(packet["type"].integer(), gold[2].num(),
                                  packet["shares"].integer(), packet["text"].text());
  announce("MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTSUCCESS");
  announce("MESSAGE_SERVER_RECHARGECENTER_REDPACKETSUCCESS");
  return {};
}

Table propCtrl::getSecretGiftNum() const { return phrasePacket()["shares"].table().deepCopy(); }
double propCtrl::getSecretGoldNum() const { return phrasePacket()["gold"].num(); }
int propCtrl::getSecretLimit() const { return phrasePacket()["limit"].integer(); }
Table propCtrl::getSecretList() const { return phrasePacket()["phrases"].table().deepCopy(); }

Table propCtrl::drawJoke() const {
  return jokes_[int(Random::whole(1, jokes_.size()))].table().copy();
}

void propCtrl::vote(const Value& jokeID, Key counted) {
  for (const Value& joke : jokes_.values())
    if (joke["jokeID"] == jokeID) joke.table().set(counted, joke[counted].num() + 1);
}
