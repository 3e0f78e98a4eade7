#include "app/start/clientRun.h"

#include "app/MyApp.h"
#include "app/common/device/deviceInfo.h"
#include "app/common/language/language.h"
#include "app/constdef/edition.h"
#include "app/realm/base/rule.h"
#include "app/state/overall/gametop.h"
#include "engine/base/error.h"
#include "engine/base/scheduler.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/system/native.h"

namespace {

// The system doesn't tell how much of a tall iPhone the notch and the home bar cover: these are the
// largest.
constexpr double kLowestWithNotch = 1280, kNotch = 99, kHomeBar = 58;

Display displayOf(double height) {
  Display display;
  if (height > 0) display.height = height;
  if (!isios() || height < kLowestWithNotch) return display;
  return {.height = height - kNotch - kHomeBar, .insetTop = kNotch, .insetBottom = kHomeBar};
}

}  // namespace

void beginRun(const ClientRun& run) {
  setEdition(run.edition);
  Native::current().setLanguage(run.language);
  if (!run.language.empty()) {
    // No device's language is Farsi, and an earlier choice would hold over the one asked for.
    const std::string_view wanted = run.language == "fa" ? "fa" : kDeviceLanguage;
    if (chosenLanguage() != wanted) chooseLanguage(wanted);
  }
  Stage::get().setDisplay(displayOf(run.height));
  if (!run.isPlayed) gametop::EnterGame();
  startRealm();
  guarded([&] { MyApp::get().run(run.isPlayed ? MyApp::Begin::Login : MyApp::Begin::EmptyScene); });
}

void endRun() {
  TouchDispatcher::get().cancelAll();
  MyApp::get().shutDown();
  Scheduler::main().clear();
  rereadLayouts();
  Stage::get().frame(0);
}
