/*
 * Builds a tiled ground with a castle and a marching troop, and switches between this view and the
 * city by fading the whole node. `build` creates the castle and the troops, so it must run before
 * `castle` or `show`; `changeWorld` and the wear methods do nothing until then. The wear methods
 * change the look on these nodes, whereas `show` and `changeWorld` decide which of them is
 * visible. At most one of castle and troops is shown at a time.
 */
#include "app/game/items/dress/dressStage.h"

#include "app/common/effects/effectNodes.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/sceneViewDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/city/buildLevel.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"

namespace {

// Halfway between these ends is 320, where a band moving evenly is after half of the sweep.
// `kHalfSweep` has to stay half of `kSweep`, or the change would happen beside the band.
constexpr double kBandLeft = -700, kBandRight = 1340, kSweep = 1;
constexpr double kHalfSweep = 0.5;  // seconds until the band hides the middle of the stage
constexpr double kFade = 0.5;
constexpr double kNameY = -82, kLevelBelow = 26, kLevelFont = 19;
constexpr double kFold = 0.2;
constexpr int kMarch[] = {401, 501, 601, 710};  // one id for each kind of soldier
constexpr int kSoldiers = 1000;

// Creates the effect at the first call and replays the same node afterwards, so that repeated
// changes don't pile up effects. The parts, parent and z of later calls are ignored. If creation
// gives nothing, the next call tries again.
void restart(Ref<Node>& effect, Node& parent, int z, const std::vector<ParticleEffect>& parts,
             const char* folder) {
  if (effect) return VornDResetEffectNode(effect.get());
  effect = VornDCreateEffectNode(parts, folder);
  if (effect) parent.addChild(effect, z);
}

Table ownCity() {
  const dressCtrl& dresses = module<dressCtrl>();
  const allianceMgr& alliance = module<allianceMgr>();
  return {{"isSafe", false},
          {"playerID", module<gametop>().getPlayerID()},
          {"cityLevel", gGetCastleLv()},
          {"leagueFlag", alliance.getAllianceProperty("flag")},
          {"leagueID", alliance.getOwnAid()},
          {"nameBox", dresses.getCurDressID(gDressType::CASTLE_NAMEPLATE)},
          {"castleSkin", dresses.getCurDressID(gDressType::CASTLE)},
          {"official", module<lordInfoCtrl>().getLordInfo().official()}};
}

}  // namespace

void showCastleAgain() {
  constexpr int kCastleSlot = 1050;
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD",
                   {{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
                    {"buildIndex", kCastleSlot},
                    {"scale", 0.9},
                    {"skip", true},
                    {"showName", "no"}});
}

dressStage::dressStage(double height, Node* band) : band_(band), halfSweep_(kHalfSweep) {
  const Display& display = Stage::get().display();
  setSize(display.width, height);
  setPosition(0, display.height - height);
  // Starts transparent, which matches `isWorld_` being false.
  setOpacity(0);
}

// Call this once for each stage: a second call would add another ground, castle and troop on top
// of the first.
void dressStage::build(const Places& places) {
  Ref<Image> ground = make<Image>(places.ground);
  ground->setFill(Image::Fill::Tile);
  ground->setAnchor(0, 0);
  ground->setSize(size());
  addChild(ground);

  castle_ = make<worldMapBuilding>();
  castle_->setPosition(places.castle);
  Table city = ownCity();
  // Replaces the worn skin before the castle is first set up, so it never appears in the wrong
  // look.
  if (!places.castleSkin.isNothing()) city.set("castleSkin", places.castleSkin);
  castle_->initCityData(city);
  addChild(castle_);
  quieten();

  troops_ = make<Node>();
  troops_->setPosition(places.troops);
  addChild(troops_);
  Table army;
  for (int id : kMarch) army.push(Table{{"id", id}, {"num", kSoldiers}});
  march_ = make<troopsMatrixPreview>();
  march_->initData(places.begin, places.end, Table::list({Table{{"armyList", army}}}));
  march_->setScale(places.scale);
  // Scaling moves the starting point towards the origin, and this offset moves it back. With
  // `begin` at (100, 50) and a scale of 0.8, it lands on (80, 40) + (20, 10) = (100, 50), the
  // start of the unscaled line.
  march_->setPosition(places.begin * (1 - places.scale));
  troops_->addChild(march_);
  Ref<worldMapMoveLine> line = make<worldMapMoveLine>(places.begin, places.end);
  line->setMoveLineColor(gMapMoveLineColor::moveLineColorGreen);
  line->showMoveline(0);
  // The negative z draws the line beneath the soldiers.
  troops_->addChild(line, -1);
  march_->setMoveLine(line);
  const Table usual = Table::list({Table{{"distancePrecent", 30}, {"time", 10}},
                                   Table{{"distancePrecent", 100}, {"time", 9999}}});
  march_->setMoveTimeData(
      {{"currentMoveTime", 10}, {"moveTimeSpan", places.spans.isEmpty() ? usual : places.spans}});
  march_->beginMove(0);
  show(Nothing);
}

void dressStage::show(Content content) {
  castle_->setVisible(content == Castle);
  troops_->setVisible(content == Troops);
}

// `isWorld_` changes together with the content, so during the first half of a sweep `isWorld()`
// still reports the old side.
void dressStage::changeWorld(bool toWorld, Content content) {
  if (!castle_) return;
  if (toWorld == isWorld_) {
    if (toWorld) show(content);
    return;
  }
  // Drops a delayed change or a fade that is still under way, which would otherwise work against
  // the new one.
  stopActions();
  if (sweeps_) sweeps_(toWorld);
  // Captures by value, because it may run long after this method has returned.
  auto change = [this, toWorld, content] {
    isWorld_ = toWorld;
    show(toWorld ? content : Nothing);
  };
  const Action fade = fadeTo(kFade, toWorld ? 255 : 0);
  if (halfSweep_ > 0) {
    // The delay of 0.5 and the fade of 0.5 together last as long as the band's sweep of 1 second.
    run(sequence({delay(halfSweep_), change, fade}));
  } else {
    // Without the delay the content changes now, but the opacity still fades.
    change();
    run(fade);
  }
  if (!band_) return;
  band_->stopActions();
  // Every sweep starts again from the left, even if the band was stopped midway.
  band_->setX(kBandLeft);
  band_->run(moveTo(kSweep, {kBandRight, band_->y()}));
}

// Hides the crown and arranges the name and the level for the preview.
void dressStage::quieten() {
  // Runs after each update of the city data here, so that the preview's layout holds whatever the
  // update sets. The crown may be absent; the other parts must exist.
  if (castle_->image_crown) castle_->image_crown->setVisible(false);
  castle_->image_name->setY(kNameY);
  castle_->image_nameBgSkin->setY(kNameY);
  castle_->image_level->setY(kNameY - kLevelBelow);
  castle_->image_level->setFontSize(kLevelFont);  // readable on small castles, too
}

void dressStage::wearNameplate(DressId dressId) {
  if (!castle_) return;
  castle_->updateCityData({{"nameBox", dressId}});
  quieten();
  if (isPlain_) return;
  Node& plate = *castle_->image_nameBgSkin;
  plate.stopActions();
  // Folds the plate flat, starts the lights, waits and unfolds it, in 0.6 seconds altogether. As
  // the last step sets the full scale, a plate interrupted halfway by the next choice still ends
  // up at its proper size.
  plate.run(sequence(
      {scaleTo(kFold, 1, 0),
       [this] {
         restart(plateEffect_, *castle_, 5,
                 {{.plist = "et_tishi_button_01.plist", .pos = {0, -80}, .scale = {0.4, 0.6}},
                  {.plist = "et_tishi_button_02.plist", .pos = {0, -80}, .scale = {2.5, 1.2}}},
                 "Effect/MainCity_effect/");
       },
       delay(kFold), scaleTo(kFold, 1, 1)}));
}

void dressStage::wearCastle(DressId dressId) {
  if (!castle_) return;
  castle_->updateCityData({{"castleSkin", dressId}});
  quieten();
  // Swaps troops for the castle, but leaves the stage empty while it shows the city.
  if (troops_->isVisible()) show(Castle);
  if (isPlain_) return;
  restart(castleEffect_, *castle_, 99,
          {{.plist = "et_chengbaoqh_01.plist", .scale = {3.55, 1.92}},
           {.plist = "et_chengbaoqh_01.plist", .pos = {0, 42}, .scale = {2.97, 1.92}, .rotate = 90},
           {.plist = "et_chengbaoqh_02.plist", .pos = {0, 16}, .scale = 2.88},
           {.plist = "et_chengbaoqh_03.plist", .pos = {0, 30}, .scale = {2.3, 2.26}},
           {.plist = "et_chengbaoqh_04.plist", .pos = {0, 55}, .scale = {1.1, 2.3}}},
          "Effect/UI_effect/");
}

void dressStage::wearEffect(DressId dressId) {
  if (!castle_) return;
  // Resets the skin as well, so that the effect isn't combined with a castle tried on before.
  castle_->updateCityData(
      {{"castleSkin", DEFAULT_CASTLE}, {"castleRuneEffect", dressId}, {"fromChangeView", true}});
  quieten();
}

void dressStage::wearMarch(DressId dressId, int classicMarch) {
  if (!castle_) return;
  const bool isClassic = module<dressCtrl>().isClassic(dressId);
  // Changes only the look of the march; the troops become visible through `show` or `changeWorld`.
  march_->marchEffect(isClassic ? classicMarch : castleSkinRead::getMarchType(dressId), true, 0.5);
}
