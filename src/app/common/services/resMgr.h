// The resource manager: a lasting flow under the root of the game flow that holds sprite sheets for
// flows which need them at hand.
#pragma once

#include <string>
#include <vector>

#include "app/common/tabMachine/context.h"

class resMgr : public engineContext {
 public:
  // Loads the sheets one after another, without holding up the frame, and ends with the last. They
  // stay as long as the client runs.
  Tab tabPreLoadResArrayOneByOne(const std::vector<std::string>& sheets);
  const char* className() const override { return "resMgr"; }

 protected:
  Tab steps() override;

 private:
  void unloadAll();

  std::vector<std::string> sheets_;
};
