// The commands by which developers move the test server, answered here by the controllers that they
// are meant for.
//
//   const FeatureEntry<GmCommand> next({"/kgyzzt", [](const std::vector<std::string>&) {
//     module<conquestWarCtrl>().setState(…);
//   }});
//
// Players' builds send none: VornDDebugSendGmCmd sees to that.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/common/tables/featureEntry.h"
#include "app/state/base/playerModule.h"

struct GmCommand {
  std::string_view command;                            // "/kgyzzt"; it may hold several words
  void (*run)(const std::vector<std::string>& words);  // those behind the command
};

class cheatGMCtrl : public PlayerModule {
 public:
  // {isDone, error}. A command that nobody knows isn't done.
  Table sendGmCmd(const std::string& text);
};
