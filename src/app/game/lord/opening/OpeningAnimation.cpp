/*
 * Plays the opening film at login and reports its progress as guide steps. A single timeline
 * drives it: its frame events reach `onFrameEvent`, which launches stones, blasts and soldiers or
 * starts a dialogue. Two dialogues and the founding of the city pause that timeline and resume it
 * afterwards, while the second dialogue replaces it with a new one further on. Whether the film
 * ends, is skipped or is left with the return button, `didFinish` closes the panel and sends the
 * message for which the login flow waits.
 */
#include "app/game/lord/opening/OpeningAnimation.h"

#include "app/common/effects/maps/VornDTMXTiledMap.h"
#include "app/common/effects/maps/waterForTmx.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/atLogin.h"
#include "app/common/services/sound.h"
#include "app/common/services/soundMgr.h"
#include "app/common/tabMachine/g_t.h"
#include "app/game/lord/opening/openingNodes.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/player/guideCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/lordLocalData.h"
#include "app/state/world/mapPictures.h"
#include "engine/pictures/sprite.h"
#include "engine/scene/stage.h"

VIEW_CLASS(OpeningAnimation);
VIEW_SAMPLE(OpeningAnimation, [] { return Args{}; });

namespace {

// Names both the panel to open and the timeline to play.
constexpr const char* kLayout = "OpeningAnimation";
// The dialogues report the first step and 1003 to 1006 on the way; the last one is sent when the
// film is over.
constexpr int kFirstStep = 1002, kLastStep = 1007;

// A player who hasn't seen the opening yet sees it when they enter the game.
const FeatureEntry<AtLogin> firstRun({[](Context& flow) {
  // The step is completed only after the message from `didFinish`, so the flow stays in its wait
  // for as long as the panel plays.
  if (module<guideCtrl>().isStepComplete(kFirstStep)) return;
  flow.call({{"s1",
              [](Context& c) {
                openPanel(kLayout);
                c.call(g_t::waitMessage("MESSAGE_SERVER_GUIDE_STEP_END"), "s2");
              }},
             {"s3", [](Context&) { module<guideCtrl>().CompleteGuideStep(kFirstStep); }}},
            "openingAnimation");
}});

// Holds what all speakers share; callers then set the picture, scale and position they need.
GuideLine lineOf(const char* msgKey) {
  return {.msgKey = msgKey, .delayForTouch = 1, .autoCloseDuration = 5};
}

GuideLine adviser(const char* msgKey) {
  GuideLine line = lineOf(msgKey);
  line.imgName = "icon_guide_mhmdes01.png";
  line.alignR = true;
  line.scale = 0.9;
  line.pos = Point{47, 170};
  return line;
}

// Returns a line spoken by the player's own lord.
GuideLine lord(const char* msgKey) {
  constexpr int kRightAligned = 1403;
  // The portrait decides the side: 1403 is aligned right at x 204, any other id stays on the
  // default side at x 240.
  const int imageId = module<lordInfoCtrl>().getBaseInfo().imageId();
  GuideLine line = lineOf(msgKey);
  line.imgName = lordLocalData::getPortrait(imageId);
  line.lordImageId = imageId;
  line.alignR = imageId == kRightAligned;
  line.scale = 1.1;
  line.pos = line.alignR ? Point{204, 160} : Point{240, 160};
  return line;
}

void tellStep(int step) { VornDSendMessage("MESSAGE_SERVER_GUIDE_STEP_ON", {{"step", step}}); }

}  // namespace

// Some of the layout's pictures come from the map's sheets, which must be loaded first.
Ref<Node> OpeningAnimation::makeNode(const ViewTarget& target) {
  mapPictures::texture();
  return basePanel::makeNode(target);
}

void OpeningAnimation::ctor(const Args&) {
  bindBtnClose();
  isHideCurrentSceneView = true;
  const Display& display = Stage::get().display();
  // The x is negated for mirrored layouts, and the y is counted from the middle of the display: a
  // height of 1280 gives 600, which is 40 below the upper edge.
  skip_->setPosition(VornDFIsRA() ? -skip_->x() : skip_->x(), display.height / 2 - 40);
  bindClick(*skip_, [this] { skipDialog(); });
  // The parts get 1, 2 and 3 in this order, so the text lies over the picture and the picture over
  // the button.
  int above = 0;
  for (const char* part : {"Button_skip", "Sprite_skip", "Text_skip"})
    node().at(part).setGlobalZ(++above);
  // The warning also has to cover the insets. Unequal insets shift its middle by half their
  // difference: 44 above and 34 below move it by 5.
  Node& warning = node().at("Image_warning");
  warning.setSize(display.width, display.fullHeight());
  warning.setY(warning.y() + (display.insetTop - display.insetBottom) / 2);

  // Read before the timeline moves the stage: when the soldiers arrive, the stage is back in this
  // position.
  cityCenter_ = node().at("Node_CityCenter").toWorldFromAnchor({});
  // The units loop on timelines of their own, so they keep moving while a dialogue pauses the main
  // one.
  for (const char* group : {"huoqiangbing", "toushiche", "bubing"}) playAnimation(node().at(group));
  play(0);
  layGround();
  playEFX1();
}

// Creates a new main timeline and listens to it. The listener belongs to the timeline, so each new
// one must get it again. `main_` is null before the first call, and pausing or resuming needs it.
void OpeningAnimation::play(int fromFrame) {
  main_ = VornDCreatAnimation(kLayout, &node(), false, 1, fromFrame).action;
  main_->onEvents([this](const std::string& name, Node& node) { onFrameEvent(name, node); });
}

// Loops the timeline of each unit. The unit's layout is the first part of its name:
// "openingArchers_2".
void OpeningAnimation::playAnimation(Node& groupNode) {
  // A name without an underscore is used whole, and units whose layout has no timeline are left
  // still.
  for (const Ref<Node>& unit : groupNode.children())
    if (const std::string layout = unit->name().substr(0, unit->name().find('_'));
        hasTimeline(layout))
      playTimeline(*unit, layout);
}

void OpeningAnimation::layGround() {
  // The tiled picture lies at -2, below the map at -1, and fills the area that the map leaves
  // open.
  Ref<Image> ground = make<Image>("worldMap/tiledmap.png");
  ground->setFill(Image::Fill::Tile);
  ground->setAnchor(0, 0);
  ground->setSize({4070, 2313});
  stage_->addChild(ground, -2);
  Ref<VornDTMXTiledMap> map = VornDTMXTiledMap::create("tileMaps/WorldMapCG.tmx");
  // Without the map the film still plays on the plain ground, but there is no water to add.
  if (!map) return;
  map->setAnchor(0.5, 0.5);
  map->setPosition(1885, 1156);
  constexpr int kGrass = 1, kTilesAround = 6;
  map->getLayer("tile")->setSurround(kGrass, kTilesAround);
  stage_->addChild(map, -1);
  VornDAddWaterForTmx(*map);
}

// The names are set in the layout's timeline, and an unknown one is ignored. The node is the one
// that the event belongs to, and the stones, blasts and soldiers are attached to it or act on it.
void OpeningAnimation::onFrameEvent(const std::string& name, Node& node) {
  if (name == "event_particle_free") {
    Handle<OpeningAnimationParticleStone> stone = createView<OpeningAnimationParticleStone>(&node);
    // The marks of the curve are siblings of the event's node, hence the parent. They must be read
    // before `go` uses them.
    stone->initData(*node.parent());
    stone->go();
  } else if (name == "event_particle_blow") {
    OpeningAnimationParticleBlow(node);
  } else if (name == "event_start_dialog1") {
    showDialog1();
  } else if (name == "event_show_text") {
    showText();
  } else if (name == "event_start_dialog2") {
    showDialog2();
  } else if (name == "event_start_dialog3") {
    showDialog3();
  } else if (name == "event_start_migrate") {
    showMigrate(node);
  } else if (name == "event_finish") {
    didFinish();
  } else if (name == "b_startMoving" || name == "q_startMoving") {
    Handle<OpeningAnimationSolider> solider = createView<OpeningAnimationSolider>(&node);
    // The first letter selects the soldier's type: "b_startMoving" gives 1 and "q_startMoving"
    // gives 2.
    solider->initData(name[0] == 'b' ? 1 : 2, cityCenter_);
    solider->startMoving();
  }
}

// ---- dialogues

void OpeningAnimation::talk(std::vector<Line> lines, Fn<void()> then) {
  if (lines.empty()) return then();
  // Must be a copy, because the erase moves the following line into this place.
  const Line next = lines.front();
  lines.erase(lines.begin());
  if (next.step) tellStep(next.step);
  VornDCreateGuideView(next.line, own([this, lines, then] { talk(lines, then); }), true, &node(),
                       Point{0, 0});
}

// Holds the film while three speakers talk, then lets it continue and exchanges the first battle
// sound for the second.
void OpeningAnimation::showDialog1() {
  actionPause();
  GuideLine army = lineOf("open_animation_text_3");
  army.imgName = "icon_guide_army.png";
  army.scale = 1;
  army.pos = Point{0, 130};
  army.imgZorder = 10;
  talk({{adviser("open_animation_text_1")}, {lord("open_animation_text_2"), 1003}, {army, 1004}},
       [this] {
         actionResume();
         stopEFX(firstSound_);
         playEFX2();
       });
  // The first line carries no step, so its 1002 is reported here; 1003 and 1004 follow with the
  // other two lines.
  tellStep(kFirstStep);
}

void OpeningAnimation::showText() {
  setChildText(node(), "Text_notice", i18n("open_animation_text_7"));
}

// Stops the timeline for a line of dialogue, and continues at a later frame. The frames between are
// never played.
void OpeningAnimation::showDialog2() {
  constexpr int kGoesOnAt = 1099;
  touch_->setVisible(false);
  // Stopped rather than paused, because `play` puts a new timeline in its place and this one is
  // never resumed.
  main_->stop();
  talk({{adviser("open_animation_text_4")}}, [this] { play(kGoesOnAt); });
  tellStep(1005);
}

void OpeningAnimation::showDialog3() {
  actionPause();
  GuideLine scout = lineOf("open_animation_text_5");
  scout.scale = 1;
  scout.pos = Point{-17, 21};
  scout.spinePosOffset = Point{-20, 130};
  talk({{scout}, {lord("open_animation_text_6"), 1006}}, [this] { actionResume(); });
}

// ---- the new city

void OpeningAnimation::showMigrate(Node& cityNode) {
  actionPause();
  // Collects the lights, so that removing this one node at the end takes them all away.
  Node* holder = cityNode.add(make<Node>());
  holder->setPosition(cityNode.width() / 2, cityNode.height() / 2);
  auto add = [holder](int number, double scaleX, double scaleY) {
    Ref<ParticleSystem> light = ParticleSystem::load("effect_old/WorldMap_effect/et_castle_move_0" +
                                                     std::to_string(number) + ".plist");
    // A missing effect costs only its light; the sequence and the resuming of the film don't
    // depend on it.
    if (!light) return;
    light->setScale(scaleX, scaleY);
    light->setFollow(ParticleSystem::Follow::Relative);
    holder->addChild(light, 2);
  };
  cityNode.run(sequence({[add] {
                           VornDPlaySound(soundFileRead::getWorldMapSound(15));
                           add(1, 2.5, 1.5);
                         },
                         delay(1), [city = &cityNode] { city->run(fadeIn(0.8)); }, delay(1),
                         [add] {
                           add(2, 1.2, 1.2);
                           add(3, 1, 1);
                         },
                         delay(1.8), own([this, holder] {
                           holder->removeFromParent();
                           actionResume();
                         })}));
}

// ---- sounds

void OpeningAnimation::playEFX1() {
  firstSound_ = VornDPlaySound(soundFileRead::getFirstWarSound(1));
}

void OpeningAnimation::playEFX2() {
  secondSound_ = VornDPlaySound(soundFileRead::getFirstWarSound(2));
}

// Clears the caller's path as well, so a sound is stopped once: after the first dialogue `stopBGM`
// finds `firstSound_` empty and skips it.
void OpeningAnimation::stopEFX(std::string& path) {
  if (!path.empty()) VornDStopAllEffects(path);
  path.clear();
}

// Silences the battle sounds of the film and starts the guide's music in their place.
void OpeningAnimation::stopBGM() {
  stopEFX(firstSound_);
  stopEFX(secondSound_);
  VornDPlayMusic(getAudioFileNameByPlatform("bgm_guide_005", "BGMGuide"), true);
}

// ---- the end of the film

void OpeningAnimation::skipDialog() { didFinish(); }

void OpeningAnimation::didFinish() {
  // The end of the timeline, the skip button and the return button can all lead here; only the
  // first call gets through, so the messages are sent once.
  if (std::exchange(isFinished_, true)) return;
  // Keeps the view alive until the end of this method, since closing the panel may release the
  // last other reference.
  Handle<OpeningAnimation> alive(this);
  stopBGM();
  closePanel();
  // Sent after closing, so the waiting login flow goes on when the panel has already been told to
  // close.
  VornDSendMessage("MESSAGE_SERVER_GUIDE_STEP_END", {{"step", kLastStep}});
  VornDSendMessage("MESSAGE_MAIN_SCENE_IPHONEX", {{"isShow", true}});
}
