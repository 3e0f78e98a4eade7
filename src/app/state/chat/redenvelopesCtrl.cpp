#include "app/state/chat/redenvelopesCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chatDataDef.h"
#include "app/constdef/chatDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/items/playerGoods.h"
#include "app/state/realm/realmWorld.h"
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

}  // namespace

void redenvelopesCtrl::fail(const char* errMsg, bool isClaim) {
  answer(
      "MESSAGE_CHAT_SERVER_GET_RED_PACKET_FAILED",
      {{"err", gErrDef::Err_CONDITION_NOT_REACH}, {"errMsg", i18n(errMsg)}, {"isClaim", isClaim}});
}

void redenvelopesCtrl::sendCheck(const Value&, const Value& RID) {
  RedPacketInfo packet = find(RID);
  if (packet.table.isEmpty()) return fail("redpacket_gone", false);
  packet.isExpired(isOver(packet));
  answer("MESSAGE_CHAT_SERVER_GET_RED_PACKET", {{"redPacketInfo", packet.table.deepCopy()}});
}

void redenvelopesCtrl::sendGet(const Value& uid, const Value& RID) {
  RedPacketInfo packet = find(RID);
  if (packet.table.isEmpty() || isOver(packet)) return fail("redpacket_expired", true);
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
  answer("MESSAGE_CHAT_SERVER_CLAIM_RED_PACKET", {{"redPacketInfo", packet.table.deepCopy()}});
}

bool redenvelopesCtrl::isWaiting(const RedPacketInfo& packet) {
  return packet.getStatus() == gUserRedEnvelopesStatus::NOT_GET && packet.left().num() >= 1 &&
         !isOver(packet);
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
