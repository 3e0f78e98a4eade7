/*
 * Writes one line to the log for each event it handles, made of the event's name and the path of
 * the context. All lines go through the virtual `write`, so a subclass can send them elsewhere by
 * overriding that alone.
 */
#include "app/common/tabMachine/tabDebugger.h"

#include "app/common/tabMachine/context.h"
#include "engine/base/log.h"

Fn<void()> gVSDebugXpCall;

void tabDebugger::write(const std::string& line) { logNote(line); }

void tabDebugger::onMachineStart(engineTabMachine&) { write("start machine"); }

void tabDebugger::onContextStart(Context& context, Key step) {
  write("start \t" + _getContextPath(context) + "." + step.text());
}

void tabDebugger::onTabCall(Context& context, Key name, const Tab&) {
  write("call \t" + _getContextPath(context) + "." + name.text());
}

void tabDebugger::onContextStop(Context& context) { write("stop \t" + _getContextPath(context)); }

void tabDebugger::onContextException(Context& context, const TabException&) {
  write("throw exception \t" + _getContextPath(context));
}

std::string tabDebugger::_getContextPath(const Context& context) {
  std::string path;
  // Walks up from the context and puts each creator in front: label "b" created by "a" gives "b",
  // then "a.b".
  for (const Context* c = &context; c; c = c->creator())
    path = c->label() + (path.empty() ? "" : ".") + path;
  return path;
}
