#include "app/game/army/troops/dailyGold.h"

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/livePrice.h"
#include "app/facade/guide/mildGuideManager.h"
#include "engine/scene/secondTap.h"

void spendGoldAtOnce(View& screen, const DailyGold& how, Fn<double()> price, Fn<void()> act) {
  if (isSecondTap()) return;  // the answer to the first tap may have raised the price
  const auto spend = [price, act] {
    if (!VornDEnoughGold(price())) return;
    mildGuideManager::clean();  // the guide may still point at the button that costs no gold
    act();
  };
  const double agreed = VornDConfigGet(how.key, {.byUID = true}).num();
  if (agreed > 0 && serviceFunctions::isSameDay(agreed)) return spend();
  followPrice(VornDShowBuyBox(how.question, price(), how.buyTitle,
                              screen.own([key = std::string(how.key), spend](int answer) {
                                if (answer != MSGBOX_CALLBACK_YES) return;
                                VornDConfigSet(key, serviceFunctions::systemTime(),
                                               {.byUID = true});
                                spend();
                              })),
              price);
}
