/*
 * Fills one cell with a match and replays it on request. `initData` keeps the match and the round,
 * reads both scores from the alliances' `winFlags` under the round's number, and lets
 * `refreshAllianceInfo` draw each side. The replay button starts `tabRestart`, which looks up the
 * record id in the same `winFlags` entry, requests the report and opens the replay panel with it.
 */
#include "app/game/wars/allianceCompetition/allianceCompetitionGroupBattleSingle.h"

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/game/wars/allianceCompetition/competitionParts.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/allianceCompetitionCtrl.h"
#include "engine/layout/layout.h"

VIEW_CLASS(allianceCompetitionGroupBattleSingle);

Ref<Node> allianceCompetitionGroupBattleSingle::makeNode(const ViewTarget&) {
  return loadLayout("allianceCompetitionGroupBattleSingle");
}

void allianceCompetitionGroupBattleSingle::ctor(const Args&) {
  useController = true;
  Button& replay = node().at<Button>("Button_replay");
  replay.setTitle(i18n("showdown_tips_063"));
  bindCellTap(replay, [this] {
    // A running "restart" blocks another one, so repeated taps do not send several requests or
    // open several panels.
    Ref<Context> flow = c();
    if (flow && !flow->hasSub("restart")) flow->call(tabRestart(), "restart");
  });
}

void allianceCompetitionGroupBattleSingle::initData(const Table& match, int round) {
  match_ = match;
  round_ = round;
  const Value left = match["atkAlliance"], right = match["defAlliance"];
  const std::string key = std::to_string(round);
  // The left alliance's entry alone decides whether the match has been fought. Without it both
  // scores stay 0 and the waiting node takes the place of the result.
  const bool hasResult = left["winFlags"][key].isTable();
  const int leftScore = hasResult ? left["winFlags"][key]["score"].integer() : 0;
  const int rightScore = hasResult ? right["winFlags"][key]["score"].integer() : 0;
  node().at("Node_result").setVisible(hasResult);
  node().at("Node_wait").setVisible(!hasResult);
  setChildText(node(), "Text_score", competitionParts::scoreText(leftScore, rightScore));

  const bool isOwn = left["aid"].num() == module<allianceMgr>().getOwnAid();
  node()
      .at("Image_bg_1")
      .showFrame(isOwn ? "zym_zhengbasai_dikuang00.png" : "zym_zhengbasai_dikuang002.png");
  node()
      .at("Image_bg_2")
      .showFrame(isOwn ? "zym_zhengbasai_dikuang001.png" : "zym_zhengbasai_dikuang003.png");
  // Both comparisons are strict, so a draw such as 2:2, or a match without a result, marks neither
  // side as the winner.
  refreshAllianceInfo(node().at("Node_blue"), left, leftScore > rightScore);
  refreshAllianceInfo(node().at("Node_red"), right, rightScore > leftScore);
}

void allianceCompetitionGroupBattleSingle::refreshAllianceInfo(Node& side, const Value& alliance,
                                                               bool isWinner) {
  const Value info = alliance["baseShowData"]["allianceShowInfo"];
  competitionParts::showFlag(side.at("Node_flag"), info);
  setChildText(side, "Text_kingdom", competitionParts::kingdomName(alliance["kid"]));
  setChildText(side, "Text_name", competitionParts::allianceName(info));
  side.at("Image_win").setVisible(isWinner);
}

Tab allianceCompetitionGroupBattleSingle::tabRestart() {
  // The record id and the round are captured by the steps below, so a running replay keeps its
  // match even if `initData` gives this cell another one.
  const Value record = match_["atkAlliance"]["winFlags"][std::to_string(round_)]["warRecordId"];
  return {{"s1",
           [record](Context& c) {
             VornDShowLoading();
             // The request runs under the name `s2` and leaves its answer in `reply`, which `s3`
             // picks up.
             c.call(tabRequest(allianceCompetitionCtrl::reqWarReport, record.num()), "s2",
                    {"reply"});
           }},
          {"s3",
           [record, round = round_](Context& c) {
             const Value reply = c.v["reply"];
             if (!(reply["err"] == gErrDef::Err_None)) return;
             Table report = reply["retdata"]["warReportData"].table();
             // The replay panel gets a single table, so the round and the record id are added to
             // the report itself.
             report.merge({{"round", round}, {"warRecordId", record}});
             VornDCreatePanel("allianceCompetitionVedio", {}, {report})->show();
           }},
          {"final", [](Context&) { VornDCloseLoading(); }}};
}
