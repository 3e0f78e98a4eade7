// The place of a hero in a formation: the hero's head, or a button that adds a hero.
#pragma once

#include "app/facade/army/rewardHeroItem.h"

class heroHeadView : public baseView {
 public:
  // In a list, a head has no level, stars or class, and an empty place shows as a frame.
  void setIsListMode(bool isList) { isListMode_ = isList; }
  void hideAll();
  // Shows the hero. Outside lists, an empty record hides the head.
  void setHeroData(const Table& hero);
  void showAddHero(bool isShown) { btnAddHero->setVisible(isShown); }

  Handle<rewardHeroItem> heroItem;
  Child<Button> btnAddHero{this, "Button_addHero"};

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  bool isListMode_ = false;
};
