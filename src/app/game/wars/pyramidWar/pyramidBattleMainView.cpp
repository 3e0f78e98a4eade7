/*
 * Shows where the alliance stands in the pyramid war, from signing up to fighting, as one screen
 * whose contents depend on a phase. initData reads the phase, the time left and the queue from
 * pyramidClientModule, then rebuilds the title, the teams and the view. A table names the parts
 * that belong to each phase: showPhase switches them on or off, and fillPhase requests or fills in
 * the rest. Server messages lead back to initData or refresh single parts, so the phase is worked
 * out in one place. The screen can also serve as a page of a hub, for which showPage moves its
 * parts.
 */
#include "app/game/wars/pyramidWar/pyramidBattleMainView.h"

#include <algorithm>
#include <string_view>
#include <vector>

#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/base/keepAsking.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/base/tellLoss.h"
#include "app/state/contests/pyramidWar/allianceWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/stage.h"

VIEW_CLASS(pyramidBattleMainView);
VIEW_OPERATION(pyramidBattleMainView, dealPageForcused);
VIEW_OPERATION(pyramidBattleMainView, dealPageNotForcused);

namespace {

constexpr double kTitleGap = 5;
constexpr int kBattleLayer = 100;
constexpr double kSignUpHome = -72;
constexpr int kEndPose = 60;  // the frame at which both camps are in place
constexpr int kBattleSound = 2;

// What a phase shows besides the title. Parts that aren't listed are hidden.
struct Page {
  PyramidPhase phase;
  const char *countdown, *tip;  // text keys; null hides the label
  // The views point at string literals, so they stay valid for as long as the table does.
  std::vector<std::string_view> parts;
};

const std::vector<Page>& pages() {
  using enum PyramidPhase;
  constexpr const char *kOpponent = "Node_OppoPlayerInfo", *kBattlefield = "Node_EnterBattleFiled",
                       *kOthers = "Button_otherOppo", *kDraw = "Node_Post_Season_Draw";
  // Built on first use and kept. showPhase looks up its row without checking for a miss, so a new
  // phase needs a row here even if it shows no parts.
  static const std::vector<Page> kPages{
      {Unknown, "common_text_3307", "new_battlefield_des_26", {}},
      {NotOpen, "new_battlefield_des_89", "new_battlefield_des_26", {}},
      {SeasonComing, "common_text_4541", "new_battlefield_des_27", {}},
      {SigningUp, "common_text_3305", nullptr, {"Button_signUp", "Node_SignUpInfo"}},
      {SignedUp, "common_text_3306", nullptr, {kOpponent}},
      {NotInRound, "common_text_3307", "common_text_3321", {kOthers}},
      {NoOpponent, "common_text_3307", "new_battlefield_des_88", {kOthers}},
      {Preparing, "common_text_3308", nullptr, {kOpponent}},
      {Fighting, "common_text_3309", nullptr, {kBattlefield, "Button_enter"}},
      {Fought, "common_text_3307", "common_text_3322", {}},
      {SeasonOver, nullptr, "common_text_3322", {}},
      {InBattle, "common_text_3309", nullptr, {kBattlefield, "Button_exit"}},
      {NoAlliance, nullptr, "common_text_067", {}},
      {AreaDraw, "Seasonfight_text_19", nullptr, {kDraw, "Button_Draw"}},
      {AreaDrawn, "Seasonfight_text_19", nullptr, {kDraw}},
      {BracketDraw, "Seasonfight_text_19", nullptr, {kDraw, "Button_Draw"}},
      {BracketDrawn, "Seasonfight_text_19", nullptr, {kDraw}},
      {Out, nullptr, "Seasonfight_text_40", {}},
      {Matching, "common_text_3306", "new_battlefield_des_87", {}},
      {BetweenMatches, nullptr, "Seasonfight_text_46", {}},
      {PostSeasonPreparing, "common_text_3308", nullptr, {"Node_OppoPlayerInfo_Post_Season"}},
      {PostSeasonFighting,
       "common_text_3309",
       nullptr,
       {"Node_EnterBattleFiled_Post_Season", "Button_enter_Ps"}},
  };
  return kPages;
}

pyramidWarCtrl& war() { return module<pyramidWarCtrl>(); }
pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

// Keeps the corner's buttons at the edge of the screen: short screens show more of the page's
// width. In right-to-left languages the corner and the buttons' texts are mirrored.
void placeCorner(Node& corner) {
  // At a height of 960 the corner sits at 323832 / 960, about 337, and from 1136 upwards it stays
  // at 262.
  constexpr double kTall = 1136, kTallX = 262, kShort = 323832;
  const double height = Stage::get().display().height;
  const double x = height < kTall ? kShort / height : kTallX;
  corner.setX(VornDFIsRA() ? -x : x);
  if (!VornDFIsRA()) return;
  // Reflects each text within its own button: in a button 100 wide, x = 30 becomes 70. Doing this
  // twice would put the texts back, so placeCorner must run once per screen.
  for (const Ref<Node>& button : corner.children())
    for (const Ref<Node>& text : button->children()) text->setX(button->width() - text->x());
}

}  // namespace

const pyramidBattleMainView::Look& pyramidBattleMainView::look() const {
  // Static, because the method returns a reference that has to outlive the call.
  static constexpr Look kLook{.titleWidth = 465,
                              .tab = {215, 207, 184},
                              .chosenTab = {255, 253, 231},
                              .lockedTab = {215, 207, 184},
                              .value = "#ffee00",
                              .rest = "#ffffff",
                              .slot = {255, 255, 255},
                              .emptySlot = {175, 175, 175},
                              .slots = {-30, -96.67, -163.33},
                              .signUp = -97.67,
                              .manager = {255, 255, 255},
                              .refusedManager = {175, 175, 175}};
  return kLook;
}

void pyramidBattleMainView::ctor(const Args&) {
  bindBtnClose();
  // Must come before initData, which reaches initView and sets the colour of this timer's label.
  txtTime = VornDCreateTimerLabel(time_->at("Text_time"));
  setChildText(*opponent_, "Text_NoMatchTip", "");
  setChildText(*battlefield_, "Text_NoMatchTip", i18n("new_battlefield_des_33"));
  battlefield_->at("Node_EnterBattleFiled_NoMatchTip").setVisible(false);
  battlefield_->at("FireNode").add(VornDCreatAnimation("NodeFireOnVs").node, kBattleLayer);
  Node& banners = node().at("Node_Banner");
  for (const char* banner : {"battlActivityBanner_1", "battlActivityBanner_4"}) {
    // Each banner is named after its animation, so it can be found by that name among the
    // children.
    Node* added = banners.add(VornDCreatAnimation(banner).node);
    added->setName(banner);
  }
  bindButtons();
  initData();
  placeCorner(node().at("FNoChange_IncludeSelf_Node_Season_Post_Button"));
  initUi();
  // The scores change while the player is in the battle.
  node().every(1, [this](double) { initBattleFiledInPyramidInfo(); });
}

void pyramidBattleMainView::onMessageListener() {
  // These messages may change the phase or the alliance, so their data is ignored and the whole
  // state is read again.
  auto initialise = [this](const Table&) { initData(); };
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_MAINSTATECHANGE", initialise);
  VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED", initialise);
  VornDAddMessage(this, "MESSAGE_ALLIANCE_JOIN_FRESH", initialise);
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_ALLIANCEQUIT", initialise);
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_GROUP_DROW_LOTS", initialise);
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_POS_DROW_LOTS", initialise);
  // Requests the match again: the device may have slept through the end of a match, and the message
  // may be about the next match.
  auto initialiseMatch = [this](const Table&) {
    // Forgetting the last requested phase lets reqPostSeasonMatch pass its own check even though
    // the phase is unchanged. Unknown works as the reset value because that method is called for
    // the two post-season match phases, never for Unknown.
    lastReqTeamInfoState = PyramidPhase::Unknown;
    initData();
  };
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_STATE_CHANGE", initialiseMatch);
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE",
                  [initialiseMatch](const Table& m) {
                    initialiseMatch(m);
                    postSeason().reqPwHcGetMyTeamDataIfDirty();
                  });

  // Entering or leaving the battle may end without a change of screen, so both answers take down
  // the loading mark.
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_ENTERBATTLEFAIL",
                  [this](const Table&) { closeLoading(); });
  VornDAddMessage(this, "MESSAGE_UI_PYRAMID_REQ_EXIT_RSP",
                  [this](const Table&) { closeLoading(); });

  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_OPPOINFOBACK",
                  [this](const Table& m) { initOppoInfoByState(m); });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDPOSTSEASON_INTEND_TIME_NUMBER_CHANGED",
                  [this](const Table&) { initIntendInfoOfMine(); });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDPOSTSEASON_MEMBER_INFO_OF_MINE",
                  [this](const Table&) { initIntendInfoOfMine(); });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA",
                  [this](const Table&) { initBattleFiledInPyramidInfo(); });

  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_OPPO_DATA_GOTTON",
                  [this](const Table& m) { onPostSeasonOpposDataGotton(m["oppoData"].table()); });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_DATA_GOTTON",
                  [this](const Table& m) { initMyBattleTeamData(m); });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_QUIT_TEAM",
                  [this](const Table& m) { initMyBattleTeamData(m); });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_INFO_DIRTY",
                  [this](const Table& m) {
                    // The data is marked as outdated in any case. Without the flag for an
                    // immediate request, the next initView makes the same call to
                    // reqMyBattleInfoInPostSeason.
                    markMyBattleTeamDataDirty();
                    if (m["reqInfoRightNow"].isTrue()) reqMyBattleInfoInPostSeason();
                  });
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_POINT_CHANGED",
                  [this](const Table&) { initPostSeasonView(); });
  VornDAddMessage(this, "MESSAGE_WORLD_MAP_SHOW_PYRAMID_HOROR_VIEW",
                  [](const Table&) { openPanel("pyramidBattleHororMain"); });
}

// ---- requests

void pyramidBattleMainView::req4OppoInfo() {
  VornDCreatrNewLoading(this);
  keepAsking(*this, [this] {
    // This handler deals with failure alone; the opponents' details are filled in by the handler
    // of the OPPOINFOBACK message.
    return war().regularSeasonGetMatchAllianceInfoReq().then(own([this](const Answer& answer) {
      if (answer.isDone()) return;
      // After a failed request no team is selected, and the player can tap any team to try again.
      const int teams = pyramidClientModule::getSignUpInfo().size();
      for (const auto* panel : {&opponent_, &battlefield_}) updateButtons(0, **panel, teams);
    }));
  });
}

void pyramidBattleMainView::req4MyBattleInfo() {
  keepAsking(*this, [] { return war().regularSeasonGetMyInfoReq(); });
}

void pyramidBattleMainView::req4AllianMemberInfo() {
  // An id of 0 means no alliance, and then there is no member list to ask for.
  if (const long long aid = module<allianceMgr>().getOwnAid())
    quietly(module<allianceQuery>().reqMemberList(aid));
}

// Requests the teams of the match once each time that the phase changes between preparing and
// fighting.
void pyramidBattleMainView::reqPostSeasonMatch() {
  // Without an alliance, or before its state has arrived, the method leaves lastReqTeamInfoState
  // alone, so a later call in the same phase can still send the request.
  if (!module<allianceMgr>().hasJoinAlliance() || postSeason().isAllianceStateDataEmpty() ||
      lastReqTeamInfoState == phase_)
    return;
  lastReqTeamInfoState = phase_;
  keepAsking(*this, [this, phase = phase_] {
    // The phase is captured when asking starts. If a retry comes after preparing has turned into
    // fighting, the captured phase no longer matches and an empty request is returned; the newer
    // phase has its own request.
    return phase == phase_ ? postSeason().reqPwHcGetMatchTeamInfo() : Request();
  });
}

void pyramidBattleMainView::closeLoading() { VornDCloseLoading(this); }

// ---- the state

void pyramidBattleMainView::initData(const Args&) {
  const auto show = pyramidClientModule::getShowState();
  // The exchange stores the new phase and compares the old one with it in one step. The selected
  // team and the opponent are reset on a real change of phase, so a refresh within a phase doesn't
  // undo the player's selection.
  if (std::exchange(phase_, show.phase) != show.phase) {
    selectOwnTeam();
    hideOpponent();
  }
  nowTimeLeft = show.left;
  allianceQueueData = show.queue;
  initTitle();
  initAllianceTeamState();
  initView();
}

void pyramidBattleMainView::initTitle() {
  using namespace ePyramidWarState;
  const int season = postSeason().getPostSeasonWarState();
  const char *title = "new_battlefield_title_01", *signUp = nullptr;
  std::string number;
  // The cases go from the strongest condition down: a war that isn't open, a player inside the
  // pyramid, a post-season that isn't running, and a running one. The first two leave signUp null,
  // so the button's title stays as it was.
  if (war().getPyramidWarOpenState() == gPyramidWarOpenState::NOT_OPEN) {
    // There is nothing to sign up for.
  } else if (worldMapDefine::isInPyramid()) {
    if (module<allianceWarCtrl>().getIsPyramidPostSeasonBattle()) title = "Seasonfight_title_01";
  } else if (season == NOT_OPEN || season == WAIT_OPEN || season == END) {
    signUp = "Seasonfight_btn_06";
  } else {
    title = "Seasonfight_title_01";
    // The season's number is added after translation, so season 3 puts " S3" behind the title.
    number = " S" + std::to_string(postSeason().getCurSeasonNo());
    signUp = "Seasonfight_btn_13";
    // The first pass through this branch asks for the player's team. The flag is set here and not
    // in the constructor, so a screen opened before the post-season still asks once it begins.
    if (!std::exchange(hasInitialized, true)) postSeason().reqPwHcGetMyTeamDataIfDirty();
  }
  if (signUp) {
    signUp_->setTitle(i18n(signUp));
    VornDAutoSizeButtonTextScale(&*signUp_, 0.9, 0.9);
  }
  // The order matters: the text decides the label's width, the scaling fits it to the limit, and
  // the centring needs the final width.
  title_->setText(i18n(title) + number);
  VornDAutoScaleLabel(title_.get(), look().titleWidth);
  VornDToCenter(&node().at("Node_Title_Center"), kTitleGap, VornDFIsRA(), true);
}

void pyramidBattleMainView::initView() {
  initPostSeasonView();
  // The battlefield needs a light colour for the time, and the other pages a dark one.
  static_cast<Text&>(txtTime->node())
      .setTextColor(isBattlefieldShown() ? Color{233, 208, 172} : Color{74, 25, 4});
  showPhase();
  fillPhase();
  // Comes after both showPhase and fillPhase, because either can change whether the time is
  // visible: showStage turns it on for a phase that has no countdown.
  timeSheer_->setVisible(time_->isVisible() && !isBattlefieldShown());
  initWarTime();
  initBtnManagerState();
  reqMyBattleInfoInPostSeason();
}

void pyramidBattleMainView::showPhase() {
  const Page& page = *std::ranges::find(pages(), phase_, &Page::phase);
  // Walks through the parts of all phases, so whatever the previous phase showed is hidden. A part
  // listed for several phases is set more than once, but to the same value. In Fighting,
  // "Button_enter" is shown and "Button_exit" hidden.
  for (const Page& any : pages())
    for (std::string_view part : any.parts)
      node().at(part).setVisible(std::ranges::find(page.parts, part) != page.parts.end());
  tip_->setVisible(page.tip != nullptr);
  if (page.tip) tip_->setText(i18n(page.tip));
  // Hidden first, so a phase without a countdown doesn't keep the time of the previous one.
  time_->setVisible(false);
  if (page.countdown) fillTimeTicket(nowTimeLeft, page.countdown);
}

// Requests what the phase needs, and fills in what the page's fixed texts don't cover.
void pyramidBattleMainView::fillPhase() {
  using enum PyramidPhase;
  switch (phase_) {
    case SigningUp:
      initSignUpInfo();
      req4AllianMemberInfo();
      return req4MyBattleInfo();
    case SignedUp:
      // SignedUp fills in the opponent's panel from what is at hand. Preparing and Fighting do so
      // too, but also request the opponents, and the answer's message fills the panel again.
      initOppoInfoByState();
      return req4MyBattleInfo();
    case Preparing:
    case Fighting:
      initOppoInfoByState();
      req4OppoInfo();
      return req4MyBattleInfo();
    case InBattle:
      return showOwnBattle();
    case AreaDraw:
      return draw_->setText(i18n("Seasonfight_tips_04"));
    case AreaDrawn:
      // The lot's number is joined to the translated text, so the text itself has no placeholder
      // for it.
      return draw_->setText(i18n("Seasonfight_text_17") +
                            std::to_string(postSeason().getMyAllianceLotAreaId()));
    case BracketDraw:
      return draw_->setText(i18n("Seasonfight_tips_05"));
    case BracketDrawn:
      return draw_->setText(i18n("Seasonfight_text_21") +
                            std::to_string(postSeason().getMyAllianceCSLotTeam()));
    case BetweenMatches:
      return showStage();
    case PostSeasonPreparing:
    case PostSeasonFighting:
      return reqPostSeasonMatch();
    default:
      return;
  }
}

void pyramidBattleMainView::showOwnBattle() {
  // The battlefield panel is shared with Fighting, so its preparation part has to be switched off
  // and its battle part on.
  battlefield_->at("Node_PrepareBattleFiled_Detail").setVisible(false);
  battlefield_->at("Node_EnterBattleFiled_Detail").setVisible(true);
  battlefield_->at("Node_EnterBattleFiled_NoMatchTip").setVisible(false);
  battlefield_->at("Node_EnterBattleFiled_Button_Top_Part").setVisible(showsTabsInBattle());
  updateButtons(0, *battlefield_);
  initCurrentBattleFieldNoTime();
  initBattleFiledInPyramidInfo();
}

// Shows the current stage instead of a countdown, between two matches.
void pyramidBattleMainView::showStage() {
  // The phase has no countdown in the table, so showPhase has just hidden this node.
  time_->setVisible(true);
  // Ends any countdown left from an earlier phase before the label takes the stage's name, which a
  // running countdown could overwrite.
  txtTime->endTime();
  txtTime->setString(i18n(ePyramidWarStateStageName(postSeason().getPostSeasonWarState())));
  // Replaces the tip that showPhase set from the same key, this time with the name of the
  // alliance's group.
  tip_->setText(
      i18n("Seasonfight_text_46", {{"team", i18n(pyramidWarltCtrl::getGroupNameByGroupID(
                                                postSeason().getMyAllianceLotGroupId()))}}));
}

// ---- as a page of the hub

void pyramidBattleMainView::dealPageForcused() {
  showPage(true);
  if (isBattlefieldShown() || phase_ == PyramidPhase::PostSeasonFighting)
    VornDPlaySound(soundFileRead::getHCBattleSound(kBattleSound));
}

void pyramidBattleMainView::dealPageNotForcused() { showPage(false); }

// Keeps the sign-up button clear of the hub's buttons, however many slots there are above it.
void pyramidBattleMainView::placeSignUpOfPage() {
  constexpr double kLowest = -240;
  // Keeps the button at -240 or higher, measured together with its parent, and the parent at -72
  // or higher. With the button at -200 the parent moves to -40; with it at -100 the result would
  // be -140, so -72 is used.
  node().at("Node_signUpButton").setY(std::max(kSignUpHome, kLowest - signUp_->y()));
}

// Adapts the screen to the hub, which has its own title and a carousel below the page. The camps
// rush in if the page has moved to the centre, and are in place otherwise.
void pyramidBattleMainView::showPage(bool isCentred) {
  constexpr double kAboveCarousel = -342, kAboveButtons = -260, kAboveCamps = 95;
  // On short screens the hub scales the whole page down, so the page keeps its full height here. It
  // fills all the space below the title, even if the hub places its pages lower.
  constexpr double kDesign = 1136, kBelowTitle = 24;
  if (node().height() < kDesign) {
    Node &ground = node().at("Image_bg"), &page = node().at("Center_Node_page");
    const Node& hung = *node().parent();
    // The distance from the parent's origin to the top of the display, in the page's own units.
    // With a display height of 960, a parent at 900 and a scale of 0.8 it is 60 / 0.8 = 75. The
    // page must already hang under a parent here.
    const double lower = (Stage::get().display().height - hung.y()) / hung.scaleY();
    // Dividing by the parent's scale makes the background as wide as the node again once the hub
    // has scaled it down.
    ground.setSize(node().width() / hung.scaleX(), kDesign);
    page.setScale(1);
    for (Node* part : {&ground, &page})
      part->setY(node().height() - kDesign / 2 - kBelowTitle + lower);
  }
  for (const char* covered : {"Image_Title", "Button_close"}) node().at(covered).setVisible(false);
  for (auto [part, y] :
       {std::pair{"Node_Title_Center", 458}, {"Node_help", 450}, {"Button_help_2", 390}})
    node().at(part).setY(y);  // on the banner, below the hub's title
  isPage_ = true;
  placeSignUpOfPage();
  // Positions here are set outright, not shifted from the current ones, so showPage can run at
  // every change of page without the buttons drifting.
  for (const char* button : {"Button_manager", "Button_history", "Button_price"})
    node().at(button).setY(kAboveCarousel);
  for (const char* button : {"Button_enter", "Button_exit", "Button_enter_Ps", "Button_exit_Ps"})
    node().at(button).setY(kAboveButtons);
  node().at("Text_Watch_Num_PS").setY(kAboveCamps);
  // Both details are prepared because either the ordinary or the post-season battle may be
  // showing. The animation starts at frame 0 for the centred page and at frame 60 for a page at
  // the side.
  for (const char* detail : {"Node_EnterBattleFiled_Detail", "Node_EnterBattleFiled_Detail_Ps"})
    VornDCreatAnimation("pyramidBattleFiledMatch", &node().at(detail), false, 1,
                        isCentred ? 0 : kEndPose);
}
