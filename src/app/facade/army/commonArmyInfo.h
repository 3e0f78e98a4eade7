// Chooses who fights: two heroes and the soldiers whom they lead. The screen around it places it
// and shows the totals.
#pragma once

#include <optional>
#include <vector>

#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/facade/army/heroHeadView.h"

struct ArmyChoice : Record {
  RECORD(ArmyChoice)
  FIELD(int, expType)       // a gMapExpeditionType; 0 for a march
  FIELD(Table, heros)       // ids by their places, 1 and 2; a free one is missing
  FIELD(Table, army)        // {id, num} each
  FIELD(Table, limitHeros)  // those who can't be chosen, true by their ids
  FIELD(bool, isAlone)      // a scout: neither heroes nor soldiers go along
  FIELD(bool, isNoMarch)    // nobody sets out, as in the arena: who is away can be chosen, too
};

class commonArmyInfo : public baseView {
 public:
  void initData(const ArmyChoice& choice);
  // What is beside the heroes and the soldiers' counts; and the names of heroes and of soldiers.
  // With colours of its own the list lies on paper.
  void setBaseColor(Color color);
  void setNameColor(std::optional<Color> hero, std::optional<Color> soldier);
  // Where the first hero stands, from the widget's origin. The list takes the room below.
  void setAdjustPosition(double x, double y);
  // Room that the screen needs at the lower end of the list.
  void setFoot(double height);

  // Runs after every change of the choice.
  void onSetArmyInfoChangBack(Fn<void()> changed) { changed_ = std::move(changed); }
  struct Count {
    double count = 0, max = 0;
  };
  Count getCurCountAndMaxCount() const;
  double getCurPower() const;
  double getCurWeight() const;  // what the soldiers can carry
  // {heros = [id, id], armyInfo = [{armyid, curCount}]}; 0 is a free place.
  Table getArmyData() const;
  Table heroIds() const;  // without free places

  // Chooses as many soldiers as can go, the strongest first, and heroes for free places.
  void autoSelectArmy();
  void clearArmyInfo();
  // Ids by their places; who can't be chosen stays away.
  void setHeroes(const Table& heroes);
  // True by their ids. Others take the places of those who were chosen.
  void setLimitHeroes(const Table& heroes);
  // {id, num} each.
  void setArmy(const Table& army);
  // The target takes no more soldiers than that.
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
  Child<Text> hint_{this, "Text_hint"};
  Child<Node> heads_{this, "Node_heroes"};
  Child<ScrollView> scroll_{this, "ScrollView_list"};
  Handle<heroHeadView> heroViews_[2];
  Handle<dynamicScroll> list_;
  bool hasRows_ = false;  // the list knows how to fill them
  ArmyChoice choice_;
  std::vector<Troop> troops_;  // the strongest first
  int heroes_[2] = {};         // ids, 0 for nobody
  std::optional<double> maxCount_;
  std::optional<Color> baseColor_, heroColor_, soldierColor_;
  Fn<void()> changed_;
  bool isChanging_ = false;  // sliders are being set
};
