// The resource manager: a permanent flow under the root of the game flow that keeps sprite sheets
// loaded for other flows.
#pragma once

#include <string>
#include <vector>

#include "app/common/tabMachine/context.h"

class resMgr : public engineContext {
 public:
  // Loads the sheets one after another, without blocking the frame, and ends after the last. They
  // stay loaded as long as the client runs.
  Tab tabPreLoadResArrayOneByOne(const std::vector<std::string>& sheets);
  const char* className() const override { return "resMgr"; }

 protected:
  Tab steps() override;

 private:
  void unloadAll();

  std::vector<std::string> sheets_;
};
