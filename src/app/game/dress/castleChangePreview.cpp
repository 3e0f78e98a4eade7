// Where the chosen dress is seen: on the castle in the city, or on the ground of the world map.
#include <algorithm>

#include "app/common/effects/effectNodes.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/constdef/buildDef.h"
#include "app/constdef/dressDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/city/cityOverlays.h"
#include "app/facade/world/navigation.h"
#include "app/game/dress/castleChangeView.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

namespace {

constexpr int kFirstCastle = 80510211, kCastleSlot = 1050;
constexpr double kBandStart = -720, kBandEnd = 1340, kBandTime = 1, kFadeTime = 0.5;
constexpr double kFlipTime = 0.2;
constexpr const char* kModel = "mainCitySkin_";

double screenHeight() { return Stage::get().display().height; }

// In the middle of what the lower panel leaves free.
dressStage::March march() {
  const double height = screenHeight();
  // These starting values hold for heights between 960 and 1136; the lines below adjust them for
  // shorter and taller screens.
  dressStage::March way{.middle = {320, 560}, .begin = {-70, 100}, .end = {400, 0}, .time = 10};
  // The end point follows the screen height but never drops under 680: a height of 1280 gives 800,
  // while 1136 would give 656 and so gets 680.
  way.end.y = std::max(height - 480, 680.0);
  if (height <= 960) way.middle = {VornDFIsRA() ? 300.0 : 340.0, height / 2 + 50};
  // Halfway between 552 and 443 below the top edge: at a height of 1136 that is 70.5 + 552 =
  // 622.5.
  if (height >= 1136) way.middle = {320, (height - 443 - 552) / 2 + 552};
  if (height <= 960 || height >= 1136) way.begin = {-70, 70};
  // Comes last, since the branches above set x in plain 640-wide layout coordinates.
  way.middle.x = VornDFPosX(way.middle.x, 640);
  way.spans = Table::list({Table{{"distancePrecent", 30}, {"time", 10}},
                           Table{{"distancePrecent", 100}, {"time", 9999}}});
  return way;
}

}  // namespace

void castleChangeView::initWorldCastle() {
  // The army is built only while the stage is not built yet, whereas build() below runs on each
  // call.
  if (!stage_.isBuilt()) stage_.buildArmy(node(), march());
  // The height of spriteLine in this view's own coordinates. The ground fills the space from there
  // to the top of the screen; with a line at 400 and a screen of 1136 that is 736, which puts the
  // castle at 318.
  const double low = node().toNode(node().at("spriteLine").toWorld({0, 0})).y;
  const double height = screenHeight() - low;
  stage_.build(node(), {.area = {0, low - 1, 640, height},
                        .frame = "worldMap/tiledmap.png",
                        .castle = {320, height / 2 - 50},
                        .castleSkin = kFirstCastle});
  isWorld_ = false;
}

void castleChangeView::showMask(bool isShown) {
  // The mask is made on first need and afterwards only shown or hidden. Hiding one that was never
  // made does nothing.
  Node* mask = node().child("_bg");
  if (!mask && isShown) {
    VornDUpdateBuildingBg2(node(), node().at("Panel_buff"));
    mask = node().child("_bg");
  }
  if (mask) mask->setVisible(isShown);
}

void castleChangeView::changeWorld(bool toWorld) {
  if (!stage_.isBuilt()) return;
  // currentType() is a number while the dress types are strings, hence the conversion before
  // comparing.
  const bool isMarch = std::to_string(currentType()) == gDressType::MARCH;
  const bool isShown = stage_.showsCastle() || stage_.showsArmy();
  // Already on the wanted side: no band and no fade, only a swap between castle and army to suit
  // the current type.
  if (isShown == toWorld) {
    if (toWorld) stage_.show(!isMarch, isMarch);
    return;
  }
  isWorld_ = toWorld;
  Node& band = node().at("Top_Image_black");
  // Stops a switch that is still running, so that two moves or fades do not pull on the same node.
  band.stopActions();
  stage_.ground().stopActions();
  band.setX(kBandStart);
  // Going back hides castle and army at once, while the ground under them fades out in half a
  // second. The band needs a full second to cross, so it outlasts the fade.
  toWorld ? stage_.show(!isMarch, isMarch) : stage_.show(false, false);
  stage_.ground().run(fadeTo(kFadeTime, toWorld ? 255 : 0));
  band.run(moveTo(kBandTime, {kBandEnd, band.y()}));
}

void castleChangeView::refreshCastleSkin(const Table& message) {
  const Value dress = message["skinID"];
  // Nothing can be worn before initWorldCastle() has built the stage, and a message without a
  // skinID names no dress.
  if (!stage_.isBuilt() || dress.isNothing()) return;
  const std::string type = dressltCtrl::getDressType(dress);
  if (type == gDressType::CASTLE_NAMEPLATE) {
    showMask(true);
    // The castle has to be on show first, because tryNameplate() animates the plate on it.
    changeWorld(true);
    return tryNameplate(dress);
  }
  if (type == gDressType::MARCH) {
    changeWorld(true);
    showMask(true);
    return stage_.wear(dress);
  }
  // Without the city behind the screen there is only the map.
  if (isInWorld() || !VornDIsInMainCity()) changeWorld(true);
  stage_.wear(dress);
  if (type != gDressType::CASTLE) return;
  shine();
  // If the army is still in view from a march dress, the castle takes its place so that the new
  // skin can be seen.
  if (stage_.showsArmy()) stage_.show(true, false);
}

void castleChangeView::tryNameplate(const Value& dress) {
  stage_.wear(dress);
  Node& plate = *stage_.castle().image_nameBgSkin;
  // Checked after wear(), as a plate that is not showing has nothing to flip.
  if (!plate.isVisible()) return;
  plate.stopActions();
  // A flip cut short may leave the plate flattened, so it starts again from full height.
  plate.setScaleY(1);
  auto sparkle = [this] {
    Node& castle = stage_.castle();
    // One effect node is kept under its name and restarted, so repeated tries do not pile up
    // children.
    if (Node* known = castle.child("et_node")) return VornDResetEffectNode(known);
    Ref<Node> effect = VornDCreateEffectNode(
        {{.plist = "et_tishi_button_01.plist", .pos = {0, -80}, .scale = {0.4, 0.6}},
         {.plist = "et_tishi_button_02.plist", .pos = {0, -80}, .scale = {2.5, 1.2}}},
        "Effect/MainCity_effect/");
    effect->setName("et_node");
    castle.addChild(effect, 5);
  };
  // The plate folds flat in 0.2 seconds, the sparkle starts, and after another 0.2 the plate opens
  // again: 0.6 in all.
  plate.run(sequence(
      {scaleTo(kFlipTime, 1, 0), own(sparkle), delay(kFlipTime), scaleTo(kFlipTime, 1, 1)}));
}

// Light around a castle that was just dressed.
void castleChangeView::shine() {
  Node& ground = stage_.ground();
  if (Node* known = ground.child("et_node_castle_world")) return VornDResetEffectNode(known);
  Ref<Node> effect = VornDCreateEffectNode(
      {{.plist = "et_chengbaoqh_01.plist", .scale = {3.55, 1.92}},
       {.plist = "et_chengbaoqh_01.plist", .pos = {0, 42}, .scale = {2.97, 1.92}, .rotate = 90},
       {.plist = "et_chengbaoqh_02.plist", .pos = {0, 16}, .scale = 2.88},
       {.plist = "et_chengbaoqh_03.plist", .pos = {0, 30}, .scale = {2.3, 2.26}},
       {.plist = "et_chengbaoqh_04.plist", .pos = {0, 55}, .scale = {1.1, 2.3}}},
      "Effect/UI_effect/");
  effect->setName("et_node_castle_world");
  // The light is a child of the ground, not of the castle, so it needs the castle's position. That
  // is read once, when the effect is first made.
  effect->setPosition(stage_.castle().position());
  ground.addChild(effect, 99);
}

void castleChangeView::fileDownloadByKey(const Table& message) {
  const std::string key = message["key"].text();
  // The model name may stand anywhere in the key; what follows it must be a number.
  // "mainCitySkin_7" gives 7.
  const std::size_t at = key.find(kModel);
  if (at == std::string::npos || !curDressData_) return;
  const Value model =
      parseNumber(std::string_view(key).substr(at + std::string_view(kModel).size()));
  // Only the model of the dress now chosen matters; other finished downloads leave the preview
  // alone.
  if (model.isNothing() || model.num() != castleSkinRead::getCastleType(curDressData_->dressID()))
    return;
  VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", {{"skinID", curDressData_->dressID()}});
}

void castleChangeView::onExitPanel() {
  VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", {{"isEnd", true}});
  VornDSendMessage("MESSAGE_CASTLE_PREVIEW_END");
  VornDHideCurrentSceneViewAndMainUI({{"isHideMainUI", false}});
  // The second edition finds the castle by building id and returns here; the first goes by slot
  // index and also sets the scale.
  if (gzym()) return VornDSendMessage("MESSAGE_ZYM_CITY_GOTO", {{"bid", BUILDID::CASTLE}});
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
                    {"buildIndex", kCastleSlot},
                    {"scale", 0.9},
                    {"skip", true},
                    {"showName", "no"}});
}
