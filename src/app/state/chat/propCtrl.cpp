#include "app/state/chat/propCtrl.h"

#include "app/common/rules/calendar.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/records.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "engine/system/digest.h"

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

Request propCtrl::checkRechargeGoldGift(int type, int shares, const std::string& text,
                                        const Value& rid) {
  return ask("propCtrl.checkRechargeGoldGift", {type, shares, text, rid});
}

Table propCtrl::getSecretGiftNum() const { return phrasePacket()["shares"].table().deepCopy(); }
double propCtrl::getSecretGoldNum() const { return phrasePacket()["gold"].num(); }
int propCtrl::getSecretLimit() const { return phrasePacket()["limit"].integer(); }
Table propCtrl::getSecretList() const { return phrasePacket()["phrases"].table().deepCopy(); }

bool propCtrl::isSecretTime() const {
  constexpr int kHour = 3600;
  const int left = VornDTodayLeftSeconds();
  return module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::SKYDROPGIFT) &&
         ((left > 10 * kHour && left < 12 * kHour) || (left > 2 * kHour && left < 4 * kHour));
}

Table propCtrl::drawJoke() const {
  const Table jokes = records("jokes")["jokes"].table();
  return jokes[int(Random::whole(1, jokes.size()))].table().copy();
}

Request propCtrl::vote(const Value& jokeID, const char* counted) {
  return ask("propCtrl.vote", {jokeID, counted});
}
