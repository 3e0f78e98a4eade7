// A battle in progress: the work of a frame without drawing.
#include <benchmark/benchmark.h>

#include "../tests/nullCanvas.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/facade/battle/battleEngine.h"
#include "app/start/clientRun.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kFrame = 1.0 / 60;
constexpr int kFewRounds = 240;  // frames until the battle jumps back to an early round

void battleFrame(benchmark::State& state) {
  Seclusion world;
  beginRun({.edition = "kest", .language = "en"});
  openScreen("battleView");
  Stage::get().frame(kFrame);
  Ref<Context> flow = VornDSearchPanelFromManagerByName("battleView")->c();
  Ref<battleEngine> battle(dynamic_cast<battleEngine*>(flow->getObject("main.battle").get()));
  NullCanvas canvas;
  int frame = 0;
  for (auto _ : state) {
    if (frame++ % kFewRounds == 0) battle->playController()->skipToRound(1);
    Stage::get().frame(kFrame);
    canvas.drawAll(*Stage::get().scene());
  }
  battle = nullptr;
  endRun();
}
BENCHMARK(battleFrame)->Name("battle: a frame without drawing");

}  // namespace
