// The place of a hero in a formation: the head, or a button that adds one.
#pragma once

#include "app/facade/army/rewardHeroItem.h"

class heroHeadView : public baseView {
 public:
  // In a list the head shows without level, stars and class, and an empty place as a frame.
  void setIsListMode(bool isList) { isListMode_ = isList; }
  void hideAll();
  // An empty record hides the head outside lists.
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
