/*
 * Shows two halves, the player's progress and the alliance's, with the same functions, which take
 * what differs from `Half`. The constructor sets up the texts, clicks and chests and draws both
 * halves with zero scores. `req4Data` then asks for the progress, which arrives as a message
 * rather than as the request's answer; `initData` stores it in the halves and redraws them. Chests
 * are created once and afterwards only updated.
 */
#include "app/game/wars/kingdomWar/kingdomBattleTarget.h"

#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/conquestWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/base/keepAsking.h"
#include "app/state/contests/conquestWarCtrl.h"
#include "app/state/contests/conquestWarltCtrl.h"
#include "engine/widgets/loadingBar.h"

VIEW_CLASS(kingdomBattleTarget);

namespace {

constexpr Color kLink{92, 127, 157};

}  // namespace

void kingdomBattleTarget::ctor(const Args&) {
  node().setTouchEnabled(false);
  // Must come before `initHalf`, which uses it to choose between the alliance's progress and the
  // hint for players without one.
  isMember_ = module<allianceMgr>().hasJoinAlliance();
  initHalf(own_);
  initHalf(alliance_);
}

void kingdomBattleTarget::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_STAGE",
                  [this](const Table& message) {
                    VornDCloseLoading(this);
                    // A message without a table still ends the loading, and the values shown
                    // before stay.
                    if (message["data"].isTable()) initData(message["data"].table());
                  });
}

void kingdomBattleTarget::req4Data() {
  const auto ask = [] { return module<conquestWarCtrl>().reqGetConquestWarStageInfo(); };
  // During the war this is called every minute, so only the first request is repeated until it
  // succeeds.
  if (std::exchange(hasAsked_, true))
    ask();
  else
    keepAsking(*this, ask);
  VornDCreatrNewLoading(this, {.isTransparent = true});
}

void kingdomBattleTarget::initData(const Table& data) {
  own_.score = data["personScore"].num();
  own_.rank = data["personRank"].integer();
  own_.info = data["personStageInfo"].table();
  alliance_.score = data["allianceScore"].num();
  alliance_.rank = data["allianceRank"].integer();
  alliance_.info = data["allianceStageInfo"].table();
  showHalf(own_);
  showHalf(alliance_);
}

// ---- one half: the player's progress, or the alliance's

void kingdomBattleTarget::initHalf(Half& half) {
  using namespace gConquestWarStageRewardType;
  Node& block = node().at(half.node);
  setChildText(block, "text_title", i18n(half.title));
  Text& more = block.at<Text>("Text_more");
  more.setText(i18n("common_text_1250"));
  VornDDrawTextUnderLine(more, kLink, half.isAlliance ? 1 : 2);
  if (half.isAlliance) {
    Node& hint = block.at("text_alliance_tip");
    setChildText(block, "text_alliance_tip", i18n("common_text_3151"));
    hint.setVisible(!isMember_);
    block.at("Node_info").setVisible(isMember_);
    block.at("Node_rank").setVisible(isMember_);
  }
  // Without an alliance, its half gets no clicks, stages or chests.
  if (!half.isAlliance || isMember_) {
    bindClick(block.at("btn_help"), [] { openPanel("kingdomBattlePriceView"); });
    bindClick(block.at(half.isAlliance ? "btn_help_score" : "btn_my_rank"),
              [screen = half.isAlliance ? "kingdomBattleAllianceRankView"
                                        : "kingdomBattleRankView"] { openPanel(screen); });
    // The stages must be loaded before `layChests`, which makes one chest for each.
    half.stages = conquestWarltCtrl::getStageRewardByType(half.isAlliance ? ALLIANCE : PERSON);
    layChests(half);
  }
  showHalf(half);
}

// Spaces the chests evenly, however many points their stages need.
void kingdomBattleTarget::layChests(Half& half) {
  Node& row = node().at(half.node).at("Panel_box");
  const int count = half.stages.size();
  for (int i = 0; i < count; ++i) {
    auto chest = createView<kingdomBattleTargetBox>();
    // With a row 600 wide and four chests the distances are 0, 200, 400 and 600. A single chest
    // gets 0, which avoids dividing by zero.
    const double distance = count > 1 ? i * row.width() / (count - 1) : 0;
    // The position is measured from the opposite end, so the first of those chests passes 600 and
    // the last 0. `showProgress` passes its marker's position the same way, so both run in the
    // same direction.
    chest->node().setPosition(VornDFPosX(row.width() - distance, row.width()), 0);
    row.addChild(chest.node());
    half.chests.push_back(chest);
  }
}

void kingdomBattleTarget::showHalf(const Half& half) {
  // Membership is checked again because the player may have left since the panel was created.
  // Someone who joined since then also gets 0 points here, as their half has no chests.
  if (half.isAlliance && (!isMember_ || !module<allianceMgr>().hasJoinAlliance()))
    return showPoints(half, 0);
  showPoints(half, half.score);
  VornDSetRankNodeDisplay(node().at(half.node).at("Node_rank"), half.rank, {.ishideBg = true});
  showProgress(half);
  for (std::size_t i = 0; i < half.chests.size(); ++i) {
    // Chests are counted from 0 but stages from 1: `chests[0]` shows stage 1.
    const int stage = int(i) + 1;
    const Table data = half.stages[stage].table();
    half.chests[i]->initWithData(
        Table{{"goal", data["needscore"]},
              {"curGoal", half.score},
              {"alliance", half.isAlliance},
              {"index", stage},
              {"isReceived", half.info.byId(stage)["receiveStatus"].integer()},
              {"data", data}});
  }
}

void kingdomBattleTarget::showPoints(const Half& half, double points) {
  // "num" colours the number and "__default" the text around it.
  const Table number{{"color", gzym() ? "#006400" : "#ffeebb"}},
      rest{{"color", gzym() ? "#321201" : "#ffffff"}};
  setChildText(node().at(half.node), "text_score",
               i18n_html(half.points, {{"num", thousandsText(points)}},
                         {{"num", number}, {"__default", rest}}));
}

void kingdomBattleTarget::showProgress(const Half& half) {
  // Without stages there is no last one to measure the score against.
  if (half.stages.isEmpty()) return;
  Node& progress = node().at(half.node).at("progress");
  // The last stage's points stand for the full bar, so the stages must be in ascending order.
  const double last = half.stages[half.stages.size()]["needscore"].num();
  // A score of 1500 with a last stage of 2000 gives 0.75: the bar is at 75 percent, and on a width
  // of 400 the marker passes 100. A higher score is capped at 1, and a last stage that needs no
  // points counts as full.
  const double share = last > 0 ? std::min(half.score / last, 1.0) : 1;
  const double width = progress.at("bg_progress").width();
  progress.at<LoadingBar>("LoadingBar").setPercent(share * 100);
  progress.at("img_score_cur").setX(VornDFPosX(width - share * width, width));
}
