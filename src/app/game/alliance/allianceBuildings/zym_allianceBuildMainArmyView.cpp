/*
 * Adds a bar of today's honour and a help button with a waiting time to the view of an alliance
 * building. refreshHonorNode makes room for both by moving and shrinking the list, starting from
 * the position and height that ctor stored. The state of the button follows from the stored time
 * of the last call: initReqHelpNode shows it, and tabReqHelpCdTime counts down and then has it
 * shown again. MESSAGE_ALLIANCE_REQ_HELP also refreshes the button.
 */
#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/game/alliance/allianceBuildings/allianceBuildMainArmyView.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceHelp.h"
#include "app/state/base/constantRead.h"
#include "app/state/world/kingdomMapCtrl.h"
#include "app/state/world/kingdomMapUtil.h"
#include "engine/widgets/button.h"
#include "engine/widgets/loadingBar.h"

namespace World = gAllianceBuildingWorldState;

namespace {

constexpr double kScoreHeight = 100, kHelpHeight = 100;
constexpr double kTimeGap = 5;

double constant(const char* key) { return constantRead::getValueByKey(key).num(); }

// The time from which the player can call for help again; 0 if they haven't called yet.
double helpTime() {
  // The time is stored for each player separately, so another player on the same device doesn't
  // inherit the wait.
  const double last =
      VornDConfigGet("Game:AllianceBuildMainArmyView:initReqHelpNode()~integer", {.byUID = true})
          .num();
  // With a last call at 1000 and a constant of 300, the next call is possible from 1300.
  return last > 0 ? last + constant("ALLIANCE_BUILD_HELP_TIME") : 0;
}
// Before the first call helpTime is 0, which is never later than the server time, so the player
// isn't waiting.
bool isWaiting() { return helpTime() > serviceFunctions::systemTime(); }

// Decides not only whether the button shows, but also how much height the list gives up for it.
bool mayAskForHelp() {
  return module<permissionCtrl>().hasPlayerPermission(gAPermission::ALLIANCE_JUERISDICTION);
}

}  // namespace

// The second edition: builders earn honour, and officers can call for help.
class zym_allianceBuildMainArmyView : public allianceBuildMainArmyView {
 public:
  void onMessageListener() override {
    allianceBuildMainArmyView::onMessageListener();
    VornDAddMessage(this, "MESSAGE_ALLIANCE_REQ_HELP", [this](const Table&) { initReqHelpNode(); });
  }
  Tab tabMain() override {
    return {{"s1", [this](Context& c) { c.call(tabReqHelpCdTime(), "cd_time"); }},
            {"event", g_t::empty_event}};
  }

 protected:
  void ctor(const Args& params) override {
    useController = true;
    // These are read before the base ctor runs and stay unchanged afterwards. refreshHonorNode
    // computes from them each time; if it used the current values of the list, its offsets would
    // add up with every refresh.
    listY_ = list_->y();
    listHeight_ = list_->height();
    bindClick(node().at("Button_score_help"), [] {
      VornDShowMsgBox(i18n("alliance_score_001"), i18n("common_text_204"), {}, {},
                      {.data = {.title = i18n("common_text_266")}});
    });
    bindClick(node().at("Button_Help"), [this] { onReqHelp(); });
    node().every(1, [this](double) { showHonour(); });
    allianceBuildMainArmyView::ctor(params);
  }

  void initCfg() override {
    recovering = {0, 100, 0};
    complete = {0, 0, 0};
    damaged = {190, 20, 0};
    captionColor = "#F5D2AF";
    valueColor = "#FFFBE2";
    rowHeight = 122;
  }

  bool takesOwnOut() const override { return true; }

  void refreshHonorNode() override {
    showHonour();
    setChildText(node(), "Text_score_tip", i18n("alliance_score_002"));
    const bool isBuilding = build_.buildingState() == World::build;
    const bool isAttacked = build_.buildingState() == World::dismantle;
    node().at("Node_Score").setVisible(isBuilding);
    const double offset = isBuilding ? kScoreHeight : 0;
    list_->setY(listY_ - offset);
    // For an officer, a list 700 high shrinks to 500 while the building is being built: 100 go to
    // the score above and 100 to the help button below. The lower 100 are also given up for every
    // player while the building is being dismantled, although the help button is hidden then.
    list_->setSize({640, listHeight_ - offset - (mayAskForHelp() || isAttacked ? kHelpHeight : 0)});
    node().at("Bottom_Node").setVisible(mayAskForHelp() && !isAttacked);
    initReqHelpNode();
  }

 private:
  // Shows today's honour, which grows every second while the player's soldiers build.
  void showHonour() {
    // Asks for the building again instead of reading build_, because the timer in ctor calls this
    // every second without renewing build_.
    const Table build = module<kingdomMapCtrl>().getBuild(instance_);
    const double score = build["buildInfo"]["todayBuildScore"].num();
    const double limit = constant("ALLIANCE_BUILD_HONOR_LIMIT");
    // A score of 30 with a limit of 120 fills 25 percent. A limit of 0 leaves the bar empty, which
    // avoids a division by zero.
    node().at<LoadingBar>("LoadingBar_score").setPercent(limit > 0 ? 100 * score / limit : 0);
    node()
        .at<Text>("Text_score")
        .setText(i18n_html("common_text_155", {{"member", score}, {"total", limit}},
                           {{"member", inColor("#FFE600")}, {"__default", inColor("#FFFFFF")}}));
  }

  void initReqHelpNode() {
    const std::string help = i18n(build_.buildingState() == World::complete ? "ZYM_common_text_4873"
                                                                            : "common_text_3686");
    // While the player waits, the caption moves from the button to the tip beside the countdown,
    // and the button turns dull.
    const bool isBarred = isWaiting();
    node().at("Node_cd_tip").setVisible(isBarred);
    setChildText(node(), "Text_cd_tip", help);
    Button& button = node().at<Button>("Button_Help");
    button.setTitle(isBarred ? "" : help);
    button.setBright(!isBarred);
    // This can run before the view has a context; then there is nothing to start here, and tabMain
    // starts the countdown itself. The hasSub check prevents a second countdown when a refresh or
    // a message comes while one is running.
    if (Ref<Context> context = c(); context && !context->hasSub("cd_time"))
      context->call(tabReqHelpCdTime(), "cd_time");
  }

  // Counts down to the next possible call for help, then restores the button.
  Tab tabReqHelpCdTime() {
    return {{"s1",
             [this](Context& c) {
               // Ends at once if there is nothing to wait for, so callers can start this tab
               // without checking first.
               if (!isWaiting()) return c.stop();
               Node& row = node().at("Node_cd_time");
               c.call(VornDTabCountDown_NoLabel(helpTime(), own([&row](double left) {
                                                  setChildText(row, "Text_cd_time",
                                                               VornDConvertSecondToString(left));
                                                  // The text can change its width from one second to
                                                  // the next, so the row is centred again each time.
                                                  VornDToCenter(&row, kTimeGap, VornDFIsRA());
                                                })),
                      "s2");
             }},
            {"s3", [this](Context& c) {
               c.stop();
               initReqHelpNode();
             }}};
  }

  void onReqHelp() {
    // A tap during the wait only shows a tip, and no request goes out.
    if (isWaiting()) return void(VornDShowMsgTip(i18n("alliance_area_text_03")));
    // The request needs the objId part of the map object's id, together with the id of the
    // building.
    const long long id = kingdomMapUtil::gSplitId(instance_["id"].text()).objId;
    module<allianceHelp>().reqHelpBuild(int(id), build_.id().integer());
  }

  double listY_ = 0, listHeight_ = 0;
};

VIEW_OVERLAY(allianceBuildMainArmyView);
