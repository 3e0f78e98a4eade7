// Developers' commands to the test server, answered here by the controllers concerned.
//
//   const FeatureEntry<GmCommand> next({"/kgyzzt", [](const std::vector<std::string>&) {
//     module<conquestWarCtrl>().setState(…);
//   }});
//
// Players' builds send no commands, see VornDDebugSendGmCmd.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "app/common/tables/featureEntry.h"
#include "app/state/base/playerModule.h"

struct GmCommand {
  std::string_view command;                            // such as "/kgyzzt"; may be several words
  void (*run)(const std::vector<std::string>& words);  // the words after the command
};

class cheatGMCtrl : public PlayerModule {
 public:
  // Returns {isDone, error}; `isDone` is false for an unknown command.
  Table sendGmCmd(const std::string& text);
};
