/*
 * Chooses the map pictures for dresses and falls back to the usual look where a dress is missing,
 * classic or has no picture. A dress id from wornBy goes into castle or showNameplate, which both
 * derive the picture's name from the dress's icon.
 */
#include "app/scene/worldMap/mapDress.h"

#include <algorithm>

#include "app/constdef/player/dressDef.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/others/realmWorld.h"

namespace {

constexpr Rect kNameplateMiddle{42, 10, 96, 32};  // the part between the ornaments

// Returns the name of the map's picture: "map_castle_4" for the icon "dress_castle_4.png".
std::string onMap(DressId dressId) {
  const std::string icon = castleSkinRead::getIcon(dressId);
  const std::size_t from = icon.find('_'), to = icon.rfind('.');
  // For "dress_castle_4.png" `from` is 5 and `to` is 14, which cuts out "_castle_4". An icon
  // without an underscore or a dot gives an empty name.
  return from < to && to != std::string::npos ? "map" + icon.substr(from, to - from) : "";
}

}  // namespace

Value mapDress::wornBy(PlayerId uid, std::string_view type) {
  if (uid.num() == double(module<realmWorld>().own().minfo().uid()))
    return module<dressCtrl>().getCurDressID(type);
  auto lord = module<realmWorld>().lord(uid);
  return lord ? lord->uinfo().table["dresses"].table().byId(type) : Value();
}

const mapPictures::Picture& mapDress::castle(DressId dressId, int cityLevel) {
  if (dressId.num() > 0 && !module<dressCtrl>().isClassic(dressId))
    if (const mapPictures::Picture& own = mapPictures::find(onMap(dressId)); own.frame) return own;
  // Five levels share a picture: 1 to 5 give 1, 6 gives 2, and from 36 on it stays at 8.
  return mapPictures::find("map_city_" + std::to_string(std::clamp(1 + (cityLevel - 1) / 5, 1, 8)));
}

const mapPictures::Picture* mapDress::march(int subType) {
  if (subType == gDressSubType::NONE) return nullptr;
  const mapPictures::Picture& light = mapPictures::find("map_march_" + std::to_string(subType));
  return light.frame ? &light : nullptr;
}

void mapDress::showNameplate(Image& plate, DressId dressId, std::string_view usual) {
  const bool isDressed = dressId.num() > 0 && !module<dressCtrl>().isClassic(dressId);
  // Read before the frame changes and set again afterwards, so a new frame can't resize the plate.
  const Size size = plate.size();
  plate.setFrame(isDressed ? onMap(dressId) + ".png" : std::string(usual));
  plate.setCapInsets(isDressed ? kNameplateMiddle : Rect{});
  plate.setSize(size);
}
