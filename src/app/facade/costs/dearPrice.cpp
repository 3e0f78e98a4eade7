#include "app/facade/costs/dearPrice.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/constdef/panelDef.h"

void payDearPrice(View& screen, double gold, const std::string& question, Fn<void()> pay) {
  if (gold < kDearPrice) return pay();
  VornDShowBuyBox(question, gold, i18n("common_text_054"),
                  screen.own([pay = std::move(pay)](int answer) {
                    if (answer == MSGBOX_CALLBACK_YES) pay();
                  }));
}
