// The preview of the selected dress: on the castle in the city, or on a piece of the world map.
#include <algorithm>

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/player/dressDef.h"
#include "app/facade/city/cityOverlays.h"
#include "app/facade/world/navigation.h"
#include "app/game/items/dress/castleChangeView.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "engine/scene/stage.h"

namespace {

constexpr int kFirstCastle = 80510211;
constexpr int kStageZ = -3;  // behind the dark area around the castle
constexpr const char* kModel = "mainCitySkin_";

double screenHeight() { return Stage::get().display().height; }

// Places the march in the middle of the area above the lower panel, with the light around the
// troops below `top`.
void placeMarch(dressStage::Places& places, double top) {
  // How far the troops have marched, as a share of their way, and the height of the light above
  // them.
  constexpr double kShown = 0.3, kLight = 90;
  const double height = screenHeight();
  places.troops = {320, 560};
  if (height <= 960) places.troops = {VornDFIsRA() ? 300.0 : 340.0, height / 2 + 50};
  if (height >= 1136) places.troops = {320, (height - 443 - 552) / 2 + 552};
  places.begin = height <= 960 || height >= 1136 ? Point{-70, 70} : Point{-70, 100};
  places.end = {400, std::max(height - 480, 680.0)};
  const double troops = places.begin.y + (places.end.y - places.begin.y) * kShown;
  places.troops.y = std::min(places.troops.y, top - kLight - troops);
}

}  // namespace

void castleChangeView::initWorldCastle() {
  if (stage_) stage_->removeFromParent();
  const double height = screenHeight() - heightOf("spriteLine") + 1;
  stage_ = make<dressStage>(height, &node().at("Top_Image_black"));
  stage_->setChangesAtOnce();
  dressStage::Places places{.ground = "worldMap/tiledmap.png",
                            .castle = {320, height / 2 - 50},
                            .castleSkin = kFirstCastle};
  placeMarch(places, heightOf("Button_bag"));
  places.troops = places.troops - stage_->position();
  stage_->build(places);
  node().addChild(stage_, kStageZ);
}

double castleChangeView::heightOf(std::string_view part) const {
  return node().toNode(node().at(part).toWorld({0, 0})).y;
}

void castleChangeView::showMask(bool isShown) {
  Node* mask = node().child("_bg");
  if (!mask && isShown) {
    VornDUpdateBuildingBg2(node(), node().at("Panel_buff"));
    mask = node().child("_bg");
  }
  if (mask) mask->setVisible(isShown);
}

void castleChangeView::changeWorld(bool toWorld) {
  const bool isMarch = std::to_string(curDressType_) == gDressType::MARCH;
  if (stage_) stage_->changeWorld(toWorld, isMarch ? dressStage::Troops : dressStage::Castle);
}

void castleChangeView::refreshCastleSkin(const Table& message) {
  const Value dress = message["skinID"];
  if (!stage_ || dress.isNothing()) return;
  const std::string type = dressltCtrl::getDressType(dress);
  if (type == gDressType::CASTLE_NAMEPLATE) {
    showMask(true);
    changeWorld(true);
    stage_->wearNameplate(dress);
  } else if (type == gDressType::MARCH) {
    changeWorld(true);
    showMask(true);
    stage_->wearMarch(dress);
  } else {
    // Outside the city, the castle can only be previewed on the map.
    if (stage_->isWorld() || !VornDIsInMainCity()) changeWorld(true);
    stage_->wearCastle(dress);
  }
}

void castleChangeView::fileDownloadByKey(const Table& message) {
  const std::string key = message["key"].text();
  const std::size_t at = key.find(kModel);
  if (at == std::string::npos || !curDressData_) return;
  const Value model =
      parseNumber(std::string_view(key).substr(at + std::string_view(kModel).size()));
  if (model.isNothing() || model.num() != castleSkinRead::getCastleType(curDressData_->dressID()))
    return;
  VornDSendMessage("MESSAGE_CASTLE_SKIN_CHANGE", {{"skinID", curDressData_->dressID()}});
}

void castleChangeView::onExitPanel() {
  dressingView::onExitPanel();
  if (gzym()) return giveCityBack(BUILDID::CASTLE);
  showCastleAgain();
}
