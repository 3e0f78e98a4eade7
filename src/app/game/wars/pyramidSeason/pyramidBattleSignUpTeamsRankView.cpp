// The alliances that have signed up for the post-season, by the power of their teams.
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/common/widgets/talkText.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/awaitContents.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"
#include "app/state/player/lordInfoCtrl.h"

namespace {

// Lists teams with their ranks and shows where the player's own alliance stands. The constructor
// hides the template, the own row and the notice for an empty list, then sends the request. The
// answer comes as a message: showRanking() turns it into list rows and passes the player's own
// part to refreshMyAllianceRank(), which shows either a row or the reason for having none. Both
// kinds of row are filled by fill().
constexpr Size kCell{551, 90};
constexpr RankDisplay kOwnRank{.isFilter = true, .maxPlus = gPyramidWarMatchTeam};

// A Value from the message turns into this on assignment or when passed to fill(), as
// createSingle() does.
struct RankedTeam : Record {
  RECORD(RankedTeam)
  FIELD(int, rank)  // -1: none
  FIELD(std::optional<int>, nKid)
  FIELD(long long, nAid)
  FIELD(std::string, abbr)
  FIELD(std::string, aName)
  FIELD(double, power)
};

}  // namespace

class pyramidBattleSignUpTeamsRankView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("Seasonfight_text_27"));
    setChildText(node(), "Text_Tip", i18n("Seasonfight_text_39", {{"time", "1:00"}}));
    empty_->setVisible(false);
    template_->setVisible(false);
    ownRow_->setVisible(false);
    awaitContents(*this, node().at("ScrollView_Team"),
                  [] { return module<pyramidNewPostSeasonWarCtrl>().reqPwHcGetTeamRank(); });
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_GET_TEAM_RANK",
                    [this](const Table& m) { showRanking(m["arrRank"].table()); });
  }

 private:
  // Teams without fighters are left out.
  void showRanking(const Table& ranking) {
    Table rows;
    int index = 0;
    for (const Value& team : ranking["rankData"].table().values()) {
      // Counts the teams left out as well: with powers 50, 0 and 30 the rows get 1 and 3. The
      // number just picks the background; the rank on the row comes from the team itself.
      ++index;
      if (team["power"].num() > 0)
        rows.push(Table{{"index", index}, {"data", Table{{"index", index}, {"team", team}}}});
    }
    refreshMyAllianceRank(ranking["myTeamRank"]);
    empty_->setVisible(rows.isEmpty());
    // A later answer replaces the rows of the list already there, so the list is created once.
    if (list_) return list_->setNewTable(rows);
    list_ = createView<ctGridScroll>(&node().at("ScrollView_Team"));
    list_->init(
        rows, [this](const Value& row, int) { return createSingle(row); }, kCell);
    list_->begin2Run();
  }

  Ref<Node> createSingle(const Value& row) {
    Ref<Node> cell = template_->clone();
    cell->setVisible(true);
    fill(*cell, row["team"], {});
    cell->at("Panel_Bg").setVisible(row["index"].integer() % 2 == 1);
    return cell;
  }

  // Serves the list's cells and the own row alike, so both need children of the same names.
  static void fill(const Node& cell, const RankedTeam& team, const RankDisplay& rank) {
    VornDSetRankNodeDisplay(cell.at("Node_rank"), team.rank(), rank);
    Text& name = cell.at<Text>("Text_Abbr_name");
    name.setText(VornDWrapAllianceName(team.abbr(), team.aName()));
    setChildText(cell, "Text_Kingdom_name",
                 "K:" + (team.nKid() ? std::to_string(*team.nKid()) : std::string("???")));
    setChildText(cell, "Text_Power", thousandsText(team.power()));
    cell.at("Sprite_Is_My_Alliance").setVisible(isMyAlliance(team));
  }

  // Both numbers have to match. A team without nKid compares unequal to a number, so it isn't
  // taken for the player's.
  static bool isMyAlliance(const RankedTeam& team) {
    return team.nKid() == module<lordInfoCtrl>().getLordInfo().base().partition() &&
           team.nAid() == module<allianceMgr>().getOwnAid();
  }

  void refreshMyAllianceRank(const Value& own) {
    const RankedTeam team = own;
    const bool isRanked = !own.isNothing() && team.rank() >= 1;
    // The first reason that applies wins: no alliance, then not signed up, then a rank of -1. The
    // first two are shown even if the answer holds nothing on the player's own team.
    const char* reason = !module<allianceMgr>().hasJoinAlliance() ? "common_text_826"
                         : !module<pyramidNewPostSeasonWarCtrl>().isMyAllianceSignUp()
                             ? "new_battlefield_des_28"
                         : team.rank() == -1 ? "Seasonfight_text_41"
                                             : nullptr;
    // Neither a reason nor a rank of 1 or more, as with a rank of 0: the tip and the own row stay
    // as they were.
    if (!reason && !isRanked) return;
    setChildText(node(), "Text_My_Rank_Tip", reason ? i18n(reason) : "");
    ownRow_->setVisible(!reason);
    if (!reason) fill(node().at("Panel_Template_Mine"), team, kOwnRank);
  }

  Handle<ctGridScroll> list_;
  Child<Text> empty_{this, "Text_No_Alliance_Tip"};
  Child<Node> template_{this, "Panel_Template"};
  Child<Node> ownRow_{this, "Node_MyData"};
};

VIEW_CLASS(pyramidBattleSignUpTeamsRankView, .height = 960);
VIEW_SAMPLE(pyramidBattleSignUpTeamsRankView, [] {
  module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::DOUBLE_LOST);
  return Args{};
});
// refreshMyAllianceRank() asks this module whether the alliance has signed up, so the phase sets
// it up before the view opens.
VIEW_PHASE(pyramidBattleSignUpTeamsRankView, notSignedUp, [] {
  module<pyramidNewPostSeasonWarCtrl>().setState(ePyramidWarState::APPLY_ING);
  module<pyramidNewPostSeasonWarCtrl>().setProgress({{"isSignUp", false}});
  return Args{};
});
