#include "app/state/chat/rechargeRedEnvelopesltCtrl.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable packets("redPacket");

}  // namespace

Table rechargeRedEnvelopesltCtrl::getRechargeSecret() {
  return packets.rows()["secret"]["phrases"].table();
}
