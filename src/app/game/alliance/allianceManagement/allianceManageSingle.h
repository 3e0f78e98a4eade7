// An entry of the management menu: it opens its screen, or leaves or dissolves the alliance. Two
// entries show how many things wait there.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class allianceManageSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void initData(const Args& mid) override;
  void onMessageListener() override;

 protected:
  Child<Text> name_{this, "Text_name"};

 private:
  int count() const;
  void showCount();

  void act();
  void askToQuit();
  // If the player can't leave now, tells them why and returns true.
  bool refusesQuit(bool isConfirmed);
  void askToDismiss();

  Child<Sprite> icon_{this, "Sprite_icon"};
  Child<Node> mark_{this, "Sprite_green"};
  int mid_ = 0;  // gAManage
};
