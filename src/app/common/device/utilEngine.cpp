/*
 * Wraps the engine's display, sprite frames, timers and native calls in helpers that take simple
 * arguments. Screen measures are worked out once and kept in one shared object, which
 * display::resetConfig() can adjust. Pictures and sheets go through the shared SpriteFrames, so
 * loading and dropping them here affects every user of that cache. Timed calls run on the main
 * Scheduler or, for repeated calls, as an action on a node. Native calls choose names and the form
 * of the arguments by platform.
 */
#include "app/common/device/utilEngine.h"

#include <chrono>
#include <cmath>
#include <thread>

#include "app/common/rules/calendar.h"
#include "app/common/strings/utilText.h"
#include "engine/base/log.h"
#include "engine/layout/layout.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/scene/action.h"
#include "engine/scene/stage.h"
#include "engine/system/clock.h"
#include "engine/system/files.h"

bool isandroid() { return Native::current().platform() == "android"; }
bool isios() { return Native::current().platform() == "ios"; }
bool isDesktop() { return Native::current().platform() == "mac"; }

namespace {

// Filled on the first call from the display as it is then. A later change of the stage's display
// isn't followed; resetConfig() is the one place that writes to it afterwards.
display::Metrics& displayMetrics() {
  static display::Metrics metrics = [] {
    const Display& d = Stage::get().display();
    display::Metrics m{.width = d.width, .height = d.height, .cx = d.width / 2, .cy = d.height / 2};
    m.right = m.width;
    m.top = m.height;
    // Measures from the middle of the screen: a width of 640 gives c_left -320 and c_right 320.
    m.c_left = -(m.c_right = m.width / 2);
    m.c_bottom = -(m.c_top = m.height / 2);
    return m;
  }();
  return metrics;
}

}  // namespace

const display::Metrics& display::metrics() { return displayMetrics(); }

void display::resetConfig() {
  bool isConfigured = DISPLAY_CONFIG_SCREEN_WIDTH || DISPLAY_CONFIG_SCREEN_HEIGHT;
  // Applies only when the width is fixed and at least one of the two sizes is configured; a size
  // that isn't configured keeps its present value.
  if (CONFIG_SCREEN_AUTOSCALE != "FIXED_WIDTH" || !isConfigured) return;
  Metrics& m = displayMetrics();
  m.width = DISPLAY_CONFIG_SCREEN_WIDTH.value_or(m.width);
  m.height = DISPLAY_CONFIG_SCREEN_HEIGHT.value_or(m.height);
  m.cx = m.width / 2;
  m.c_left = -(m.c_right = m.width / 2);
  m.c_bottom = -(m.c_top = m.height / 2);
  m.left = 0;
  m.right = m.width;
  m.top = m.height;
  m.bottom = (CONFIG_SCREEN_HEIGHT - m.height) / 2;
}

Ref<SpriteFrame> display::addSpriteFrame(const std::string& fileName) {
  auto halves = string::splitlast(fileName, "/");
  std::string name = halves ? halves->after : fileName;
  SpriteFrames& frames = SpriteFrames::get();
  // Frames are known by the bare file name: "ui/icon.png" is kept as "icon.png". A file of the
  // same name in another folder therefore gets the frame that was loaded first.
  if (frames.isLoaded(name)) return frames.find(name);
  return frames.add(name, frames.texture(fileName));
}

// Keeps the shape of the present display and derives the side that isn't fixed. On a display of
// 1000 by 500 the shape is 0.5: FixedWidth with 800 gives 800 by 400, and FixedHeight with 600
// gives 1200 by 600. Other modes take both sizes as given.
void util::setDesignResolutionSize(double width, double height, FitPolicy mode) {
  Display display = Stage::get().display();
  double shape = display.height / display.width;
  display.width = mode == FitPolicy::FixedHeight ? height / shape : width;
  display.height = mode == FitPolicy::FixedWidth ? width * shape : height;
  Stage::get().setDisplay(display);
}

Ref<Texture> util::addTextureCache(const std::string& fileName) {
  return SpriteFrames::get().texture(fileName);
}

void util::removeUnusedTextures() { SpriteFrames::get().dropUnused(); }

void util::addSpriteFrames(const std::string& path, const Fn<void(bool)>& handler) {
  // With a handler the sheet is loaded later and the handler gets the outcome; without one the
  // sheet is loaded before this returns.
  if (handler) return SpriteFrames::get().loadSheetLater(path, {}, handler);
  SpriteFrames::get().loadSheet(path);
}

void util::addSearchPaths(const std::string& path) { files::addSearchPath(path); }

void util::addSearchPaths(const std::vector<std::string>& paths) {
  for (const std::string& path : paths) files::addSearchPath(path);
}

std::string util::fullPath(std::string_view fileName) { return files::fullPath(fileName); }

TimerId util::delayCall(const Fn<void()>& fn, double time) {
  // A time of 0 runs `fn` before returning, not on the next frame, and the result 0 then stands
  // for no timer.
  if (time != 0) return Scheduler::main().after(time, fn);
  fn();
  return 0;
}

TimerId util::delayCallWithArgs(std::optional<double> time, const Function& fn, const Args& args) {
  // A missing time means half a second. A time of 0 still goes through the scheduler, unlike in
  // delayCall(). The function and its arguments are copied, so the caller's may go away.
  return Scheduler::main().after(time.value_or(0.5), [=] { fn(args); });
}

// Calls back once per whole interval in `time`, passing whether this is the last call and its
// number from 1. With 3 seconds and an interval of 1, the calls come after 1, 2 and 3 seconds, or
// with `preCallback` after 0, 1 and 2. Returns the handle of the action on the node, or 0 when the
// only call has already been made.
int util::scheduleInDuration(Node& node, const Fn<void(bool, int)>& callback, double time,
                             double interval, bool preCallback) {
  // Without a usable interval, or with exactly one, there is a single call, which is also the
  // last. The negated test catches NaN too.
  if (!(interval > 0) || time / interval == 1) {
    if (!preCallback) return node.run(sequence({delay(time), [=] { callback(true, 1); }}));
    callback(true, 1);
    return 0;
  }
  // Shared between this function and the action, because the handle is known only once run() has
  // returned, while the action needs it to stop itself.
  struct Progress : Object {
    int handle = 0, index = 0;
  };
  Ref<Progress> progress = make<Progress>();
  int total = int(std::floor(time / interval));
  Action call = [=, kept = Weak<Node>(&node)] {
    // The action is stopped before the callback runs, so the callback may start another one or
    // remove the node. The weak reference keeps the action from holding its own node alive.
    int index = ++progress->index;
    // Without a single interval in the time the first call is the only one, and no last.
    if (index >= total && kept) kept->stopAction(progress->handle);
    callback(index == total, index);
  };
  Action wait = delay(interval);
  progress->handle =
      node.run(repeatForever(preCallback ? sequence({call, wait}) : sequence({wait, call})));
  return progress->handle;
}

double util::gettime() { return deviceTime(); }

void util::sleep(double seconds) {
  std::this_thread::sleep_for(std::chrono::duration<double>(seconds));
}

void util::calRuntime(const Fn<void()>& func, const std::string& title) {
  double begin = steadyTime();
  func();
  // Not reached when `func` throws, so a failed run logs no time.
  logNote(title + " -------use time " + numberText(steadyTime() - begin));
}

namespace {

// The parameters of an Android method: a list as it is, the fields of a record in their order.
Value argumentList(const Value& args, const std::vector<Key>& order) {
  Table given = args.table();
  if (given.isEmpty()) return {};
  // A table with list items is passed on as a list, and `order` isn't used.
  if (given.size() > 0) return Table::listOf(given.values());
  Table list;
  // A single field needs no order. With more, `order` decides both the sequence and the choice: a
  // field that it doesn't name isn't passed.
  if (given.count() == 1) {
    for (auto [key, value] : given) list.push(value);
  } else {
    for (Key key : order) list.push(given[key]);
  }
  return list;
}

// Lets a name given for one platform win over the common one.
const std::string& either(const std::string& first, const std::string& second) {
  return first.empty() ? second : first;
}

}  // namespace

// Android gets a list of arguments by position along with the signature, while iOS gets `args`
// unchanged. On other platforms nothing is called and the result is empty.
Native::Result util::callStaticMethod(const Value& args, const StaticMethod& p) {
  if (isandroid()) {
    return Native::current().call(either(p.className_android, p.className),
                                  either(p.methodName_android, p.methodName),
                                  argumentList(args, p.argsOrder), p.sig);
  }
  if (!isios()) return {};
  return Native::current().call(either(p.className_ios, p.className),
                                either(p.methodName_ios, p.methodName), args);
}

// The engine reads every layout once and hands out copies, also where that isn't needed.
void util::resetCSDCatch() {
  if (isandroid()) clearLayout("commonPromptBox");
}

void util::dumpCSDCatch() {}

void VornDRemoveSpriteFramesWithFile(std::string_view plistFilename, std::string_view imageName) {
  // The sheet is unloaded by its path without extension: "ui/a.plist" unloads "ui/a". The texture
  // is forgotten only when an image is named, and that name is used as it is.
  SpriteFrames::get().unloadSheet(VornDStripExtension(plistFilename));
  if (!imageName.empty()) SpriteFrames::get().forgetTexture(imageName);
}
