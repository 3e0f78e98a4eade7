/*
 * Lets a band of light sweep over a picture and puts glows on nodes according to a VIP level. The
 * light is a mesh laid exactly over the visible part of the sprite or image, and its program mixes
 * the picture's texture with a light texture. `VornDCreateLightEffect` computes the geometry once;
 * after that `VornSetUTime` moves the light by changing a single time input. The glows are groups
 * from `VornDCreateEffectNode`, found again by name when the level changes.
 */
#include "app/common/effects/lightEffect.h"

#include <GLES3/gl3.h>

#include "app/common/effects/customMesh.h"
#include "app/common/effects/effectNodes.h"
#include "app/common/effects/framePlace.h"
#include "app/common/effects/nodeProgram.h"
#include "app/constdef/gameConstantVarDef.h"
#include "engine/pictures/sprite.h"

// ---- lights

void VornSetUTime(Node* node, Key tName, const UTime& time) {
  if (!node) return;
  // The state lives inside the callback. `waited` counts the seconds of `delay1`, during which the
  // end value is shown; `value` then runs from `vBegin` and restarts after each pause.
  struct Run {
    double value, waited = 0;
    bool hasStarted = false, isPaused = false;
  };
  auto show = [=](double value) {
    // The program is looked up on each call, so the value also reaches a program that was set on
    // the node later.
    if (ProgramState* program = programOf(*node)) program->setFloat(tName, value);
  };
  node->every(0, [=, run = Run{time.vBegin}](double seconds) mutable {
    if (!run.hasStarted) {
      run.waited += seconds;
      run.hasStarted = run.waited >= time.delay1;
      return show(time.vEnd);
    }
    run.value += seconds * time.speed;
    if (run.value > time.vEnd) run.isPaused = true;
    // `value` keeps growing during the pause, so the pause is measured in units of value, and
    // multiplying by the speed turns `delay2` back into seconds. From 0.2 to 1.2 at speed 0.5 a
    // run takes 2 s; a `delay2` of 3 then holds 1.2 until the value passes 2.7.
    if (run.value > time.vEnd + time.delay2 * time.speed) {
      run.value = time.vBegin;
      run.isPaused = false;
    }
    show(run.isPaused ? time.vEnd : run.value);
  });
}

namespace {

// The pointer is borrowed from the node and valid while the node keeps this frame. Nodes other
// than sprites and images give null.
const SpriteFrame* frameOf(const Node& node) {
  if (auto* sprite = dynamic_cast<const Sprite*>(&node)) return sprite->frame().get();
  if (auto* image = dynamic_cast<const Image*>(&node)) return image->frame().get();
  return nullptr;
}

}  // namespace

MeshNode* VornDCreateLightEffect(Node& node, double speed, double delay1, double delay2,
                                 double opacity) {
  constexpr int kAbove = 100;
  constexpr double kLightWidth = 128, kLightHeight = 64;
  constexpr double kBegin = 0.2;  // `u_time` when the light's run starts; it ends at kBegin + 1
  const SpriteFrame* frame = frameOf(node);
  if (!frame || !frame->texture) return nullptr;

  // Of a frame whose transparent border was trimmed, only the part in the texture is lit.
  const Rect& area = frame->area;
  const bool isTurned = frame->isRotated;
  // `area` is measured in the texture, so the sides of a turned frame are swapped: an area of 30
  // by 80 belongs to a picture of 80 by 30.
  const Size inTexture = isTurned ? Size{area.height, area.width} : Size{area.width, area.height};
  const bool isTrimmed = frame->offset != Point();
  const Size shown = isTrimmed ? inTexture : frame->size;
  const float w = float(shown.width), h = float(shown.height);
  Mesh mesh{.positions = {0, 0, w, 0, 0, h, w, h}, .triangles = {{0, 1, 2, 1, 3, 2}}};
  // The corners come in the same order as the positions above, lower left, lower right, upper
  // left, upper right; otherwise the picture would be distorted.
  for (Point corner : {Point{0, 0}, {1, 0}, {0, 1}, {1, 1}}) {
    const Point place = placeInTexture(*frame, corner.x, corner.y);
    mesh.texCoords.insert(mesh.texCoords.end(), {float(place.x), float(place.y)});
  }

  // One run covers the widths of the picture and the light, so that the light leaves the picture.
  const double along = (shown.width + kLightWidth) / shown.width;
  // Gives the swept area the 2:1 shape of the light. For a picture of 200 by 50, `along` is 328 /
  // 200 = 1.64 and `across` is 164 / 50 = 3.28, an area of 328 by 164.
  const double across = along * shown.width * kLightHeight / kLightWidth / shown.height;
  const double width = frame->texture->width(), height = frame->texture->height();
  // Left, top, width and height as fractions of the texture. In a turned frame the picture's width
  // runs along the texture's height, so the two factors change places, and the direction below
  // swaps its axes to match.
  const std::vector<double> rect = {area.x / width, area.y / height,
                                    area.width * (isTurned ? across : along) / width,
                                    area.height * (isTurned ? along : across) / height};
  const std::vector<double> direction =
      isTurned ? std::vector<double>{0, 1, 1, 0} : std::vector<double>{1, 0, 0, 1};
  // `u_time` starts at the end of a run, the same value that `VornSetUTime` shows while it waits.
  // The blend factors add light times background to the background: 0.4 on 0.5 gives 0.7, while
  // black light changes nothing.
  Ref<MeshNode> light =
      VornDCreateMeshNode(std::move(mesh), {1, 1}, {.sources = shaderProgram("lightShader")},
                          {{.name = "_001", .texture = frame->texture},
                           {.name = "_002",
                            .file = "worldMap/light_slide.png",
                            .texParam = TexParam{GL_LINEAR, GL_LINEAR, GL_REPEAT, GL_REPEAT}},
                           {.name = "u_texRect", .value = rect},
                           {.name = "u_texDirection", .value = direction},
                           {.name = "u_opacity", .value = {opacity}},
                           {.name = "u_time", .value = {kBegin + 1}}},
                          nullptr, {GL_DST_COLOR, GL_ONE});
  if (!light) return nullptr;
  // The mesh is built in the frame's own size, so it has to follow a stretched node. A frame 100
  // wide in a node 150 wide gives 1.5, and a trimmed offset of 10 moves to 15.
  const double scaleX = node.width() / frame->size.width,
               scaleY = node.height() / frame->size.height;
  light->setScale(scaleX, scaleY);
  light->setPosition(frame->offset.x * scaleX, frame->offset.y * scaleY);
  node.addChild(light, kAbove);
  VornSetUTime(
      light.get(), "u_time",
      {.vBegin = kBegin, .vEnd = kBegin + 1, .delay1 = delay1, .delay2 = delay2, .speed = speed});
  // The node owns the light, so the returned pointer is valid only as long as the light exists.
  return light.get();
}

// ---- VIP

namespace {

struct VipGlow {
  int fromLevel;
  std::vector<ParticleEffect> behind, above;
};

// The glows by VIP level. The last entry whose `fromLevel` is reached applies.
const std::vector<VipGlow>& vipGlows() {
  // Entries must stay in ascending order of `fromLevel`, because the search keeps the last one
  // reached. The list is allocated once and never freed, so it isn't destroyed at exit.
  static const auto* glows = new std::vector<VipGlow>{
      {MIN_VIP_LV_EFFECT, {}, {{.plist = "et_vip_04_07.plist", .scale = 0.66}}},
      {VIP_LV8_EFFECT,
       {},
       {{.plist = "et_vip_08_01.plist", .scale = {0.88, 0.32}},
        {.plist = "et_vip_08_02.plist", .scale = {0.754, 0.787}}}},
      {VIP_LV9_EFFECT,
       {{.plist = "et_vip_09_01.plist", .scale = {1.24, 0.53}}},
       {{.plist = "et_vip_09_02.plist", .scale = {0.858, 0.625}},
        {.plist = "et_vip_09_03.plist", .scale = 0.655}}},
      {VIP_LV10_EFFECT,
       {},
       {{.plist = "et_shengdancb_01.plist", .scale = {0.364, 1.48}, .rotate = -80.4},
        {.plist = "et_vip_10_01.plist", .scale = {0.67, 0.92}},
        {.plist = "et_vip_08_02.plist", .scale = 0.67}}},
      {SVIP_LV1_EFFECT,
       {{.plist = "et_svip_01_01.plist", .scale = {1.55, 0.68}}},
       {{.plist = "et_svip_01_02.plist", .scale = 0.645},
        {.plist = "et_svip_01_03.plist", .scale = {1.11, 0.83}}}},
      {SVIP_LV4_EFFECT,
       {{.plist = "et_vip_09_01.plist", .scale = {1.24, 0.53}}},
       {{.plist = "et_svip_02_01.plist", .scale = 0.716},
        {.plist = "et_shengdancb_01.plist", .scale = {0.39, 1.8}, .rotate = -80.4}}},
      {SVIP_LV7_EFFECT,
       {{.plist = "et_svip_01_01.plist", .scale = {1.56, 0.51}}},
       {{.plist = "et_svip_03_01.plist", .scale = {0.687, 0.678}, .rotate = 180.75},
        {.plist = "et_svip_03_02.plist", .scale = {1.01, 0.9}},
        {.plist = "et_svip_03_03.plist", .scale = 1.44},
        {.plist = "et_shengdancb_01.plist", .scale = {0.39, 2.06}, .rotate = -80.4}}}};
  return *glows;
}

void replaceGlow(Node& target, const char* name, const std::vector<ParticleEffect>& effects,
                 int z) {
  // The old glow goes before the check for an empty list, so a level without effects on this side
  // also clears those of the previous level.
  if (Node* old = target.child(name)) old->removeFromParent();
  if (effects.empty()) return;
  Node* glow = target.add(VornDCreateEffectNode(effects, "Effect/VIP_effect/"), z);
  glow->setName(name);
  glow->setPosition(target.width() / 2, target.height() / 2);
}

}  // namespace

void VornDGetVIPEffectByLv(Node& target, int vipLv) {
  const VipGlow* reached = nullptr;
  for (const VipGlow& glow : vipGlows())
    if (vipLv >= glow.fromLevel) reached = &glow;
  // Below the first entry the target is left as it is.
  if (!reached) return;
  replaceGlow(target, "effect_vip_bling_bg", reached->behind, -2);
  replaceGlow(target, "effect_vip_bling_top", reached->above, 2);
}

void VornDSetNodeArrayAdditive(const std::vector<Node*>& nodeArray) {
  // Null entries and nodes of other kinds are skipped, so mixed lists are fine.
  for (Node* node : nodeArray)
    if (node && std::string_view(node->kind()) == "Sprite")
      static_cast<Sprite*>(node)->setBlend(Blend::Additive);
}
