#include "app/state/chat/propCtrl.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/rules/calendar.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/configTable.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "engine/system/clock.h"

PLAYER_MODULE(propCtrl);

namespace {

const ConfigTable packets("redPacket");

Table phrasePacket() { return packets.rows()["secret"].table(); }

struct Span {
  double begin, end;
};

// The two spans of today in which packets with a phrase can be given.
std::array<Span, 2> secretTimes() {
  constexpr int kHour = 3600;
  const double midnight = std::floor(serviceFunctions::systemTime()) + VornDTodayLeftSeconds();
  return {{{midnight - 12 * kHour, midnight - 10 * kHour},
           {midnight - 4 * kHour, midnight - 2 * kHour}}};
}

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
  const double now = serviceFunctions::systemTime();
  return module<activityShowCtrl>().isActivityOpen(gActivityTimeActivityID::SKYDROPGIFT) &&
         std::ranges::any_of(
             secretTimes(), [now](const Span& span) { return now > span.begin && now < span.end; });
}

std::string propCtrl::getSecretHours() {
  const auto clock = [](double time) { return formatTime("%H:%M", time); };
  const auto [noon, evening] = secretTimes();
  return i18n("skydrop_des_2", {{"from1", clock(noon.begin)},
                                {"to1", clock(noon.end)},
                                {"from2", clock(evening.begin)},
                                {"to2", clock(evening.end)}});
}
