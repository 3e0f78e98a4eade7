// The preview of the chosen dress: in the city, on the world map, or as a whole scene.
#include <algorithm>

#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/facade/world/navigation.h"
#include "app/game/items/dress/zym_castleChangeView.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "engine/scene/stage.h"

namespace {

constexpr int kFirstCastle = 80510010;
constexpr double kLowScreen = 960, kHighScreen = 1136;
// From back to front these are the stage, the scene and the mask. Being negative, they stay behind
// the view's children of order 0.
constexpr int kMaskZ = -1, kSceneZ = -2, kStageZ = -3;
// The mask's window is a square. Its side is a share of the preview's height, but at most `kMost`.
constexpr double kMost = 450, kShare = 0.85;
constexpr const char* kBorder = "common_troopdetail_frame_black.png";

double screenHeight() { return Stage::get().display().height; }

}  // namespace

// Replaces the stage on every call, since jumpToDressByID() also comes here, but creates the scene
// picture only once. Afterwards both stage_ and scene_ exist, which is why other methods test
// stage_ alone.
void zym_castleChangeView::buildStage() {
  const Rect area = previewArea();
  if (stage_) stage_->removeFromParent();
  stage_ = make<dressStage>(area.height, nullptr);
  stage_->setPosition(area.corner());
  stage_->setChangesAtOnce();
  stage_->setPlain();
  stage_->build({.ground = "worldMap/Bj001_761.png",
                 .castle = {320, area.height / 2},
                 .troops = {320, area.height / 2},
                 .begin = {-400, 400},
                 .end = {400, -400},
                 .castleSkin = kFirstCastle,
                 .spans = Table::list({Table{{"distancePrecent", 50}, {"time", 1}},
                                       Table{{"distancePrecent", 100}, {"time", 99999}}})});
  node().addChild(stage_, kStageZ);
  // Needs the new stage_, which it uses without a check.
  placeCastle();
  if (scene_) return;
  scene_ = make<Image>("dress_land_1.png");
  scene_->setAnchor(0, 0);
  scene_->setPosition(area.corner());
  scene_->setSize({area.width, area.height});
  scene_->setVisible(false);
  node().addChild(scene_, kSceneZ);
}

void zym_castleChangeView::placeCastle() {
  const double low = screenHeight() < kLowScreen ? 0.8 : 1;
  const bool isLarge = curDressData_ && castleSkinRead::getCastleType(curDressData_->dressID()) ==
                                            ZYM_BUILD_CASTLE_MODEL::JuLong;
  // A large castle sits 30 lower and is drawn at 0.7 of the usual scale. On a screen lower than
  // 960 that makes 0.7 * 0.8 = 0.56.
  stage_->castle().setPosition(320, stage_->height() / 2 - (isLarge ? 30 : 0));
  stage_->castle().setScale(isLarge ? 0.7 * low : low);
}

// Scales the castle: some looks are larger than others.
void zym_castleChangeView::zoomCastle() {
  if (!stage_ || !curDressData_) return;
  const double zoom = castleSkinRead::getZoomValue(curDressData_->dressID());
  // The configured zoom is in thousandths, so 1200 means 1.2, and zero or less means 1. Screens
  // lower than 1136 shrink the result in proportion: a height of 852 gives a factor of 0.75, hence
  // 0.9.
  const double scale = (zoom > 0 ? zoom / 1000 : 1) * std::min(1.0, screenHeight() / kHighScreen);
  stage_->castle().setScale(scale);
  // Moves the castle down as it shrinks and up as it grows: 10 down at 0.8, 10 up at 1.2. This
  // replaces the scale and height set by placeCastle(), so the later of the two calls decides.
  stage_->castle().setY(stage_->height() / 2 - (1 - scale) * 50);
}

void zym_castleChangeView::changeWorld(bool toWorld) {
  if (!stage_) return;
  const std::string category = std::to_string(curDressType_);
  stage_->changeWorld(toWorld,
                      category == gDressType::MARCH ? dressStage::Troops : dressStage::Castle);
  // The switch between day and night is offered only for castles seen in the city, and only while
  // the player is in the main city.
  node()
      .at("Tab_day_night")
      .setVisible(!toWorld && category == gDressType::CASTLE && VornDIsInMainCity());
}

void zym_castleChangeView::refreshCastleSkin(const Table& message) {
  const Value dress = message["skinID"];
  if (dress.isNothing()) return;
  const std::string type = dressltCtrl::getDressType(dress);
  refreshMask();
  if (!stage_) return;
  // Set for every type, so that leaving the scenes also hides the picture that covers the stage.
  scene_->setVisible(type == gDressType::SCENE);
  if (type == gDressType::SCENE) {
    changeWorld(false);
    scene_->showFrame(castleSkinRead::getSenceImage(dress));
  } else if (type == gDressType::CASTLE_NAMEPLATE) {
    changeWorld(true);
    stage_->wearNameplate(dress);
  } else if (type == gDressType::MARCH) {
    changeWorld(true);
    stage_->wearMarch(dress);
  } else if (type == gDressType::CASTLE_EFFECT) {
    changeWorld(true);
    stage_->wearEffect(dress);
  } else if (type == gDressType::CASTLE) {
    // Keeps the city view if the player is in the main city and hasn't switched to the map.
    // Otherwise the castle is shown on the map.
    if (stage_->isWorld() || !VornDIsInMainCity()) changeWorld(true);
    stage_->wearCastle(dress);
    placeCastle();
  } else {
    stage_->show(dressStage::Nothing);  // dresses for the chat have no preview here
  }
}

// Darkens the preview except for a square in its middle.
void zym_castleChangeView::refreshMask() {
  const Rect area = previewArea();
  // A preview 500 high gets a window of 425 with bands of 37.5 above and below. At 600 high the
  // share would be 510, so the limit of 450 applies and the bands are 75.
  const double side = std::min(kMost, kShare * area.height), top = (area.height - side) / 2;
  const Size size{area.width, area.height};
  const Rect window{(area.width - side) / 2, top, side, side};
  if (mask_) {
    mask_->setSize(size, window);
  } else {
    mask_ = make<sidesScale9Node>("common_zhezhao.png", Rect{4, 4, 96, 96}, size, window);
    mask_->setSubSpritesOpacity(128);
    mask_->setOpacity(178.5);
    mask_->setAnchor(0.5, 1);
    mask_->setPosition(320, area.y + area.height);
    node().addChild(mask_, kMaskZ);
    for (auto [name, rotation] : {std::pair{"top", -90.0}, {"bottom", 90.0}}) {
      Ref<Sprite> edge = make<Sprite>(kBorder);
      edge->setName(name);
      edge->setAnchor(1, 0.5);
      edge->setRotation(rotation);
      edge->setOpacity(178.5);
      // The border is turned by 90 degrees, so its own height runs across the screen and is
      // stretched to the full width.
      edge->setScaleY(size.width / edge->height());
      mask_->addChild(edge);
    }
  }
  for (auto [name, y] : {std::pair{"top", size.height}, {"bottom", 0.0}}) {
    Node& edge = mask_->at(name);
    edge.setPosition(size.width / 2, y);
    // The border's own width now runs vertically. It is only ever shrunk, so that it fits the dark
    // band: 100 wide in a band of 37.5 gives 0.375.
    edge.setScaleX(std::min(1.0, top / edge.width()));
  }
}
