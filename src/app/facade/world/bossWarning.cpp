#include "app/facade/world/bossWarning.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/state/schedule/activityShowCtrl.h"
#include "app/state/world/kingdomMapCtrl.h"

void warnOfSpentRewards(const Value& boss, Fn<void()> march) {
  const kingdomMapCtrl& map = module<kingdomMapCtrl>();
  const activityShowCtrl& bosses = module<activityShowCtrl>();
  std::string warning;
  if (!map.canGetBossAttackRewards(boss)) {
    warning = i18n("common_text_2151", {{"maxAttack", bosses.getBossMaxAttackNum(boss)}});
  } else if (!map.canGetBossKillRewards(boss)) {
    warning = i18n("common_text_2152", {{"maxKill", bosses.getBossMaxKillNum(boss)}});
  } else {
    return march();
  }
  VornDShowMsgBox(warning, i18n("common_text_204"), {}, onYes(std::move(march)));
}
