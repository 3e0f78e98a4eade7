// A battle that is shown as a film. The screen plays the film; this flow keeps the battle's clock
// and its result.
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
