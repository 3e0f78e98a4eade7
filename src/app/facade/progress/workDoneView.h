// Tells in large letters what has just been finished: a building, a research, soldiers, materials.
// The power that it brings flies to the number at the lord's head.
//
// What the player has paid to have at once is told over the screen where he did so.
#pragma once

#include <string>
#include <vector>

#include "app/facade/progress/momentView.h"

// What a level of the castle opens besides buildings. Whoever opens it names it.
struct OpenedByCastle {
  std::vector<std::string> (*names)(int castleLv);
};

class workDoneView : public momentView {
 public:
  void ctor(const Args& params) override;  // {whether it lies over all panels}

 protected:
  bool showNext() override;
  void read() override;
  void putBack() override;
  void forget() override;

 private:
  double writeLine(const char* text, const std::string& words, double top);
  void flyPower();

  Child<Node> power_{this, "Node_power"};
};
