/*
 * Draws small two-coloured pictures through the shader sprites and checks single pixels of the
 * result, so every expected number follows from the colours put in. Each test builds its picture
 * with the fixture's helper, wraps it in an effect, changes a setting and calls draw() again
 * before reading a pixel, since a pixel shows only what was last drawn. The scene is shared within
 * a test, and each new picture empties it first.
 */
#include <cmath>

#include "app/common/effects/grayNodes.h"
#include "app/common/effects/shaderSprites.h"
#include "engine/render/drawnStage.h"

namespace {

class ShaderSpritesTest : public DrawnStage {
 protected:
  // A picture of 100 x 100: one colour on the left, another on the right.
  Ref<Sprite> picture(Color left, Color right) {
    // A second call takes the first picture off the scene, so a test that wants it back must keep
    // its Ref and add it again.
    scene_->removeAllChildren();
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < 100 * 100; ++i) {
      // i % 100 is the column: i = 250 falls in column 50 and takes the right colour.
      const Color c = i % 100 < 50 ? left : right;
      pixels.insert(pixels.end(), {c.r, c.g, c.b, c.a});
    }
    Ref<SpriteFrame> frame = make<SpriteFrame>();
    frame->texture = Texture::fromPixels(100, 100, pixels.data());
    frame->area = {0, 0, 100, 100};
    frame->size = {100, 100};
    Ref<Sprite> sprite = make<Sprite>();
    sprite->setFrame(frame);
    sprite->setPosition(50, 50);
    scene_->addChild(sprite);
    return sprite;
  }
};

}  // namespace

TEST_F(ShaderSpritesTest, GrayWeighsTheChannelsAndIsUndone) {
  Ref<Sprite> sprite = picture(kRed, kGreen);
  for (bool isSpecial : {false, true}) {
    VornDCreateGraySprite(sprite, isSpecial);
    draw();
    // Gray puts one value in all channels, so pure red shows about 76 even in blue, and pure green
    // about 150 in red.
    EXPECT_NEAR(at(20, 50).b, 0.2989 * 255, 1) << isSpecial;
    EXPECT_NEAR(at(80, 50).r, 0.587 * 255, 1) << isSpecial;
  }
  VornDCreateGraySprite(sprite, true, {.uR = 1, .uG = 0, .uB = 0});
  draw();
  EXPECT_EQ(at(20, 50), Color());
  EXPECT_EQ(at(80, 50), kBlack);
  VornDNormalSprite(sprite);
  draw();
  EXPECT_EQ(at(20, 50), kRed);
}

TEST_F(ShaderSpritesTest, HueTurnsEachOnItsOwn) {
  Ref<Sprite> first = picture(kRed, kRed);
  HueSprite hue = VornDCreateHueSprite(first);
  EXPECT_EQ(hue, first);
  draw();
  EXPECT_EQ(at(50, 50), kRed);
  // The first sprite leaves the scene here but lives on in hue, which is added again below to show
  // that its own angle stayed at 0.
  HueSprite other = VornDCreateHueSprite(picture(kRed, kRed));
  other.setHue(120);
  draw();
  EXPECT_EQ(at(50, 50), kBlue);
  scene_->removeAllChildren();
  scene_->addChild(hue);
  draw();
  EXPECT_EQ(at(50, 50), kRed);
  EXPECT_EQ(&hue->program()->program(), &other->program()->program()) << "built once";
  EXPECT_FALSE(VornDCreateHueSprite("no picture"));
}

TEST_F(ShaderSpritesTest, LightAndIntensity) {
  LightSprite lamp = VornDCreateLightSprite(picture(Color{100, 100, 100}, Color{100, 100, 100}));
  lamp.setLightPos({20, 80});
  lamp.setLightRange(40);
  lamp.setLightColor({255, 0, 0});
  draw();
  EXPECT_NEAR(at(20, 80).r, 150, 2);
  EXPECT_NEAR(at(20, 80).g, 35, 2);
  // This point is about 85 from the lamp, beyond its range of 40, so only 35 of the 100 remains.
  EXPECT_NEAR(at(80, 20).r, 35, 2);

  VornDCreateIntensitySprite(picture({100, 50, 0}, kBlack)).setIntensity(2);
  draw();
  EXPECT_EQ(at(20, 50), (Color{200, 100, 0}));

  GodRaySprite rays = VornDCreateGodRaySprite(picture(Color(), kBlack));
  rays.setLightPos({0, 100});
  draw();
  // The way from here to the light crosses the white half; from the right edge it crosses only
  // black.
  EXPECT_GT(at(60, 50).r, 50) << "behind what is bright";
  rays.setLightPos({100, 50});
  draw();
  EXPECT_EQ(at(60, 50), kBlack);
}

TEST_F(ShaderSpritesTest, PicturesRunThroughTheirFrames) {
  UVSprite running = VornDcreateUVSprite(picture(kRed, kGreen), 1, 0);
  Ref<Sprite> line = make<Sprite>();
  line->setFrame(running->frame());
  line->setPosition(50, 50);
  const double now = Scheduler::main().time();
  // Brings the clock to a half second, as 3.2 + 1.3 = 4.5, so at one picture a second the halves
  // have changed places.
  Stage::get().frame(std::ceil(now) + 0.5 - now);
  draw();
  EXPECT_EQ(at(20, 50), kGreen);
  EXPECT_EQ(at(70, 50), kRed);
  running.setUVSpeed(0, 0);
  draw();
  EXPECT_EQ(at(20, 50), kRed);

  scene_->removeAllChildren();
  MarchSprite march = VornDcreateMarchSprite(line, 51);
  scene_->addChild(march);
  draw();
  EXPECT_EQ(at(20, 50), kGreen) << "one picture a second, and as bright as ever";
  EXPECT_EQ(march->opacity(), 51);
  march.setMoveSpeed(0);
  draw();
  EXPECT_NE(at(20, 50), kBlack) << "a line that stands still is seen";

  VornDCreateWaterNode(picture(kRed, kGreen), {.ampFactorU = 0.2, .ampFactorV = 0});
  draw();
  int colors = 0;
  // Column 45 is red at rest, five pixels from the green; of the 19 rows the wave must push some
  // over, but not all.
  for (int y = 5; y < 100; y += 5) colors += at(45, y) == kGreen;
  EXPECT_GT(colors, 2);
  EXPECT_LT(colors, 17);
}

TEST_F(ShaderSpritesTest, DarkPartsDissolveFirst) {
  DissolveSprite sprite = VornDCreateDissolveSprite(picture({50, 0, 255}, {255, 255, 0}));
  draw();
  EXPECT_EQ(at(20, 50), (Color{50, 0, 255}));
  sprite.setAmount(0.5);
  draw();
  EXPECT_EQ(at(20, 50), kBlack);
  EXPECT_EQ(at(80, 50), (Color{255, 255, 0}));
  sprite.setDissColor(kBlue);
  sprite.setAmount(0.999);
  draw();
  // Yellow has no blue of its own, so this blue comes from the burning colour.
  EXPECT_GT(at(80, 50).b, 240) << "it burns";
  const std::uint8_t white[] = {255, 255, 255, 255};
  // The white texture now decides what dissolves, so the dark half survives the amount that
  // removed it before.
  sprite.setDissTexture(Texture::fromPixels(1, 1, white));
  sprite.setAmount(0.5);
  draw();
  EXPECT_EQ(at(20, 50), (Color{50, 0, 255}));
}

TEST_F(ShaderSpritesTest, TheScreenAsItWas) {
  picture(kRed, kGreen);
  Ref<RenderTexture> sharp = VornDCreateScreenShot(), blurred = VornDCreateScreenShot(true);
  scene_->removeAllChildren();
  scene_->addChild(sharp);
  draw();
  EXPECT_EQ(at(48, 50), kRed);
  EXPECT_EQ(at(52, 50), kGreen);
  scene_->removeAllChildren();
  scene_->addChild(blurred);
  draw();
  EXPECT_NEAR(at(50, 50).r, 121, 10);
  EXPECT_NEAR(at(40, 50).r, 223, 8) << "half a radius away an eighth is of the other colour";
  EXPECT_EQ(at(20, 50), kRed);
}
