#include "app/start/clientRun.h"

#include "app/common/gameDefines.h"
#include "app/common/gameFlow.h"
#include "app/common/gameMessageManager.h"
#include "app/common/gamePanelManager.h"
#include "app/common/gamePanelManagerSingleton.h"
#include "app/common/gameTimerManager.h"
#include "app/common/mirroring.h"
#include "app/constdef/edition.h"
#include "app/state/playerModule.h"
#include "engine/layout.h"
#include "engine/stage.h"
#include "engine/touch.h"

namespace {

// The layers of a scene that shows nothing but panels.
Ref<Node> emptyScene(const Display& display) {
  Ref<Node> scene = make<Node>("MainScene");
  scene->setSize(display.width, display.height);
  int z = 0;
  for (const char* layer : {"panelView", "panelAlertView"})
    scene->add(make<Node>(layer), ++z)->setSize(scene->size());
  return scene;
}

}  // namespace

void beginRun(const ClientRun& run) {
  setEdition(run.edition);
  setViewOverlayTest(gzym);
  GameLanguageCopy = run.language;
  setLayoutRules({.isMirrored = VornDFIsRA,
                  .prefix = [] { return std::string(gzym() ? VornDConverToZYMName("") : ""); }});

  Display display;
  display.height = run.height;
  Stage::get().setDisplay(display);
  Stage::get().enterScene(emptyScene(display));
  g_gameFlow::start();
}

void endRun() {
  TouchDispatcher::get().cancelAll();
  VornDRemoveAllPanelFromManager();
  VornDDeleteAllSingletonPanel(true);
  g_gameFlow::stop();
  Stage::get().enterScene(nullptr);
  VornDManagerRemoveAllTimer();
  Scheduler::main().clear();
  VorDRemoveAllMessage();
  resetPlayerModules();
  clearLayouts();
  Stage::get().frame(0);
}
