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
  constexpr double kHour = 3600;
  const double left = VornDTodayLeftSeconds();
  const bool isNoon =
      left > 10 * kHour && left<12 * kHour, isEvening = left> 2 * kHour && left < 4 * kHour;
  return (isNoon || isEvening) &&
         module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::SKYDROPGIFT);
}
