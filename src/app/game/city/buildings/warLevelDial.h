// The dial around a building past its ordinary levels: how far it is to the next war level, and how
// far the work under way will bring it.
#pragma once

#include <optional>

#include "app/common/messages/gameTimerManager.h"
#include "engine/effects/progressTimer.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

class warLevelDial {
 public:
  struct Range {
    double from, to;  // the part of the circle for a whole war level, in percent
    double rotation = 0;
    bool isSparkBrief = false;  // it goes out when the dial stands
  };
  // Over the node "Node_war" of the panel.
  warLevelDial(View& owner, const Range& range);
  // It moves when the progress is another one than before.
  void show(int warLv, int warToLv, double progress);

 private:
  double percentOf(double progress) const;
  Ref<ProgressTimer> addBar(const Sprite& back, Color color, double percent, int z);
  void move(double step, double goal, double targetGoal, double progress);

  View& owner_;
  Node& war_;
  Text& share_;
  Range range_;
  Ref<ProgressTimer> bar_, target_;
  Ref<Node> spark_;
  TimerId delay_ = 0, timer_ = 0;
  std::optional<double> shown_;  // progress
};
