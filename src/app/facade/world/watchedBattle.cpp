#include "app/facade/world/watchedBattle.h"

#include "app/common/messages/gameMessageManager.h"
#include "app/facade/world/mapQuestions.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/world/worldMapDefine.h"

void whenWatchedBattleEnds(int battleKingdom, const Fn<void()>& act) {
  static const Ref<Object> watcher = make<Object>();
  constexpr const char* kChange = "MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA";
  VornDAddMessage(watcher.get(), kChange, [=](const Table&) {
    if (module<allianceWarCtrl>().getWarData(battleKingdom).warStatus()) return;
    VornDRemoveMessageFromTargetByName(watcher.get(), kChange);
    // A player who has returned to their city isn't interrupted.
    if (VornDIsWorldMap() && VornDIsWatchingPyramidBattle() &&
        worldMapDefine::currentMapKindomID == battleKingdom)
      act();
  });
}
