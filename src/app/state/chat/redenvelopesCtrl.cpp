#include "app/state/chat/redenvelopesCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/putOff.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/propCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/others/realmWorld.h"
#include "engine/system/digest.h"

PLAYER_MODULE(redenvelopesCtrl);

namespace {

RedPacketInfo find(const Value& RID) {
  ChatServerRecord line = module<chatDataModuleAPI>().findRedPacket(RID);
  return line.content()["redPacketInfo"].table();
}

bool isOver(const RedPacketInfo& packet) {
  return serviceFunctions::systemTime() - packet.begintime().num() >= gChatExpired::redPacket;
}

// Of what is left, on average an equal part; the last share takes the rest.
double nextShare(const RedPacketInfo& packet) {
  double gold = packet.table["goldLeft"].num(), shares = packet.left().num();
  if (shares <= 1) return gold;
  return std::clamp(std::floor(gold / shares * (0.5 + Random::fraction())), 1.0,
                    gold - (shares - 1));
}

constexpr int kGoldPacket = 800501, kSecretPacket = 811141;

const FeatureEntry<ItemEffect> packetItem({gItemEffectDef::EFFECT,
                                           [](const Value& itemId, double, const Value& packet) {
                                             return module<redenvelopesCtrl>().use(itemId,
                                                                                   packet.table());
                                           }});

bool isWithin(double number, double least, double most) {
  return number >= least && number <= most;
}

}  // namespace

void redenvelopesCtrl::fail(const char* errMsg, bool isClaim) {
  answer(
      "MESSAGE_CHAT_SERVER_GET_RED_PACKET_FAILED",
      {{"err", gErrDef::Err_CONDITION_NOT_REACH}, {"errMsg", i18n(errMsg)}, {"isClaim", isClaim}});
}

Request redenvelopesCtrl::sendCheck(const Value&, const Value& RID) {
  return putOff("redenvelopesCtrl.sendCheck", std::tie(RID), [this](const Value& RID) {
    RedPacketInfo packet = find(RID);
    if (packet.table.isEmpty()) return fail("redpacket_gone", false);
    packet.isExpired(isOver(packet));
    answer("MESSAGE_CHAT_SERVER_GET_RED_PACKET", {{"redPacketInfo", packet.table.deepCopy()}});
  });
}

Request redenvelopesCtrl::sendGet(const Value& uid, const Value& RID) {
  return putOff("redenvelopesCtrl.sendGet", std::tie(uid, RID),
                [this](const Value& uid, const Value& RID) {
                  RedPacketInfo packet = find(RID);
                  if (packet.table.isEmpty() || isOver(packet))
                    return fail("redpacket_expired", true);
                  if (packet.getStatus() == gUserRedEnvelopesStatus::ALREADY_GET)
                    return fail("redpacket_had", true);
                  if (packet.left().num() < 1) return fail("redpacket_empty", true);
                  double gold = nextShare(packet);
                  packet.table.set("goldLeft", packet.table["goldLeft"].num() - gold);
                  packet.left(packet.left().num() - 1);
                  packet.getStatus(gUserRedEnvelopesStatus::ALREADY_GET);
                  packet.isGet(eRedEnvState::geted);
                  Table log = packet.log();
                  log.push(Table{{"uid", uid},
                                 {"nickName", module<realmWorld>().own().uinfo().nickName()},
                                 {"gold", gold},
                                 {"time", serviceFunctions::systemTime()}});
                  packet.table.set("log", log);
                  playerGoods::gain(gIDDef::GOLD, gold);
                  answer("MESSAGE_CHAT_SERVER_CLAIM_RED_PACKET",
                         {{"redPacketInfo", packet.table.deepCopy()}});
                });
}

bool redenvelopesCtrl::isWaiting(const RedPacketInfo& packet) {
  return packet.getStatus() == gUserRedEnvelopesStatus::NOT_GET && packet.left().num() >= 1 &&
         !isOver(packet);
}

std::string_view redenvelopesCtrl::use(const Value& itemId, const Table& packet) {
  const bool isGold = itemId.num() == kGoldPacket;
  if (!isGold && itemId.num() != kSecretPacket) return "item_no_use_here";
  const int type = packet["type"].integer(), shares = packet["num"].integer();
  double gold = packet["gold"].num();
  if (!gRPChatType2ChatChannel(type) || (type == 1 && !module<realmWorld>().own().minfo().aid()))
    return gErrDef::Err_ILLEGAL_PARAMS;
  if (isGold) {
    if (!isWithin(gold, REDBAG_GOLD_MIN, REDBAG_GOLD_MAX) ||
        !isWithin(shares, REDBAG_GOLD_SEND_MIN, REDBAG_GOLD_SEND_MAX))
      return gErrDef::Err_ILLEGAL_PARAMS;
    if (!playerGoods::pay(gIDDef::GOLD, gold)) return gErrDef::Err_GOLD_NOT_REACH;
  } else {
    const Table limits = module<propCtrl>().getSecretGiftNum();
    if (!isWithin(shares, limits[1].num(), limits[2].num())) return gErrDef::Err_ILLEGAL_PARAMS;
    gold = module<propCtrl>().getSecretGoldNum();
  }
  give(type, gold, shares, packet["text"].text(), isGold ? 0 : gRedEnvelopesType::SECRET_GIFT);
  announce("MESSAGE_ITEM_USE_SUCCESS_RED_PACKET", {{"isSuccess", true}});
  return gErrDef::Err_None;
}

void redenvelopesCtrl::give(int type, double gold, int shares, const std::string& text,
                            int redEnvelopesType) {
  int channel = gRPChatType2ChatChannel(type);
  if (!channel) return;
  Value uid = module<realmWorld>().own().uinfo().uid();
  Table packet{{"RID", "own_" + std::to_string(++given_)},
               {"redEnvelopesType", redEnvelopesType},
               {"getStatus", gUserRedEnvelopesStatus::NOT_GET},
               {"type", type},
               {"sender", uid},
               {"begintime", serviceFunctions::systemTime()},
               {"gold", gold},
               {"goldLeft", gold},
               {"num", shares},
               {"left", shares},
               {"log", Table()}};
  module<chatDataModuleAPI>().say(
      channel, uid, gChatTypeDef::chat_content_red_packet,
      Table{{"textType", gChatTextType::text_plain}, {"text", text}, {"redPacketInfo", packet}});
}
