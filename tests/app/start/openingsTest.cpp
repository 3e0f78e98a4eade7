// A screen that is opened again and again gives back all the memory that it takes.
// OPENINGS_OF=arena,bagView measures other screens, OPENINGS_OF=all every sample, and
// OPENINGS_EDITION=zym the second edition. Pictures that are seen for the first time count, too, so
// samples with random contents keep some memory.
#include <gtest/gtest.h>

#include <cstdio>
#include <cstdlib>
#include <optional>

#include "allocations.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/start/clientRun.h"
#include "app/start/screenOpener.h"
#include "app/start/seclusion.h"
#include "engine/base/log.h"
#include "engine/text/textLayout.h"
#include "engine/text/word.h"
#include "tour/processes.h"
#include "tour/screenChoice.h"

namespace {

constexpr const char* kUsual = "worldMapView,mainCityView,allianceJoinView,bagView,chatView/night";
constexpr int kBefore = 5, kMeasured = 20;
constexpr double kSecondsToRest = 12;  // until animations and waits have ended
constexpr long kMostBytes = 100;       // allowed for each opening, since some tables grow once
constexpr unsigned kMostSeconds = 300;

void openAndClose(const std::string& name, Seclusion& world) {
  Handle<View> view = openScreen(name);
  world.step(0.2);
  closeScreen(view);
  world.step(0.1);
}

long heldAtRest(Seclusion& world, std::optional<LogRecorder>& log) {
  // Closing a screen may open another one, such as a list of what was gained.
  for (int i = 0; i < 3; ++i) {
    VornDRemoveAllPanelFromManager();
    world.step(kSecondsToRest / 3, 0.1);
  }
  log.emplace();  // the recorded lines would count as kept memory
  TextLayout::forgetAll();
  Word::forgetAll();
  return Allocations::held();
}

int measure(const std::string& name) {
  Seclusion world;
  std::optional<LogRecorder> log(std::in_place);
  const char* edition = std::getenv("OPENINGS_EDITION");
  beginRun({.edition = edition ? edition : "kest", .language = "en"});
  for (int i = 0; i < kBefore; ++i) openAndClose(name, world);
  const long before = heldAtRest(world, log);
  Allocations::trace();
  for (int i = 0; i < kMeasured; ++i) openAndClose(name, world);
  const long kept = (heldAtRest(world, log) - before) / kMeasured;
  const std::string taken = kept > kMostBytes ? Allocations::traced(kMeasured / 2) : "";
  endRun();
  if (kept <= kMostBytes) return 0;
  std::fprintf(stderr, "it keeps %ld bytes of each opening\n%s", kept, taken.c_str());
  return 1;
}

}  // namespace

TEST(OpeningsTest, LeaveMemoryFlat) {
  const char* asked = std::getenv("OPENINGS_OF");
  const std::string choice = asked && *asked ? asked : kUsual;
  Processes screens([](const Processes::Ended& ended) {
    if (ended.exitCode == 0) return;
    std::string said;
    for (int c; (c = std::fgetc(ended.output)) != EOF;) said.push_back(char(c));
    ADD_FAILURE() << ended.name << ": " << said;
  });
  for (const std::string& name : screensOf(choice == "all" ? "" : choice))
    screens.start(name, kMostSeconds, [&]() -> int { endWithoutLeakCheck(measure(name)); });
  screens.finish();
}
