// The cost of the message about a changed technology while the largest technology tree is open.
#include <benchmark/benchmark.h>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/technologyDef.h"
#include "app/start/clientRun.h"
#include "app/start/seclusion.h"
#include "engine/scene/stage.h"

namespace {

// The goal is 1 ms.
void oneTechnologyChanges(benchmark::State& state) {
  Seclusion world;
  beginRun({.language = "en"});
  Handle<basePanel> tree = openPanel("collegeStudyingView", {TECHNOLOGY_ATTR::special});
  for (int tid : {27110, 27130, 27230, 27430}) tree->call("jumpToTechnologyByID", {tid});
  Stage::get().frame(1.0 / 60);
  for (auto _ : state) VornDSendMessage("MESSAGE_UPDATE_TECHNOLOGY");
  endRun();
}
BENCHMARK(oneTechnologyChanges)->Name("research tree, one change")->Unit(benchmark::kMillisecond);

}  // namespace
