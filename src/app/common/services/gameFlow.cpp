#include "app/common/services/gameFlow.h"

#include "app/common/services/resMgr.h"
#include "app/common/services/soundMgr.h"
#include "app/common/tabMachine/engineTabMachine.h"
#include "engine/scene/stage.h"

namespace {

Ref<engineTabMachine>& flow() {
  static auto* machine = new Ref<engineTabMachine>;
  return *machine;
}

// A tab that runs until it is stopped. "stage" holds the flows of the screens, and "report" the
// notes that become part of the report of every uncaught error.
const Tab& lastingTab() {
  static const Tab tab{{"event", g_t::empty_event}};
  return tab;
}

void addNote(Context& root, const Value& name, const Value& value) {
  Ref<Context> report = root.getSub("report");
  Key key = Key::of(name);
  if (!report) return;
  if (report->hasSub(key)) report->abort(key);
  report->call(lastingTab(), key);
  report->getSub(key)->setNickName(value.text());
}

Node* sceneLayer(const char* name) {
  Node* scene = Stage::get().scene();
  return scene ? scene->child(name) : nullptr;
}

}  // namespace

const Tab& g_gameFlow::rootTab() {
  static const Tab tab{
      {"s1",
       [](Context& c) {
         c.call(lastingTab(), "stage");
         c.call(lastingTab(), "report");
         c.call(tabOf<resMgr>(), "resMgr");
         c.call(tabOf<soundMgr>(), "soundMgr");
       }},
      {"event", g_t::empty_event},
      {"callTabOnReport", [](Context& c, const Args& note) { addNote(c, note[0], note[1]); }},
  };
  return tab;
}

Ref<Context> g_gameFlow::getObject(std::string_view path) {
  return flow() ? flow()->getObject(path) : nullptr;
}

void g_gameFlow::start(const Tab& root) {
  stop();
  flow() = make<engineTabMachine>();
  flow()->installTab(root);
  flow()->start();
}

void g_gameFlow::stop() {
  if (!flow()) return;
  flow()->stop();
  flow() = nullptr;
}

void callTabOnStage(const Tab& tab, Key name, const Args& args) {
  if (Ref<Context> stage = g_gameFlow::getObject("stage")) stage->call(tab, name, {}, args);
}

Node* panelLayer() {
  Node* layer = sceneLayer("panelView");
  return layer ? layer : Stage::get().scene();
}

Node* alertLayer() {
  Node* layer = sceneLayer("panelAlertView");
  return layer ? layer : panelLayer();
}
