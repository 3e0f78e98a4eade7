// A battle that is shown as a film: the screen plays it, this flow holds its clock and its result.
#pragma once

#include "app/facade/battle/battleEngine.h"

class newBattle : public battleEngine {
 public:
  const char* className() const override { return "newBattle"; }

 protected:
  Tab steps() override;

 private:
  void s1(const Args& args);
};
