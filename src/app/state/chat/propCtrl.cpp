#include "app/state/chat/propCtrl.h"

#include <algorithm>

#include "app/constdef/gameConstantVarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/configTable.h"

PLAYER_MODULE(propCtrl);

namespace {

const ConfigTable packets("redPacket");

Table phrasePacket() { return packets.rows()["secret"].table(); }

}  // namespace

Table propCtrl::getRechargeRedEnvelopesList() const {
  return packets.rows()["offers"].table().deepCopy();
}

void propCtrl::checkRechargeGoldGift(int type, int shares, const std::string& text,
                                     const Value& rid) {
  const Table offers = getRechargeRedEnvelopesList();
  const bool isOffered = std::ranges::any_of(
      offers.values(), [&](const Value& offer) { return offer["rid"].num() == rid.num(); });
  const bool isSharable = shares >= REDBAG_RECHARGE_SEND_MIN && shares <= REDBAG_RECHARGE_SEND_MAX;
  const bool hasReceivers = type == 2 || (type == 1 && module<allianceMgr>().hasJoinAlliance());
  if (!isOffered || !isSharable || !hasReceivers)
    return answer("MESSAGE_SERVER_RECHARGECENTER_REDPACKETNEXTCEHCKFAIL");
  answer("MESSAGE_SERVER_RECHARGECENTER_REDPACKETRECHARGE", {{"orderID", ++orders_}});
}

Table propCtrl::getSecretGiftNum() const { return phrasePacket()["shares"].table().deepCopy(); }
double propCtrl::getSecretGoldNum() const { return phrasePacket()["gold"].num(); }
int propCtrl::getSecretLimit() const { return phrasePacket()["limit"].integer(); }
Table propCtrl::getSecretList() const { return phrasePacket()["phrases"].table().deepCopy(); }
