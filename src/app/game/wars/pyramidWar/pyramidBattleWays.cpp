// Takes the player to a battlefield and home again: the map follows wherever the server moves their
// city.
#include "app/common/device/settings.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/atLogin.h"
#include "app/facade/world/navigation.h"
#include "app/game/wars/pyramidWar/battleIntroduction.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

void goTo(int kingdom) {
  VornDRemoveAllPanelFromManager();
  VornDGotoWorldMapPoint({.kingdomID = kingdom, .inPyramid = true});
}

void enter() {
  goTo(module<lordInfoCtrl>().getCurrentKid());
  if (VornDConfigGet(kNoMoreIntroduction, {.byUID = true}).isTrue()) return;
  Handle<basePanel> introduction = VornDCreatePanel("pyramidBattleIntroduceView");
  introduction->call("setNotMoreTipView");
  introduction->show();
}

// Opens the battle's result, which takes the player home. A result is shown only once, even if the
// server hasn't learnt yet that the player has read it; otherwise the player would be taken home
// again.
void showResult() {
  static Table read;
  const auto result = module<allianceWarCtrl>().getResult();
  if (!result || VornDSearchPanelFromManagerByName("pyramidBattleWinPopView")) return;
  if (result->table == read) return void(module<pyramidWarCtrl>().resetPyramidWarEnd());
  read = result->table;
  VornDRemoveAllPanelFromManager();
  Handle<basePanel> panel = VornDCreatePanel("pyramidBattleWinPopView");
  panel->call("setStyle", {1});
  panel->initData({*result});
  panel->show();
}

const FeatureEntry<AtLogin> ways({[](Context& flow) {
  showResult();  // the result of a battle that ended while the player was away
  flow.registerMsg("MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA",
                   [wasThere = worldMapDefine::isInPyramid()](Context&, const Table&) mutable {
                     const bool isThere = worldMapDefine::isInPyramid();
                     if (isThere && !wasThere) enter();
                     wasThere = isThere;
                     showResult();
                   });
  flow.registerMsg("MESSAGE_UI_PYRAMID_REQ_EXIT_RSP", [](Context&, const Table&) {
    if (!worldMapDefine::isInPyramid()) goTo(module<lordInfoCtrl>().getCurrentKid());
  });
}});

}  // namespace
