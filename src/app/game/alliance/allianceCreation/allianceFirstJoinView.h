// Greets players who were never in an alliance, over the list of alliances. Its introduction can be
// skipped.
#pragma once

#include "app/common/panels/touchBaseView.h"

class allianceFirstJoinView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  Tab tabMain() override;

 protected:
  void closeByPlayer() override;

 private:
  Child<Node> skip_{this, "Button_jump"};
};
