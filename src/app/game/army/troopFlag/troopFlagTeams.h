// Puts a formation together: how many of each kind of soldier, and up to two heroes who lead them.
#pragma once

#include <array>
#include <vector>

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/commonFramTitle.h"
#include "app/common/widgets/commonSlider.h"
#include "app/facade/army/rewardHeroItem.h"
#include "app/facade/army/worldDispatchArmySingle.h"
#include "app/state/heroes/heroAppointCtrl.h"
#include "engine/widgets/windowedList.h"

class troopFlagTeams : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  // Requests the formation with that number.
  void req4result(int troopID);
  void initData(const Args& data) override { req4result(data[0].integer()); }

 protected:
  struct Look {
    double singleH;       // distance between two rows
    double top;           // space above the first row
    Color inBuff, plain;  // colours of the limit, with and without a bonus
    Size heroName;
  };
  virtual Look look() const;
  virtual void afterInitUi();
  virtual void refreshHeroView();
  void showSlot(int slot);  // shows the slot's hero, or a mark for adding one
  virtual void showEmpty(bool isEmpty);

  static constexpr int kSlots = 2;
  std::array<Handle<rewardHeroItem>, kSlots> heroItems_;
  std::array<int, kSlots> selectedHeroList_{};  // ids; 0 is an empty slot
  Table chosenHeroes() const;                   // without empty slots
  // Sets up the slider that changes the counts of all kinds together. Only the first edition has
  // it.
  void initPercentSlider();

 private:
  // ---- loading
  void formationCame(const Table& formation);
  void initHeroData();
  void showSoldiers(const Table& chosen);
  void followSoldiers();
  void initRows(const Table& saved);
  void initScroll();
  void setFormationTitle(const std::string& name);
  void renameFunc(const Table& renamed);

  // ---- soldiers
  void singleSliderChange(worldDispatchArmySingle& row, const Table& chosen);
  void armyChange(double percent);
  double countTheMax(int changedArmyId) const;
  void countChosen();
  void countsChanged();  // must be called after changing the counts of several kinds
  void refreshLimitData();
  void refreshLimitDataChange();
  void updateView();
  double troopPower() const;

  // ---- heroes
  void heroesChanged();
  void onClickedHero(int slot);
  void onHeroSelected(int slot, int heroId);
  void onRemoveHero(int slot);

  void btnGoClick();
  void checkBtnState();

  Child<ScrollView> scroll_{this, "Top_Size_scrollviewGo"};
  Child<Text> count_{this, "textCount"}, limit_{this, "textCountTotal"};
  Child<Button> go_{this, "Button_go"};
  Child<Node> autoHero_{this, "icon_select"};
  Handle<commonFramTitle> title_;
  Handle<commonSlider> percent_;
  std::vector<DispatchRow> tableArmy_;
  Ref<WindowedList> rows_;

  int troopID_ = 0;
  double nowCount_ = 0;  // soldiers that the chosen heroes can lead
  bool inBuff_ = false;
  double allCount_ = 0, curCount_ = 0, curWeight_ = 0;
  List<Hero> curHeroList_;
  Table curHeroIdList_;  // the best first
  bool hasHeroChange_ = false, hasAutoHeroChange_ = false, runePageChanged_ = false;
  Value selectedArtifactIndex_, selectedPetId_;
};
