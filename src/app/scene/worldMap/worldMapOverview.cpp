/*
 * Paints the sea as one big rectangle and lays the picture of the land over it as a diamond whose
 * corners come from worldMapPlace. The sea is drawn even while the land is hidden or has no
 * picture.
 */
#include "app/scene/worldMap/worldMapOverview.h"

#include "app/constdef/constValue.h"
#include "app/constdef/edition.h"
#include "app/constdef/world/mapDef.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/scene/worldMap/worldMapWoods.h"
#include "engine/pictures/spriteFrames.h"

namespace {
// The average colour of the tiles of deep water.
constexpr Color kBlueSea{55, 135, 166}, kTealSea{55, 139, 142};
}  // namespace

int sideOfMap(int kingdomClass) {
  const gConstValue::KingdomMap* map = gConstValue::MAPCONF.find(kingdomClass);
  return map ? map->rang.maxX : gMapMaxCoordinate + 1;
}

// The picture covers whole ground tiles of kSpan map tiles each, so the side is rounded up: with a
// span of 2, 1201 would become 1202.
worldMapOverview::worldMapOverview(int kingdomClass, int side)
    : picture_(SpriteFrames::get().texture(
          (gzym() ? "tileMaps/World_png/zym_" : "tileMaps/World_png/kest_") +
          std::to_string(kingdomClass) + ".png")),
      tiles_((side + worldMapWoods::kSpan - 1) / worldMapWoods::kSpan * worldMapWoods::kSpan) {}

void worldMapOverview::draw(Canvas& canvas) {
  const double reach = tiles_ * worldMapPlace::kHalfWidth * 4;
  canvas.fill({-reach, -reach, 2 * reach, 2 * reach}, gzym() ? kTealSea : kBlueSea);
  if (!picture_ || !isLandShown_) return;
  // Whole coordinates are tile middles, so the outer edges lie half a tile further out.
  const Point far = worldMapPlace::of(-0.5, -0.5);
  const double end = tiles_ - 0.5;
  const Point right = worldMapPlace::of(end, -0.5), near = worldMapPlace::of(end, end),
              left = worldMapPlace::of(-0.5, end);
  auto vertex = [](Point p, float u, float v) { return Vertex{float(p.x), float(p.y), u, v, {}}; };
  const Vertex corners[] = {vertex(near, 1, 1), vertex(right, 1, 0), vertex(far, 0, 0),
                            vertex(left, 0, 1)};
  canvas.quads(picture_.get(), corners, 4);
}
