/*
 * Finds the map's pictures by name in the sheet of the current edition. Each lookup first goes
 * through sheet(), which changes sheets when needed; pictureOf then works out a picture's place
 * and texture coordinates, and the result is kept for the next lookup.
 */
#include "app/state/world/mapPictures.h"

#include <map>

#include "app/constdef/edition.h"
#include "engine/gpu/deviceTexture.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/json.h"

namespace {

struct Sheet {
  Table frames;
  Ref<Texture> texture;
  // A map keeps its elements in place as it grows, so references handed out by find stay valid.
  std::map<std::string, mapPictures::Picture, std::less<>> pictures;
};

mapPictures::Picture pictureOf(Sheet& all, const std::string& name) {
  mapPictures::Picture picture;
  Value row = all.frames[name];
  if (row.isNothing()) return picture;
  picture.frame = spriteFrame(name);
  if (!picture.frame || !picture.frame->texture) return {};
  if (!all.texture) {
    all.texture = picture.frame->texture;
    static_cast<DeviceTexture&>(*all.texture).smoothWhenSmall();
  }
  const Size size = picture.frame->size;
  // The anchor is a fraction of the size: 0.5 and 0.5 on a 40 by 20 picture start the area at -20,
  // -10.
  picture.area = {-row["anchor"][1].num() * size.width, -row["anchor"][2].num() * size.height,
                  size.width, size.height};
  const Rect& part = picture.frame->area;
  const float u = 1.f / float(all.texture->width()), v = 1.f / float(all.texture->height());
  picture.left = float(part.x) * u;
  picture.right = float(part.right()) * u;
  picture.top = float(part.y) * v;
  picture.bottom = float(part.top()) * v;
  return picture;
}

// The sheet of the current edition, loaded when the edition has changed. Pictures that were made
// when the client last used this edition are updated in place, so references to them work again.
Sheet& sheet() {
  static Sheet* const sheets[] = {new Sheet, new Sheet};
  static int shown = -1;
  const int edition = gzym() ? 1 : 0;
  Sheet& current = *sheets[edition];
  if (shown != edition) {
    const char* paths[] = {"art/world/kest", "art/world/zym"};
    if (shown >= 0) SpriteFrames::get().unloadSheet(paths[shown]);
    SpriteFrames::get().loadSheet(paths[edition]);
    shown = edition;
    current.frames = json::readFile(std::string(paths[edition]) + ".json")["frames"].table();
    // Cleared so that pictureOf takes the texture just loaded.
    current.texture = nullptr;
    for (auto& [name, picture] : current.pictures) picture = pictureOf(current, name + ".png");
  }
  return current;
}

}  // namespace

const mapPictures::Picture& mapPictures::find(std::string_view name) {
  Sheet& all = sheet();
  if (auto at = all.pictures.find(name); at != all.pictures.end()) return at->second;
  std::string key(name);
  // Unknown names are kept too, as empty pictures.
  return all.pictures.emplace(key, pictureOf(all, key + ".png")).first->second;
}

Texture* mapPictures::texture() {
  // The texture is only known once a picture has been made from it.
  find("map_dot");
  return sheet().texture.get();
}

std::string mapPictures::shown(std::string frame) {
  // Makes sure that the sheet is loaded before the caller uses the frame's name.
  sheet();
  return frame;
}
