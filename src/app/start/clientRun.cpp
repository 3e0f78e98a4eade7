#include "app/start/clientRun.h"

#include "app/MyApp.h"
#include "app/constdef/edition.h"
#include "app/state/gametop.h"
#include "engine/error.h"
#include "engine/layout.h"
#include "engine/native.h"
#include "engine/scheduler.h"
#include "engine/stage.h"
#include "engine/touch.h"

void beginRun(const ClientRun& run) {
  setEdition(run.edition);
  Native::current().setLanguage(run.language);
  Display display;
  if (run.height > 0) display.height = run.height;
  Stage::get().setDisplay(display);
  if (!run.isPlayed) gametop::EnterGame();
  guarded([&] { MyApp::get().run(run.isPlayed ? MyApp::Begin::Login : MyApp::Begin::EmptyScene); });
}

void endRun() {
  TouchDispatcher::get().cancelAll();
  MyApp::get().shutDown();
  Scheduler::main().clear();
  clearLayouts();
  Stage::get().frame(0);
}
