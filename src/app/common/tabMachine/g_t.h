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

// What a loop's body outputs to end the loop; see Context::break_.
inline constexpr const char* flowCodeBreak = "break";

}  // namespace g_t
