#include "app/realm/chat/redPackets.h"

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "app/common/device/sdkHooks.h"
#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/alliance/members.h"
#include "app/realm/base/itIsStill.h"
#include "app/realm/base/rule.h"
#include "app/realm/chat/speaking.h"
#include "app/realm/contests/prizes.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shop/orders.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/propCtrl.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "app/state/shop/paidOrders.h"
#include "engine/system/digest.h"

namespace {

constexpr int kToAlliance = 1, kToKingdom = 2;  // the type of a packet

// ---- taking a share

RedPacketInfo find(const Value& RID) {
  ChatServerRecord line = module<chatDataModuleAPI>().findRedPacket(RID);
  return line.content()["redPacketInfo"].table();
}

// The next share: on average an equal part of what is left. The last share is the rest.
double nextShare(const RedPacketInfo& packet) {
  double gold = packet.table["goldLeft"].num(), shares = packet.left().num();
  if (shares <= 1) return gold;
  return std::clamp(std::floor(gold / shares * (0.5 + Random::fraction())), 1.0,
                    gold - (shares - 1));
}

// Gives `taker` a share as of `time`, and returns its amount.
double takeShare(RedPacketInfo packet, const PlayerInfo& taker, double time) {
  const double gold = nextShare(packet);
  packet.table.set("goldLeft", packet.table["goldLeft"].num() - gold);
  packet.left(packet.left().num() - 1);
  if (packet.left().num() < 1) packet.isGet(eRedEnvState::allgeted);
  Table log = packet.log();
  log.push(
      Table{{"uid", taker.uid()}, {"nickName", taker.nickName()}, {"gold", gold}, {"time", time}});
  packet.table.set("log", log);
  return gold;
}

Answer failed(const char* errMsg, bool isClaim, const RedPacketInfo& packet) {
  RedPacketInfo told = packet.table.deepCopy();
  if (!told.table.isEmpty()) told.isExpired(redenvelopesCtrl::isOver(told));
  return {"MESSAGE_CHAT_SERVER_GET_RED_PACKET_FAILED",
          {{"err", gErrDef::Err_CONDITION_NOT_REACH},
           {"errMsg", i18n(errMsg)},
           {"isClaim", isClaim},
           {"redPacketInfo", told}}};
}

const Rule check(redenvelopesCtrl::sendCheck, [](const Value& RID) -> Answer {
  RedPacketInfo packet = find(RID);
  if (packet.table.isEmpty()) return failed("redpacket_gone", false, packet);
  packet.isExpired(redenvelopesCtrl::isOver(packet));
  return {"MESSAGE_CHAT_SERVER_GET_RED_PACKET", {{"redPacketInfo", packet.table.deepCopy()}}};
});

const Rule take(redenvelopesCtrl::sendGet, [](const Value& RID) -> Answer {
  RedPacketInfo packet = find(RID);
  if (packet.table.isEmpty() || redenvelopesCtrl::isOver(packet))
    return failed("redpacket_expired", true, packet);
  if (packet.getStatus() == gUserRedEnvelopesStatus::ALREADY_GET)
    return failed("redpacket_had", true, packet);
  if (packet.left().num() < 1) return failed("redpacket_empty", true, packet);
  const double gold =
      takeShare(packet, module<realmWorld>().own().uinfo(), serviceFunctions::systemTime());
  packet.getStatus(gUserRedEnvelopesStatus::ALREADY_GET);
  packet.isGet(eRedEnvState::geted);
  playerGoods::gain(redenvelopesCtrl::currencyOf(packet), gold);
  return {"MESSAGE_CHAT_SERVER_CLAIM_RED_PACKET", {{"redPacketInfo", packet.table.deepCopy()}}};
});

// ---- packets that were given

constexpr int kShortestWait = 30, kLongestWait = 300;  // seconds until somebody takes a share

// The packets that were given, as {packet, aid, next}. `aid` is the alliance that can read the
// packet, and `next` the time when the next share is taken.
Table given() {
  Table chat = records("chat");
  if (!chat["given"].isTable()) chat.set("given", Table());
  return chat["given"].table();
}

// A random reader of the packet who has no share yet. Nothing if all have one.
std::optional<PlayerInfo> nextTaker(const RedPacketInfo& packet, AllianceId aid) {
  const realmWorld& world = module<realmWorld>();
  const auto alliance = world.alliance(aid);
  std::vector<Member> readers;
  if (packet.type() != kToAlliance) readers = world.lords();
  if (packet.type() == kToAlliance && alliance) readers = world.members(*alliance);
  std::erase_if(readers, [&](const Member& reader) {
    const long long uid = reader.uinfo().uid();
    return uid == ownUid() || std::ranges::any_of(packet.log().values(), [uid](const Value& taken) {
             return taken["uid"].num() == double(uid);
           });
  });
  if (readers.empty()) return {};
  return readers[std::size_t(Random::whole(0, (long long)readers.size() - 1))].uinfo();
}

// Other players take their shares. What is left in the end goes back to the player, except from
// secret packets.
const FeatureEntry<Clockwork> shares({[](double, double now) {
  Table packets = given();
  for (int i = packets.size(); i > 0; --i) {
    Table entry = packets[i].table();
    const RedPacketInfo packet = entry["packet"];
    const double begin = packet.begintime().num(), end = begin + gChatExpired::redPacket;
    for (double next; (next = std::max(entry["next"].num(), begin)) <= std::min(now, end);) {
      const auto taker = packet.left().num() >= 1 ? nextTaker(packet, entry["aid"]) : std::nullopt;
      if (taker) takeShare(packet, *taker, next);
      entry.set("next",
                taker ? next + double(Random::whole(kShortestWait, kLongestWait)) : end + 1);
    }
    if (packet.left().num() >= 1 && now < end) continue;
    const double rest = packet.table["goldLeft"].num();
    packets.remove(i);
    const ItIsStill then(std::min(now, end));
    if (rest > 0 && packet.redEnvelopesType() != gRedEnvelopesType::SECRET_GIFT)
      givePrizes("skydrop_des_18", {{gIDDef::GOLD, rest}}, "item_name_800501");
  }
}});

void giveFrom(long long sender, int type, double gold, int shares, const std::string& text,
              int redEnvelopesType, const Value& phrase) {
  int channel = gRPChatType2ChatChannel(type);
  if (!channel) return;
  Table chat = records("chat");
  const double number = chat["packets"].num() + 1;
  chat.set("packets", number);
  Table packet{{"RID", "given_" + numberText(number)},
               {"redEnvelopesType", redEnvelopesType},
               {"getStatus", gUserRedEnvelopesStatus::NOT_GET},
               {"type", type},
               {"sender", sender},
               {"begintime", serviceFunctions::systemTime()},
               {"gold", gold},
               {"goldLeft", gold},
               {"num", shares},
               {"left", shares},
               {"log", Table()}};
  speak(channel, sender, gChatTypeDef::chat_content_red_packet,
        Table{{"textType", gChatTextType::text_plain},
              {"text", text},
              {"orderId", phrase},
              {"redPacketInfo", packet}});
  given().push(Table{{"packet", find(packet["RID"]).table},
                     {"aid", module<allianceMgr>().getOwnAid()},
                     {"next", packet["begintime"].num() + kShortestWait}});
}

// During the festival other players give secret packets, even while the player is away.
const FeatureEntry<Clockwork> festival({[](double before, double now) {
  constexpr double kPause = 1800;
  constexpr int kFewest = 20;  // shares, so that some are left for latecomers
  const propCtrl& packets = module<propCtrl>();
  const double since = std::max(before, now - gChatExpired::redPacket);
  for (double at = (std::floor(since / kPause) + 1) * kPause; at <= now; at += kPause) {
    const ItIsStill then(at);
    if (!packets.isSecretTime()) continue;
    const auto ally = anyAlly();
    if (ally && module<allianceMsg>().isLordInShieldList(ally->minfo().uid())) continue;
    const std::vector<Member> lords = module<realmWorld>().lords();
    if (!ally && lords.size() < 2) continue;
    const Member giver =
        ally ? *ally : lords[std::size_t(Random::whole(1, (long long)lords.size() - 1))];
    const Table phrases = packets.getSecretList();
    const int phrase = int(Random::whole(1, phrases.size()));
    giveFrom(giver.minfo().uid(), ally ? kToAlliance : kToKingdom, packets.getSecretGoldNum(),
             int(Random::whole(kFewest, packets.getSecretGiftNum()[2].integer())),
             i18n(phrases[phrase]["orderDes"].text()), gRedEnvelopesType::SECRET_GIFT, phrase);
  }
}});

// ---- packets sent by using an item

constexpr int kGoldPacket = 800501, kSecretPacket = 811141;

bool isWithin(double number, double least, double most) {
  return number >= least && number <= most;
}

bool hasReceivers(int type) {
  return type == kToKingdom || (type == kToAlliance && module<allianceMgr>().hasJoinAlliance());
}

// `packet` is {gold, num, text, type, nOrderId}.
std::string_view use(ItemId itemId, const Table& packet) {
  const bool isGold = itemId.num() == kGoldPacket;
  if (!isGold && itemId.num() != kSecretPacket) return "item_no_use_here";
  const int type = packet["type"].integer(), shares = packet["num"].integer();
  double gold = packet["gold"].num();
  if (!hasReceivers(type)) return gErrDef::Err_ILLEGAL_PARAMS;
  if (isGold) {
    if (!isWithin(gold, REDBAG_GOLD_MIN, REDBAG_GOLD_MAX) ||
        !isWithin(shares, REDBAG_GOLD_SEND_MIN, REDBAG_GOLD_SEND_MAX))
      return gErrDef::Err_ILLEGAL_PARAMS;
    if (!playerGoods::pay(gIDDef::GOLD, gold)) return gErrDef::Err_GOLD_NOT_REACH;
  } else {
    const Table limits = module<propCtrl>().getSecretGiftNum();
    if (!module<propCtrl>().isSecretTime()) return gErrDef::Err_CONDITION_NOT_REACH;
    if (!isWithin(shares, limits[1].num(), limits[2].num())) return gErrDef::Err_ILLEGAL_PARAMS;
    gold = module<propCtrl>().getSecretGoldNum();
  }
  redPackets::give(type, gold, shares, packet["text"].text(),
                   isGold ? 0 : gRedEnvelopesType::SECRET_GIFT, packet["nOrderId"]);
  push("MESSAGE_ITEM_USE_SUCCESS_RED_PACKET", {{"isSuccess", true}});
  return gErrDef::Err_None;
}

const FeatureEntry<ItemEffect> packetItem({gItemEffectDef::EFFECT,
                                           [](ItemId itemId, double, const Value& packet) {
                                             return use(itemId, packet.table());
                                           }});

// ---- packets paid for with money

// The packets that wait for their payment, by order.
Table unpaid() {
  Table chat = records("chat");
  if (!chat["orders"].isTable()) chat.set("orders", Table());
  return chat["orders"].table();
}

const Rule checkPaid(
    propCtrl::checkRechargeGoldGift,
    [](int type, int shares, const std::string& text, PackId rid) -> Answer {
      const Table offers = module<propCtrl>().getRechargeRedEnvelopesList();
      const bool isOffered = std::ranges::any_of(
          offers.values(), [&](const Value& offer) { return offer["rid"].num() == rid.num(); });
      if (!isOffered || !isWithin(shares, REDBAG_RECHARGE_SEND_MIN, REDBAG_RECHARGE_SEND_MAX) ||
          !hasReceivers(type))
        return {"MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTCEHCKFAIL"};
      const std::string orderID = module<paidOrders>().open(rid);
      unpaid().set(orderID, Table{{"type", type}, {"shares", shares}, {"text", text}});
      if (sdkHooks().isVietnamVersion()) return orders::check(rid, orderID);
      return {"MESSAGE_SERVER_RECHARGECENTER_REDPACKETRECHARGE", {{"orderID", orderID}}};
    });

Table gainGifts() {
  Table gained;
  for (const Value& gift : module<propCtrl>().getPaidPacketGifts().values()) {
    playerGoods::gain(gift["itemID"], gift["num"].num());
    gained.push(Table{{"id", gift["itemID"]}, {"count", gift["num"]}});
  }
  return gained;
}

// Sends the packet, and thanks the player with gifts. The player gets the gold instead if the
// packet is no longer known, or if they left the alliance before the payment was confirmed.
const FeatureEntry<PaidEffect> paid(
    {gBuyType::RED_ENVELOPES, [](PackId rid, const std::string& orderID) -> Table {
       Table gold;
       for (const Value& offer : module<propCtrl>().getRechargeRedEnvelopesList().values())
         if (offer["rid"].num() == rid.num()) gold = offer["result"].table();
       const Value packet = unpaid()[orderID];
       unpaid().set(orderID, {});
       if (!hasReceivers(packet["type"].integer())) {
         playerGoods::gainList(gold);
         return playerGoods::records(gold);
       }
       redPackets::give(packet["type"].integer(), gold[2].num(), packet["shares"].integer(),
                        packet["text"].text());
       push("MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTSUCCESS");
       push("MESSAGE_SERVER_RECHARGECENTER_REDPACKETSUCCESS");
       return gainGifts();
     }});

// ---- the jokes of Halloween

const Rule vote(propCtrl::vote, [](JokeId jokeID, const std::string& counted) {
  for (const Value& joke : records("jokes")["jokes"].table().values())
    if (joke["jokeID"] == jokeID) joke.table().set(counted, joke[counted].num() + 1);
  return Answer();
});

}  // namespace

void redPackets::give(int type, double gold, int shares, const std::string& text,
                      int redEnvelopesType, const Value& phrase) {
  giveFrom(ownUid(), type, gold, shares, text, redEnvelopesType, phrase);
}
