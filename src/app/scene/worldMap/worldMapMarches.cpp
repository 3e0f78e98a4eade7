/*
 * Keeps a list of the moving marches of one kingdom and draws them. Once a second the list is
 * rebuilt from the local march queue, with colors and lights worked out anew or carried over.
 * Between rebuilds, each frame only moves the troops, from the start and end times and a smoothed
 * server clock. Lines, lights and troops are collected in one vertex buffer and drawn with one
 * call, so the order in which they are added decides what covers what.
 */
#include "app/scene/worldMap/worldMapMarches.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/scene/worldMap/mapDress.h"
#include "app/scene/worldMap/worldMapMoveLine.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/world/kingdomMapCell.h"

namespace {

constexpr double kRefresh = 1;       // seconds
constexpr double kClockError = 1.5;  // the server's clock comes in whole seconds
constexpr double kReach = 44;        // how far a tap may be from a march, in points
constexpr double kLightSize = 0.6;
constexpr Color kThreat{255, 92, 74};

Point placeOf(const Table& side) {
  return worldMapPlace::middleOf(
      side["x"].integer(), side["y"].integer(),
      serviceFunctions::getMapObjSizeByMapType(side["objType"].integer()));
}

// The threat color is for foreign marches on their way to something of ours. The test for
// "foreign" compares values of MapThing::Side, so it depends on the order of that enum.
Color colorOfMarch(const MarchQueue& march) {
  MapThing::Side side = sideOf(march.uid(), march.getFromAid());
  MapThing::Side target = sideOf(march.to()["uid"], march.getToAid());
  // Includes marches to a field or an unowned place where the player has soldiers.
  bool isOurTarget = target == MapThing::Side::Own || target == MapThing::Side::Alliance ||
                     module<KingdomMapCell>().localWatchTowerQueueMgr.isMeant(march);
  // Friends may attack, too, and so may allies in other kingdoms.
  bool isForeign = side > (march.farKingdom() ? MapThing::Side::Alliance : MapThing::Side::Ally);
  return isForeign && isOurTarget && !march.isReturning() ? kThreat : colorOf(side);
}

// Whether the march is part of a rally that has set out. Only the leader's march is shown then.
bool isWithItsLeader(const MarchQueue& march) {
  if (!march.massId()) return false;
  const auto rally = module<KingdomMapCell>().localQueueMgr.getQueue(march.massId());
  // While the rally still gathers, its members' marches are shown. If the rally isn't in the
  // queue, they are hidden as if it had left.
  return !rally || rally->status() != gMapMoveLineStatusType::moveLineStatusTypeRally;
}

const mapPictures::Picture* lightOf(PlayerId uid) {
  return mapDress::march(dressltCtrl::getSubType(mapDress::wornBy(uid, gDressType::MARCH)));
}

}  // namespace

worldMapMarches::worldMapMarches(int kingdom)
    : farKingdom_(kingdom == module<lordInfoCtrl>().getMapSourceKid() ? 0 : kingdom) {
  refresh();
  every(kRefresh, [this](double) { refresh(); });
}

void worldMapMarches::refresh() {
  // Pointers from find() and under() shouldn't outlive a refresh: their march is now in `last_`,
  // where it no longer moves, and the next refresh clears it.
  std::swap(marches_, last_);
  marches_.clear();
  for (const Table::Entry& e : module<KingdomMapCell>().localQueueMgr.marches) {
    MarchQueue march = e.value;
    if (march.status() != gMapMoveLineStatusType::moveLineStatusTypeMoving ||
        isWithItsLeader(march) || march.farKingdom() != farKingdom_)
      continue;
    double start = march.statusStartTime(), end = march.statusEndTime();
    // An army that was called back early has only a part of the way to go.
    double whole = march.moveTime();
    // If the whole way takes 100 s and the way back 30 s, the army turned at 0.3 of the way.
    // Without a known duration the full way is assumed.
    double share = march.isReturning() && whole > 0 ? std::min(1.0, (end - start) / whole) : 1;
    // A march keeps the dress in which it set out.
    const auto known = std::ranges::find(last_, march.id(), &March::id);
    marches_.push_back({march.id(), placeOf(march.from()), placeOf(march.to()), start, end, share,
                        march.isReturning(), colorOfMarch(march),
                        known == last_.end() ? lightOf(march.uid()) : known->light});
  }
  // Fills in `at`, so that taps find the new entries before the next frame is drawn.
  move();
}

double worldMapMarches::now() {
  double server = serviceFunctions::systemTime(), time = scheduler().time();
  // The scheduler runs smoothly, so its offset is kept until it is clearly wrong. With an offset
  // of 1000 and a scheduler time of 20.4, a server time of 1020 changes nothing, but 1023 is 2.6 s
  // off and sets the offset to 1002.6.
  if (std::abs(clock_ + time - server) > kClockError) clock_ = server - time;
  return clock_ + time;
}

void worldMapMarches::move() {
  double time = now();
  for (March& march : marches_) {
    // At least one second, so that equal times don't divide by zero.
    double total = std::max(1.0, march.end - march.start);
    double passed = std::clamp((time - march.start) / total, 0.0, 1.0);
    // Measured from home in both directions. A march that turned at 0.3 is at 0.15 when half of
    // its return has passed.
    double fromHome = march.isReturning ? march.share * (1 - passed) : passed;
    march.at = march.home + (march.target - march.home) * fromHome;
  }
}

const worldMapMarches::March* worldMapMarches::find(MarchId id) const {
  for (const March& march : marches_)
    if (double(march.id) == id.num()) return &march;
  return nullptr;
}

const worldMapMarches::March* worldMapMarches::under(Point inMap) const {
  const March* best = nullptr;
  double nearest = kReach;
  for (const March& march : marches_) {
    // Measures to a point 12 above the troop's place on the ground. The nearest march within
    // kReach wins.
    double off = std::hypot(march.at.x - inMap.x, march.at.y + 12 - inMap.y);
    if (off < nearest) nearest = off, best = &march;
  }
  return best;
}

void worldMapMarches::show(const Rect& seen, double zoom) {
  seen_ = seen;
  zoom_ = zoom;
}

void worldMapMarches::draw(Canvas& canvas) {
  move();
  vertices_.clear();
  // Dividing by the zoom keeps arrows at about the same size on the screen when the map is zoomed
  // out: at 0.1 they are drawn 8 times as large.
  const double time = scheduler().time(), size = std::clamp(0.8 / zoom_, 1.0, 24.0);
  // All lines come first, so that no arrow covers a troop.
  for (const March& march : marches_) {
    const Point to = march.isReturning ? march.home : march.target;
    addArrows({march.at, to, march.color, size}, time, seen_, vertices_);
  }
  for (const March& march : marches_) {
    // This skips only the troop. Its line may still cross the view and has been clipped on its
    // own.
    if (!seen_.contains(march.at)) continue;
    const double troop = std::clamp(0.7 / zoom_, 1.0, 3.0);
    if (march.light) addLight(march.at, *march.light, troop * kLightSize, vertices_);
    addTroop(march.at, (march.isReturning ? march.home : march.target) - march.at, time, troop,
             vertices_);
  }
  if (!vertices_.empty())
    canvas.quads(mapPictures::texture(), vertices_.data(), int(vertices_.size()));
}
