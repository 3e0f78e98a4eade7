// The alliance's management menu: a grid of the entries that the player's rank may use.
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
  // ---- differences of the second edition
  virtual void initUI() {}
  virtual void showFlag();
  // The x of a column in right-to-left layouts; left-to-right layouts mirror it.
  virtual double columnX(int column) const { return 520 - 200 * column; }

 private:
  void showGrid(const Table& menu);

  Child<ScrollView> list_{this, "Top_Size_ScrollView_icon"};
  std::vector<Handle<allianceManageSingle>> cells_;  // cells without an entry are hidden
};
