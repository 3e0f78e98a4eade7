/*
 * Puts a question between the tap and the payment when a price reaches kDearPrice or the item has
 * an obstacle. Both entry points share `ask`, which runs `pay` only on a yes, so any other answer
 * spends nothing.
 */
#include "app/facade/costs/dearPrice.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/constdef/panelDef.h"
#include "app/state/overall/thingUse.h"

namespace {

// The price of what costs no gold stands where he tapped.
void ask(View& screen, double gold, const std::string& question, Fn<void()> pay) {
  auto answered = screen.own([pay = std::move(pay)](int answer) {
    if (answer == MSGBOX_CALLBACK_YES) pay();
  });
  if (gold > 0)
    VornDShowBuyBox(question, gold, i18n("common_text_054"), std::move(answered));
  else
    VornDShowMsgBox(question, i18n("common_text_054"), {}, std::move(answered));
}

}  // namespace

void payDearPrice(View& screen, double gold, const std::string& question, Fn<void()> pay) {
  // The limit itself is already asked about: 99 gold is paid at once, while 100 opens the box.
  if (gold < kDearPrice) return pay();
  ask(screen, gold, question, std::move(pay));
}

void payForThing(View& screen, ItemId item, double gold, const std::string& question,
                 Fn<void()> pay) {
  const std::string obstacle = thingUse::obstacle(item);
  if (obstacle.empty()) return payDearPrice(screen, gold, question, std::move(pay));
  ask(screen, gold, question + "\n" + obstacle, std::move(pay));
}
