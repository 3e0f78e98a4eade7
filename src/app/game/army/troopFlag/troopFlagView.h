// The player's troops: heroes, soldiers and traps at home, or the marches that are out. Also leads
// to the player's formations.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/facade/army/commonTroopsPanel.h"
#include "app/facade/army/troopFlagDropDownBox.h"
#include "app/game/army/troopFlag/troopFlagSingle.h"
#include "engine/widgets/button.h"

class troopFlagView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;

  void initData(const Args& data) override;  // shows what is at home
  void switchTab();
  void refreshData();
  void onOptionSelected(int tag, bool isUnlockBtn);

 protected:
  struct Look {
    Color label;        // colour of the summary lines
    const char* value;  // colour of the values in these lines, "#rrggbb"
    Color empty;        // colour of the text for an empty list
    double emptyFontSize;
    TroopsData heroes;  // the layout of the heroes
    Color heroName;
    double gap;  // below the heroes and the headlines
  };
  virtual const Look& look() const;
  virtual void afterCtor();
  virtual void showTabs();
  virtual void showFormationLock(const std::string& building, int lv);

  Child<Button> in_{this, "Top_Button_in"}, out_{this, "Top_Button_out"};
  bool curShowInside_ = false;

 private:
  // The parts of the list, from the top.
  using Parts = std::vector<Ref<Node>>;
  // The numbers of troops, the food that they eat, the capacities, and where the marches go.
  using Counts = std::vector<double>;
  static Counts counts();
  void followCounts();
  void refreshInPlace();
  void initOutData();
  void initTopInfo();
  void showSummary(const char* line, const char* label, const std::string& value);
  Ref<Node> headline(const std::string& text) const;
  Ref<Node> gap() const;
  Ref<Node> heroPanel(const Table& heroes) const;
  Ref<Node> emptyTip(const char* key, double height) const;
  Handle<troopFlagSingle> grid();

  Child<ScrollView> scroll_{this, "Top_Size_scrollviewTroop"};
  Handle<troopFlagDropDownBox> formations_;
  Counts counts_;
};
