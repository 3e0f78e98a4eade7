/*
 * Builds moving ornaments as nodes that need no further driving once they are in a scene, because
 * the motion comes from particle systems or from repeating actions on their children. A list of
 * `ParticleEffect` passes through `particles`, which takes a loaded system from
 * `util::createParticle` and adds number, name and delay. Restarting or stopping a group later
 * walks the children of the node returned for it. Both borders of light join four edges of tiles
 * and mirror two of them with a negative horizontal scale.
 */
#include "app/common/effects/effectNodes.h"

#include <cmath>

#include "app/common/strings/logger.h"
#include "app/constdef/edition.h"
#include "engine/scene/action.h"
#include "engine/widgets/panel.h"

namespace {

constexpr double kTileWidth = 115;  // width of a picture in the borders of light

// An exact `tp` wins over `tpScale`, whose result is rounded down: 50 particles with a scale of
// 0.75 become 37. The result is null if the file can't be loaded, and callers must check for that.
Ref<ParticleSystem> particles(const ParticleEffect& effect, bool removesItself) {
  Ref<ParticleSystem> system = util::createParticle(effect);
  if (!system) return nullptr;
  system->setTotal(effect.tp.value_or(int(std::floor(system->total() * effect.tpScale))));
  if (!effect.name.empty()) system->setName(effect.name);
  if (effect.delay <= 0) {
    system->setRemovesItself(removesItself);
    return system;
  }
  // An effect that removes itself does so as soon as it has no particles, so a delayed effect may
  // only remove itself once it has started.
  system->stop();
  // The action holds a plain pointer because it runs on the very system it points to; a `Ref` here
  // would let the system keep itself alive.
  system->run(sequence({delay(effect.delay), [s = system.get(), removesItself] {
                          s->setRemovesItself(removesItself);
                          s->restart();
                        }}));
  return system;
}

// Visits direct children only, which is where `VornDCreateEffectNode` puts its systems. Children
// of other types and a null node are skipped.
template <class F>
void forEachSystem(Node* node, F call) {
  if (!node) return;
  for (const Ref<Node>& child : node->children())
    if (auto* system = dynamic_cast<ParticleSystem*>(child.get())) call(*system);
}

// One edge of the border of light around a field of the map, rising to the right from the panel's
// lower left corner.
Ref<Panel> edgeOfLight(double width, std::optional<Color> color, std::optional<double> opacity) {
  Ref<Panel> edge = make<Panel>(Size{width, width});
  edge->setClipping(true);
  // Rounding up makes the last tile stick out, and the panel's clipping cuts it off. A width of
  // 300 needs 3 tiles at 0, 114.5 and 229, the last of which would end at 344. The step is half a
  // point less than the tile width, so neighbours overlap slightly and show no seam.
  const int count = int(std::ceil(width / kTileWidth));
  for (int i = 0; i < count; ++i) {
    Sprite* tile = edge->add(make<Sprite>("light_border.png"));
    tile->setAnchor(0, 0);
    tile->setPosition(i * 114.5, i * 56);
    if (color) tile->setColor(*color);
    if (opacity) tile->setOpacity(*opacity);
  }
  return edge;
}

}  // namespace

// `zorder`, `delay`, `name` and the number of particles are not applied here; `particles` and
// `VornDCreateEffectNode` take care of them.
Ref<ParticleSystem> util::createParticle(const ParticleEffect& v) {
  Ref<ParticleSystem> system = ParticleSystem::load(v.plist);
  if (!system) return nullptr;
  system->setPosition(v.pos);
  system->setScale(v.scale.x, v.scale.y);
  system->setFollow(v.posType);
  system->setRotation(v.rotate);
  return system;
}

Ref<Node> VornDCreateEffectNode(const std::vector<ParticleEffect>& param, std::string_view folder,
                                bool isAutoRemoveOnfinish) {
  Ref<Node> all = make<Node>();
  for (ParticleEffect effect : param) {
    // The loop works on a copy of the effect, so the caller's list keeps its bare file names. No
    // separator is inserted, so `folder` has to end with a slash.
    effect.plist.insert(0, folder);
    Log::d("effect", "%s", {effect.plist});
    Ref<ParticleSystem> system = particles(effect, isAutoRemoveOnfinish);
    if (system) all->addChild(system, effect.zorder);
  }
  return all;
}

void VornDResetEffectNode(Node* node) {
  forEachSystem(node, [](ParticleSystem& system) { system.restart(); });
}

void VornDStopEffectNode(Node* node) {
  forEachSystem(node, [](ParticleSystem& system) { system.stop(); });
}

void VornDCreateFireEffectNode(Node* target1, Node* target2) {
  // Flames are added to both nodes or to neither. The loop creates a new group for each target, as
  // a node can have only one parent.
  if (!target1 || !target2) return;
  for (Node* target : {target1, target2})
    target->addChild(VornDCreateEffectNode(
                         {{.plist = "et_flame1_display.plist", .pos = {33.78, 41.28}, .scale = 1.5},
                          {.plist = "et_flame2_display.plist", .pos = {34.25, 70.5}, .scale = 2.5},
                          {.plist = "et_flame3_display.plist", .pos = {36.07, 106.15}}},
                         "effect_old/Fire_effect/"),
                     2);
}

Ref<Node> VornDGetFightingEffect(bool isShowEffect) {
  Ref<Node> badge = make<Node>();
  const bool hasSparks = isShowEffect && !gzym();
  // The first clash creates the sparks and names them; later clashes find them by that name and
  // restart them instead of adding more.
  auto spark = [hasSparks, badge = badge.get()] {
    if (!hasSparks) return;
    if (Node* sparks = badge->child("et_node")) return VornDResetEffectNode(sparks);
    Node* sparks =
        badge->add(VornDCreateEffectNode({{.plist = "et_kegongdatx_02.plist", .pos = {0, 50}},
                                          {.plist = "et_kegongdatx_03.plist", .pos = {0, 50}}},
                                         "effect_old/HeroTrain_effect/"));
    sparks->setName("et_node");
  };
  // Both weapons use the same durations and so stay in step: they swing out for 7/12 s, meet at
  // 8/12 s and rest for 4/3 s, 2 s in all. `side` is -1 or 1 and selects the outer lower corner as
  // the pivot. Only the first weapon gets `spark`, which gives one burst per clash.
  auto weapon = [&](const char* frame, double side, double swing, const Action& onMeeting) {
    Sprite* sprite = badge->add(make<Sprite>(frame));
    sprite->setAnchor(side < 0 ? 0 : 1, 0);
    sprite->setPosition(61 * side, -5);
    sprite->run(repeatForever(
        sequence({rotateTo(7 / 12.0, swing), rotateTo(1 / 12.0, 0), onMeeting, delay(4 / 3.0)})));
  };
  weapon("image_kegongdatx_special_01.png", -1, -40, spark);
  weapon("image_kegongdatx_special_02.png", 1, 36.5, [] {});
  return badge;
}

Ref<Node> VornDCreateActionDiamondNode(double maxWidth, bool isAct, std::optional<Color> color,
                                       std::optional<double> opacity) {
  constexpr double kSeconds = 2;
  Ref<Node> diamond = make<Node>();
  // Anchor {0, 0.5} yields the two lower edges and {1, 0} the two upper ones; side -1 mirrors an
  // edge at the vertical axis. With `maxWidth` 400 the border runs roughly through (0, -100),
  // (200, 0), (0, 100) and (-200, 0).
  for (Point anchor : {Point{0, 0.5}, {1, 0}})
    for (int side : {1, -1}) {
      Panel* edge = diamond->add(edgeOfLight(maxWidth / 2, color, opacity));
      edge->setAnchor(anchor);
      edge->setScaleX(side);
      if (!isAct) continue;
      // Starts from nothing, so that the full border isn't visible before the tween sets a size.
      // The tiles sit at the panel's lower left corner while its anchor stays put, so a growing
      // panel uncovers more of the edge and also moves it outwards.
      edge->setSize(0, 0);
      edge->run(repeatForever(
          tween(kSeconds, 0, maxWidth / 2, [edge](double size) { edge->setSize(size, size); })));
    }
  return diamond;
}

Ref<Node> VornDCreateDiamondNode(double width, bool isAct, std::string_view imgName) {
  const int count = int(std::ceil(width / 2 / kTileWidth));
  // Spreads the surplus of the rounded-up count over the joints, so that the last tile ends
  // exactly at `width / 2` without clipping. For a width of 400, 2 tiles cover 230 of 200 points,
  // which gives an overlap of 30, a step of 85 and tiles at 0 and 85. A single tile has no joint,
  // and the check avoids a division by zero.
  const double overlap = count > 1 ? (kTileWidth * count - width / 2) / (count - 1) : 0;
  const double step = kTileWidth - overlap;
  Ref<Node> diamond = make<Node>();
  // An edge starts `width / 4` below `at` and rises by half a step per step, to the right for side
  // 1 and to the left for -1. The calls below add the lower right, lower left, upper right and
  // upper left edges.
  auto addEdge = [&](Point at, int side) {
    Node* edge = diamond->add(make<Node>());
    edge->setPosition(at);
    edge->setScaleX(side);
    for (int i = 0; i < count; ++i) {
      Sprite* tile = edge->add(make<Sprite>(imgName));
      tile->setAnchor(0, 0);
      tile->setPosition(step * i, -width / 4 + step / 2 * i);
      // The animation brings its own pictures, so `imgName` matters for the lasting look only
      // without `isAct`.
      if (isAct) tile->run(repeatForever(animate(numberedFrames("bluelight_%d.png", 1, 5, 0.4))));
    }
  };
  addEdge({0, 0}, 1);
  addEdge({0, 0}, -1);
  addEdge({width / 2, width / 4}, -1);
  addEdge({-width / 2, width / 4}, 1);
  return diamond;
}

// `length` and `width` are the half axes, so the ellipse is twice as wide and high. A null runner
// gives an empty node, and speed 0 leaves the runner at its start on the right, which also avoids
// dividing by zero below.
Ref<Node> VornDCreateEllipseRunNode(const Ref<Node>& runner, double length, double width, bool isCW,
                                    double speed) {
  Ref<Node> track = make<Node>();
  if (!runner) return track;
  track->addChild(runner);
  runner->setPosition(length, 0);
  if (speed == 0) return track;
  // The comparison reads `isCW == (speed > 0)`, so a negative speed reverses the direction that
  // `isCW` asks for. The size of the speed only sets the duration: speed 4 takes 0.5 s per turn.
  const double turn = isCW == speed > 0 ? -2 * M_PI : 2 * M_PI;
  runner->run(
      repeatForever(tween(2 / std::abs(speed), 0, turn, [=, r = runner.get()](double angle) {
        r->setPosition(length * std::cos(angle), width * std::sin(angle));
      })));
  return track;
}

Ref<Node> VornDCreateEllipseRunNode(std::string_view img, double length, double width, bool isCW,
                                    double speed) {
  return VornDCreateEllipseRunNode(Ref<Node>(make<Sprite>(img)), length, width, isCW, speed);
}

Ref<Node> VornDGetCoolSuqare() {
  constexpr int kFrames = 12;
  Ref<Node> mark = make<Node>();
  mark->add(make<Sprite>("dh_chuanqijunwang_01.png"))
      ->run(repeatForever(
          animate(numberedFrames("dh_chuanqijunwang_%.2d.png", 1, kFrames, 1.5 / kFrames))));
  return mark;
}

void VornDFadeINOUT(Node* target, const FadeInOut& p) {
  if (!target) return;
  // One opacity alone is ignored. The node fades to `endOpacity` first and then back to
  // `beginOpacity`, so the first fade starts from whatever opacity the node has. With the default
  // times a cycle lasts 3 s.
  const bool hasEnds = p.beginOpacity && p.endOpacity;
  const Action out = hasEnds ? fadeTo(p.fadeOut, *p.endOpacity) : fadeOut(p.fadeOut);
  const Action in = hasEnds ? fadeTo(p.fadeIn, *p.beginOpacity) : fadeIn(p.fadeIn);
  target->run(repeatForever(sequence({out, delay(p.delay), in, delay(p.delay)})));
}
