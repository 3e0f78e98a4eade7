// The sum of the bonuses of all the player's looks, and the points of the collection of castles.
#pragma once

#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"

class castleInfoView : public touchBaseView {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

 private:
  struct Row {
    std::string name, value;
  };
  void choose(int tab);
  void showAll();
  void showOwned();
  void showPoints();
  void showNothing();
  // Adds a section and returns its height.
  double addSection(const std::string& title, const std::vector<Row>& rows, double top);

  int chosen_ = 0;
  std::vector<int> owned_;  // the castle dresses that the player has, from `ownedCastles`
  Child<ScrollView> scroll_{this, "ScrollView_info"};
};
