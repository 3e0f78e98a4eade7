/*
 * Shows the player the end of a fight on the map he is looking at: first a blow at the place, then
 * a view with the result and the spoils. showFightOnMap plays the blow, and a timer then puts the
 * fight into the `waiting` list of the OverFights module. showNext takes the oldest fight from
 * that list and keeps a copy in `shown_`, which the report button and the callbacks read from then
 * on. A fight that isn't shown in time leaves the list through isWaiting or forget, which call its
 * tellElsewhere.
 */
#include "app/scene/worldMap/fightOverView.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/sceneViews.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/facade/battle/fightOutcome.h"
#include "app/scene/worldMap/worldMapBlow.h"
#include "app/scene/worldMap/worldMapPlace.h"
#include "app/scene/worldMap/worldMapView.h"
#include "app/state/overall/gametop.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/text/text.h"

VIEW_CLASS(fightOverView);

namespace {

constexpr double kStay = 2.4, kFlight = 0.45;
constexpr double kFresh = 5;  // seconds in which the player still knows which fight is meant

struct OverFight {
  FightOnMap fight;
  Point place;  // in the map
  double time;
};

struct OverFights : PlayerModule {
  std::vector<OverFight> waiting;
};

// The map, if it is what the player looks at.
worldMapView* seenMap() {
  auto* map = dynamic_cast<worldMapView*>(VornDCurrentSceneShowView("worldMapView"));
  const bool isSeen = map && momentView::isMainScreenSeen() && !VornDIsGameGuide() &&
                      worldMapDefine::currentMapKindomID == module<gametop>().getMapID();
  return isSeen ? map : nullptr;
}

double now() { return Scheduler::main().time(); }

// Besides answering, this clears out the list. A fight stays only while the map is seen and fewer
// than kFresh seconds have passed, so one queued at second 100 is dropped from second 105 on and
// told elsewhere.
bool isWaiting() {
  std::vector<OverFight>& waiting = module<OverFights>().waiting;
  // The list is emptied before the loop, so a callback that queues another fight can't disturb the
  // iteration.
  const std::vector<OverFight> all = std::exchange(waiting, {});
  for (const OverFight& one : all)
    if (seenMap() && now() < one.time + kFresh)
      waiting.push_back(one);
    else if (one.fight.tellElsewhere)
      one.fight.tellElsewhere();
  return !waiting.empty();
}

}  // namespace

VIEW_SAMPLE(fightOverView, [] {
  const Table spoils =
      Table::list({Table{{"id", gIDDef::FOOD}, {"num", 43100}},
                   Table{{"id", gIDDef::WOOD}, {"num", 43100}}, Table{{"id", 200102}, {"num", 3}}});
  module<OverFights>().waiting = {
      {{{}, true, "You defeated Stone Giant", spoils, {}, {}}, {}, now()}};
  return Args{};
});
VIEW_PHASE(fightOverView, lost, [] {
  const Table spoils = Table::list(
      {Table{{"id", gIDDef::FOOD}, {"num", -92400}}, Table{{"id", gIDDef::WOOD}, {"num", -92400}}});
  module<OverFights>().waiting = {
      {{{}, false, "[GRW] Kemal defeated you", spoils, {}, {}}, {}, now()}};
  return Args{};
});

bool showFightOnMap(const FightOnMap& fight) {
  worldMapView* map = seenMap();
  // On false nothing is queued and none of the fight's callbacks run, so telling the player is
  // left to the caller.
  if (!map || map->getCurrentLOD() >= gWorldLODDef::LOD3) return false;
  // The tile may hold nothing by now, in which case the blow lands on the place of the tile
  // itself.
  const MapThing* thing = map->things().at(fight.place.x, fight.place.y);
  const Point place = thing ? thing->middle : worldMapPlace::of(fight.place.x, fight.place.y);
  if (!map->pane().seen().contains(place)) return false;
  const bool hasFallen = fight.isWon && thing && thing->isMonster();
  Node* blow =
      map->pane().map().add(makeBlow(hasFallen ? thing : nullptr), worldMapView::kNamesLayer + 1);
  blow->setPosition(place);
  // The fight is captured by value, as the caller's object may be gone when the timer fires. Its
  // time is taken after the blow, so the kFresh seconds start only then.
  Scheduler::main().after(kBlowSeconds,
                          [fight, place, fights = Weak<OverFights>(&module<OverFights>())] {
                            if (!fights) return;  // who logs in anew is told by a note
                            fights->waiting.push_back({fight, place, now()});
                            // The player may have left the map during the blow; isWaiting then
                            // drops the fight at once and the view isn't offered.
                            if (isWaiting()) momentView::offer("fightOverView", &isWaiting);
                          });
  return true;
}

void fightOverView::ctor(const Args& params) {
  momentView::ctor(params);
  bindClick(*report_, [this] {
    noteRead();
    // Copied before closing, so that nothing after closePanel reads a member of the view.
    const auto openReport = shown_.openReport;
    closePanel();
    if (openReport) openReport();
  });
}

// Who moves the map on hasn't seen yet how the others ended.
void fightOverView::forget() {
  for (const OverFight& one : std::exchange(module<OverFights>().waiting, {}))
    if (one.fight.tellElsewhere) one.fight.tellElsewhere();
}

void fightOverView::read() {
  if (shown_.seen) shown_.seen();
}

// showNext has already taken this fight off the list, so forget can't reach it.
void fightOverView::putBack() {
  if (shown_.tellElsewhere) shown_.tellElsewhere();
}

bool fightOverView::isMeant(const Touch& touch) const {
  return report_->isVisible() && report_->worldBox().contains(touch.at);
}

bool fightOverView::showNext() {
  std::vector<OverFight>& waiting = module<OverFights>().waiting;
  if (waiting.empty()) return false;
  // A copy, as erasing the front entry would leave a reference to it dangling.
  const OverFight over = waiting.front();
  waiting.erase(waiting.begin());
  const FightOnMap& fight = shown_ = over.fight;

  playFightOutcome(fight.isWon);
  node().at("Node_rays").setVisible(fight.isWon);
  showFightOutcome(node().at("Image_result"), node().at<Text>("Text_result"), fight.isWon);
  node().at<Text>("Text_title").setText(fight.title);
  // Must come before showSpoils, which makes room for the report only if it is visible.
  report_->setVisible(bool(fight.openReport));
  const Display& display = Stage::get().display();
  const worldMapView* map = seenMap();
  showSpoils(fight.spoils, map ? map->pane().map().toWorld(over.place)
                               : Point{display.width / 2, display.height / 2});
  play(kStay);
  return true;
}

void fightOverView::showSpoils(const Table& spoils, Point from) {
  constexpr int kInRow = 2, kMost = 4;
  constexpr Size kCell{176, 44};
  constexpr double kMargin = 26;
  Node& all = node().at("Node_spoils");
  all.removeAllChildren();
  const int count = std::min(spoils.size(), kMost);
  // Rounds up, so 3 spoils give (3 + 2 - 1) / 2 = 2 rows.
  const int rows = (count + kInRow - 1) / kInRow;
  // The lower edge of the last row: with 2 rows it is 22 - 88 = -66 from the node's own y.
  double low = all.y() + kCell.height / 2 - rows * kCell.height;
  if (report_->isVisible()) {
    report_->setY(low - kMargin / 2);
    low -= kMargin;
  }
  Node& card = node().at("Image_card");
  card.setSize(card.width(), card.y() - low + kMargin / 2);
  for (int i = 0; i < count; ++i) {
    const int row = i / kInRow, inRow = std::min(kInRow, count - row * kInRow);
    // Centres each row by itself: of 3 spoils the first two stand at -88 and 88, and the third,
    // alone in its row, at 0.
    const double aside = (i % kInRow - (inRow - 1) / 2.0) * kCell.width;
    const Point slot{VornDFIsRA() ? -aside : aside, -row * kCell.height};
    Node* cell = all.add(makeSpoilCell(spoils[i + 1]));
    cell->setPosition(all.toNode(from));
    cell->setScale(0.3);
    cell->setOpacity(0);
    // The spoils start one after another; a fourth one sets out after 0.61 seconds and arrives at
    // 1.06, well within kStay.
    cell->run(
        sequence({delay(0.25 + 0.12 * i), parallel({moveTo(kFlight, slot).eased(curve::easeOutBack),
                                                    scaleTo(kFlight, 1), fadeIn(kFlight / 2)})}));
  }
}
