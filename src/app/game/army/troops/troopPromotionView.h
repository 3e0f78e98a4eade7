// All of the player's soldiers and traps that can be promoted, and the promotion of the chosen
// kind.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonSlider.h"
#include "app/game/army/troops/promotionCosts.h"
#include "app/game/army/troops/troopPromotionSingle.h"
#include "engine/widgets/scrollView.h"

class troopPromotionView : public basePanel {
 public:
  void onMessageListener() override;
  Node* gameGuide_getTarget(std::string_view itemName, const Table& parameters) override;

 protected:
  void ctor(const Args& params) override;

  // The positions of the cells, four to a row.
  struct Grid {
    double rowHeight, firstX, stepX;
    double top;  // how far the first row is above the content's upper edge
  };
  virtual Grid grid() const { return {231, 80, 160, 0}; }
  virtual void initScroll();
  virtual void removeChildSingle();  // clears the list
  virtual void alignButtons() {}
  double contentHeight() const;

  Child<ScrollView> scroll_{this, "Top_Size_ScrollViewPromotion"};
  std::vector<int> itemList_;  // the kinds, lowest first

 private:
  void buildList();
  void readItems();
  void defaultSelection(int armyId);
  void followCount();
  void singleSliderChange(int id);
  void initSlier();
  void computing();
  void promote();
  void promoteNow();
  void trainArmySent(int mode);
  void trainNow();
  void isClose();
  void showNotPromotion();
  void openInfo();
  void showKind(const char* place, int id);
  double have() const;

  CurSoldier tableCurSoldier = noSoldier();
  int armyId_ = 0, promotionId_ = 0;
  int countedArmyId_ = 0;  // the kind whose count the slider shows
  double trainGold_ = 0, have_ = 0;
  std::vector<Handle<troopPromotionSingle>> promotion_;
  costRow costs_;
  Handle<commonSlider> slider_ = {};
  Child<Button> btnTrainNow_{this, "Button_trainNow"};
  Child<Text> trainTime_{this, "Text_trainTime"}, goldNow_{this, "Text_goldNow"};
};
