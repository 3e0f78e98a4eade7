#include "app/game/army/troops/dailyGold.h"

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/livePrice.h"
#include "engine/base/scheduler.h"

namespace {

// Once a day has its answer, the second of two quick taps would pay again.
void spend(Node& screen, double gold, const Fn<void()>& act) {
  constexpr double kPause = 0.4;
  const double now = Scheduler::main().time();
  const Value paidAt = screen.field("paidAt");
  if (paidAt.isNumber() && now - paidAt.num() < kPause) return;
  if (!VornDEnoughGold(gold)) return;
  screen.fields().set("paidAt", now);
  act();
}

}  // namespace

void spendGoldAtOnce(View& screen, const DailyGold& how, Fn<double()> price, Fn<void()> act) {
  const double agreed = VornDConfigGet(how.key, {.byUID = true}).num();
  if (agreed > 0 && serviceFunctions::isSameDay(agreed)) return spend(screen.node(), price(), act);
  followPrice(
      VornDShowBuyBox(how.question, price(), how.buyTitle,
                      screen.own([&screen, key = std::string(how.key), price, act](int answer) {
                        if (answer != MSGBOX_CALLBACK_YES) return;
                        VornDConfigSet(key, serviceFunctions::systemTime(), {.byUID = true});
                        spend(screen.node(), price(), act);
                      })),
      price);
}
