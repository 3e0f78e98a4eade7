#include "app/game/city/revival/lifeSprings.h"

#include <cmath>

#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/basePanel.h"
#include "app/constdef/activityDef.h"
#include "app/state/base/constantRead.h"
#include "app/state/revival/lifeWaterCtrl.h"

std::string aidLimit() { return percentText(constantRead::getValueByKey("AID_LIMILT").num()); }

double deathRewards(bool ofListed) {
  double points = 0;
  for (const Table::Entry& kind : module<lifeWaterCtrl>().getTotalScore())
    if (!ofListed || kind.value["deadNum"].num() > 0) points += kind.value["score"].num();
  const double each = constantRead::getValueByKey("DEATHSCORE").num();
  return each > 0 ? std::floor(std::floor(points) / each) : 0;
}

void closeWithSprings(basePanel& window) {
  const auto areOpen = [] {
    return module<lifeWaterCtrl>().getResurrectionState() == gLifeWaterActivityState::OPEN;
  };
  if (!areOpen()) return;  // the window was opened while the springs were closed
  VornDAddMessage(&window, "MESSAGE_SPRINGS_RESURGENCE_STATE_CHANGE",
                  [&window, areOpen](const Table&) {
                    if (!areOpen()) window.closePanel();
                  });
}
