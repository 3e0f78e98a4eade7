// The row of costs below a count: a cell for each resource, red if the player has too little, with
// a button that leads to more.
#pragma once

#include <optional>
#include <vector>

#include "app/common/widgets/commonSlider.h"
#include "app/facade/costs/newBuildCreateResBuySingle.h"

struct TrainingCost {
  int resid = 0;
  double rescount = 0;
  double curcount = 0;                     // the amount that the player has
  std::optional<double> beforeBless = {};  // set if a blessing has lowered the cost
};

class costRow {
 public:
  // Creates a cell for each unlocked resource that soldiers cost. Cells for other costs are added
  // when they are needed, so that the player sees every cost.
  // Without `sellsPoints` the button for elite points does nothing.
  void create(Node& parent, bool sellsPoints = true);
  void setColors(Color tooFew, Color plain);

  // Removes all costs, so that those for another count can be added.
  void clear();
  // `isLucky` applies the lucky day's price.
  void add(const TrainingCost& cost, bool isLucky = false);
  void addElitePoint(const TrainingCost& cost);
  // Places the cells 160 points apart, on a parent as wide as the screen.
  void alignOnScreen(double y) const;
  // Spreads the cells over 500 points around the parent's origin.
  void alignAround(double y) const;
  void closeLuck() const;

  double gold() const { return gold_; }  // the price of all missing resources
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
  int costs_ = 0;  // the number of costs added so far
  bool isElitePointShort_ = false, sellsPoints_ = true;
};

// Offers the resources that the row lacks for the slider's count. `viewType` is a RESBUYVIEW_TYPE;
// `bought` runs after the purchase.
void buyMissingResources(const costRow& costs, int viewType, commonSlider& slider,
                         Fn<void()> bought);
