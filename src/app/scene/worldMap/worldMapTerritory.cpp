/*
 * Works out which tiles each alliance holds and draws them as tinted ground with a border along
 * the inner edge. setThings() does the costly part once: it collects the squares around alliance
 * buildings into one land per alliance, then fill() and addBorders() turn each land into merged
 * quads and border stretches. draw() only gives the borders their width, since that depends on the
 * zoom. holderOf() reads the same lands.
 */
#include "app/scene/worldMap/worldMapTerritory.h"

#include <algorithm>

#include "app/constdef/world/mapDef.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/state/world/worldMapDefine.h"

namespace {

constexpr std::uint8_t kGroundOpacity = 40, kBorderOpacity = 210;
// The width of a border in points of the map, and its least width on the screen.
constexpr double kBorderWidth = 5, kLeastWidth = 2;

// The top corner of tile (x, y).
Point cornerAt(double x, double y) { return worldMapPlace::of(x - 0.5, y - 0.5); }

void addQuad(std::vector<Vertex>& out, Point a, Point b, Point c, Point d, Color color) {
  for (Point p : {a, b, c, d}) out.push_back({float(p.x), float(p.y), 0, 0, color});
}

}  // namespace

bool worldMapTerritory::Land::has(int x, int y) const {
  return std::ranges::any_of(squares, [&](const Square& s) { return s.has(x, y); });
}

long long worldMapTerritory::holderOf(int tileX, int tileY) const {
  // Lands stand in the order in which their first building was met, so the earliest one wins where
  // two overlap.
  for (const Land& land : lands_)
    if (land.has(tileX, tileY)) return land.aid;
  return 0;
}

void worldMapTerritory::setThings(const std::vector<MapThing>& things) {
  lands_.clear();
  ground_.clear();
  borders_.clear();
  for (const MapThing& thing : things) {
    long long aid = thing.object.aid();
    if (thing.type != gMapObjTypeDef::mapObjTypeAllianceBuild || !aid) continue;
    int reach = worldMapDefine::getAllianceBuildInfo(thing.object.objId())["radioation"].integer();
    if (reach <= 0) continue;
    auto land = std::ranges::find(lands_, aid, &Land::aid);
    if (land == lands_.end()) land = lands_.insert(land, {aid, thing.color(), {}});
    // Size 2 with a reach of 3 at (10, 10) gives 7 to 14 on both axes: 8 tiles, the building and 3
    // on either side.
    int last = thing.size - 1 + reach;
    land->squares.push_back({thing.x - reach, thing.y - reach, thing.x + last, thing.y + last});
  }
  for (const Land& land : lands_) fill(land);
}

void worldMapTerritory::fill(const Land& land) {
  Square all = land.squares[0];
  for (const Square& s : land.squares)
    all = {std::min(all.left, s.left), std::min(all.top, s.top), std::max(all.right, s.right),
           std::max(all.bottom, s.bottom)};
  Color color = land.color;
  color.a = kGroundOpacity;
  for (int y = all.top; y <= all.bottom; ++y)
    for (int x = all.left; x <= all.right; ++x) {
      if (!land.has(x, y)) continue;
      // Joins a run of tiles into one quad. Overlapping squares still give each tile a single
      // coat, which matters because the colour is see-through.
      int end = x;
      while (land.has(end, y)) ++end;
      addQuad(ground_, cornerAt(x, y), cornerAt(end, y), cornerAt(end, y + 1), cornerAt(x, y + 1),
              color);
      x = end;
    }
  for (int side : {-1, 1}) {
    addBorders(land, all, 0, side);
    addBorders(land, all, side, 0);
  }
}

// Adds the borders on one side of the land; (inX, inY) points into it.
void worldMapTerritory::addBorders(const Land& land, const Square& all, int inX, int inY) {
  Color color = land.color;
  color.a = kBorderOpacity;
  const bool isAlongX = inY != 0;
  const int lines = isAlongX ? all.bottom : all.right, steps = isAlongX ? all.right : all.bottom;
  for (int line = isAlongX ? all.top : all.left; line <= lines; ++line) {
    auto isBorder = [&](int step) {
      int x = isAlongX ? step : line, y = isAlongX ? line : step;
      return land.has(x, y) && !land.has(x - inX, y - inY);
    };
    for (int step = isAlongX ? all.left : all.top; step <= steps; ++step) {
      if (!isBorder(step)) continue;
      int end = step;
      while (end <= steps && isBorder(end)) ++end;
      // An edge has the number of the tile after it: for row 14 it is 14 if the land lies towards
      // higher y, 15 if towards lower.
      int edge = line + (inX + inY < 0 ? 1 : 0);
      borders_.push_back(isAlongX ? Border{step, edge, end, edge, inX, inY, color}
                                  : Border{edge, step, edge, end, inX, inY, color});
      step = end;
    }
  }
}

void worldMapTerritory::draw(Canvas& canvas) {
  if (ground_.empty()) return;
  canvas.quads(nullptr, ground_.data(), int(ground_.size()));
  vertices_.clear();
  // Turns points into tiles: shifting an edge by one tile moves it 48 points vertically. At zoom
  // 0.2 the least width wins: 10 points, or about 0.21 tiles.
  const double width = std::max(kBorderWidth, kLeastWidth / zoom_) / worldMapPlace::kHalfHeight / 2;
  for (const Border& b : borders_) {
    const double x = b.inX * width, y = b.inY * width;
    addQuad(vertices_, cornerAt(b.fromX, b.fromY), cornerAt(b.toX, b.toY),
            cornerAt(b.toX + x, b.toY + y), cornerAt(b.fromX + x, b.fromY + y), b.color);
  }
  canvas.quads(nullptr, vertices_.data(), int(vertices_.size()));
}
