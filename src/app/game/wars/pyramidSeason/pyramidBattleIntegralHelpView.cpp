// How many points a battle of the post-season earns, by the team's group.
#include "app/common/language/directionMarks.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/contests/pyramidWar/pyramidWarltCtrl.h"

namespace {

struct Row {
  const char *node, *group;
};
// The order counts: the row at position i shows the points of group i + 1, so Node_A asks for
// group 1 and Node_E for group 5.
constexpr Row kRows[] = {{"Node_A", "Seasonfight_text_04"},
                         {"Node_B", "Seasonfight_text_05"},
                         {"Node_C", "Seasonfight_text_06"},
                         {"Node_D", "Seasonfight_text_07"},
                         {"Node_E", "Seasonfight_btn_14"}};
constexpr double kGap = 5;

// Joins the name of the result and the points, as in "+3". The sign and number are marked as left
// to right, so that they keep their order within right-to-left text.
std::string pointsText(const char* result, std::optional<int> points) {
  return _q(i18n(result)) + leftToRight("+" + std::to_string(points.value_or(-1)));
}

}  // namespace

class pyramidBattleIntegralHelpView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Seasonfight_btn_04"));
    VornDToCenter(&node().at("Node_Sub_Title"), kGap, VornDFIsRA(), true, true);
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_MY_BATTLE_TEAM_DATA_GOTTON",
                    [this](const Table& m) {
                      // A message without a team changes nothing; with one, all of the texts are
                      // written again.
                      if (!m["myTeamData"].isNothing()) initData({m["myTeamData"]});
                    });
  }

  // `data`: the player's team, if there is one.
  void initData(const Args& data) override {
    for (int i = 0; i < int(std::size(kRows)); ++i) {
      const Node& row = node().at(kRows[i].node);
      setChildText(row, "Text_Group", i18n(kRows[i].group));
      // The flag asks for the points of a victory, and below, with false, for those of a defeat.
      setChildText(row, "Text_Victory_Point",
                   pointsText("common_text_290", pyramidWarltCtrl::getSeasonPoint(i + 1, true)));
      setChildText(row, "Text_Defeat_Point",
                   pointsText("common_text_291", pyramidWarltCtrl::getSeasonPoint(i + 1, false)));
    }
    const PyramidTeamData team = data[0];
    // Without a team the player is counted in the group of Node_D, whose row has the same text.
    const std::string group = team.table.isEmpty()
                                  ? "Seasonfight_text_07"
                                  : pyramidWarltCtrl::getGroupNameByGroupID(team.nGroupId());
    // Set before the text, which carries its colours as markup: the group's name is white and the
    // rest has the default colour.
    own_->setMarkup(true);
    own_->setText(i18n_html("Seasonfight_text_12", {{"group", i18n(group)}},
                            {{"group", inColor("#ffffff")}, {"__default", inColor("#FFEEBB")}}));
  }

  // Only asks for the player's team. The answer comes through the message above, so the table can
  // be read in the meantime.
  void reqMyTeamData() {
    keepAsking(*this,
               [] { return module<pyramidNewPostSeasonWarCtrl>().reqPwHcGetMyBattleTeam(); });
  }

 private:
  Child<Text> own_{this, "Text_Group_Of_Mine"};
};

VIEW_CLASS(pyramidBattleIntegralHelpView, .height = 1136);
VIEW_OPERATION(pyramidBattleIntegralHelpView, reqMyTeamData);
// A team of group 2, so that the line about the player's own group differs from the one without a
// team.
VIEW_SAMPLE(pyramidBattleIntegralHelpView, [] {
  return Args{PyramidTeamData(Table{{"nGroupId", 2}})};
});
