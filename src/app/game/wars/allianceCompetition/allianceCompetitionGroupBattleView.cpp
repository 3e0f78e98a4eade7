// The alliance's group: its three best alliances, the matches of each round, and the time of the
// next matches.
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/common/widgets/timeTabs.h"
#include "app/game/wars/allianceCompetition/allianceCompetitionGroupBattleSingle.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/game/wars/allianceCompetition/groupStandings.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/tellLoss.h"
#include "app/state/contests/allianceCompetitionCtrl.h"

// Loads the group from the server and shows its podium, the matches of one selected round and a
// countdown. `readRound` derives `curRound` from the competition's status; `selectRound` is the
// tab the player looks at, and the two move independently. `tabGroup` fills the group's tables and
// then refreshes the podium, the match list and the time, in that order. A status change reads the
// round and loads the group again, while a tab switch works from the data already held.
class allianceCompetitionGroupBattleView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  Tab tabMain() override;

 private:
  void readRound();
  void loadGroup();
  Tab tabGroup();
  Tab tabRoundCDTime();
  void setRoundCdTime();

  void refreshTopRank();
  void refreshSwitchPage();
  void markRound();
  Table getScrollData() const;
  Value getAllianceInfoByAid(AllianceId aid) const;
  void onSwitch(int round);
  void onHelp();

  CompetitionStatus stateData;
  int curRound = 0, selectRound = 0;
  Table groupAllianceInfos, groupArrangement;
  List<GroupPlace> groupRank;
  // Null until the first group has arrived. Other methods use that as the sign that there is data
  // to show.
  Ref<eventTable> matches_;
  Child<ScrollView> list_{this, "Top_Size_ScrollView_battle"};
  Child<Text> time_{this, "Text_time"};
  Child<Button> standings_{this, "Button_group_rank"};
};

VIEW_CLASS(allianceCompetitionGroupBattleView);
VIEW_SAMPLE(allianceCompetitionGroupBattleView, [] {
  module<allianceCompetitionCtrl>().setState(gAllianceCompetitionState::FIGHT_1 + 2);
  return Args{};
});
VIEW_PHASE(allianceCompetitionGroupBattleView, begin, [] {
  module<allianceCompetitionCtrl>().setState(gAllianceCompetitionState::PREPARE_1);
  return Args{};
});

namespace {

constexpr int kRounds = 5, kPodium = 3;
constexpr Size kMatch{595, 177};
constexpr double kAgainSeconds = 3;

allianceCompetitionCtrl& league() { return module<allianceCompetitionCtrl>(); }

std::string roundName(int round) { return i18n("luckyforfree_09", {{"num", round}}); }

}  // namespace

void allianceCompetitionGroupBattleView::ctor(const Args&) {
  useController = true;
  showTitle(*this, i18n("showdown_tips_058"));
  readRound();
  // With no round under way `curRound` is 6, for which there is no tab, so the last round is
  // selected.
  selectRound = std::min(curRound, kRounds);
  for (int round = 1; round <= kRounds; ++round) {
    Button& tab = node().at<Button>("Button_round_" + std::to_string(round));
    tab.setTag(round);
    tab.setTitle(roundName(round));
    bindClick(tab, [this, round] { onSwitch(round); });
  }
  standings_->setTitle(i18n("showdown_tips_061"));
  standings_->setEnabled(false);  // until the standings have arrived
  bindClick(*standings_, [this] {
    openPanel("allianceCompetitionGroupRankView", {groupAllianceInfos, groupRank});
  });
  bindClick(node().at("Button_help"), [this] { onHelp(); });
  // The podium stays hidden until `refreshTopRank` knows how many places are taken.
  for (int place = 1; place <= kPodium; ++place)
    node().at("Node_top_" + std::to_string(place)).setVisible(false);
  markRound();
}

void allianceCompetitionGroupBattleView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIACNE_COMPETITION_STATUS_CHANGE", [this](const Table&) {
    if (!competitionParts::staysOpen(*this)) return;
    // Only `curRound` changes here. `selectRound` is left alone, so the player stays on the tab
    // they were reading.
    readRound();
    loadGroup();
  });
}

// Sets `curRound` to the round being fought or prepared, or past the last round if there is none.
void allianceCompetitionGroupBattleView::readRound() {
  stateData = league().getACStatusData();
  const int* fought = gACBattleRound.find(stateData.state());
  const int* prepared = gACPrepareRound.find(stateData.state());
  // The fallback of 6 lies above each round that can be selected, so `tabRoundCDTime` then treats
  // all of them as over.
  curRound = fought ? *fought : prepared ? *prepared : kRounds + 1;
}

// ---- the group

Tab allianceCompetitionGroupBattleView::tabMain() {
  return {{"s1", [this](Context&) { loadGroup(); }}, {"event", g_t::empty_event}};
}

void allianceCompetitionGroupBattleView::loadGroup() {
  const Ref<Context> flow = c();
  if (!flow) return;
  // A status change can arrive while a request is still running. Ending the old flow first keeps
  // two answers from filling the same tables.
  flow->abort("group");
  flow->call(tabGroup(), "group");
}

Tab allianceCompetitionGroupBattleView::tabGroup() {
  return {{"s1", [this](Context&) { VornDShowLoading(&*list_); }},
          {"s2",
           [](Context& c) {
             const Tab request = PlayerModule::tabRequest(
                 [](const Args&) { return hideLoss(league().reqGroupRankInfo()); });
             c.call(request, "s3", {"reply"});
           }},
          {"s4",
           [this](Context& c) {
             VornDCloseLoading(&*list_);
             const Value reply = c.v["reply"];
             // Without an answer there is nothing to show: request the group again after a pause.
             if (reply.isNothing() || Answer(reply.table()).hasFailed())
               return c.call(g_t::delay(kAgainSeconds), "s1");
             // An answer that carries an error ends the flow without a retry. If no group has been
             // loaded before, `matches_` is still null, and the next tap on a round tab starts a
             // new request.
             if (!(reply["err"] == gErrDef::Err_None)) return;
             groupAllianceInfos = reply["retdata"]["groupAllianceInfos"].table();
             groupArrangement = reply["retdata"]["groupArrangement"].table();
             // Built from `groupAllianceInfos`, so that table has to be replaced first. The podium
             // and the standings panel both look up each place's alliance in it.
             groupRank = groupStandings(groupAllianceInfos, module<allianceMgr>().getOwnAid());
             standings_->setEnabled(true);
             refreshTopRank();
             refreshSwitchPage();
             // Has to follow `refreshSwitchPage`, which creates `matches_`: while that is null,
             // `setRoundCdTime` returns without starting the countdown.
             setRoundCdTime();
           }},
          {"final", [this](Context&) { VornDCloseLoading(&*list_); }}};
}

Value allianceCompetitionGroupBattleView::getAllianceInfoByAid(AllianceId aid) const {
  // The table is keyed by the id as text, not as a number.
  return groupAllianceInfos[aid.text()];
}

void allianceCompetitionGroupBattleView::refreshTopRank() {
  for (int place = 1; place <= kPodium; ++place) {
    Node& stand = node().at("Node_top_" + std::to_string(place));
    // A group with two alliances shows two stands and hides the third; the loop must not read
    // `groupRank` past its end.
    stand.setVisible(place <= groupRank.size());
    if (!stand.isVisible()) continue;
    const Value alliance = getAllianceInfoByAid(groupRank[place].aid());
    const Value info = alliance["baseShowData"]["allianceShowInfo"];
    competitionParts::showFlag(stand.at("Node_flag"), info);
    stand.at("Image_rank").showFrame(rankMedal(place, true));
    Text& name = stand.at<Text>("Text_name");
    name.setText(competitionParts::allianceName(info));
    setChildText(stand, "Text_kingdom", competitionParts::kingdomName(alliance["kid"]));
  }
}

Table allianceCompetitionGroupBattleView::getScrollData() const {
  Table matches;
  // Each entry of a round is one match, with one alliance's id as the key and the other's as the
  // value. `transformBothAid` settles which of the two goes to the left.
  for (const Table::Entry& pair : groupArrangement[selectRound].table()) {
    const auto [left, right, isTrans] =
        allianceCompetitionRead::transformBothAid(pair.key, pair.value);
    matches.push(Table{{"atkAlliance", getAllianceInfoByAid(left)},
                       {"defAlliance", getAllianceInfoByAid(right)}});
  }
  return matches;
}

void allianceCompetitionGroupBattleView::refreshSwitchPage() {
  // The layout is built once. Later calls swap the rows of the `eventTable` it already holds, both
  // for another round and for a reloaded group.
  if (matches_) return matches_->replace(getScrollData());
  matches_ = make<eventTable>(getScrollData());
  VornDCreateLayout(list_->inner(),
                    {.eTable = matches_,
                     .scroll = &*list_,
                     .createCell =
                         [](const CellInfo&) {
                           Ref<Node> cell =
                               createView<allianceCompetitionGroupBattleSingle>().node();
                           cell->setTouchEnabled(false);
                           return cell;
                         },
                     .refreshCell =
                         [this](const CellInfo& info) {
                           info.cell->as<allianceCompetitionGroupBattleSingle>().initData(
                               info.getData().table(), selectRound);
                         },
                     .getCellSize = [](const Value&) { return kMatch; }});
  list_->jumpToTop();
}

// ---- the rounds

void allianceCompetitionGroupBattleView::markRound() {
  Node& mask = node().at("Node_select");
  mask.setPosition(node().at("Button_round_" + std::to_string(selectRound)).position());
  setChildText(mask, "Text_select", roundName(selectRound));
}

void allianceCompetitionGroupBattleView::onSwitch(int round) {
  // This stands before the check for the same round, so that tapping the tab already selected can
  // also repeat a refused request.
  if (const Ref<Context> flow = c(); flow && !matches_ && !flow->hasSub("group"))
    loadGroup();  // the server refused the last request
  if (round == selectRound) return;
  // Must be set before the refresh, because `getScrollData` and the cells' `refreshCell` both read
  // `selectRound`.
  selectRound = round;
  if (matches_) refreshSwitchPage();
  markRound();
  setRoundCdTime();
}

void allianceCompetitionGroupBattleView::setRoundCdTime() {
  Ref<Context> flow = c();
  if (!flow || !matches_) return;
  // Replaces the running countdown; otherwise the old and the new one would both write to `time_`.
  flow->abort("round_time");
  flow->call(tabRoundCDTime(), "round_time");
}

Tab allianceCompetitionGroupBattleView::tabRoundCDTime() {
  return {{"s1", [this](Context& c) {
             stateData = league().getACStatusData();
             // A round that is already over gets a fixed text and no countdown.
             if (curRound > selectRound) return time_->setText(i18n("common_text_2601"));
             using namespace allianceCompetitionRead;
             const bool isFight = gACBattleRound.find(stateData.state()) != nullptr;
             const int later = selectRound - curRound;
             double end = stateData.stateBeginTime() + stateData.stateDuration();
             // Moves the end of the current phase to the start of the selected round's battle.
             // Suppose round 2 is current and round 4 selected, so `later` is 2. During the
             // preparation of round 2, two battles and two preparations still lie between, which
             // is twice the sum. During the battle of round 2 its own battle time is already part
             // of `end`, so one battle is taken off.
             if (later > 0)
               end += (getPeriodTime() + getBattleTime()) * later - (isFight ? getBattleTime() : 0);
             c.call(VornDTabCountDown(end, *time_,
                                      [isFight, later](double seconds) {
                                        const std::string time =
                                            VornDConvertSecondToString(seconds);
                                        // For a later round the time runs to its battle. For the
                                        // current round it runs to the end of the present phase,
                                        // so the text depends on whether that is the battle or the
                                        // preparation.
                                        if (later > 0)
                                          return i18n("common_text_4065", {{"time", time}});
                                        return isFight
                                                   ? i18n("common_text_1000",
                                                          {{"name", i18n("subscribe_gift_text_09")},
                                                           {"msg", time}})
                                                   : i18n("showdown_tips_060", {{"time", time}});
                                      }),
                    "time");
           }}};
}

void allianceCompetitionGroupBattleView::onHelp() {
  VornDShowHelpMsgTip(
      i18n_embed_html("showdown_tips_059",
                      Table{{"s1", inColor("#F5D2AF")}, {"__default", inColor("#FFF9CB")}}),
      {.align = Align(VornDFLabelR()), .isRichText = true});
}
