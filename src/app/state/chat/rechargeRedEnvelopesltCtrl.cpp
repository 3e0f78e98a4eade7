#include "app/state/chat/rechargeRedEnvelopesltCtrl.h"

#include "app/common/language/i18n.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/state/base/configTable.h"
#include "app/state/chat/chatRecords.h"

namespace {

const ConfigTable packets("redPacket");

}  // namespace

Table rechargeRedEnvelopesltCtrl::getRechargeSecret() {
  return packets.rows()["secret"]["phrases"].table();
}

std::string rechargeRedEnvelopesltCtrl::phraseOf(const Value& content) {
  const Value order = content["orderId"];
  const RedPacketInfo packet = content["redPacketInfo"];
  if (packet.redEnvelopesType() != gRedEnvelopesType::SECRET_GIFT || order.isNothing()) return {};
  const std::string key = getRechargeSecret().byId(order)["orderDes"].text();
  return key.empty() ? "" : i18n(key);
}
