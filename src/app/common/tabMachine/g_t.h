// The library of ready-made tabs.
#pragma once

#include "app/common/tabMachine/tab.h"

namespace g_t {

// Gives the contexts of ready-made tabs a nick name, for dumps and reports.
extern bool debug;

// One that is the same for every caller.
struct ReadyTab {
  const Tab& (*get)();
  operator const Tab&() const { return get(); }
};

const Tab& delayTab();
const Tab& skipFramesTab();
const Tab& schedulerCtrlTab();
const Tab& errorTab();

// (seconds): ends after that time of its scheduler; at once without seconds.
inline constexpr ReadyTab delay{&delayTab};
// (number): ends after so many frames.
inline constexpr ReadyTab skipFrames{&skipFramesTab};
// (context): gives the context a scheduler of its own until this tab is stopped.
inline constexpr ReadyTab schedulerCtrl{&schedulerCtrlTab};
// Never ends by itself.
inline constexpr ReadyTab tabError{&errorTab};

// ---- tabs made of others

// What a loop's body outputs to end the loop; see Context::break_.
inline constexpr const char* flowCodeBreak = "break";

// The names "a1" to "a10", for a tab's first ten outputs.
const std::vector<Key>& anyOutputVars();

// The tab with its arguments; passes on its first ten outputs.
Tab bindArgs(const Tab& tab, Args args);
template <class... A>
Tab bind(const Tab& tab, A&&... args) {
  return bindArgs(tab, Args{Value(std::forward<A>(args))...});
}

// A tab, or a wait of so many seconds.
struct Entry {
  Entry(const Tab& tab) : tab(tab) {}
  Entry(const ReadyTab& tab) : tab(tab) {}
  Entry(double seconds) : tab(bind(delay, seconds)) {}
  Tab tab;
};
using Entries = std::vector<Entry>;

// One after another.
Tab seqWithArray(Entries list);
template <class... T>
Tab seq(const T&... tabs) {
  return seqWithArray({Entry(tabs)...});
}
// Side by side, until all have ended.
Tab joinWithArray(Entries list);
template <class... T>
Tab join(const T&... tabs) {
  return joinWithArray({Entry(tabs)...});
}
// Side by side, until the first has ended; outputs its position, from 1, and its outputs.
Tab selectWithArray(Entries list);
template <class... T>
Tab select(const T&... tabs) {
  return selectWithArray({Entry(tabs)...});
}

// A body runs again when it has ended; one that calls break_() ends the loop.
Tab tabWhile(Fn<bool()> condition, const Tab& body);
Tab tabDoWhile(const Tab& body, Fn<bool()> condition);
// The body gets the index,
Tab tabForIndex(int from, int to, const Tab& body);
// the index, from 1, and the element,
Tab tabForIpairs(const Table& array, const Tab& body);
// or the key and the value.
Tab tabForPairs(const Table& map, const Tab& body);

}  // namespace g_t
