/*
 * Filters log lines by level and tag and turns failed checks into errors. The switches in writes()
 * and the patterns in LOG_TAGS() are shared by all callers and are consulted at every call, so
 * changes apply from the next line on. Log::e and Log::a bypass both filters, because they throw
 * instead of logging.
 */
#include "app/common/strings/logger.h"

#include <cstdlib>

#include "app/common/strings/textPattern.h"
#include "app/common/strings/utilText.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/scene/node.h"

namespace {

struct Switches {
  bool d = false, i = false, w = false;
};

Switches switchesOf(double level) {
  // Level 4 leaves only d on, while 2 turns on i and w.
  return {level >= 3, level >= 1 && level != 4, level >= 2 && level != 4};
}

Switches& writes() {
  // LOG_LEVEL is read once, at the first log call or setLevel, whichever comes first. Later
  // changes to the variable have no effect.
  static Switches chosen = [] {
    const char* level = std::getenv("LOG_LEVEL");
    return switchesOf(level ? parseNumber(level).value_or(0) : 0);
  }();
  return chosen;
}

// A pattern may match anywhere in the tag, so "Net" also lets "MyNetwork" pass; "^Net" wouldn't. A
// malformed pattern raises an error from here.
bool passes(std::string_view tag) {
  const std::vector<Value>& tags = LOG_TAGS().values();
  for (const Value& t : tags)
    if (TextPattern(t.view()).find(tag)) return true;
  return tags.empty();
}

std::string line(const char* level, std::string_view tag, std::string_view format,
                 const Args& args) {
  // Without a format the arguments are ignored. With one, a line reads "[SCR:INFO]tag text".
  std::string text = "[SCR:" + std::string(level) + "]" + std::string(tag);
  return format.empty() ? text : text + " " + string::format(format, args);
}

void write(bool isOn, const char* level, std::string_view tag, std::string_view format,
           const Args& args) {
  // The cheap switch is tested first, and the text is formatted only once both tests pass.
  if (isOn && passes(tag)) logNote(line(level, tag, format, args));
}

}  // namespace

Table& LOG_TAGS() {
  static Table tags;
  return tags;
}

void Log::setLevel(const Value& value) {
  writes() = switchesOf(value.isNumber() ? value.num() : 0);
}

void Log::d(std::string_view tag, std::string_view format, const Args& args) {
  write(writes().d, "DEBUG", tag, format, args);
}

void Log::i(std::string_view tag, std::string_view format, const Args& args) {
  write(writes().i, "INFO", tag, format, args);
}

void Log::w(std::string_view tag, std::string_view format, const Args& args) {
  write(writes().w, "WARNING", tag, format, args);
}

void Log::e(std::string_view tag, std::string_view format, const Args& args) {
  throw Error(line("ERROR", tag, format, args));
}

void Log::a(const Value& condition, std::string_view tag, std::string_view format,
            const Args& args) {
  if (!condition.isTrue()) e(tag, format, args);
}

void Log::d_CCArray(std::string_view tag, const Args& array, const Function& callback,
                    std::string_view format, const Args& args) {
  // logNote doesn't filter, so the test that d() makes for its own line must also guard the frame
  // and the elements.
  if (!writes().d || !passes(tag)) return;
  d(tag, format, args);
  logNote("============CCARRAY============");
  for (std::size_t i = 0; i < array.size(); ++i) {
    Ref<Node> node = array[i].object<Node>();
    Value told = callback ? callback({array[i]}) : node ? Value(node->tag()) : Value();
    logNote("[" + std::to_string(i) + "]\t" + tostring(told));
  }
  logNote(std::string(31, '='));
}

void util::checkParams(std::string_view tag, std::string_view methodName,
                       std::initializer_list<ParamCheck> params) {
  for (const ParamCheck& p : params) {
    std::string message = std::string(methodName) + " invalid params";
    if (p.info.isText()) message += " " + p.info.text();
    // The message goes in as an argument, not as the format, so a percent sign in it stays plain
    // text. The first failed check throws, and the later ones aren't looked at.
    Log::a(p.condition, tag, "%s", {message});
  }
}
