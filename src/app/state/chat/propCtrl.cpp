/*
 * Reads the offers and phrases of red packets from one config table and decides when packets with
 * a phrase can be given. Tables are handed out as deep copies, so that a caller's changes don't
 * reach the config.
 */
#include "app/state/chat/propCtrl.h"

#include "app/common/rules/calendar.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/configTable.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"

PLAYER_MODULE(propCtrl);

namespace {

const ConfigTable packets("redPacket");

Table phrasePacket() { return packets.rows()["secret"].table(); }

}  // namespace

Table propCtrl::getRechargeRedEnvelopesList() const {
  return packets.rows()["offers"].table().deepCopy();
}

// Wraps the one gift item in a list, has backpackltCtrl unpack it and returns just the fixed part
// of the result.
Table propCtrl::getPaidPacketGifts() const {
  return backpackltCtrl::getPackageResultGroup_FakeList(
             Table::list({Table{{"id", kPaidPacketGifts}}}))
      .fixed;
}

Table propCtrl::getSecretGiftNum() const { return phrasePacket()["shares"].table().deepCopy(); }
double propCtrl::getSecretGoldNum() const { return phrasePacket()["gold"].num(); }
int propCtrl::getSecretLimit() const { return phrasePacket()["limit"].integer(); }
Table propCtrl::getSecretList() const { return phrasePacket()["phrases"].table().deepCopy(); }

bool propCtrl::isSecretTime() const {
  const double hoursLeft = VornDTodayLeftSeconds() / 3600.0;
  const auto isBetween = [hoursLeft](int from, int to) {
    return hoursLeft > from && hoursLeft < to;
  };
  // Hours are counted back from the day's end: 12 to 10 left is noon to two, 4 to 2 left is eight
  // to ten. The bounds themselves are excluded, so exactly 12 hours left is still too early.
  return (isBetween(10, 12) || isBetween(2, 4)) &&
         module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::SKYDROPGIFT);
}
