/*
 * Supplies the shared battle screen with its list, currently the pyramid war alone; the event's
 * state is read from pyramidWarCtrl at each call, and the other values are fixed.
 */
#include "app/facade/activities/battleActivityListModule.h"

#include "app/state/base/moduleOperations.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"

READER_OPERATION(battleActivityListModule, getBattleActivityDataList);

Table battleActivityListModule::getBattleActivityDataList() {
  // The id is left out because the screen assigns it.
  return Table::list({Table{{"ctrlName", "pyramidWarCtrl"},
                            {"eventState", module<pyramidWarCtrl>().regularSeasonState()},
                            {"eventName", "activity_name_9002003"},
                            {"buttonIcon", "kuafu_huodong1.png"},
                            {"pageNode", "pyramidBattleMainView"},
                            {"isComingsoon", false},
                            {"helpBtn", true}}});
}
