#include "app/start/clientRun.h"

#include "app/MyApp.h"
#include "app/common/language/language.h"
#include "app/constdef/edition.h"
#include "app/realm/base/rule.h"
#include "app/start/screenHeight.h"
#include "app/state/overall/gametop.h"
#include "engine/base/error.h"
#include "engine/base/scheduler.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"
#include "engine/scene/touch.h"
#include "engine/system/native.h"

void beginRun(const ClientRun& run) {
  setEdition(run.edition);
  Native::current().setLanguage(run.language);
  if (!run.language.empty()) {
    // Makes the client use the device's language, which has just been set, and not an earlier
    // choice of the player. Farsi must be chosen, because the client never takes it from the
    // device.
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
