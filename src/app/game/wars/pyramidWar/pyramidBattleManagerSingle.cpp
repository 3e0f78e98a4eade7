/*
 * Builds the rows of the team lists and turns a member's record into texts, colours and buttons.
 * `initData` stores the record and calls `changeMode`, where `modeOf` picks a `Mode` from the
 * member's state and the season, and `show` applies it to the nodes. Taps on the buttons end in
 * `open` and `close`, which send a request and hand it to the manager's `follow`; the row doesn't
 * change its own state. The manager and `setIsMe` have to be set before `initData`, because
 * choosing and showing the mode already reads both.
 */
#include "app/game/wars/pyramidWar/pyramidBattleManagerSingle.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/session/gamePlayerHeadManager.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/facade/players/playerFacts.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/scene/action.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(pyramidBattleManagerSingle, .isPart = true);
VIEW_CLASS(pyramidBattleManagerPostSeasonSingle, .isPart = true);

using namespace gMemberState;

namespace {

constexpr int kTurningRows = 10;
constexpr double kTurnStep = 0.075, kHalfTurn = 0.2;

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

bool isRegularSignUp() { return war().regularSeasonState() == gRegularSeasonState::APPLY_ING; }
bool isPostSeasonSignUp() {
  return postSeason().getPostSeasonWarState() == ePyramidWarState::APPLY_ING;
}
// The limit itself counts as low: a member exactly at `RANK_TOP_SPECIAL` can't change the regular
// teams. The rows of the post-season don't use this check.
bool isLowRank() { return module<memberMgr>().getOwnMember().minfo().rank() <= RANK_TOP_SPECIAL; }

// Whether the member fights in the post-season.
bool getRealBHCState(const PyramidAppointment& member) {
  // The mark alone is not enough. Once the post-season's sign-up is over, it counts only if the
  // alliance is in the shortlist, so the members of other alliances are free for regular teams
  // again.
  return member.bHC() && (isPostSeasonSignUp() || postSeason().isMyAllianceInShortlist());
}

// Whether the member may join a regular team. Once the post-season's team is final, its members
// can't.
bool judgeBattlePSState(const PyramidAppointment& member) {
  // False only if the member counts for the post-season, the regular sign-up is open and the
  // post-season's is not. Outside the regular sign-up this is true for everybody, so it doesn't
  // tell whether teams can be changed.
  return !getRealBHCState(member) || !isRegularSignUp() || isPostSeasonSignUp();
}

// Adds the member to the team of the current tab.
void appoint(pyramidBattleManager& manager, const PyramidAppointment& member) {
  if (isLowRank()) return void(VornDShowMsgTip(i18n("common_text_3407")));
  if (manager.getInWarPeople() >= APPOINT_MAX)
    return void(VornDShowMsgTip(i18n("common_text_3406")));
  const auto field = manager.getCurSelectedBattleFiledNo();
  // Ends without a tip if the tab has no match time or the member is bound to the post-season.
  if (!field || !judgeBattlePSState(member)) return;
  manager.follow(war().pyramidwarAppointReq(member.uid(), *field));
}

}  // namespace

// ---- common parts of both kinds of row

void pyramidManagerRow::ctor(const Args&) {
  setChildText(node(), "Text_Appoint", i18n("common_text_3333"));
  setChildText(node(), "Text_Quit_Alliance_Tip", i18n("common_text_4627"));
  close_->setTitle(i18n("common_text_184"));
  node().at("Panel_Quit_Alliance").setVisible(false);
  // Not each layout needs this mark, hence `find`. `changeMode` shows the mark but doesn't hide
  // it, so a member without a wish relies on this line.
  if (Node* wish = node().find("Image_wanted")) wish->setVisible(false);
  // After a tap the row may have moved, so that a second tap would hit another row.
  bindCellTap(*open_, own([this] {
    if (!isSecondTap()) open();
  }));
  bindCellTap(*close_, own([this] {
    if (!isSecondTap()) close();
  }));
  bindCellTap(node().at("Image_itemHead"), own([this] { showLord(); }));
}

void pyramidManagerRow::initData(const PyramidAppointment& member) {
  member_ = member;
  VornDGetHeadFromManager(&node().at("Image_itemHead"), member.iconID(), member.avatar(), false,
                          member.uid());
  setChildText(node(), "Text_itemName", member.nickName());
  setChildText(node(), "Text_itemForce", thousandsText(member.power()));
  // Ends a countdown left on the state's text. This has to come before `changeMode`, which may
  // begin a new one on the same text.
  VornDCreateTimerLabel(*state_)->endTime();
  changeMode();
}

void pyramidManagerRow::show(const Mode& mode) {
  // Exactly one of the three backgrounds is visible: the player's own row comes first, then team
  // members, then the rest.
  node().at("Image_Info_bg_self").setVisible(isMe_);
  node().at("Image_Info_bg_other").setVisible(!isMe_ && isInTeam());
  node().at("Image_itemBg").setVisible(!isMe_ && !isInTeam());
  node().at("Panel_Quit_Alliance").setVisible(mode.hasQuit);
  VornDSetGray(&node().at("Image_itemHead"), mode.hasQuit);
  inWar_->setVisible(mode.isInWar);
  open_->setVisible(mode.canOpen);
  close_->setVisible(mode.canClose);
  // Without a new label the mark keeps the text it has, at first the one from `ctor`.
  if (*mode.label) setChildText(node(), "Text_Appoint", i18n(mode.label));
  state_->setText(*mode.text ? i18n(mode.text) : "");
  setTone(mode.tone);
}

// `None` leaves the colour as it is. `Plain` and `Blocked` give the same grey; they differ only
// for `changeMode`, which looks for `Blocked` before it starts a countdown.
void pyramidManagerRow::setTone(Tone tone) {
  if (tone == Tone::None) return;
  state_->setTextColor(tone == Tone::InTeam     ? Color{255, 192, 0}
                       : tone == Tone::Fighting ? Color{241, 150, 32}
                                                : Color{175, 175, 175});
}

void pyramidManagerRow::showLord() {
  if (gCheckLogout(member_.uid())) return void(VornDShowMsgTip(i18n("log_off_text_01")));
  lordInfoCtrl& lords = module<lordInfoCtrl>();
  lords.getLordInfoByUid(member_.uid(), lords.getMapSourceKid(),
                         Table{{"targetName", "pyramidBattleManager"}});
}

// Squeezes the row's height to 0 and back to 1 while the width stays. Row 1 starts after 0.075 and
// row 10 after 0.75, ending at 0.75 + 2 * 0.2 = 1.15; later rows stand still.
void pyramidManagerRow::overTurnAction(int index) {
  if (index > kTurningRows) return;
  Node& turned = node().at("Node_Action");
  turned.run(sequence({delay(kTurnStep * index), scaleTo(kHalfTurn, turned.scaleX(), 0),
                       scaleTo(kHalfTurn, turned.scaleX(), 1)}));
}

// ---- the team of a match time

bool pyramidBattleManagerSingle::isInTeam() const {
  // Being in some team is not enough. A member with `joinNumber` 2 is not in the team while the
  // tab shows match time 1, and `modeOf` then offers to move them.
  return manager_ && member_.joinNumber() == manager_->getCurSelectedBattleFiledNo();
}

pyramidManagerRow::Mode pyramidBattleManagerSingle::modeOf() const {
  const bool may = pyramidClientModule::isMeOfficer() && war().isTeamManagerOperatable(),
             isIn = isInTeam();
  // Comes before the switch, as outside the regular sign-up a post-season fighter has no buttons
  // here, whatever their state is.
  if (getRealBHCState(member_) && !isRegularSignUp())
    return {.isInWar = true, .text = "new_battlefield_title_06"};
  switch (member_.state()) {
    case NO_APPOINT:
      if (getRealBHCState(member_)) return {.text = "Seasonfight_text_59"};
      // Officers who can act get the button and no text; the others get the text in its place.
      return {.canOpen = may, .text = may ? "" : "new_battlefield_title_07"};
    case APPOINT_ED:
      if (isIn)
        return {.isInWar = true,
                .canClose = may,
                .text = may ? "" : "new_battlefield_title_06",
                .tone = Tone::InTeam,
                .label = "common_text_3333"};
      // Appointed for another match time: the button moves the member here, after the question in
      // `open`.
      return {.canOpen = may,
              .text = may ? "" : "new_battlefield_title_07",
              .label = "new_battlefield_title_08"};
    case QUIT_ALLIANCE:
      return {.text = "common_text_4627", .hasQuit = true};
    case ENTER_BATTLE:
      return {.isInWar = isIn, .text = "common_text_3334", .tone = Tone::Fighting};
    case LEAVE_BATTLE:
      return {.isInWar = isIn, .text = "new_battlefield_des_86", .tone = Tone::Fighting};
    default:
      return {.text = "common_text_3335", .tone = Tone::Blocked};
  }
}

void pyramidBattleManagerSingle::changeMode() {
  // A wish of 0 means none. Otherwise the icon tells whether the wished match time is the one of
  // this tab.
  if (const int wish = member_.intendNumber()) {
    const bool isHere = manager_ && wish == manager_->getCurSelectedBattleFiledNo();
    Node& mark = node().at("Image_wanted");
    mark.setVisible(true);
    mark.showFrame(resbw(isHere ? "icon_battlefied_yes.png" : "icon_battlefied_no.png"));
  }
  Mode mode = modeOf();
  // Overrides `modeOf`, which looks at the officer check but not at this rank limit.
  if (isLowRank()) {
    mode.canOpen = mode.canClose = false;
    if (isMe_ && member_.state() == NO_APPOINT) {
      mode.text = "new_battlefield_title_07";
      mode.tone = Tone::Plain;
    }
  }
  show(mode);
  // Has to follow `show`, which writes the same text. The tone is checked too, because a
  // post-season fighter in this state gets a `Plain` mode that must not turn into a countdown.
  if (member_.state() == CANNOT_APPOINT && mode.tone == Tone::Blocked) showWaiting();
}

// Shows how long a new member of the alliance still has to wait. Returns false if they needn't.
bool pyramidBattleManagerSingle::showWaiting() {
  const double waited = serviceFunctions::systemTime() - member_.joinTime();
  // No countdown if waiting wouldn't help: the city's level is too low or unknown, the time of
  // joining is unknown, or the wait is over. The text set by `show` then stays.
  if (member_.cityLevel().value_or(0) < APPOINT_MEM_CITYLV_MIN || member_.joinTime() <= 0 ||
      waited >= APPOINT_MEM_JOIN_ALLIANCE_TIME_MIN)
    return false;
  Handle<timerLabel> time = VornDCreateTimerLabel(*state_);
  time->setTimeLast([](const std::string& left, double) {
    return i18n("pyramid_columntext_02", {{"time", left}});
  });
  // The row doesn't unlock the member itself when the time is up; it requests the teams again and
  // lets the answer decide.
  time->setTimeEndListener(own([this] {
    if (!manager_) return;
    VornDShowLoading(manager_.get());
    manager_->requestAppointments();
  }));
  // Counts down only what is left: with a minimum of 100 and 30 already waited, it starts at 70.
  time->beginTime(APPOINT_MEM_JOIN_ALLIANCE_TIME_MIN - waited);
  return true;
}

void pyramidBattleManagerSingle::close() {
  if (isLowRank()) return void(VornDShowMsgTip(i18n("common_text_3407")));
  const auto field = manager_ ? manager_->getCurSelectedBattleFiledNo() : std::nullopt;
  if (!field) return;
  manager_->follow(war().pyramidwarCancelAppointReq(member_.uid(), *field));
}

// Adds the member to the team of the current tab. Taking them out of another team needs a
// confirmation. The dialog outlives the row, as any change of the teams recreates the rows.
void pyramidBattleManagerSingle::open() {
  const auto field = manager_ ? manager_->getCurSelectedBattleFiledNo() : std::nullopt;
  if (!field) return;
  // Only a member of another team needs the question; the others are added at once.
  if (member_.state() != APPOINT_ED || isInTeam()) return appoint(*manager_.get(), member_);
  const std::string from = pyramidWarltCtrl::getMatchtimeDescForSignUp(member_.joinNumber()),
                    to = pyramidWarltCtrl::getMatchtimeDescForSignUp(*field);
  VornDShowMsgBox(i18n("new_battlefield_des_39", {{"time1", from}, {"time2", to}}),
                  i18n("common_text_204"), {}, onYes([manager = manager_, member = member_] {
                    // Time may have passed before the player confirms, so the manager may be gone
                    // or the right lost. `appoint` then checks the rank and the size of the team
                    // again.
                    if (manager && pyramidBattleManager::checkRight())
                      appoint(*manager.get(), member);
                  }));
}

// ---- the team of the post-season

pyramidManagerRow::Mode pyramidBattleManagerPostSeasonSingle::modeOf() const {
  // Teams can be changed while either of the two seasons allows it.
  const bool may = pyramidClientModule::isMeOfficer() &&
                   (war().isTeamManagerOperatable() || postSeason().isTeamManagerOperatable());
  const bool isRunning = postSeason().getMyAllianceState() == ePyramidWarCsAState::RUNNING;
  const int state = member_.state();
  // During the sign-up the mark alone decides who is in the team. A chosen member who quit the
  // alliance stays in it, with a grey head, and can still be removed.
  if (isPostSeasonSignUp() && member_.bHC())
    return {.isInWar = true,
            .canClose = may,
            .text = may ? "" : "new_battlefield_title_06",
            .tone = Tone::InTeam,
            .label = "common_text_3333",
            .hasQuit = state == QUIT_ALLIANCE};
  if (isPostSeasonSignUp()) return {.canOpen = may, .text = may ? "" : "new_battlefield_title_07"};
  if (state == QUIT_ALLIANCE) return {.canOpen = may, .text = "common_text_4627", .hasQuit = true};
  // Entering and leaving matter only while the alliance's battle is running. Otherwise such
  // members get the plain team text at the end, in the colour the text already has.
  if (state == ENTER_BATTLE && isRunning)
    return {.isInWar = true, .text = "common_text_3334", .tone = Tone::Fighting};
  if (state == LEAVE_BATTLE && isRunning)
    return {.isInWar = true, .text = "new_battlefield_des_86", .tone = Tone::Fighting};
  return {.isInWar = true, .text = "new_battlefield_title_06", .tone = Tone::None};
}

void pyramidBattleManagerPostSeasonSingle::changeMode() { show(modeOf()); }

void pyramidBattleManagerPostSeasonSingle::close() {
  if (!manager_) return;
  manager_->follow(postSeason().reqPwHcDisappoint(member_.uid()));
}

void pyramidBattleManagerPostSeasonSingle::open() {
  if (!manager_) return;
  // The post-season has its own limit, apart from `APPOINT_MAX`. A team that has reached it takes
  // nobody else.
  if (manager_->getInWarPeople() >= gPyramidWarCsMaxMemberCount)
    return void(VornDShowMsgTip(i18n("common_text_3406")));
  manager_->follow(postSeason().reqPwHcAppoint(member_.uid()));
}
