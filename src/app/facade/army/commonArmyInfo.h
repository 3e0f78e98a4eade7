// Lets the player choose who fights: two heroes and the soldiers they lead. The surrounding screen
// places this widget and shows the totals.
#pragma once

#include <optional>
#include <vector>

#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/facade/army/heroHeadView.h"

struct ArmyChoice : Record {
  RECORD(ArmyChoice)
  FIELD(int, expType)       // a gMapExpeditionType; 0 for an ordinary march
  FIELD(Table, heros)       // hero ids by slot, 1 and 2; empty slots are missing
  FIELD(Table, army)        // [{id, num}]
  FIELD(Table, limitHeros)  // heroes who can't be chosen, {id = true}
  FIELD(bool, isAlone)      // a scout: neither heroes nor soldiers go along
  FIELD(bool, isNoMarch)    // no march, as in the arena: troops that are away can be chosen too
};

class commonArmyInfo : public baseView {
 public:
  void initData(const ArmyChoice& choice);
  // `setBaseColor` colours the hints and the soldiers' counts, `setNameColor` the names of heroes
  // and soldiers. Once there is a base colour, the soldiers' rows have a paper background.
  void setBaseColor(Color color);
  void setNameColor(std::optional<Color> hero, std::optional<Color> soldier);
  // The position of the first hero, relative to the widget's origin. The list fills the space
  // below.
  void setAdjustPosition(double x, double y);
  // Keeps `height` free below the list, for what the surrounding screen shows there.
  void setFoot(double height);

  void onSetArmyInfoChangBack(Fn<void()> changed) { changed_ = std::move(changed); }
  struct Count {
    double count = 0, max = 0;
  };
  Count getCurCountAndMaxCount() const;
  double getCurPower() const;
  double getCurWeight() const;  // what the soldiers can carry
  // {heros = [id, id], armyInfo = [{armyid, curCount}]}; an id of 0 is an empty slot.
  Table getArmyData() const;
  Table heroIds() const;  // without empty slots

  // Chooses as many soldiers as can march, the strongest first, and fills empty hero slots.
  void autoSelectArmy();
  void clearArmyInfo();
  // Takes hero ids by slot; leaves out those who can't be chosen.
  void setHeroes(const Table& heroes);
  // Takes {id = true} for heroes who can't be chosen. Replaces those who are in a slot.
  void setLimitHeroes(const Table& heroes);
  // Takes a list of {id, num}.
  void setArmy(const Table& army);
  // Limits the number of soldiers to what the target can take.
  void setMaxCount(std::optional<double> count);

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;
  void onMessageListener() override;

 private:
  struct Troop {
    int id;
    double owned, chosen;
  };
  void loadTroops();
  void showTroops();
  Ref<Node> cell(int at, Node* reused);
  void takeMost();
  void refresh();
  void fillPlace(int slot);
  void showHeroes();
  void chooseHero(int slot);
  void heroAnswered(int slot, int heroId, bool isConfirmed);
  bool isFree(int heroId, int slot) const;
  bool isNoMarch() const;

  Child<Text> nobody_{this, "Text_noArmy"};
  Child<Node> heads_{this, "Node_heroes"};
  Child<ScrollView> scroll_{this, "ScrollView_list"};
  Handle<heroHeadView> heroViews_[2];
  Handle<dynamicScroll> list_;
  bool hasRows_ = false;  // whether `list_` has been initialised
  ArmyChoice choice_;
  std::vector<Troop> troops_;  // the strongest first
  int heroes_[2] = {};         // ids; 0 is an empty slot
  std::optional<double> maxCount_;
  std::optional<Color> baseColor_, heroColor_, soldierColor_;
  Fn<void()> changed_;
  bool isChanging_ = false;  // whether code, not the player, is moving a slider
};
