/*
 * Waits for the end of a match and then opens the panel with its result, provided the player is
 * still watching on that battlefield. Each change of the camp data makes it look at the war's
 * status again, until the war is over.
 */
#include "app/game/wars/pyramidPostSeason/watchedMatch.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/facade/world/mapQuestions.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/world/worldMapDefine.h"

void showResultWhenOver(int battleKingdom, int round, int match) {
  static const Ref<Object> watcher = make<Object>();  // of one match at a time
  constexpr const char* kChange = "MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA";
  VornDAddMessage(watcher.get(), kChange, [=](const Table&) {
    if (module<allianceWarCtrl>().getWarData(battleKingdom).warStatus()) return;
    // Done before the check below, so that the wait ends with the match even for a player who has
    // left.
    VornDRemoveMessageFromTargetByName(watcher.get(), kChange);
    if (!VornDIsWatchingPyramidBattle() || worldMapDefine::currentMapKindomID != battleKingdom)
      return;  // he has left before
    Handle<basePanel> result = VornDCreatePanel("pyramidBattleCheerUpView");
    // A match without information is passed on as an empty table.
    result->call("initWithMatchData", {module<pyramidNewPostSeasonWarCtrl>()
                                           .getChampionMatchInfo(round, match)
                                           .value_or(Table())});
    result->show();
  });
}
