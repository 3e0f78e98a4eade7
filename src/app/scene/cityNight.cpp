/*
 * Builds the night as one node: a dark pixel stretched over the whole ground, then additive glows
 * at the lamps, the homes and three spots of the castle. The places come from the scenery list
 * that also gives the daytime pictures. The dark sheet is added first, so that the lights brighten
 * it instead of being darkened by it.
 */
#include "app/scene/cityNight.h"

#include <cmath>

#include "app/scene/cityArt.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/action.h"

namespace {

// Multiplying keeps about 36% of the red (92 / 255), 41% of the green and 69% of the blue, hence
// the blue tint.
constexpr std::uint8_t kMoonlight[4] = {92, 104, 176, 255};
constexpr Point kLampHeight{0, 37}, kWindowHeight{-6, 12};
constexpr Point kCastle{20, 20};

void addGlow(Node& night, Point at, double size) {
  Ref<Sprite> glow = cityArt::picture("glow");
  glow->setBlend(Blend::Additive);
  glow->setPosition(at);
  glow->setScale(size);
  // Each light flickers at its own speed.
  double flicker = 1.6 + std::fmod(std::abs(at.x), 1.3);
  // At x = -100, 100 mod 1.3 is 1.2, so each fade takes 2.8; the range is 1.6 to just under 2.9.
  glow->run(repeatForever(sequence({fadeTo(flicker, 130), fadeTo(flicker, 175)})));
  night.addChild(glow);
}

}  // namespace

Ref<Node> makeCityNight() {
  constexpr Rect land = cityArt::kGround;
  constexpr const char* frame = "city_moonlight.png";
  Ref<Node> night = make<Node>("night");
  Ref<Sprite> dark = make<Sprite>();
  dark->setFrame(SpriteFrames::get().add(frame, Texture::fromPixels(1, 1, kMoonlight)));
  dark->setBlend(Blend::Multiply);
  dark->setAnchor(0, 0);
  dark->setPosition(land.corner());
  dark->setScale(land.width, land.height);
  night->addChild(dark);
  for (const Value& thing : cityArt::about("scenery").values()) {
    Point place = cityArt::place(thing[2].num(), thing[3].num());
    std::string_view name = thing[1].view();
    if (name == "lamp") addGlow(*night, place + kLampHeight, 1);
    if (name.starts_with("home")) addGlow(*night, place + kWindowHeight, 0.7);
  }
  Point castle = cityArt::place(kCastle.x, kCastle.y);
  for (Point window : {Point{-70, 30}, Point{70, 30}, Point{0, 150}})
    addGlow(*night, castle + window, 1.4);
  return night;
}
