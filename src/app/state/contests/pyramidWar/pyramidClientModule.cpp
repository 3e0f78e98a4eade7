/*
 * Works out what the pyramid war screens show from the states that the war's controllers hold.
 * getShowState settles on one phase, a countdown and sometimes a queue; getDesFromState turns that
 * into a text key, and isBuildEffectShow decides from the phase whether the pyramid glows. The
 * older playoffs have a parallel pair of their own, getPostSeasonShowState and
 * getDesFromPostSeasonState. The remaining functions decide whether the player may enter or see
 * the teams. regularPhase and signedUpPhase also change the countdown in the ShowState they are
 * given, so getShowState has to fill it in before calling them.
 */
#include "app/state/contests/pyramidWar/pyramidClientModule.h"

#include <algorithm>
#include <iterator>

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
                                               // Any argument that is not a function leaves enter
                                               // empty, and popSelectMenu then falls back to the
                                               // selection panel.
                                               if (args[0].isFunction())
                                                 enter = [f = args[0].function()] { f({}); };
                                               popSelectMenu(enter);
                                               return Value();
                                             });

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

// The phase of an alliance that has signed up. It takes part in the round only if it has a slot.
PyramidPhase signedUpPhase(ShowState& show) {
  if (!getSignUpInfo().isEmpty()) return PyramidPhase::SignedUp;
  // getShowState has put in the countdown for APPLY_ED. Without a slot that time does not concern
  // the alliance, so the season's own countdown replaces it.
  show.left = war().getLeftTime(war().regularSeasonState());
  return PyramidPhase::NotInRound;
}

// Combines the state of the season with that of the alliance. Season states outside the rounds
// settle the phase alone; in the other two the alliance's state decides. A pair that makes no
// sense together gives Unknown.
PyramidPhase regularPhase(ShowState& show) {
  using enum PyramidPhase;
  namespace Own = gRegularSeasonAllianceState;
  const int own = war().regularSeasonAllianceState();
  switch (war().regularSeasonState()) {
    case gRegularSeasonState::NOT_OPEN:
      return NotOpen;
    case gRegularSeasonState::FINISH:
      return SeasonOver;
    case gRegularSeasonState::WAIT_OPEN:
      return SeasonComing;
    case gRegularSeasonState::APPLY_ING:
      return own == Own::NOT_APPLY  ? SigningUp
             : own == Own::APPLY_ED ? signedUpPhase(show)
                                    : Unknown;
    // Leaves the switch for the mapping below, which applies to this season state alone.
    case gRegularSeasonState::WAIT_APPLY_NEXT:
      break;
    default:
      return Unknown;
  }
  const PyramidPhase phase = own == Own::NOT_APPLY   ? NotInRound
                             : own == Own::NOT_MATCH ? NoOpponent
                             : own == Own::APPLY_ED  ? signedUpPhase(show)
                             : own == Own::PREPARE   ? Preparing
                             : own == Own::RUNNING   ? Fighting
                             : own == Own::FINISH    ? Fought
                                                     : Unknown;
  // No round follows the last one, so there is nothing to count down to.
  const bool isLastRound = war().regularCurRound() == war().regularTotalRound();
  // In round 5 of 5, for example, a Fought alliance loses its countdown, while one that is
  // Fighting keeps it. This also drops the season time that signedUpPhase may just have set.
  if (isLastRound && (phase == NotInRound || phase == NoOpponent || phase == Fought))
    show.left.reset();
  return phase;
}

// Whether to show the state of the post-season instead of the regular season.
bool isPostSeasonStyle() {
  // All conditions must hold: the player is among the members sent, signing up is over and the
  // alliance is shortlisted. During the championship draw it must also be in the shortlist of that
  // stage. Otherwise the regular season is shown.
  const int state = postSeason().getPostSeasonWarState();
  return postSeason().isSelfAppointToBattle() && state != ePyramidWarState::APPLY_ING &&
         postSeason().isMyAllianceInShortlist() &&
         (state != ePyramidWarState::CS_DRAW_LOTS ||
          postSeason().getMyAllianceInShortListOfChampionMatch());
}

}  // namespace

// The branches run from the strongest claim to the weakest: standing in the pyramid outranks
// whether the war is open, which outranks having an alliance. Changing their order changes what
// the player sees.
ShowState pyramidClientModule::getShowState() {
  using enum PyramidPhase;
  namespace Own = gRegularSeasonAllianceState;
  // An empty optional equals neither NOT_OPEN nor OPEN, so it ends up in the Unknown branch.
  const std::optional<int> open = war().pyramidWarOpenState();
  const int season = war().regularSeasonState(), own = war().regularSeasonAllianceState();
  const bool hasAlliance = module<allianceMgr>().hasJoinAlliance();
  // In these states the alliance has a countdown of its own; in the others, or without an
  // alliance, the season's is used.
  const bool hasOwnTime =
      hasAlliance && (own == Own::APPLY_ED || own == Own::PREPARE || own == Own::RUNNING);

  ShowState show;
  show.left = war().getLeftTime(hasOwnTime ? own : season);
  // NOT_MATCH gets a queue too, although its countdown is the season's. qType tells the reader
  // which of the three states the queue belongs to.
  if (hasAlliance && (own == Own::PREPARE || own == Own::RUNNING || own == Own::NOT_MATCH)) {
    show.queue = war().getAllianceStateQueueData(own);
    show.queue.set("qType", own);
  }
  if (worldMapDefine::isInPyramid()) {
    const KingdomWar battle =
        module<allianceWarCtrl>().getWarData(module<lordInfoCtrl>().getCurrentKid());
    const double left = module<kingdomMapCtrl>().getPyramidWarStatusTime();
    // While the battle has not begun, its full length is added to the time left. With 120 seconds
    // left and a maximum of 1800, the countdown shows 1920; once the status is inWar, it shows the
    // time left as it is.
    const bool isWaiting = left > 0 && battle.warStatus() != gKingdomWarStatusType::inWar;
    show.phase = InBattle;
    show.left = left + (isWaiting ? battle.warMaxTime() : 0);
  } else if (open == gPyramidWarOpenState::NOT_OPEN) {
    show.phase = NotOpen;
    // The opening time is a point in time, so the present time is taken off: 1000 at time 400
    // gives 600 seconds. If it is 0, the countdown set at the start stays.
    if (const double first = war().getPyramidWarFirstOpenTime(); first > 0)
      show.left = first - serviceFunctions::systemTime();
  } else if (open != gPyramidWarOpenState::OPEN) {
    show.phase = Unknown;
  } else if (!hasAlliance) {
    show.phase = NoAlliance;
  } else if (!isPostSeasonStyle()) {
    show.phase = regularPhase(show);
  } else if (isMeOfficer() && season == gRegularSeasonState::APPLY_ING) {
    // Here season is the regular season's state. While its signing up runs, officers see that
    // instead of the post-season, with the countdown set at the start.
    show.phase = SigningUp;
  } else {
    const auto style = postSeason().getPyramidPSStyleCode();
    show.phase = style.phase;
    // Replaces the regular season's countdown, which would be wrong for a post-season phase.
    show.left = style.left;
  }
  return show;
}

Description pyramidClientModule::getDesFromState() {
  using enum PyramidPhase;
  const ShowState show = getShowState();
  switch (show.phase) {
    case Unknown:
    case NotOpen:
      // The countdown that getShowState may give for NotOpen is dropped here.
      return {"common_text_3303", {}};
    case SeasonComing:
      return {"common_text_3304", show.left};
    case SigningUp:
      return {"common_text_3305", show.left};
    case SignedUp:
      return {"common_text_3306", show.left};
    case NotInRound:
    case NoOpponent:
    case Fought:
      // After the last round there is no next one to announce, so the text is the same as for a
      // war that is not open, without a time.
      if (war().regularCurRound() == war().regularTotalRound()) return {"common_text_3303", {}};
      return {"common_text_3307", show.left};
    case Preparing:
      return {"common_text_3308", show.left};
    case Fighting:
      return {"common_text_3309", show.left};
    case SeasonOver:
      return {"common_text_3310", {}};
    default:
      // Phases with no text here, such as NoAlliance, InBattle and those of the post-season, get
      // an empty key.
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
      show.phase = gPlayoffsPhase::NOT_OPEN;
      break;
    case gPostSeasonState::WAIT_OPEN:
      show.phase = gPlayoffsPhase::WAITING;
      break;
    case gPostSeasonState::FINISH:
      show.phase = gPlayoffsPhase::OVER;
      break;
    default:
      // While the playoffs are under way, the type of match names the phase. A type not listed
      // leaves it UNKNOWN.
      switch (war().curMatchType()) {
        case gPostSeasonMatchType::KNOCKOUT:
          show.phase = gPlayoffsPhase::KNOCKOUT;
          break;
        case gPostSeasonMatchType::SEMIFINALS:
          show.phase = gPlayoffsPhase::SEMIFINALS;
          break;
        case gPostSeasonMatchType::FINAL:
          show.phase = gPlayoffsPhase::FINAL;
          break;
      }
  }
  // The range test relies on the numeric order of the states from NOT_APPLY to FINISH; NOT_MATCH
  // is taken out separately. A state that fails leaves allianceCode at 0.
  const bool isKnown = own >= Own::NOT_APPLY && own <= Own::FINISH && own != Own::NOT_MATCH;
  const bool isIn = isCanApply() && war().isInPlayoffs(module<allianceMgr>().getOwnAid());
  if (isIn && isKnown) show.allianceCode = own;
  // Having fought is worth telling only while another round follows. In round 4 of 4 the code goes
  // back to 0, which also makes the countdown below the season's.
  if (show.allianceCode == Own::FINISH && war().postTotalRound() == war().postCurRound())
    show.allianceCode = 0;
  // Relies on the order of both enumerations. An alliance that has fought and waits for the next
  // round counts down with the season, not with its own state.
  const bool hasOwnTime =
      show.allianceCode > Own::NOT_APPLY && show.phase >= gPlayoffsPhase::KNOCKOUT &&
      !(show.allianceCode == Own::FINISH && season == gPostSeasonState::WAIT_APPLY_NEXT);
  show.left = war().getLeftTime(hasOwnTime ? show.allianceCode : season);
  return show;
}

PlayoffsDescription pyramidClientModule::getDesFromPostSeasonState() {
  namespace Own = gPostSeasonAllianceState;
  const PlayoffsState show = getPostSeasonShowState();
  PlayoffsDescription text;
  switch (show.phase) {
    case gPlayoffsPhase::NOT_OPEN:
      text.key = "common_text_699";
      break;
    case gPlayoffsPhase::WAITING:
      text.key = "common_text_4065";
      break;
    case gPlayoffsPhase::KNOCKOUT:
      text.key = "common_text_3996";
      break;
    case gPlayoffsPhase::SEMIFINALS:
      text.key = "common_text_3997";
      break;
    case gPlayoffsPhase::FINAL:
      text.key = "common_text_3998";
      break;
  }
  // Before the matches there is nothing to say about the alliance. A code outside the five listed
  // gives an empty key, which the next step reads as no countdown.
  if (show.phase >= gPlayoffsPhase::KNOCKOUT)
    text.allianceKey = show.allianceCode == Own::NOT_APPLY  ? "common_text_3999"
                       : show.allianceCode == Own::APPLY_ED ? "common_text_4000"
                       : show.allianceCode == Own::PREPARE  ? "common_text_3308"
                       : show.allianceCode == Own::RUNNING  ? "common_text_3309"
                       : show.allianceCode == Own::FINISH   ? "common_text_3652"
                                                            : "";
  // A countdown needs a text to stand in: either that of the waiting phase or the one about the
  // alliance.
  if (show.phase == gPlayoffsPhase::WAITING || !text.allianceKey.empty()) text.left = show.left;
  return text;
}

// ---- entering the battlefield

void pyramidClientModule::popSelectMenu(const Fn<void()>& enter) {
  const int ground = module<lordInfoCtrl>().getPlayerBattleGround();
  const char* refusal = ground == gPlayerBattleGround::PYRAMID ? "common_text_3311"
                        : ground == gPlayerBattleGround::CONQUEST_WAR_ENEMY_KINGDOM
                            ? "common_text_3312"
                            : nullptr;
  // The refusal comes before enter is looked at, so a caller's own action does not run either
  // while the player is on one of these battlefields.
  if (refusal) {
    VornDShowMsgTip(i18n(refusal));
    return;
  }
  if (enter) return enter();
  // Looking for the panel first keeps a second call from opening it twice.
  if (!VornDSearchPanelFromManagerByName("pyramidSelectView")) openPanel("pyramidSelectView");
}

// ---- the teams

// The text key of the reason why the player can't see the teams of the regular season; null when
// they can.
static const char* whyNoRegularTeams() {
  using namespace gRegularSeasonAllianceState;
  if (war().pyramidWarOpenState() == gPyramidWarOpenState::NOT_OPEN)
    return "new_battlefield_des_04";
  const int state = war().regularSeasonState(), own = war().regularSeasonAllianceState();
  const bool isSigningUp = state == gRegularSeasonState::APPLY_ING;
  const bool isPlaying = state == gRegularSeasonState::WAIT_APPLY_NEXT;
  // In these two cases the slots decide: an alliance that holds some can show its teams even
  // though it has not applied or has no opponent.
  if ((isSigningUp && own == NOT_APPLY) || (isPlaying && own == NOT_MATCH))
    return getSignUpInfo().isEmpty() ? "new_battlefield_des_31" : nullptr;
  // APPLY_ED counts both while signing up and during the round; PREPARE and RUNNING count only
  // during the round. PREPARE while signing up is still on therefore gives the refusal text.
  const bool isIn =
      own == APPLY_ED ? isSigningUp || isPlaying : isPlaying && (own == PREPARE || own == RUNNING);
  return isIn ? nullptr : "common_text_4468";
}

// The first obstacle found is the one reported, so the player's whereabouts come before the
// question of an alliance.
const char* pyramidClientModule::whyNoTeams() {
  if (worldMapDefine::isInRemains()) return "dragonbattle_text_169";
  if (module<lordInfoCtrl>().getPlayerBattleGround() != gPlayerBattleGround::CUR_KINGDOM)
    return "common_text_3302";
  if (!module<allianceMgr>().hasJoinAlliance()) return "common_text_3329";
  const int state = postSeason().getPostSeasonWarState();
  // While the post-season signs up, having signed up is enough; later the alliance must be
  // shortlisted. Either one skips the checks of the regular season, which are the fallback.
  const bool hasTeam = state == ePyramidWarState::APPLY_ING
                           ? postSeason().isMyAllianceSignUp()
                           : postSeason().isMyAllianceInShortlist();
  return hasTeam ? nullptr : whyNoRegularTeams();
}

bool pyramidClientModule::isCanApply() {
  return war().isCanApplyByAid(module<allianceMgr>().getOwnAid());
}
Table pyramidClientModule::getSignUpInfo() { return war().getSignUpInfo(); }
Table pyramidClientModule::getmatchAidsInfo() { return war().getmatchAidsInfo(); }
// The leader holds no officer's post, but may do what officers may.
bool pyramidClientModule::isMeOfficer() {
  return module<allianceMgr>().isLeader() || module<memberMgr>().getOfficerId(ownUid());
}

bool pyramidClientModule::isBuildEffectShow() {
  using enum PyramidPhase;
  // The list names the phases without a glow, so a phase added to PyramidPhase will glow unless it
  // is entered here.
  constexpr PyramidPhase kQuiet[] = {Unknown,    NotOpen, SeasonComing, NotInRound,
                                     NoOpponent, Fought,  SeasonOver,   NoAlliance};
  return std::ranges::find(kQuiet, getShowState().phase) == std::end(kQuiet);
}

bool pyramidClientModule::isPostSeasonInBattle() { return true; }
bool pyramidClientModule::isSelfAppointToPostSeason() { return true; }
bool pyramidClientModule::isMyAllianceBattleCurPostSeason() { return true; }
