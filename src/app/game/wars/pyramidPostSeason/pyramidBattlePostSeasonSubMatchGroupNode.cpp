/*
 * Runs a light over the area cells until it rests on the one drawn for the player's alliance, and
 * picks the lines of text that fit the state. A press of the button only sends the request: the
 * server's message starts the light through playDrawLotAction, and timerLightLoop then moves it
 * step by step. While isPlayingAction is set, refreshView leaves the light alone and withholds the
 * result, so it has to run again after stopLight.
 */
#include "app/game/wars/pyramidPostSeason/pyramidBattlePostSeasonSubMatchGroupNode.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/contests/pyramidWar/pyramidClientModule.h"
#include "app/state/contests/pyramidWar/pyramidNewPostSeasonWarCtrl.h"

VIEW_CLASS(pyramidBattlePostSeasonSubMatchGroupNode, .isPart = true);

namespace {

constexpr double kTick = 0.01, kSlowing = 0.6;
constexpr int kLastFreeStep = 22;  // up to this step the light doesn't stop at the drawn cell

pyramidNewPostSeasonWarCtrl& postSeason() { return module<pyramidNewPostSeasonWarCtrl>(); }

}  // namespace

void pyramidBattlePostSeasonSubMatchGroupNode::ctor(const Args& params) {
  pyramidDrawNode::ctor(params);
  for (int area = 1; area <= gPyramidWarMatchArea; ++area) {
    setChildText(*cell(area), "Text_NO", "NO." + std::to_string(area));
    bindClick(cell(area)->at("Image_Bg"),
              [area] { openPanel("pyramidBattleSubMatchGroupInfoView", {area}); });
  }
  light(0);
  bindClick(*draw_, [this] { btnDrawClickCallBack(); });
  showLines({.head = i18n("Seasonfight_text_38"), .hint = i18n("Seasonfight_text_29")});
}

void pyramidBattlePostSeasonSubMatchGroupNode::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_SERVER_PYRAMIDBATTLE_HC_GROUP_DROW_LOTS",
                  [this](const Table&) { playDrawLotAction(); });
}

Node* pyramidBattlePostSeasonSubMatchGroupNode::cell(int area) const {
  return node().at("Node_Groups").child("Node_Group_" + std::to_string(area));
}

// Lights only the cell of that area, or none for 0.
void pyramidBattlePostSeasonSubMatchGroupNode::light(int area) {
  for (int i = 1; i <= gPyramidWarMatchArea; ++i)
    cell(i)->at("Sprite_Selected").setVisible(i == area);
  if (area) light_->setPosition(cell(area)->position());
}

// Marks the cell of the alliance's area, unless the light is still running. Returns false if the
// area has no cell.
bool pyramidBattlePostSeasonSubMatchGroupNode::markOwnArea() {
  const int area = postSeason().getMyAllianceLotAreaId();
  if (!cell(area)) return false;
  if (isPlayingAction) return true;
  light(area);
  light_->setVisible(true);
  return true;
}

// Goes from the general case to the particular: in other states nothing changes, then come no
// alliance, one that isn't playing, one that has still to draw, and last one with an area.
void pyramidBattlePostSeasonSubMatchGroupNode::refreshView() {
  const int state = postSeason().getPostSeasonWarState();
  const int area = postSeason().getMyAllianceLotAreaId();
  const bool isDraw = state == ePyramidWarState::DRAW_LOTS;
  if (!isDraw && state != ePyramidWarState::DOUBLE_LOST) return;
  if (!isPlayingAction) {  // the player may have changed alliances since the draw
    light(0);
    light_->setVisible(false);
  }
  const std::string head = isDraw ? i18n("Seasonfight_text_38") : "";
  if (!module<allianceMgr>().hasJoinAlliance())
    return showLines({.head = head, .result = i18n("common_text_067")});
  if (!postSeason().isMyAlliancePlaying()) {
    const bool isUnknown = isDraw && area == -1;
    return showLines(
        {.head = head, .result = i18n(isUnknown ? "Seasonfight_text_41" : "Seasonfight_tips_07")});
  }
  if (isDraw && !postSeason().isMyAllianceHasDrawLot())
    return showLines(
        {.head = head, .hint = i18n("Seasonfight_text_29"), .canDraw = true, .isCounting = true});
  // markOwnArea stands first so that it runs in both states. After the draw, an area without a
  // cell leaves the lines as they were.
  if (!markOwnArea() && !isDraw) return;
  showLines({.head = "",
             .result = isPlayingAction ? "" : i18n("Seasonfight_text_17") + std::to_string(area),
             .isCounting = isDraw});
}

void pyramidBattlePostSeasonSubMatchGroupNode::btnDrawClickCallBack() {
  if (!pyramidClientModule::isMeOfficer())
    return void(VornDShowMsgTip(i18n("Seasonfight_text_29")));
  postSeason().reqPwHcGroupDrowLots();
  refreshView();
}

void pyramidBattlePostSeasonSubMatchGroupNode::playDrawLotAction() {
  // Without a cell the light would never stop.
  if (!cell(postSeason().getMyAllianceLotAreaId())) return;
  // Both counters start afresh, so that a repeated draw begins at full speed.
  tickCount = 0;
  tickThreholdCount = 1;
  // Has to come before refreshView: it sets isPlayingAction, which hides the button and the result
  // while the light runs.
  startLight(kTick, [this] { timerLightLoop(); });
  refreshView();
}

// Runs every kTick seconds, but moves the light only once tickCount has passed the threshold. At a
// threshold of 1 two calls just count and the third moves, so the step takes 0.03 seconds.
void pyramidBattlePostSeasonSubMatchGroupNode::timerLightLoop() {
  if (tickCount <= tickThreholdCount) {
    ++tickCount;
    return;
  }
  tickCount = 0;
  // Index is still that of the step before. The first, -1, lowers the threshold slightly; later
  // ones add more and more, with eight areas 0.6 * 16 / 8 = 1.2 at Index 16.
  tickThreholdCount += kSlowing * Index / gPyramidWarMatchArea;
  playTick();
  ++Index;
  const int area = Index % gPyramidWarMatchArea + 1;
  light(area);
  // With eight areas, the light stops between Index 23 (area 8) and Index 30 (area 7). For area 3
  // it passes Index 2, 10 and 18 and stops at 26, as 26 % 8 + 1 = 3.
  if (area != postSeason().getMyAllianceLotAreaId() || Index <= kLastFreeStep) return;
  stopLight();
  showResult(i18n("Seasonfight_tips_06", {{"num", area}}));
  refreshView();
}
