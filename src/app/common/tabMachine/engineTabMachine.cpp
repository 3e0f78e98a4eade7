/*
 * Runs one tab from its root context. installTab builds the root, start enters it and runs step
 * s1, and the end of the root comes back through rootStopped, which clears it. The machine also
 * creates contexts from tabs, keeps the clock and the debugger, and turns an uncaught exception
 * into a report. That report joins the exception's text and stacks with a dump of the tree as it
 * stands.
 */
#include "app/common/tabMachine/engineTabMachine.h"

#include "app/common/device/phoneServices.h"
#include "app/common/tabMachine/contextFlow.h"
#include "app/common/tabMachine/flowScheduler.h"
#include "app/common/tabMachine/tabDebugger.h"
#include "app/common/tabMachine/tabException.h"
#include "engine/base/log.h"
#include "engine/scene/action.h"
#include "engine/system/native.h"

namespace {

const Key kRoot("root"), kFirstStep("s1"), kCtor("ctor");

std::string section(const char* name, const std::string& body) {
  return std::string("==== ") + name + " ====\n" + body;
}

std::string orNone(const std::string& text, const char* name) {
  return text.empty() ? std::string("no ") + name : text;
}

}  // namespace

engineTabMachine::engineTabMachine() : scheduler_(createSystemScheduler()) {}
engineTabMachine::~engineTabMachine() = default;

void engineTabMachine::retired() { stop(); }

void engineTabMachine::setDebugger(const Ref<tabDebugger>& debugger) { debugger_ = debugger; }

void engineTabMachine::installTab(const Tab& tab) {
  // The old root has to stop first, because stop() works on root_, which is replaced below.
  if (isRunning_) stop();
  tab_ = tab;
  root_ = _createContext(tab, {});
  root_->name_ = kRoot;
}

void engineTabMachine::start(const Args& args) {
  if (debugger_) debugger_->onMachineStart(*this);
  // The end of a run clears root_, so another run needs installTab again; without it, start does
  // nothing more.
  if (!root_ || !tab_) return;
  // The steps may end the root and clear root_ while this method still uses it.
  Ref<Context> root = root_;
  // The root is entered once per run. A further call while it runs just starts s1 again with the
  // new arguments.
  if (!std::exchange(isRunning_, true)) ContextFlow::enter(root).run();
  root->start(kFirstStep, args);
}

void engineTabMachine::stop() {
  // Held here because rootStopped clears root_ in the course of the stop.
  if (Ref<Context> root = root_) root->stop();
}

bool engineTabMachine::notify(const Value& message, int level) {
  Ref<Context> root = root_;
  return root && root->notify(message, level);
}

void engineTabMachine::rootStopped() {
  isRunning_ = false;
  root_ = nullptr;
}

Ref<Context> engineTabMachine::getObject(std::string_view path) const {
  return root_ ? root_->getObject(path) : nullptr;
}

Ref<FlowScheduler> engineTabMachine::createSystemScheduler() const {
  return createScheduler(&Scheduler::main(), &ActionManager::main(), nullptr);
}

Ref<FlowScheduler> engineTabMachine::createScheduler(Ref<Scheduler> scheduler,
                                                     Ref<ActionManager> actionManager,
                                                     schedulerCtrl* ctrl) const {
  return make<FlowScheduler>(std::move(scheduler), std::move(actionManager), ctrl);
}

void engineTabMachine::setScheduler(const Ref<FlowScheduler>& scheduler) {
  scheduler_ = scheduler;
  // A root that hasn't started yet adopts the clock when it does.
  if (Ref<Context> root = root_; root && isRunning_) root->setScheduler(scheduler);
}

// Makes the object through the tab's own creator if there is one, else a plain Context. The
// machine and the tab are set before the constructor step, so that its code can use them.
Ref<Context> engineTabMachine::_createContext(const Tab& tab, const Args& args) {
  const TabData* data = TabData::of(tab);
  Ref<Context> c(data && data->create ? data->create() : new Context);
  c->machine_ = this;
  // For a class, the steps that it defines are combined with the entries given in the tab.
  c->tab_ = data && data->isClass ? TabData::with(c->steps(), data->entries) : tab;
  // A `ctor` entry in the tab runs in place of the virtual method.
  if (data && data->has(kCtor)) {
    c->invoke(kCtor, args);
  } else {
    c->ctor(args);
  }
  return c;
}

// ---- exceptions that nobody caught

void engineTabMachine::_addContextException(TabException& exception, const Context& context) const {
  std::vector<TabStackFrame>& frames = exception.tabStacks.emplace_back();
  for (const Context* c = &context; c; c = c->creator()) {
    frames.push_back({c->name_.text(), std::string(c->nickName()),
                      c->className() ? c->className() : "", c->atName_.text(),
                      c->atAction_.text()});
  }
}

void engineTabMachine::_onUnCaughtException(const TabException& exception) const {
  // A context named "report" directly below the root can supply values: its subtree is dumped into
  // the report.
  Ref<Context> vals = getObject("report");
  std::string report =
      section("errorMsg", orNone(exception.errorMsg, "errorMsg")) + "\n\n" +
      section("reportVals", vals ? vals->getTreeMsg() : "no reportVals") + "\n\n" +
      section("tabStacks",
              exception.tabStacks.empty() ? "no tabStacks" : prettyStr(exception.tabStacks)) +
      "\n\n" + section("scriptStackTrace", orNone(exception.scriptStackTrace, "scriptStackTrace")) +
      "\n\n" + section("tabTreeInfo", root_ ? root_->getTreeMsg() : "");
  logError(report);
  sdkHooks().reportError(exception.errorMsg, report);
  Native& native = Native::current();
  // The alert appears on "mac", and elsewhere only if the hooks ask for errors to be shown.
  if (native.platform() != "mac" && !sdkHooks().showsErrors()) return;
  native.alert("出错了,测试使用,请截图", report, {"下次不再显示", "复制"},
               [report](int) { VornDCopyText(report); });
}

// Numbers the stacks from 1 and writes one line per context. A context a with nickname delay at
// place s2 and action join becomes "a[delay]:s2,join"; the part after the colon needs both place
// and action.
std::string engineTabMachine::prettyStr(const std::vector<std::vector<TabStackFrame>>& tabStacks) {
  std::string text = "{\n";
  for (std::size_t i = 0; i < tabStacks.size(); ++i) {
    text += "    [" + std::to_string(i + 1) + "] = {\n";
    for (const TabStackFrame& f : tabStacks[i]) {
      text += "        " + f.name;
      if (!f.className.empty()) text += "(" + f.className + ")";
      if (!f.nickName.empty()) text += "[" + f.nickName + "]";
      if (!f.pcName.empty() && !f.pcAction.empty()) text += ":" + f.pcName + "," + f.pcAction;
      text += "\n";
    }
    text += "    }\n";
  }
  return text + "}";
}
