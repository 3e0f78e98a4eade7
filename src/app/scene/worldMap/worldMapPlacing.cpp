/*
 * Shows the building being placed as a see-through picture over a coloured diamond of ground. The
 * constructor fixes the picture and the size in tiles; after that, moveTo() records the tile and
 * whether the place is free, which the caller has decided, and draw() colours the ground by it.
 */
#include "app/scene/worldMap/worldMapPlacing.h"

#include <algorithm>

#include "app/constdef/player/dressDef.h"
#include "app/constdef/world/mapPlacementDef.h"
#include "app/scene/worldMap/mapDress.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/state/city/cityBase.h"
#include "app/state/player/ownUid.h"
#include "app/state/world/allianceBuild.h"
#include "app/state/world/mapPictures.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/pictures/sprite.h"

namespace {

constexpr Color kFree{110, 230, 110, 120}, kTaken{240, 80, 70, 140};
constexpr double kOpacity = 215;
// Tints a city or building that can't stand here, because a city's picture hides the coloured
// ground.
constexpr Color kBarred{255, 120, 110};

const mapPictures::Picture& pictureOf(const Placement& what) {
  using namespace worldMapLayInstanceTypeDef;
  if (what.kind == layInstanceCity)
    return mapDress::castle(mapDress::wornBy(ownUid(), gDressType::CASTLE),
                            playerCity().getCastleLv());
  return mapPictures::find(what.kind == layInstanceRoseGarden ? "map_rose_garden"
                           : allianceBuild::isMine(what.bid)
                               ? allianceBuild::pictureOf(what.bid)
                               : "map_alliance_build_" + std::to_string(what.bid));
}

}  // namespace

worldMapPlacing::worldMapPlacing(const Placement& what)
    : what_(what),
      size_(what.kind == worldMapLayInstanceTypeDef::layInstanceCity
                ? gCitySize
                : std::max(1, worldMapDefine::getAllianceBuildInfo(what.bid)["size"].integer(1))) {
  const mapPictures::Picture& picture = pictureOf(what);
  if (!picture.frame) return;
  Ref<Sprite> building = make<Sprite>();
  building->setFrame(picture.frame);
  // Makes the picture's own origin fall on the node's position: an area that starts at -60 and is
  // 120 wide gives an anchor of 0.5.
  building->setAnchor(-picture.area.x / picture.area.width, -picture.area.y / picture.area.height);
  building->setOpacity(kOpacity);
  addChild(building);
}

void worldMapPlacing::moveTo(CityTile tile, bool isFree) {
  tile_ = tile;
  isFree_ = isFree;
  // The tile is the one farthest from the viewer, while the node sits at the middle: size 2 at
  // (10, 20) gives (-480, -744).
  setPosition(worldMapPlace::middleOf(tile.x, tile.y, size_));
  for (const Ref<Node>& building : children()) building->setColor(isFree ? Color() : kBarred);
}

void worldMapPlacing::draw(Canvas& canvas) {
  const float x = float(worldMapPlace::kHalfWidth * size_),
              y = float(worldMapPlace::kHalfHeight * size_);
  const Color color = isFree_ ? kFree : kTaken;
  // The diamond lies around the node's origin, so a size of 3 reaches 144 points sideways and 72
  // up and down.
  const Vertex ground[] = {
      {0, -y, 0, 0, color}, {x, 0, 0, 0, color}, {0, y, 0, 0, color}, {-x, 0, 0, 0, color}};
  canvas.quads(nullptr, ground, 4);
}
