#include "app/state/contests/pyramidWar/pyramidClientModule.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/worldMapDefine.h"

namespace {

using namespace pyramidClientModule;

const ModuleOperation popSelectMenuOperation("pyramidClientModule", "popSelectMenu",
                                             [](const Args& args) {
                                               Fn<void()> enter;
                                               if (args[0].isFunction())
                                                 enter = [f = args[0].function()] { f({}); };
                                               popSelectMenu(enter);
                                               return Value();
                                             });

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

// Who has signed up needs a slot to be in the round.
int signedUpState(ShowState& show) {
  if (!getSignUpInfo().isEmpty()) return 4;
  show.left = war().getLeftTime(war().regularSeasonState());
  return 5;
}

int regularState(ShowState& show) {
  namespace Own = gRegularSeasonAllianceState;
  const int own = war().regularSeasonAllianceState();
  switch (war().regularSeasonState()) {
    case gRegularSeasonState::NOT_OPEN:
      return 1;
    case gRegularSeasonState::FINISH:
      return 10;
    case gRegularSeasonState::WAIT_OPEN:
      return 2;
    case gRegularSeasonState::APPLY_ING:
      return own == Own::NOT_APPLY ? 3 : own == Own::APPLY_ED ? signedUpState(show) : 0;
    case gRegularSeasonState::WAIT_APPLY_NEXT:
      break;
    default:
      return 0;
  }
  const int state = own == Own::NOT_APPLY   ? 5
                    : own == Own::NOT_MATCH ? 6
                    : own == Own::APPLY_ED  ? signedUpState(show)
                    : own == Own::PREPARE   ? 7
                    : own == Own::RUNNING   ? 8
                    : own == Own::FINISH    ? 9
                                            : 0;
  // No round follows the last one.
  const bool isLastRound = war().regularCurRound() == war().regularTotalRound();
  if (isLastRound && (state == 5 || state == 6 || state == 9)) show.left.reset();
  return state;
}

// Whether the post-season is what concerns the player now.
bool isPostSeasonStyle() {
  const int state = postSeason().getPostSeasonWarState();
  return postSeason().isSelfAppointToBattle() && state != ePyramidWarState::APPLY_ING &&
         postSeason().isMyAllianceInShortlist() &&
         (state != ePyramidWarState::CS_DRAW_LOTS ||
          postSeason().getMyAllianceInShortListOfChampionMatch());
}

}  // namespace

ShowState pyramidClientModule::getShowState() {
  namespace Own = gRegularSeasonAllianceState;
  const std::optional<int> open = war().pyramidWarOpenState();
  const int season = war().regularSeasonState(), own = war().regularSeasonAllianceState();
  const bool hasAlliance = module<allianceMgr>().hasJoinAlliance();
  const bool hasOwnTime =
      hasAlliance && (own == Own::APPLY_ED || own == Own::PREPARE || own == Own::RUNNING);

  ShowState show;
  show.left = war().getLeftTime(hasOwnTime ? own : season);
  if (hasAlliance && (own == Own::PREPARE || own == Own::RUNNING || own == Own::NOT_MATCH)) {
    show.queue = war().getAllianceStateQueueData(own);
    show.queue.set("qType", own);
  }
  if (worldMapDefine::isInPyramid()) {
    const KingdomWar battle =
        module<allianceWarCtrl>().getWarData(worldMapDefine::currentMapKindomID);
    const double left = module<kingdomMapCtrl>().getPyramidWarStatusTime();
    const bool isWaiting = left > 0 && battle.warStatus() != gKingdomWarStatusType::inWar;
    show.state = 11;
    show.left = left + (isWaiting ? battle.warMaxTime() : 0);
  } else if (open == gPyramidWarOpenState::NOT_OPEN) {
    show.state = 1;
    if (const double first = war().getPyramidWarFirstOpenTime(); first > 0)
      show.left = first - serviceFunctions::systemTime();
  } else if (open != gPyramidWarOpenState::OPEN) {
    show.state = 0;
  } else if (!hasAlliance) {
    show.state = 12;
  } else if (!isPostSeasonStyle()) {
    show.state = regularState(show);
  } else if (isMeOfficer() && season == gRegularSeasonState::APPLY_ING) {
    show.state = 3;
  } else {
    const auto style = postSeason().getPyramidPSStyleCode();
    show.state = style.code;
    show.left = style.left;
  }
  return show;
}

Description pyramidClientModule::getDesFromState() {
  const ShowState show = getShowState();
  const bool isLastRound = war().regularCurRound() == war().regularTotalRound();
  switch (show.state) {
    case 0:
    case 1:
      return {"common_text_3303", {}};
    case 2:
      return {"common_text_3304", show.left};
    case 3:
      return {"common_text_3305", show.left};
    case 4:
      return {"common_text_3306", show.left};
    case 5:
    case 6:
    case 9:
      if (isLastRound) return {"common_text_3303", {}};
      return {"common_text_3307", show.left};
    case 7:
      return {"common_text_3308", show.left};
    case 8:
      return {"common_text_3309", show.left};
    case 10:
      return {"common_text_3310", {}};
    default:
      return {};
  }
}

// ---- the older playoffs

PlayoffsState pyramidClientModule::getPostSeasonShowState() {
  namespace Own = gPostSeasonAllianceState;
  const int season = war().postSeasonState(), own = war().postSeasonAllianceState();
  PlayoffsState show;
  switch (season) {
    case gPostSeasonState::NOT_OPEN:
      show.state = 1;
      break;
    case gPostSeasonState::WAIT_OPEN:
      show.state = 2;
      break;
    case gPostSeasonState::FINISH:
      show.state = 6;
      break;
    default:
      switch (war().curMatchType()) {
        case gPostSeasonMatchType::KNOCKOUT:
          show.state = 3;
          break;
        case gPostSeasonMatchType::SEMIFINALS:
          show.state = 4;
          break;
        case gPostSeasonMatchType::FINAL:
          show.state = 5;
          break;
      }
  }
  const bool isKnown = own >= Own::NOT_APPLY && own <= Own::FINISH && own != Own::NOT_MATCH;
  if (isCanApply() && isKnown) show.allianceCode = own;
  if (show.allianceCode == Own::FINISH && war().postTotalRound() == war().postCurRound())
    show.allianceCode = 0;
  const bool hasOwnTime =
      show.allianceCode > Own::NOT_APPLY && show.state >= 3 &&
      !(show.allianceCode == Own::FINISH && season == gPostSeasonState::WAIT_APPLY_NEXT);
  show.left = war().getLeftTime(hasOwnTime ? show.allianceCode : season);
  return show;
}

PlayoffsDescription pyramidClientModule::getDesFromPostSeasonState() {
  namespace Own = gPostSeasonAllianceState;
  const PlayoffsState show = getPostSeasonShowState();
  PlayoffsDescription text;
  switch (show.state) {
    case 1:
      text.key = "common_text_699";
      break;
    case 2:
      text.key = "common_text_4065";
      break;
    case 3:
      text.key = "common_text_3996";
      break;
    case 4:
      text.key = "common_text_3997";
      break;
    case 5:
      text.key = "common_text_3998";
      break;
  }
  if (show.state >= 3)
    text.allianceKey = show.allianceCode == Own::NOT_APPLY  ? "common_text_3999"
                       : show.allianceCode == Own::APPLY_ED ? "common_text_4000"
                       : show.allianceCode == Own::PREPARE  ? "common_text_3308"
                       : show.allianceCode == Own::RUNNING  ? "common_text_3309"
                       : show.allianceCode == Own::FINISH   ? "common_text_3652"
                                                            : "";
  if (show.state == 2 || !text.allianceKey.empty()) text.left = show.left;
  return text;
}

// ---- the way in

void pyramidClientModule::popSelectMenu(const Fn<void()>& enter) {
  const int ground = module<lordInfoCtrl>().getPlayerBattleGround();
  const char* refusal = ground == gPlayerBattleGround::PYRAMID ? "common_text_3311"
                        : ground == gPlayerBattleGround::CONQUEST_WAR_ENEMY_KINGDOM
                            ? "common_text_3312"
                            : nullptr;
  if (refusal) {
    VornDShowMsgTip(i18n(refusal));
    return;
  }
  if (enter) return enter();
  if (!VornDSearchPanelFromManagerByName("pyramidSelectView")) openPanel("pyramidSelectView");
}

bool pyramidClientModule::isCanApply() {
  return war().isCanApplyByAid(module<allianceMgr>().getOwnAid());
}
Table pyramidClientModule::getSignUpInfo() { return war().getSignUpInfo(); }
Table pyramidClientModule::getmatchAidsInfo() { return war().getmatchAidsInfo(); }
bool pyramidClientModule::isMeOfficer() {
  return module<memberMgr>().getOfficerId(ownUid()).has_value();
}

bool pyramidClientModule::isBuildEffectShow() {
  switch (getShowState().state) {
    case 0:
    case 1:
    case 2:
    case 5:
    case 6:
    case 9:
    case 10:
    case 12:
      return false;
    default:
      return true;
  }
}

bool pyramidClientModule::isPostSeasonInBattle() { return true; }
bool pyramidClientModule::isSelfAppointToPostSeason() { return true; }
bool pyramidClientModule::isMyAllianceBattleCurPostSeason() { return true; }
