// Samples of the pyramid war's main screen, one for each of its states.
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidWar/pyramidBattleMainView.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

// Empties the sign-ups before setting the two states, so a sample that needs signed-up slots must
// call setSignUpInfo after this and not before. The empty Args let a one-line sample return the
// call directly.
Args season(int state, int allianceState) {
  module<pyramidWarCtrl>().setSignUpInfo({});
  module<pyramidWarCtrl>().setState(state, allianceState);
  return {};
}
// Puts the regular season between rounds with the alliance not signed up, and then sets the
// post-season's stage. An allianceState of 0 means "leave it as it is", so a state whose value is
// 0 can't be set through this helper. Unlike season(), it doesn't touch the sign-ups.
Args postSeasonStage(int state, int allianceState = 0) {
  module<pyramidWarCtrl>().setState(gRegularSeasonState::WAIT_APPLY_NEXT,
                                    gRegularSeasonAllianceState::NOT_APPLY);
  module<pyramidNewPostSeasonWarCtrl>().setState(state);
  if (allianceState) module<pyramidNewPostSeasonWarCtrl>().setAllianceState(allianceState);
  return {};
}

}  // namespace

namespace Season = gRegularSeasonState;
namespace Own = gRegularSeasonAllianceState;

VIEW_SAMPLE(pyramidBattleMainView, [] {
  season(Season::APPLY_ING, Own::NOT_APPLY);
  // Comes after season(), which would otherwise wipe these two slots.
  module<pyramidWarCtrl>().setSignUpInfo(Table::list({2, 7}));
  return Args{};
});
VIEW_PHASE(pyramidBattleMainView, notOpen, [] {
  module<pyramidWarCtrl>().setOpenState(gPyramidWarOpenState::NOT_OPEN);
  return Args{};
});
// Pairs PREPARE with the sign-up stage, whereas `preparing` has it under WAIT_APPLY_NEXT.
VIEW_PHASE(pyramidBattleMainView, unknown, [] { return season(Season::APPLY_ING, Own::PREPARE); });
VIEW_PHASE(pyramidBattleMainView, waiting,
           [] { return season(Season::WAIT_OPEN, Own::NOT_APPLY); });
VIEW_PHASE(pyramidBattleMainView, signedUp,
           [] { return season(Season::APPLY_ING, Own::APPLY_ED); });
// From here to `fought` the season stays at WAIT_APPLY_NEXT, and only the alliance's own state
// changes.
VIEW_PHASE(pyramidBattleMainView, notInRound,
           [] { return season(Season::WAIT_APPLY_NEXT, Own::NOT_APPLY); });
VIEW_PHASE(pyramidBattleMainView, noOpponent,
           [] { return season(Season::WAIT_APPLY_NEXT, Own::NOT_MATCH); });
VIEW_PHASE(pyramidBattleMainView, preparing,
           [] { return season(Season::WAIT_APPLY_NEXT, Own::PREPARE); });
VIEW_PHASE(pyramidBattleMainView, fighting,
           [] { return season(Season::WAIT_APPLY_NEXT, Own::RUNNING); });
VIEW_PHASE(pyramidBattleMainView, fought,
           [] { return season(Season::WAIT_APPLY_NEXT, Own::FINISH); });
VIEW_PHASE(pyramidBattleMainView, seasonOver,
           [] { return season(Season::FINISH, Own::NOT_APPLY); });
// Has the same two states as `fighting`. The enter request and the map's kingdom, set to the
// player's current one, are what set it apart.
VIEW_PHASE(pyramidBattleMainView, inBattle, [] {
  season(Season::WAIT_APPLY_NEXT, Own::RUNNING);
  module<pyramidWarCtrl>().pyramidwarEnterReq();
  worldMapDefine::currentMapKindomID = module<lordInfoCtrl>().getCurrentKid();
  return Args{};
});
VIEW_PHASE(pyramidBattleMainView, noAlliance, [] {
  module<realmWorld>().leave(module<realmWorld>().own());
  return Args{};
});

using namespace ePyramidWarState;
// Sets the two controllers separately because postSeasonStage() would move the regular season to
// WAIT_APPLY_NEXT, while this sample needs sign-up to be going on beside a running post-season.
VIEW_PHASE(pyramidBattleMainView, fourSlots, [] {
  module<pyramidNewPostSeasonWarCtrl>().setState(DOUBLE_LOST);
  season(Season::APPLY_ING, Own::NOT_APPLY);
  module<pyramidWarCtrl>().setSignUpInfo(Table::list({2, 7}));
  return Args{};
});
VIEW_PHASE(pyramidBattleMainView, areaDraw, [] { return postSeasonStage(DRAW_LOTS); });
VIEW_PHASE(pyramidBattleMainView, bracketDrawn, [] {
  postSeasonStage(CS_DRAW_LOTS);
  module<pyramidNewPostSeasonWarCtrl>().setProgress({{"csTeam", 5}});
  return Args{};
});
// FINISH is the alliance state for which isPostSeasonRowShown() refuses the fourth row.
VIEW_PHASE(pyramidBattleMainView, out,
           [] { return postSeasonStage(CHAMPIONSHIP, ePyramidWarCsAState::FINISH); });
VIEW_PHASE(pyramidBattleMainView, betweenMatches, [] {
  postSeasonStage(DOUBLE_LOST, ePyramidWarCsAState::PREPARE);
  module<pyramidNewPostSeasonWarCtrl>().setProgress(
      {{"groupId", gPyramidWarGroupTeamClassify::B_GROUP}});
  return Args{};
});
VIEW_PHASE(pyramidBattleMainView, postSeasonOpponent,
           [] { return postSeasonStage(DOUBLE_LOST, ePyramidWarCsAState::SHOW_ENEMY); });
VIEW_PHASE(pyramidBattleMainView, postSeasonBattle,
           [] { return postSeasonStage(CHAMPIONSHIP, ePyramidWarCsAState::RUNNING); });
