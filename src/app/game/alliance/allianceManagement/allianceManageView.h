// The door to all that manages the alliance: a grid of the entries that the player's rank may use.
#pragma once

#include <vector>

#include "app/game/alliance/allianceManagement/allianceManageSingle.h"
#include "engine/widgets/scrollView.h"

class allianceManageView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& none) override;
  void onMessageListener() override;
  void endShow() override;

 protected:
  // ---- what the second edition has otherwise
  virtual void initUI() {}
  virtual void showFlag();
  // From the right edge, for the first column on the left.
  virtual double columnX(int column) const { return 520 - 200 * column; }

 private:
  void showGrid(const Table& menu);

  Child<ScrollView> list_{this, "Top_Size_ScrollView_icon"};
  std::vector<Handle<allianceManageSingle>> cells_;  // those beyond the menu are hidden
};
