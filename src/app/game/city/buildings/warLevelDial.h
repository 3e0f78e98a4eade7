// The dial around a building that has passed its ordinary levels: the progress to the next war
// level, and how far the current work will take it.
#pragma once

#include <optional>

#include "app/common/messages/gameTimerManager.h"
#include "engine/effects/progressTimer.h"
#include "engine/scene/view.h"
#include "engine/text/text.h"

class warLevelDial {
 public:
  struct Range {
    double from, to;  // the part of the circle that a full war level covers, in percent
    double rotation = 0;
    bool isSparkBrief = false;  // the spark disappears when the dial stops
  };
  // Uses the panel's node "Node_war".
  warLevelDial(View& owner, const Range& range);
  // Shows both levels, and moves the dial to the progress from one to the other (0 to 1).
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
  std::optional<double> shown_;  // the progress that the dial shows
};
