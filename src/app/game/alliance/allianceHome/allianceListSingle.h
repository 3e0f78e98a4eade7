// An alliance in the list: who they are, and the way in. A tap opens its profile.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/alliance/allianceHome/allianceHead.h"
#include "engine/pictures/sprite.h"
#include "engine/widgets/button.h"

class allianceListSingle : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args& alliance) override;
  // An entry {kid, alliance} of a search in all kingdoms.
  void initSearchData(const Table& entry);
  // Without a level the gift doesn't show.
  void setGiftLvView(std::optional<int> level) { head_.showGiftLevel(level); }

 private:
  void showPoints();
  void updateApplyLabel();
  void updateBWList();
  void openProfile();

  AllianceHead head_{this};
  int joinKind_ = 0;  // gAJoinBtnType, as the button shows it
  Child<Node> touchArea_{this, "Panel_touch"};
  Child<Text> applied_{this, "Text_apply"};
  Child<Button> join_{this, "Button_join"};
  Child<Sprite> listMark_{this, "Sprite_list"};

  Alliance alliance_;
  Value kid_;  // of another kingdom
};
