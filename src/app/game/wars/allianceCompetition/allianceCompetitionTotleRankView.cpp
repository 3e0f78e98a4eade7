// All about a season of the alliance competition: its rules, its rewards and its ranking.
#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/game/wars/allianceCompetition/allianceCompetitionRewardView.h"
#include "app/game/wars/allianceCompetition/allianceCompetitionRuleView.h"
#include "app/game/wars/allianceCompetition/allianceCompetitionTotleRankSingle.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/tellLoss.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "engine/widgets/button.h"

// `select` switches between three tabs whose contents all exist from the constructor on: two child
// views and the ranking's node. The ranking alone comes from the server. `loadRanking` is called
// from several places but lets only one request run at a time and none after a success, and its
// flow passes the answer to `showRanking` and `showOwn`.
class allianceCompetitionTotleRankView : public basePanel {
 public:
  void ctor(const Args& params) override;
  Tab tabMain() override;
  // `data` holds the tab to show (1: rules, 2: rewards, 3: ranking) and optionally the page of the
  // rewards.
  void initData(const Args& data) override {
    // Without a tab the rules are shown. The constructor has already selected them, so this call
    // only changes something for another tab.
    select(data[0].integer(1));
    if (!data[1].isNothing()) rewards_->showPage(data[1].integer());
  }

 private:
  void select(int tab);
  void loadRanking();
  Tab tabRanking();
  void showRanking(const Table& rankList);
  void showOwn(const Table& record);
  ScrollView& list() const { return node().at("Node_rank").at<ScrollView>("Top_Size_ScrollView"); }

  // Set only when a ranking has arrived, so a failed or refused request leaves the way open for
  // another.
  bool hasRanking_ = false;
  Handle<allianceCompetitionRuleView> rules_;
  Handle<allianceCompetitionRewardView> rewards_;
};

VIEW_CLASS(allianceCompetitionTotleRankView);
VIEW_SAMPLE(allianceCompetitionTotleRankView, [] { return Args{}; });
VIEW_PHASE(allianceCompetitionTotleRankView, rewards, [] { return Args{2}; });
// The second argument is the page of the rewards that `initData` opens.
VIEW_PHASE(allianceCompetitionTotleRankView, kills, [] {
  return Args{2, int(allianceCompetitionRewardView::Kills)};
});
VIEW_PHASE(allianceCompetitionTotleRankView, ranking, [] { return Args{3}; });

namespace {

// Tab n uses entry n - 1 both here and in `kTitles`, so the two lists must keep the same order and
// length.
constexpr const char* kTabs[] = {"Button_myIntegral", "Button_sectionRanking",
                                 "Button_totalRanking"};
constexpr const char* kTitles[] = {"common_text_1173", "king_secret_title_05",
                                   "dragonbattle_text_97"};
constexpr Size kRow{576, 90};
constexpr Color kChosen{42, 26, 0}, kOther{182, 162, 153};
constexpr Size kTitle{180, 40};
// Both the number of places requested and the limit above which `showOwn` no longer gives an exact
// rank.
constexpr int kListed = 100;
constexpr double kAgainSeconds = 3;

}  // namespace

void allianceCompetitionTotleRankView::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("common_text_1173"));
  Node& ranking = node().at("Node_rank");
  setChildText(ranking, "Text_rank", i18n("common_text_2193"));
  setChildText(ranking, "Text_name", i18n("common_text_069"));
  setChildText(ranking, "Text_stage", i18n("showdown_tips_118"));
  setChildText(ranking, "Text_kingdom", i18n("showdown_tips_119"));
  // Members get the bar with their own alliance's place; others get a notice instead.
  const bool isMember = module<allianceMgr>().hasJoinAlliance();
  node().at("Text_no_alliance").setVisible(!isMember);
  node().at("Image_no_alliance").setVisible(!isMember);
  node().at("Panel_touch").setVisible(isMember);
  VornDDeviceFitOffset(ranking);

  // Both child views must exist before `select` runs, because it shows and hides their nodes.
  rules_ = extendedChild<allianceCompetitionRuleView>(*this, "CCS_allianceCompetitionRuleView");
  rewards_ =
      extendedChild<allianceCompetitionRewardView>(*this, "CCS_allianceCompetitionRewardView");
  for (int tab = 1; tab <= int(std::size(kTabs)); ++tab) {
    Button& button = node().at<Button>(kTabs[tab - 1]);
    button.setTitle(i18n(kTitles[tab - 1]));
    VornDAutoSizeButtonText(&button, kTitle);
    bindClick(button, [this, tab] { select(tab); });
  }
  VornDPlaySound();
  select(1);
}

// Marks the chosen tab's button and stops it from taking touches, then shows exactly one of the
// three contents.
void allianceCompetitionTotleRankView::select(int chosen) {
  for (int tab = 1; tab <= int(std::size(kTabs)); ++tab) {
    Button& button = node().at<Button>(kTabs[tab - 1]);
    button.setTouchEnabled(tab != chosen);
    button.setBright(tab != chosen);
    button.setTitleColor(tab == chosen ? kChosen : kOther);
  }
  rules_->node().setVisible(chosen == 1);
  rewards_->node().setVisible(chosen == 2);
  node().at("Node_rank").setVisible(chosen == 3);
  // Choosing the tab is also how the player repeats a refused request; once the ranking is there,
  // the call does nothing.
  if (chosen == 3) loadRanking();
}

Tab allianceCompetitionTotleRankView::tabMain() {
  // `select` can run before the view has a flow, and `loadRanking` then does nothing. This call
  // makes up for it, and also loads the ranking ahead of time when another tab is showing.
  return {{"s1", [this](Context&) { loadRanking(); }}, {"event", g_t::empty_event}};
}

// Loads the ranking once. If the answer is lost or the server fails or is too busy, the request is
// repeated automatically; if it is refused, only when the player chooses the tab again.
void allianceCompetitionTotleRankView::loadRanking() {
  const Ref<Context> flow = c();
  // Needs a flow to run in, no ranking yet, and no request under way. The wait before a repetition
  // belongs to the same flow, so a tap during it doesn't send a second request.
  if (flow && !hasRanking_ && !flow->hasSub("ranking")) flow->call(tabRanking(), "ranking");
}

Tab allianceCompetitionTotleRankView::tabRanking() {
  return {{"s1",
           [this](Context& c) {
             // Shown again in each attempt, as s3 closes it after every reply.
             VornDCreatrNewLoading(&list());
             const Tab request = PlayerModule::tabRequest([](const Args&) {
               return hideLoss(module<allianceCompetitionCtrl>().reqSeasonRank(1, kListed));
             });
             // The reply is stored under this name, and s3 reads it from there.
             c.call(request, "s2", {"reply"});
           }},
          {"s3", [this](Context& c) {
             VornDCloseLoading(&list());
             const Value reply = c.v["reply"];
             // A missing reply has to be ruled out first, since it has no table to check. After
             // the delay the flow goes from s0 on to s1, which sends the request again.
             if (reply.isNothing() || Answer(reply.table()).hasFailed())
               return c.call(g_t::delay(kAgainSeconds), "s0");
             // A refusal ends the flow with `hasRanking_` still false, so the next choice of the
             // tab asks again.
             if (!(reply["err"] == gErrDef::Err_None)) return;
             hasRanking_ = true;
             showRanking(reply["retdata"]["rankList"].table());
             // The player's own record is optional; without it the bar stays as it is.
             if (reply["retdata"]["myRank"].isTable()) showOwn(reply["retdata"]["myRank"].table());
           }}};
}

// Builds the list's layout, which happens once, as `hasRanking_` prevents any later load. Rows are
// created empty and get their record in `refreshCell`.
void allianceCompetitionTotleRankView::showRanking(const Table& rankList) {
  VornDCreateLayout(list().inner(),
                    {.eTable = make<eventTable>(rankList),
                     .scroll = &list(),
                     .createCell =
                         [](const CellInfo&) {
                           Ref<Node> row = createView<allianceCompetitionTotleRankSingle>().node();
                           row->setTouchEnabled(false);
                           return row;
                         },
                     .refreshCell =
                         [](const CellInfo& info) {
                           // The index is the position in the list, which can differ from the rank
                           // in the record; the row uses it to leave out the first dividing line.
                           info.cell->as<allianceCompetitionTotleRankSingle>().initData(
                               info.getData().table(), info.index);
                         },
                     .getCellSize = [](const Value&) { return kRow; }});
  list().jumpToTop();
}

void allianceCompetitionTotleRankView::showOwn(const Table& record) {
  Node& bar = node().at("Panel_touch");
  const int rank = record["rank"].integer();
  setChildText(bar, "Text_index",
               rank == 0 || rank > kListed ? std::to_string(kListed) + "+" : std::to_string(rank));
  competitionParts::showFlag(bar.at("Node_flag"), record);
  Text& name = bar.at<Text>("Text_alliance_name");
  name.setText(competitionParts::allianceName(record));
  setChildText(bar, "Text_own_kingdom", competitionParts::kingdomName(record["kid"]));
  if (const auto tier = allianceCompetitionRead::getAllianceRank(record["score"].integer())) {
    bar.at("Sprite_stage").showFrame(tier->rankImage());
    setChildText(bar, "Text_own_stage", competitionParts::tierName(*tier));
  }
}
