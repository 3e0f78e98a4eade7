// Greets players who have never been in an alliance, on top of the list of alliances. The
// introduction can be skipped.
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
