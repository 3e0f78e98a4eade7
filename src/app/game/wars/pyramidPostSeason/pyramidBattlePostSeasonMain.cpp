// The post-season of the pyramid war: a strip with its three stages and, below it, the current
// stage. The player can't switch to another stage.
#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/game/wars/pyramidPostSeason/pyramidBattlePostSeasonChampionNode.h"
#include "app/game/wars/pyramidPostSeason/pyramidBattlePostSeasonSignUpNode.h"
#include "app/game/wars/pyramidPostSeason/pyramidBattlePostSeasonSubMatchGroupNode.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "engine/scene/stage.h"

namespace {

using namespace ePyramidWarState;

// STYLE_NONE holds until a state falls into one of the stages, and no stage is visible then.
enum eUiStyle { STYLE_NONE, STYLE_SIGN_UP, STYLE_GROUPING, STYLE_KNOCKOUT };

// Describes one stage of the strip: the states it covers, its node names, the key of its label and
// the frame for its icon once it is over.
struct SeasonStage {
  eUiStyle style;
  int first, last;  // the first and last state of the stage
  const char *button, *label, *labelKey, *marker, *icon, *grayIcon;
};
// The ranges include both ends and must not overlap. The comparisons with first and last also need
// the state values to rise in the order of the season.
constexpr SeasonStage kStages[] = {
    {STYLE_SIGN_UP, APPLY_ING, APPLY_ING, "Button_State_Sign_Up", "Text_State_Sign_Up",
     "Seasonfight_btn_06", "Sprite_State_Sign_Up", "Node_State_Sign_Up", "lianmengzb_xx02_hui.png"},
    {STYLE_GROUPING, DRAW_LOTS, DOUBLE_LOST, "Button_State_Sub_Match", "Text_State_Sub_Match",
     "Seasonfight_text_22", "Sprite_State_Sub_Match", "Node_State_Sub_Match",
     "lianmengzb_xx03_hui.png"},
    {STYLE_KNOCKOUT, CS_DRAW_LOTS, CHAMPIONSHIP, "Button_State_Champion", "Text_State_Champion",
     "Seasonfight_text_23", "Sprite_State_Champion_Match", "Node_State_Champion_Match",
     "lianmengzb_xx01_hui.png"},
};

constexpr double kTitleWidth = 450;
// Heights for which the layout was made: the screen, the strip with the title, and the stage.
constexpr double kTallScreen = 1136, kAbove = 286, kStageHeight = 850;
constexpr Color kPast{175, 175, 175};

pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

}  // namespace

// All three stages exist from the start as children of the panel. Changing the stage only switches
// their visibility and loads the one that becomes visible.
class pyramidBattlePostSeasonMain : public basePanel {
 public:
  void ctor(const Args&) override {
    // The handles have to be filled before initData() at the end of the constructor, which already
    // uses the title and the stages.
    title_ = extendedChild<commonFramTitle>(*this, "Top_CCS_commonFramTitle_title");
    signUp_ = extendedChild<pyramidBattlePostSeasonSignUpNode>(
        *this, "CCS_pyramidBattlePostSeasonSignUpNode_Node");
    areas_ = extendedChild<pyramidBattlePostSeasonSubMatchGroupNode>(
        *this, "CCS_pyramidBattlePostSeasonSubMatchGroupNode_Node");
    championship_ = extendedChild<pyramidBattlePostSeasonChampionNode>(
        *this, "CCS_pyramidBattlePostSeasonChampionNode_Node");
    for (const SeasonStage& stage : kStages) {
      setChildText(node(), stage.label, i18n(stage.labelKey));
      // Capturing the stage by reference is fine because kStages has static storage and outlives
      // each click.
      bindClick(node().at(stage.button), [&stage] { btnOnStateClickCallBack(stage); });
    }
    bindClick(node().at("Button_Help"), [] { openPanel("pyramidBattleRuleHelpView", {1}); });
    Node& developers = node().at("Button_Help_0");
    // The button is bound in any case, but outside beta builds it stays invisible.
    developers.setVisible(sdkHooks().isBeta());
    bindClick(developers, [] { openPanel("pyramidBattleGMView"); });

    const double height = Stage::get().display().height;
    // On shorter screens the stage shrinks to the room left under the strip: a height of 1000
    // gives (1000 - 286) / 850 = 0.84. At 1136 the scale would be exactly 1, and taller screens
    // keep the layout's size.
    if (height < kTallScreen)
      node().at("Top_Node_Content").setScale((height - kAbove) / kStageHeight);
    initData(Args{});
  }

  void onMessageListener() override {
    // A change in the alliance doesn't move the season on, but it changes what the current stage
    // has to show, so everything is refreshed.
    auto initialise = [this](const Table&) { initData(Args{}); };
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_WARSTATE_CHANGE",
                    [this](const Table&) { onHcWatStatChange(); });
    VornDAddMessages(this,
                     {"MESSAGE_SERVER_PYRAMIDBATTLE_HC_ALLIANCE_STATE_CHANGE",
                      "MESSAGE_ALLIACNE_BE_KICKED", "MESSAGE_ALLIANCE_JOIN_FRESH"},
                     initialise);
  }

  using basePanel::initData;
  // The using declaration above keeps the base's other initData overloads visible, which this
  // override would otherwise hide.
  void initData(const Args&) override {
    const int state = postSeason().getPostSeasonWarState();
    // States outside all stages, such as WAIT_OPEN, match nothing and leave uiStyleByState as it
    // was. A panel opened in such a state shows the strip without a stage.
    for (const SeasonStage& stage : kStages)
      if (state >= stage.first && state <= stage.last) uiStyleByState = stage.style;
    refreshView();
  }

 private:
  void onHcWatStatChange() {
    const int state = postSeason().getPostSeasonWarState();
    // Neither state has a stage to show, so the panel closes instead of keeping the last one on
    // display.
    if (state == END || state == NOT_OPEN)
      return closePanel();  // the post-season may have ended while the device slept
    initData(Args{});
  }

  void showStyle() {
    // Exactly one stage is visible, or none with STYLE_NONE; the marker on the strip follows the
    // same rule.
    signUp_->node().setVisible(uiStyleByState == STYLE_SIGN_UP);
    areas_->node().setVisible(uiStyleByState == STYLE_GROUPING);
    championship_->node().setVisible(uiStyleByState == STYLE_KNOCKOUT);
    for (const SeasonStage& stage : kStages)
      node().at(stage.marker).setVisible(uiStyleByState == stage.style);
  }

  void refreshView() {
    showStyle();
    // Only the visible stage is refreshed; the others catch up when their turn comes.
    if (uiStyleByState == STYLE_SIGN_UP) signUp_->initData();
    if (uiStyleByState == STYLE_GROUPING) areas_->initData();
    if (uiStyleByState == STYLE_KNOCKOUT) {
      // The request only asks for the bracket. The initData() after it draws what is already
      // known, and the stage redraws itself when the data message arrives.
      championship_->req4MatchData();
      championship_->initData();
    }
    title_->setTitle(i18n("Seasonfight_title_01") + " S" +
                     std::to_string(postSeason().getCurSeasonNo()));
    // Has to follow setTitle(), since the fit depends on the width of the new text.
    VornDAutoScaleLabel(title_->returnTitle(), kTitleWidth);
    refreshStateIcon();
  }

  void refreshStateIcon() {
    for (const SeasonStage& stage : kStages) {
      // Grays only the stages that are over: in CHAMPIONSHIP these are sign-up and grouping, while
      // the knockout stage keeps its colours.
      if (postSeason().getPostSeasonWarState() <= stage.last) continue;
      Node& icon = node().at(stage.icon);
      icon.at("lianmengzb_06_6").showFrame("lianmengzb_06_hui.png");
      icon.at("Image_130").showFrame(stage.grayIcon);
      node().at<Text>(stage.label).setTextColor(kPast);
    }
  }

  // Tells the player why another stage isn't shown.
  static void btnOnStateClickCallBack(const SeasonStage& stage) {
    // A tap on the current stage meets neither condition and shows no tip.
    const int state = postSeason().getPostSeasonWarState();
    if (state < stage.first) VornDShowMsgTip(i18n("Seasonfight_text_49"));
    if (state > stage.last) VornDShowMsgTip(i18n("Seasonfight_text_50"));
  }

  eUiStyle uiStyleByState = STYLE_NONE;
  Handle<commonFramTitle> title_;
  Handle<pyramidBattlePostSeasonSignUpNode> signUp_;
  Handle<pyramidBattlePostSeasonSubMatchGroupNode> areas_;
  Handle<pyramidBattlePostSeasonChampionNode> championship_;
};

VIEW_CLASS(pyramidBattlePostSeasonMain);

namespace {

// Puts the shared controller into the wanted state before the panel reads it. The result is empty
// because the panel's constructor takes no parameters.
Args in(int state, const Table& progress = {}) {
  postSeason().setState(state);
  postSeason().setProgress(progress);
  return {};
}
// A negative secondsToBegin means that the round has already begun.
Args inRound(int round, double secondsToBegin) {
  postSeason().setChampionshipRound(round, secondsToBegin);
  return {};
}

}  // namespace

VIEW_SAMPLE(pyramidBattlePostSeasonMain, [] { return in(CHAMPIONSHIP); });
// No stage covers this state, so the phase shows the strip alone.
VIEW_PHASE(pyramidBattlePostSeasonMain, waiting, [] { return in(WAIT_OPEN); });
VIEW_PHASE(pyramidBattlePostSeasonMain, signUp, [] { return in(APPLY_ING); });
VIEW_PHASE(pyramidBattlePostSeasonMain, signedUp, [] {
  return in(APPLY_ING, {{"isSignUp", true}});
});
VIEW_PHASE(pyramidBattlePostSeasonMain, areaDraw, [] { return in(DRAW_LOTS); });
VIEW_PHASE(pyramidBattlePostSeasonMain, areaDrawn, [] { return in(DRAW_LOTS, {{"areaId", 6}}); });
VIEW_PHASE(pyramidBattlePostSeasonMain, notShortlisted, [] {
  return in(DRAW_LOTS, {{"isInShortlist", false}});
});
VIEW_PHASE(pyramidBattlePostSeasonMain, areas, [] { return in(DOUBLE_LOST); });
VIEW_PHASE(pyramidBattlePostSeasonMain, bracketDraw, [] { return in(CS_DRAW_LOTS); });
VIEW_PHASE(pyramidBattlePostSeasonMain, bracketDrawn, [] {
  return in(CS_DRAW_LOTS, {{"csTeam", 5}});
});
// The round begins in 7200 seconds, that is in two hours.
VIEW_PHASE(pyramidBattlePostSeasonMain, semifinal, [] { return inRound(3, 7200); });
VIEW_PHASE(pyramidBattlePostSeasonMain, final, [] { return inRound(4, 7200); });
// Still round 4, but begun 5400 seconds (an hour and a half) ago, in contrast to the phase before
// it.
VIEW_PHASE(pyramidBattlePostSeasonMain, champion, [] { return inRound(4, -5400); });
