#include "app/state/chat/redenvelopesCtrl.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/wholeDefine.h"

PLAYER_MODULE(redenvelopesCtrl);

bool redenvelopesCtrl::isOver(const RedPacketInfo& packet) {
  return serviceFunctions::systemTime() - packet.begintime().num() >= gChatExpired::redPacket;
}

bool redenvelopesCtrl::isWaiting(const RedPacketInfo& packet) {
  return packet.getStatus() == gUserRedEnvelopesStatus::NOT_GET && packet.left().num() >= 1 &&
         !isOver(packet);
}

int redenvelopesCtrl::currencyOf(const RedPacketInfo& packet) {
  return packet.redEnvelopesType() == gRedEnvelopesType::SECRET_GIFT ? kFestivalGold : gIDDef::GOLD;
}
