/*
 * Gives sprites special shader programs, and takes plain or blurred pictures of the screen. A
 * creating function builds a ShaderSprite, which puts the program on the sprite and stays null if
 * that fails; the first inputs are set only after a test for this, since the setters need the
 * sprite. They can be called again later to change the look. A screen shot is drawn into a texture
 * and, if wanted, goes through smaller copies and two blur passes.
 */
#include "app/common/effects/shaderSprites.h"

#include <algorithm>
#include <cmath>

#include "app/common/effects/framePlace.h"
#include "app/common/effects/sharedPrograms.h"
#include "app/common/rules/utilMath.h"
#include "engine/scene/stage.h"

namespace {

constexpr char kNormal[] = "shaders/normal.vsh";

// Channels from 0 to 255 become 0 to 1, so 51 gives 0.2. The opacity isn't passed on.
void setColor(ProgramState& state, Key name, Color c) {
  state.setVec3(name, c.r / 255.0, c.g / 255.0, c.b / 255.0);
}

}  // namespace

ShaderSprite::ShaderSprite(const SpriteOrName& source, std::string_view programName,
                           std::string_view vertexFile, std::string_view fragmentFile) {
  const Ref<Sprite>& sprite = source.sprite();
  // Each early return leaves this object null and the sprite unchanged. The assignment at the end
  // comes last, so a caller that finds it set can count on a frame and a program.
  if (!sprite || !sprite->frame()) return;
  Ref<Program> program = sharedProgram(programName, vertexFile, fragmentFile);
  if (!program) return;
  Ref<ProgramState> state = make<ProgramState>(program);
  setPictureArea(*state, *sprite->frame());
  sprite->setProgram(state);
  static_cast<Ref<Sprite>&>(*this) = sprite;
}

// ---- hue

HueSprite VornDCreateHueSprite(const SpriteOrName& source) {
  HueSprite sprite(source, "vornd_hue", kNormal, "shaders/hue.fsh");
  if (sprite) sprite.setHue(0);
  return sprite;
}

void HueSprite::setHue(double angle) const {
  // The angle comes in degrees. The nine numbers go to the program as three vectors, in the order
  // of the array.
  const std::array<double, 9> m = util::hueMatrix(angle * M_PI / 180);
  values().setVec3("mat3_1", m[0], m[1], m[2]);
  values().setVec3("mat3_2", m[3], m[4], m[5]);
  values().setVec3("mat3_3", m[6], m[7], m[8]);
}

// ---- light

LightSprite VornDCreateLightSprite(const SpriteOrName& source) {
  LightSprite sprite(source, "vornd_light", kNormal, "shaders/light.fsh");
  if (!sprite) return sprite;
  // Sent just once, so after a later change of the sprite's size the program still has the earlier
  // one.
  sprite->program()->setVec2("picture_size", sprite->width(), sprite->height());
  sprite.setLightPos();
  sprite.setLightColor();
  sprite.setLightRange();
  return sprite;
}

void LightSprite::setLightPos(Point pos) const { values().setVec2("LightPos", pos.x, pos.y); }
void LightSprite::setLightColor(Color color) const { setColor(values(), "LightColor", color); }
void LightSprite::setLightRange(double range) const { values().setFloat("LightRange", range); }

// ---- moving pictures

UVSprite VornDcreateUVSprite(const SpriteOrName& fileName, double xSpeed, double ySpeed) {
  UVSprite sprite(fileName, "vornd_uvMove", "shaders/uvMove.vsh", "shaders/uvMove.fsh");
  if (sprite) sprite.setUVSpeed(xSpeed, ySpeed);
  return sprite;
}

void UVSprite::setUVSpeed(double xSpeed, double ySpeed) const {
  values().setVec2("offset", xSpeed, ySpeed);
}

MarchSprite VornDcreateMarchSprite(const SpriteOrName& fileName, double moveSpeed) {
  MarchSprite sprite(fileName, "marchMove", "shaders/marchMove.vsh", "shaders/marchMove.fsh");
  // The speed takes the place of the opacity: fading this sprite would change its speed.
  if (sprite) sprite.setMoveSpeed(moveSpeed);
  return sprite;
}

void MarchSprite::setMoveSpeed(double moveSpeed) const {
  // The program gets the speed as the sprite's opacity. It is at least 1, because a sprite with an
  // opacity of 0 isn't drawn.
  get()->setOpacity(std::max(1.0, moveSpeed));
}

ShaderSprite VornDCreateWaterNode(const SpriteOrName& img, const WaterParams& params) {
  ShaderSprite sprite(img, "ShaderCustomWater2", "shaders/water2.vsh", "shaders/water2.fsh");
  if (!sprite) return sprite;
  ProgramState& state = *sprite->program();
  state.setFloat("timeFactorU", params.timeFactorU);
  state.setFloat("texFactorU", params.texFactorU);
  state.setFloat("ampFactorU", params.ampFactorU);
  state.setFloat("timeFactorV", params.timeFactorV);
  state.setFloat("texFactorV", params.texFactorV);
  state.setFloat("ampFactorV", params.ampFactorV);
  return sprite;
}

// ---- shining and burning pictures

IntensitySprite VornDCreateIntensitySprite(const SpriteOrName& fileName) {
  IntensitySprite sprite(fileName, "vornd_intensity", kNormal, "shaders/intensity.fsh");
  if (sprite) sprite.setIntensity(1);
  return sprite;
}

void IntensitySprite::setIntensity(double intensity) const {
  values().setFloat("intensity", intensity);
}

GodRaySprite VornDCreateGodRaySprite(const SpriteOrName& fileName) {
  GodRaySprite sprite(fileName, "vornd_godray", kNormal, "shaders/godRay.fsh");
  if (!sprite) return sprite;
  ProgramState& state = *sprite->program();
  state.setInt("u_num_sample", 50);
  state.setFloat("u_Weight", 0.1);
  state.setVec2("u_lightPos", 0, 0);
  return sprite;
}

void GodRaySprite::setLightPos(Point world) const {
  // From the world to a fraction of the sprite, with y turned round so that it grows downwards: in
  // a sprite of 200 x 100, the point (50, 25) becomes (0.25, 0.75).
  const Point at = get()->toNode(world);
  values().setVec2("u_lightPos", at.x / get()->width(), 1 - at.y / get()->height());
}

DissolveSprite VornDCreateDissolveSprite(const SpriteOrName& fileName) {
  DissolveSprite sprite(fileName, "vornd_dissolve", kNormal, "shaders/dissolve.fsh");
  if (!sprite) return sprite;
  ProgramState& state = *sprite->program();
  // At first the sprite's own picture serves as the source, so its area has to be passed as well:
  // the texture may hold other pictures too.
  state.setTexture("_DissolveSrc", sprite->frame()->texture);
  setPictureArea(state, *sprite->frame(), "dissolve_area");
  state.setVec3("_DissColor", 0.9, 0.48, 0.1);
  state.setVec3("_ColorAnimate", 1, 0, 0);
  state.setFloat("_StartAmount", 0.1);
  state.setFloat("_Illuminate", 0);
  sprite.setAmount(0);
  return sprite;
}

void DissolveSprite::setAmount(double amount) const { values().setFloat("_Amount", amount); }
void DissolveSprite::setDissColor(Color color) const { setColor(values(), "_DissColor", color); }
void DissolveSprite::setDissTexture(const Ref<Texture>& texture) const {
  values().setTexture("_DissolveSrc", texture);
  // A separate texture is used whole, so the area of the sprite's frame, set at creation, has to
  // be replaced.
  values().setVec4("dissolve_area", 0, 0, 1, 1);
}

// ---- the screen

namespace {

// Draws the picture in another size, with its sprite's program if there is one.
Ref<RenderTexture> redrawn(RenderTexture& picture, Size size) {
  picture.sprite().setSize(size);
  Ref<RenderTexture> result = make<RenderTexture>(size.width, size.height);
  result->draw(picture.sprite());
  return result;
}

Ref<RenderTexture> blurredAlong(RenderTexture& picture, Size screen, double x, double y) {
  constexpr double kRadius = 20, kSamples = 10;
  Ref<Program> program = sharedProgram("vornd_blur", "shaders/blur.vsh", "shaders/blur.fsh");
  // Without the program the picture comes back unblurred, and the steps after this still work on
  // it.
  if (!program) return &picture;
  Ref<ProgramState> state = make<ProgramState>(program);
  state->setVec2("resolution", screen.width, screen.height);
  state->setFloat("blurRadius", kRadius);
  state->setFloat("sampleNum", kSamples);
  state->setVec2("axis", x, y);
  picture.sprite().setProgram(state);
  // Drawing in the same size runs the program once and keeps its outcome as a new picture.
  return redrawn(picture, picture.size());
}

// Blurs a copy with a quarter of the side lengths: it has all the detail that the blur leaves, at a
// sixteenth of the cost.
Ref<RenderTexture> blurred(RenderTexture& picture) {
  const Size screen = picture.size();
  auto part = [screen](int parts) {
    // Rounded up to whole pixels: 1135 / 4 is 283.75 and gives 284.
    return Size{std::ceil(screen.width / parts), std::ceil(screen.height / parts)};
  };
  // Halved twice, for example 1136 to 568 to 284. With linear sampling each halving takes in all
  // pixels, where a single step to a quarter would skip some.
  Ref<RenderTexture> small = redrawn(*redrawn(picture, part(2)), part(4));
  // The second pass blurs the outcome of the first, so two passes along one axis each spread the
  // blur over an area, at less cost than one pass over that area.
  small = blurredAlong(*blurredAlong(*small, screen, 1, 0), screen, 0, 1);
  return redrawn(*small, screen);
}

}  // namespace

Ref<RenderTexture> VornDCreateScreenShot(bool isBlur) {
  const Display& screen = Stage::get().display();
  Ref<RenderTexture> picture = make<RenderTexture>(screen.width, screen.height);
  picture->drawScene();
  // Blurred here once, not each time it is drawn.
  if (isBlur) picture = blurred(*picture);
  // Placed last, because blurred returns another picture than the one drawn above.
  picture->setPosition(screen.width / 2, screen.height / 2);
  return picture;
}
