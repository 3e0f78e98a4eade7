// The world map with 2,000 objects: the work of a frame without drawing, while the map is dragged.
#include <benchmark/benchmark.h>

#include <random>

#include "../tests/nullCanvas.h"
#include "app/constdef/world/mapDef.h"
#include "app/scene/worldMap/worldMapView.h"
#include "app/start/clientRun.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"

namespace {

// The coordinates of the objects run from 390 - 140 / 2 = 320 up to 320 + 139 = 459.
constexpr int kThings = 2000, kSide = 140, kMiddle = 390;
constexpr double kFrame = 1.0 / 60;

// Objects as close together as in a full kingdom, all of them within reach of the drag.
std::vector<MapObject> crowd() {
  using namespace gMapObjTypeDef;
  constexpr int kTypes[] = {mapObjTypePlayer, mapObjTypeResource, mapObjTypeNpc};
  std::vector<MapObject> all;
  // The standard fixes the numbers of this generator for a given seed, so the crowd is the same in
  // each run.
  std::mt19937 random(1);
  for (int i = 0; i < kThings; ++i) {
    int x = kMiddle - kSide / 2 + int(random() % kSide),
        y = kMiddle - kSide / 2 + int(random() % kSide);
    // The types take turns. Object 4 is a resource (4 % 3 = 1) with subMapType 5, objId 3005 and
    // lv 5.
    int type = kTypes[i % 3];
    all.push_back(Table{{"id", kingdomMapUtil::joinId({x, y, type, 1 + i % 5, 3001 + i % 30})},
                        {"x", x},
                        {"y", y},
                        {"objType", type},
                        {"subMapType", 1 + i % 5},
                        {"objId", 3001 + i % 30},
                        {"lv", 1 + i % 30},
                        {"uid", type == mapObjTypePlayer ? 1200042 + i : 0}});
  }
  return all;
}

// The position of a finger that moves there and back in four seconds.
Point fingerAt(int frame) {
  // A round trip has 240 frames of 1/60 s. The finger is at y = 300 in frame 0, at 540 in frame
  // 60, at 780 in frame 120, and again at 540 in frame 180.
  int step = frame % 240;
  return {320, 300.0 + (step < 120 ? step : 240 - step) * 4};
}

void drag(benchmark::State& state, double zoom) {
  beginRun({.edition = "kest", .language = "en"});
  Handle<worldMapView> map = createView<worldMapView>();
  Stage::get().enterScene(map.node());
  map->showObjects(crowd());
  map->pane().zoomAbout(zoom, {320, 568});
  TouchDispatcher& fingers = TouchDispatcher::get();
  // The touch has to begin before the first `moved`; it stays down until the loop is over, so each
  // frame belongs to one long drag.
  fingers.began(0, fingerAt(0));
  int frame = 0;
  NullCanvas canvas;
  auto next = [&] {
    fingers.moved(0, fingerAt(++frame));
    Stage::get().frame(kFrame);
    canvas.drawAll(*Stage::get().scene());
  };
  // Two whole round trips run untimed, to keep the cost of the first frames out of the result. As
  // 480 % 240 = 0, the timed part begins with the finger back at its start.
  for (int i = 0; i < 480; ++i) next();
  for (auto _ : state) next();
  fingers.ended(0, fingerAt(frame));
  // Drops the handle before the run ends, so that it doesn't outlive the state that `endRun`
  // discards.
  map = {};
  endRun();
}
void openWorldMap(benchmark::State& state) {
  beginRun({.edition = "kest", .language = "en"});
  for (auto _ : state) {
    // Each pass builds a new view in place of the last one, so from the second pass on the time
    // includes replacing the old scene.
    Stage::get().enterScene(createView<worldMapView>().node());
    Stage::get().frame(kFrame);
  }
  endRun();
}
BENCHMARK(openWorldMap)->Name("world map: opened");

void dragWorldMap(benchmark::State& state) { drag(state, 0.85); }
void dragWorldMapFromAfar(benchmark::State& state) { drag(state, 0.31); }
void dragWholeWorldMap(benchmark::State& state) { drag(state, 0.08); }
BENCHMARK(dragWorldMap)->Name("world map: a frame while dragged");
BENCHMARK(dragWorldMapFromAfar)->Name("world map from afar: a frame while dragged");
BENCHMARK(dragWholeWorldMap)->Name("whole world map: a frame while dragged");

}  // namespace
