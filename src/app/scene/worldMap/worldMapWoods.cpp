/*
 * Turns a grid of ground kinds into pictures to draw: one big picture for a mountain or hill with
 * free ground, small plants tile by tile for the rest. setThings must run before addTile, because
 * it sizes and fills the two masks that addTile reads, one per map tile and one per ground tile.
 */
#include "app/scene/worldMap/worldMapWoods.h"

#include "app/scene/worldMap/worldMapPlace.h"

namespace {

enum Growth { kBare, kTrees, kLeaves, kPines, kHills, kMountain, kRocks };

// A pseudo-random number that is the same for a place in every run.
std::uint32_t chance(int x, int y) {
  // Unsigned arithmetic wraps around, so large products and negative coordinates are well defined
  // here.
  std::uint32_t h = std::uint32_t(x) * 0x9E3779B1u ^ std::uint32_t(y) * 0x85EBCA77u;
  h ^= h >> 15;
  h *= 0x2C1B3C6Du;
  return h ^ h >> 13;
}

// The files count from 1, so leaves_[0] gets "land_leaves_1". Only addresses are kept, so the
// pictures must outlive this object.
template <std::size_t N>
void name(const mapPictures::Picture* (&pictures)[N], const char* stem) {
  for (std::size_t i = 0; i < N; ++i)
    pictures[i] = &mapPictures::find(stem + std::to_string(i + 1));
}

}  // namespace

worldMapWoods::worldMapWoods(const TileGrid& growth) : growth_(growth) {
  name(leaves_, "land_leaves_");
  name(pines_, "land_pines_");
  name(trees_, "land_trees_");
  name(rocks_, "land_rocks_");
  name(hills_, "land_hills_");
  name(mountains_, "land_mountain_");
}

void worldMapWoods::setThings(const std::vector<MapThing>& things) {
  const int columns = growth_.columns, rows = growth_.rows;
  // Starts both masks afresh, so the things of an earlier call no longer count.
  taken_.assign(std::size_t(columns * kSpan) * std::size_t(rows * kSpan), false);
  built_.assign(std::size_t(columns) * std::size_t(rows), false);
  for (const MapThing& thing : things) {
    // Leaves room around large things, and more of it on the viewer's side (greater x and y), where
    // trees would hide the things.
    const int before = thing.size > 1 ? 1 : 0, behind = thing.size > 1 ? 2 : 0;
    // A thing of size 2 at x = 10 covers 9 to 13 here; one of size 1 covers just its own tile.
    for (int x = thing.x - before; x < thing.x + thing.size + behind; ++x)
      for (int y = thing.y - before; y < thing.y + thing.size + behind; ++y) {
        // The signs are tested first because division rounds toward zero: with kSpan above 1, x =
        // -1 would pass as ground tile 0.
        if (x < 0 || y < 0 || !growth_.has(x / kSpan, y / kSpan)) continue;
        taken_[std::size_t(y * columns * kSpan + x)] = true;
        built_[std::size_t(y / kSpan * columns + x / kSpan)] = true;
      }
  }
}

bool worldMapWoods::isTaken(int tileX, int tileY) const {
  return taken_[std::size_t(tileY * growth_.columns * kSpan + tileX)];
}

// Ground outside the grid counts as free, so addTile can ask about x - 1 at the edge.
bool worldMapWoods::isBuilt(int x, int y) const {
  return growth_.has(x, y) && built_[std::size_t(y * growth_.columns + x)];
}

void worldMapWoods::add(const mapPictures::Picture* picture, double tileX, double tileY,
                        std::vector<MapPlant>& plants) const {
  Point at = worldMapPlace::of(tileX, tileY);
  plants.push_back({float(-at.y), float(at.x), float(at.y), picture});
}

void worldMapWoods::addTile(int x, int y, bool hasTrees, std::vector<MapPlant>& plants) const {
  if (!growth_.has(x, y)) return;
  int growth = growth_.at(x, y);
  if (growth == kBare) return;
  const std::uint32_t own = chance(x, y);
  const double middle = (kSpan - 1) / 2.0;
  // Mountains and hills need free ground behind them: they would hide whatever stands there.
  bool isOpen =
      !isBuilt(x, y) && !isBuilt(x - 1, y) && !isBuilt(x, y - 1) && !isBuilt(x - 1, y - 1);
  if (growth == kMountain) {
    if (isOpen) return add(mountains_[own % 2], x * kSpan + middle, y * kSpan + middle, plants);
    // Without room, a mountain becomes small rocks, which then appear only if hasTrees is set.
    growth = kRocks;
  }
  if (growth == kHills) {
    if (isOpen) return add(hills_[own % 2], x * kSpan + middle, y * kSpan + middle, plants);
    growth = kTrees;
  }
  if (!hasTrees) return;
  for (int i = 0; i < kSpan; ++i)
    for (int j = 0; j < kSpan; ++j) {
      int tileX = x * kSpan + i, tileY = y * kSpan + j;
      if (isTaken(tileX, tileY)) continue;
      // The shift keeps this number different from the one a ground tile with the same coordinates
      // gets.
      std::uint32_t luck = chance(tileX + 7919, tileY);
      bool isWood = growth == kLeaves || growth == kPines;
      if (luck % 100 >= (isWood ? 88u : 22u)) continue;
      const mapPictures::Picture* picture = growth == kLeaves  ? leaves_[luck / 100 % 3]
                                            : growth == kPines ? pines_[luck / 100 % 3]
                                            : growth == kRocks ? rocks_[luck / 100 % 2]
                                                               : trees_[luck / 100 % 3];
      // For luck = 1234567, 67 is below 88, so a wood grows here; 12345 % 3 picks picture 0, and
      // 34 and 12 give offsets of -0.16 and -0.38. Times 0.4, a plant moves at most 0.2 of a tile.
      double off = (luck / 1000 % 100) / 100.0 - 0.5, aside = (luck / 100000 % 100) / 100.0 - 0.5;
      add(picture, tileX + off * 0.4, tileY + aside * 0.4, plants);
    }
}
