// The library of ready-made tabs.
#pragma once

#include "app/common/tabMachine/tab.h"
#include "engine/base/curve.h"
#include "engine/base/geometry.h"

class Action;
class Node;
struct Touch;

namespace g_t {

// Whether contexts of ready-made tabs get a nickname, for dumps and reports.
extern bool debug;

// A touch listener and a timeline's callback that do nothing.
struct EmptyTouch {
  void operator()(const Touch&) const {}
};
struct EmptyFrame {
  void operator()() const {}
};
inline constexpr EmptyTouch empty_touch;
inline constexpr EmptyFrame empty_frame;

// A ready-made tab without its arguments; delay(1.5) adds them.
struct ReadyTab {
  const Tab& (*get)();
  operator const Tab&() const { return get(); }
  template <class... A>
  requires(std::is_constructible_v<Value, A>&&...) TabCall operator()(A&&... args) const {
    return {get(), Args{Value(std::forward<A>(args))...}};
  }
};

const Tab& delayTab();
const Tab& skipFramesTab();
const Tab& schedulerCtrlTab();
const Tab& errorTab();
const Tab& waitMessageTab();
const Tab& waitMessageWithFilterTab();
const Tab& clickTab();
const Tab& waitForLastFrameTab();
const Tab& waitForActTab();
const Tab& playSpineAnimationTab();
const Tab& tweenTab();
const Tab& printTextTab();

// ---- waiting; each comment begins with the arguments, as in c.call(g_t::delay(1.5), "s2");

// (seconds): ends after that time on its clock; immediately without an argument.
inline constexpr ReadyTab delay{&delayTab};
// (number): ends after that number of frames.
inline constexpr ReadyTab skipFrames{&skipFramesTab};
// (context): gives the context a clock of its own (schedulerCtrl.h) until this tab ends.
inline constexpr ReadyTab schedulerCtrl{&schedulerCtrlTab};
// Waits for ever: ends only when its flow is stopped.
inline constexpr ReadyTab tabError{&errorTab};
// (name): waits for a message and outputs its record.
inline constexpr ReadyTab waitMessage{&waitMessageTab};
// (name, function): waits for the first message of that name for whose record the function returns
// true.
inline constexpr ReadyTab waitMessageWithFilter{&waitMessageWithFilterTab};
// (node, sound): waits for a tap on the node, plays the sound of that name (none for -1) and
// outputs true.
inline constexpr ReadyTab click{&clickTab};
// (timeline): waits for the timeline's end; see waitForLastFrame.h.
inline constexpr ReadyTab waitForLastFrame{&waitForLastFrameTab};
// (skeleton, animation): plays the animation once.
inline constexpr ReadyTab playSpineAnimation{&playSpineAnimationTab};

// (node, action): runs the action until it is over.
struct WaitForAct : ReadyTab {
  TabCall operator()(Node& node, const Action& action) const;
};
inline constexpr WaitForAct waitForAct{&waitForActTab};

// Outputs the decoded JSON; on failure, nothing and the HTTP status.
Tab httpGetJson(const std::string& url, double timeout = 15);
// Saves the file at `path`, below the writable folder, and outputs its full name; on failure,
// nothing and the HTTP status.
Tab httpDownload(const std::string& url, const std::string& path, double timeout = 15);

// ---- changes over time

// (setter, from, to, seconds, curve): calls the setter with `from` immediately, then with the
// current value every frame, and finally with `to`.
struct Tween : ReadyTab {
  TabCall operator()(Fn<void(double)> setter, double from, double to, double seconds,
                     Curve curve = nullptr) const;
  static double _preCal(double from, double to, double elapsed, double seconds, Curve curve);
};
inline constexpr Tween tween{&tweenTab};
namespace curve = ::curve;

// (label, text, seconds per character): types the text into the label.
inline constexpr ReadyTab printText{&printTextTab};

// Plays keyframes on a node, separated by "|": "t=0,sx=1,sy=1|t=0.2,sx=0,sy=0,curve=quadEaseOut".
// `t` is the time of a keyframe in seconds. `x`, `y`, `s`, `sx`, `sy`, `r` (degrees), `d`
// (radians), `a` and `cr`, `cg`, `cb` are the node's values at that time; `+x` and so on are
// changes since the keyframe before. `e` names the function or tab in `eParam` that runs then.
Tab timeline(Node& node, const std::string& text, const Table& eParam = {});
// Moves a node along a curve through the points in `duration` seconds; without a node, only
// computes the curve. The operation `getCurPos` returns the current position as {x, y}, and
// `getDir` the direction, which is only computed with `needAutoRotation`.
Tab catmullRom(Node* node, double duration, const std::vector<Point>& points,
               bool needAutoRotation = false);

// ---- tabs made of others

// What a loop's body outputs to end the loop; see Context::break_.
inline constexpr const char* flowCodeBreak = "break";

// The names "a1" to "a10", for a tab's first ten outputs.
const std::vector<Key>& anyOutputVars();

// A tab that calls `tab` with the first ten of these arguments, and passes on its first ten
// outputs.
Tab bindArgs(const Tab& tab, Args args);
template <class... A>
Tab bind(const Tab& tab, A&&... args) {
  return bindArgs(tab, Args{Value(std::forward<A>(args))...});
}

// A tab, or a number of seconds to wait.
struct Entry {
  Entry(const Tab& tab) : tab(tab) {}
  Entry(const ReadyTab& tab) : tab(tab) {}
  Entry(double seconds) : tab(bind(delay, seconds)) {}
  Tab tab;
};
using Entries = std::vector<Entry>;

// Runs the entries one after another.
Tab seqWithArray(Entries list);
template <class... T>
Tab seq(const T&... tabs) {
  return seqWithArray({Entry(tabs)...});
}
// Runs the entries side by side, until all have ended.
Tab joinWithArray(Entries list);
template <class... T>
Tab join(const T&... tabs) {
  return joinWithArray({Entry(tabs)...});
}
// Runs the entries until the first has ended. Outputs the position of that entry, counted from 1,
// followed by its outputs.
Tab selectWithArray(Entries list);
template <class... T>
Tab select(const T&... tabs) {
  return selectWithArray({Entry(tabs)...});
}

// Loops run `body` again each time it has ended. Calling break_() in the body ends the loop.
Tab tabWhile(Fn<bool()> condition, const Tab& body);
Tab tabDoWhile(const Tab& body, Fn<bool()> condition);
// Calls the body with the index.
Tab tabForIndex(int from, int to, const Tab& body);
// Calls the body with the index, counted from 1, and the element.
Tab tabForIpairs(const Table& array, const Tab& body);
// Calls the body with the key and the value.
Tab tabForPairs(const Table& map, const Tab& body);

}  // namespace g_t
