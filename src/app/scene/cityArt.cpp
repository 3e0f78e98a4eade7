#include "app/scene/cityArt.h"

#include "app/constdef/edition.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/json.h"

namespace {

constexpr double kHalfTileWidth = 32, kHalfTileHeight = 16;

// Returns where in its picture the middle of a building's plot is, as shares of the picture's size.
Point anchorOf(const std::string& frame) {
  Value anchor = cityArt::about("frames")[frame]["anchor"];
  return {anchor[1].num(0.5), anchor[2].num(0.5)};
}

std::string groundFile() { return cityArt::sheet() + "_ground.png"; }

}  // namespace

Point cityArt::place(double x, double y) {
  return {(x - y) * kHalfTileWidth, -(x + y) * kHalfTileHeight};
}

Point cityArt::tile(Point inMap) {
  double across = inMap.x / kHalfTileWidth, down = -inMap.y / kHalfTileHeight;
  return {(down + across) / 2, (down - across) / 2};
}

int cityArt::depth(Point inMap) { return int(-inMap.y); }

std::string cityArt::sheet() { return gzym() ? "art/city/zym" : "art/city/kest"; }

Table cityArt::about(std::string_view what) {
  static auto* read = new std::pair<std::string, Table>;
  if (read->first != sheet()) *read = {sheet(), json::readFile(sheet() + ".json")};
  return read->second[what].table();
}

void cityArt::load() { SpriteFrames::get().loadSheet(sheet()); }

void cityArt::loadLater(Fn<void()> done) {
  SpriteFrames::get().loadSheetLater(sheet(), {}, [done](bool) {
    SpriteFrames::get().loadTextureLater(groundFile(), [done](bool) { done(); });
  });
}

void cityArt::unload() { SpriteFrames::get().unloadSheet(sheet()); }

Ref<Node> cityArt::ground() {
  Ref<Texture> texture = SpriteFrames::get().texture(groundFile());
  if (!texture) return make<Node>();
  Ref<Sprite> picture = make<Sprite>();
  picture->setFrame(SpriteFrames::get().add("city_ground.png", texture));
  picture->setAnchor(0, 0);
  picture->setPosition(kGround.corner());
  picture->setScale(kGround.width / picture->width(), kGround.height / picture->height());
  return picture;
}

Ref<Sprite> cityArt::picture(std::string_view name) {
  std::string frame = "city_" + std::string(name) + ".png";
  if (!SpriteFrames::get().isLoaded(frame)) frame = "city_0.png";
  Ref<Sprite> sprite = make<Sprite>(frame);
  sprite->setAnchor(anchorOf(frame));
  return sprite;
}
