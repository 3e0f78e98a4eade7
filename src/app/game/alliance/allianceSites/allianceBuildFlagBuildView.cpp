// Asks the player to confirm a new flag after they have placed it on the map.
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/facade/world/alliancePlacing.h"
#include "app/game/alliance/allianceSites/flagRules.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/allianceWorks/allianceTerritoryAPI.h"
#include "engine/text/text.h"

namespace {

// The rank number for comparing and the name for the texts, kept together so that both describe
// the same rank.
struct NeededRank {
  int rank;
  std::string name;
};
// R4 is enough unless the permission's status for R4 is false, in which case only R5 will do.
NeededRank neededRank() {
  const Table ranks = module<permissionCtrl>().getPermissionCfg(gAPermission::BANDD_FLAG).data();
  if (ranks.byId(gAllianceRank::R4)["status"] == false)
    return {gAllianceRank::R5, i18n("common_text_1196")};
  return {gAllianceRank::R4, "R4"};
}

}  // namespace

// Shows the flag count and checks the player's right to build. The building itself is left to the
// function given through setHandle.
class allianceBuildFlagBuildView : public touchBaseView {
 public:
  using basePanel::initData;
  // Sets the function that builds the flag once its cost is confirmed.
  void setHandle(const Function& handle) { handle_ = handle; }

  // Runs from ctor and again whenever an alliance building changes, so each step must bear
  // repeating.
  void initData() {
    // The limit itself is the highest count allowed: with a limit of 5, a fifth flag can be built
    // but not a sixth.
    const bool canBuild = flagRules::count() < module<allianceTerritoryAPI>().getFlagLimit();
    node().at("Node_canBuild").setVisible(canBuild);
    node().at("Text_limit").setVisible(!canBuild);
    if (canBuild)
      setChildText(node(), "Text_rank", i18n("common_text_3011", {{"rank", neededRank().name}}));
    Text& title = node().at<Text>("Text_countTitle");
    Text& count = node().at<Text>("Text_count");
    // The count is left empty here because the number has a label of its own, which is placed
    // beside this one.
    title.setText(i18n("common_text_2989", {{"count", ""}}));
    count.setText(thousandsText(flagRules::count()));
    // Has to follow both setText calls, since the labels are placed by their widths. Right-to-left
    // languages reverse the row.
    VornDAlignNodeArray({&title, &count}, VornDFIsRA(), {5});
    setChildText(node(), "Text_des", flagRules::description());
    Node& holder = node().at("Node_flag");
    // Without this, each repeat would put another flag on top of the last.
    holder.removeAllChildren();
    holder.addChild(allianceDesRead::createFlagNode());
  }

  void onMessageListener() override {
    // The whole stack of panels goes, not just this one, because the player no longer belongs to
    // the alliance.
    VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED",
                    [](const Table&) { VornDRemoveAllPanelFromManager(); });
    VornDAddMessage(this, "MESSAGE_ALLIANCE_BUILDING_CHANGE", [this](const Table&) { initData(); });
  }

 protected:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_2903"));
    Text& notice = node().at<Text>("Text_notice");
    notice.setText(i18n("AllianceArea_text_118"));
    Text& caption = node().at<Text>("Text_build");
    caption.setText(i18n("AllianceArea_text_02"));
    bindClick(node().at("Button_build"), [this] { build(); });
    initData();
  }

 private:
  // Looks for obstacles in a fixed order: what flagRules reports, then missing territory, then too
  // low a rank. Later checks run only while none is found, so the player sees one reason at a
  // time.
  void build() {
    std::string obstacle = flagRules::unlockedObstacle();
    const NeededRank needed = neededRank();
    if (obstacle.empty() && !flagRules::hasTerritory()) obstacle = i18n("common_text_3065");
    // A higher number is a higher rank, and the needed rank itself is enough.
    if (obstacle.empty() && module<memberMgr>().getOwnMember().minfo().rank() < needed.rank)
      obstacle = i18n("common_text_3011", {{"rank", needed.name}});
    if (!obstacle.empty()) return void(VornDShowMsgTip(obstacle));
    // Kept to notice, once the cost is confirmed, whether the count has grown.
    const int before = flagRules::count();
    // The cost depends on which flag this will be: with 3 flags standing, it asks for the price of
    // the fourth.
    alliancePlacing::askCost(gAllianceBuilding::FLAG, before + 1, own([this, before] {
                               // Asks again if another flag was built meanwhile, because each flag
                               // costs more than the one before.
                               if (flagRules::count() > before) return build();
                               // With no function set, nothing is built and the panel stays open.
                               if (!handle_) return;
                               handle_(Args());
                               // Comes last because handle_ belongs to this panel.
                               closePanel();
                             }));
  }

  Function handle_;
};

VIEW_CLASS(allianceBuildFlagBuildView);
VIEW_OPERATION(allianceBuildFlagBuildView, setHandle);
VIEW_SAMPLE(allianceBuildFlagBuildView, [] { return Args{}; });
