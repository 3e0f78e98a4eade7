/*
 * Keeps the map's objects sorted from far to near and draws those near the screen together with
 * the woods. setObjects() builds the list, show() decides whether the camera has moved far enough
 * to gather again, and gather() fills the lists of indices that draw() and under() read. Since
 * those indices point into the list of things, show() has to run after setObjects() and before the
 * next draw() or under().
 */
#include "app/scene/worldMap/worldMapThings.h"

#include <algorithm>
#include <cmath>

#include "app/constdef/player/dressDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/scene/worldMap/mapDress.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/state/dress/castleSkinRead.h"

namespace {

// How far pictures reach beyond the ground they stand on, in points.
constexpr double kReachUp = 260, kReachAside = 200, kReachDown = 130;
constexpr double kBreath = 0.025;    // share by which monsters grow and shrink
constexpr double kTallestHit = 0.8;  // the share of a picture's height that can be tapped
constexpr double kEffectSize = 1.3;

}  // namespace

worldMapThings::worldMapThings(const VornDTMXTiledMap& ground)
    : woods_(*ground.about("growth")), effects_(add(make<Node>(), -1)) {}

void worldMapThings::setObjects(const std::vector<MapObject>& objects) {
  things_.clear();
  things_.reserve(objects.size());
  for (const MapObject& object : objects) things_.emplace_back(object);
  // y falls towards the viewer, so the highest comes first. gather() and under() rely on this
  // order.
  std::ranges::sort(things_, [](const MapThing& a, const MapThing& b) {
    return a.middle.y != b.middle.y ? a.middle.y > b.middle.y : a.middle.x < b.middle.x;
  });
  woods_.setThings(things_);
  shown_.reserve(things_.size());
  // Makes the next show() gather even if the camera hasn't moved.
  isStale_ = true;
  showEffects();
}

// Shows the castles' effects, which burn on the ground around them.
void worldMapThings::showEffects() {
  effects_->removeAllChildren();
  for (const MapThing& thing : things_) {
    if (!thing.isCity()) continue;
    const Value dress = mapDress::wornBy(thing.object.uid(), gDressType::CASTLE_EFFECT);
    if (dress.isNothing()) continue;
    Ref<Sprite> effect = make<Sprite>(castleSkinRead::getIcon(dress));
    effect->setScale(kEffectSize);
    effect->setPosition(thing.middle);
    effects_->addChild(effect);
  }
}

// A distant view leaves out the small things.
bool worldMapThings::isShown(const MapThing& thing) const {
  using namespace gWorldLODDef;
  if (lod_ >= LOD3) return !thing.isMonster() && !thing.isResource();
  if (lod_ < LOD1) return true;
  if (gWolrdCurLODFliter == gWolrdLODFliter::npc) return !thing.isMonster();
  return !thing.isResource();
}

void worldMapThings::show(const Rect& seen, double zoom, int lod) {
  // Stored before the early return below, since draw() sizes the dots by the zoom even when
  // nothing is gathered.
  zoom_ = zoom;
  lod_ = lod;
  effects_->setVisible(lod < gWorldLODDef::LOD3);
  // The margins are crossed: a thing below the screen can rise into it, so the lower edge moves by
  // kReachUp and the upper one by kReachDown.
  const Rect reach{seen.x - kReachAside, seen.y - kReachUp, seen.width + 2 * kReachAside,
                   seen.height + kReachUp + kReachDown};
  const double across = worldMapPlace::kHalfWidth * worldMapWoods::kSpan,
               down = worldMapPlace::kHalfHeight * worldMapWoods::kSpan;
  // x + y grows as y of the plane falls, so the top edge gives the lowest sum. With `down` at 48,
  // a reach from -960 to -480 gives the sums 9 to 20.
  const Range range{int(std::floor(-reach.top() / down)) - 1, int(std::ceil(-reach.y / down)),
                    int(std::floor(reach.x / across)) - 1, int(std::ceil(reach.right() / across)),
                    lod};
  // The range counts in whole ground tiles, so small moves change nothing. The lod is part of it,
  // because it decides what is shown.
  if (!isStale_ && range == range_) return;
  range_ = range;
  isStale_ = false;
  gather(reach);
}

void worldMapThings::gather(const Rect& seen) {
  using namespace gWorldLODDef;
  shown_.clear();
  plants_.clear();
  standing_.clear();
  // Includes a little more than is seen now, since the result is kept until the camera has crossed
  // a tile.
  const double step = worldMapPlace::kHalfWidth * worldMapWoods::kSpan * 2;
  const Rect near{seen.x - step, seen.y - step, seen.width + 2 * step, seen.height + 2 * step};
  for (int i = 0; i < int(things_.size()); ++i) {
    const MapThing& thing = things_[std::size_t(i)];
    if (!near.contains(thing.middle) || !isShown(thing)) continue;
    shown_.push_back(i);
    // Depth is the negated y, so that greater means nearer and the nearer pictures are painted
    // later.
    standing_.push_back({float(-thing.middle.y), i, {}});
  }
  // Only dots are drawn from here on, and draw() takes them from shown_.
  if (lod_ >= LOD4) return;
  for (int sum = range_.fromSum; sum <= range_.toSum; ++sum)
    for (int difference = range_.fromDifference; difference <= range_.toDifference; ++difference)
      if ((sum + difference) % 2 == 0)
        woods_.addTile((sum + difference) / 2, (sum - difference) / 2, lod_ < LOD3, plants_);
  for (const MapPlant& plant : plants_) standing_.push_back({plant.depth, -1, plant});
  std::ranges::sort(standing_, [](const Standing& a, const Standing& b) {
    return a.depth != b.depth ? a.depth < b.depth : a.plant.x < b.plant.x;
  });
}

const MapThing* worldMapThings::at(int tileX, int tileY) const {
  for (const MapThing& thing : things_)
    if (thing.covers(tileX, tileY)) return &thing;
  return nullptr;
}

// Ground comes before pictures: a thing whose own tile is tapped wins over one whose picture rises
// in front of it. The result points into things_ and holds until the next setObjects().
const MapThing* worldMapThings::under(Point inMap) const {
  const Point tile = worldMapPlace::tileAt(inMap);
  if (const MapThing* found = at(int(std::lround(tile.x)), int(std::lround(tile.y))))
    if (isShown(*found)) return found;
  // From the back, so the nearest comes first. For a size of 2, a tap counts up to 67.2 points to
  // either side of the middle.
  for (auto i = shown_.rbegin(); i != shown_.rend(); ++i) {
    const MapThing& thing = things_[std::size_t(*i)];
    const double half = worldMapPlace::kHalfWidth * thing.size * 0.7;
    const double top = thing.picture->area.top() * kTallestHit;
    const Point off = inMap - thing.middle;
    if (std::abs(off.x) <= half && off.y >= 0 && off.y <= top) return &thing;
  }
  return nullptr;
}

// ---- drawing

void worldMapThings::addPicture(const mapPictures::Picture& p, Point at, double scale,
                                double stretch, Color color) {
  // Only the height is stretched, and from the origin, so a breathing monster stays on its spot.
  const float left = float(at.x + p.area.x * scale), right = float(at.x + p.area.right() * scale);
  const float low = float(at.y + p.area.y * scale * stretch),
              high = float(at.y + p.area.top() * scale * stretch);
  vertices_.push_back({left, low, p.left, p.bottom, color});
  vertices_.push_back({right, low, p.right, p.bottom, color});
  vertices_.push_back({right, high, p.right, p.top, color});
  vertices_.push_back({left, high, p.left, p.top, color});
}

void worldMapThings::addLevel(const MapThing& thing) {
  static const mapPictures::Picture* digits[10] = {};
  const mapPictures::Picture& badge = mapPictures::find("map_level");
  // Fills the table at first use, and again if the address of the first digit's picture has
  // changed.
  if (digits[0] != &mapPictures::find("map_digit_0"))
    for (int i = 0; i < 10; ++i) digits[i] = &mapPictures::find("map_digit_" + std::to_string(i));
  constexpr double kDigit = 8.5;  // the width of a digit
  const double low = -worldMapPlace::kHalfHeight * thing.size + 6;
  const Point at = thing.middle + Point{0, low};
  addPicture(badge, at, 1);
  if (thing.level < 10) return addPicture(*digits[std::max(0, thing.level)], at, 1);
  addPicture(*digits[thing.level / 10 % 10], at - Point{kDigit / 2, 0}, 1);
  addPicture(*digits[thing.level % 10], at + Point{kDigit / 2, 0}, 1);
}

void worldMapThings::draw(Canvas& canvas) {
  using namespace gWorldLODDef;
  Texture* texture = mapPictures::texture();
  if (!texture) return;
  vertices_.clear();
  if (lod_ >= LOD4) {
    const mapPictures::Picture& dot = mapPictures::find("map_dot");
    for (int i : shown_) {
      const MapThing& thing = things_[std::size_t(i)];
      // Dividing by the zoom keeps a dot's size on the screen the same at every zoom.
      addPicture(dot, thing.middle, (thing.side == MapThing::Side::Own ? 0.9 : 0.5) / zoom_, 1,
                 thing.color());
    }
    return canvas.quads(texture, vertices_.data(), int(vertices_.size()));
  }
  const mapPictures::Picture& shield = mapPictures::find("map_shield");
  const double time = scheduler().time();
  // In a distant view, cities are drawn larger, so that players can tell them apart.
  const double growth = lod_ >= LOD3 ? 1.7 : 1;
  for (const Standing& s : standing_) {
    if (s.thing < 0) {
      addPicture(*s.plant.picture, {s.plant.x, s.plant.y}, 1);
      continue;
    }
    const MapThing& thing = things_[std::size_t(s.thing)];
    // The index shifts the phase, so that monsters don't move in step. The height stays between
    // 97.5% and 102.5%.
    const double breath = thing.isMonster() ? 1 + kBreath * std::sin(time * 2.6 + s.thing) : 1;
    addPicture(*thing.picture, thing.middle, growth, breath);
    if (thing.isSafe) addPicture(shield, thing.middle, growth);
  }
  // Comes after all pictures, so that none covers a level. Named things are left out, as
  // worldMapNames deals with their level.
  if (lod_ <= LOD1)
    for (int i : shown_)
      if (const MapThing& thing = things_[std::size_t(i)]; thing.level > 0 && !thing.hasName())
        addLevel(thing);
  canvas.quads(texture, vertices_.data(), int(vertices_.size()));
}
