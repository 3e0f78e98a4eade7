// The row of costs under a count: a cell for each resource, red where the player has too little,
// with a way to where there is more.
#pragma once

#include <optional>
#include <vector>

#include "app/common/widgets/commonSlider.h"
#include "app/facade/costs/newBuildCreateResBuySingle.h"

struct TrainingCost {
  int resid = 0;
  double rescount = 0;
  double curcount = 0;                     // that the player has
  std::optional<double> beforeBless = {};  // where a blessing has lowered the cost
};

class costRow {
 public:
  // A cell for each of the resources of soldiers that the player has unlocked. Other costs get one
  // when they are asked for: nobody pays what he can't see.
  void create(Node& parent);
  void setColors(Color tooFew, Color plain);

  // Begins anew, for another count.
  void clear();
  // With `isLucky` the lucky day's price holds.
  void add(const TrainingCost& cost, bool isLucky = false);
  void addElitePoint(const TrainingCost& cost);
  // 160 points apart on a parent as wide as the screen.
  void alignOnScreen(double y) const;
  // Spread over 500 points around the parent's origin.
  void alignAround(double y) const;
  void closeLuck() const;

  double gold() const { return gold_; }  // for all that is missing
  bool isResShort() const { return missing_.size() > 0; }
  bool isElitePointShort() const { return isElitePointShort_; }
  const Table& needResList() const { return needs_; }  // [{resid, curcount, rescount, …}]
  const Table& missing() const { return missing_; }    // [{resid, rescount, isreach = false}]

 private:
  newBuildCreateResBuySingle& show(const TrainingCost& cost, bool isShort);
  void addCell();
  void dress(newBuildCreateResBuySingle& cell) const;

  Ref<Node> parent_;
  std::vector<Handle<newBuildCreateResBuySingle>> cells_;
  std::optional<std::pair<Color, Color>> colors_;
  Table needs_, missing_;
  double gold_ = 0;
  int costs_ = 0;  // so far
  bool isElitePointShort_ = false;
};

// Sells what is missing of the row's resources for the slider's count; `viewType` is a
// RESBUYVIEW_TYPE.
void buyMissingResources(const costRow& costs, int viewType, commonSlider& slider,
                         Fn<void()> bought);
