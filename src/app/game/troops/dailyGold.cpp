/*
 * Asks before gold is spent, but once a day for each key and player: a yes stores the time, and
 * further calls on that day go straight to the gold check.
 */
#include "app/game/troops/dailyGold.h"

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"

void spendGoldAtOnce(View& screen, const DailyGold& how, double gold, Fn<void()> act) {
  const double agreed = VornDConfigGet(how.key, {.byUID = true}).num();
  if (agreed > 0 && serviceFunctions::isSameDay(agreed)) {
    if (VornDEnoughGold(gold)) act();
    return;
  }
  VornDShowBuyBox(how.question, gold, how.buyTitle,
                  screen.own([key = std::string(how.key), gold, act](int answer) {
                    if (answer != MSGBOX_CALLBACK_YES) return;
                    // The yes is stored before the gold is checked, so it holds for the day even
                    // if the gold falls short.
                    VornDConfigSet(key, serviceFunctions::systemTime(), {.byUID = true});
                    if (VornDEnoughGold(gold)) act();
                  }));
}
