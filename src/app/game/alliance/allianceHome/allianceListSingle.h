// An alliance in the list, with a button to join it. A tap elsewhere opens its profile.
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
  // Takes an entry {kid, alliance} from a search in all kingdoms.
  void initSearchData(const Table& entry);
  // Hides the gift if there is no level.
  void setGiftLvView(std::optional<int> level) { head_.showGiftLevel(level); }

 private:
  void showPoints();
  void updateApplyLabel();
  void updateBWList();
  void openProfile();

  AllianceHead head_{this};
  int joinKind_ = 0;  // gAJoinBtnType that the button shows
  Child<Node> touchArea_{this, "Panel_touch"};
  Child<Text> applied_{this, "Text_apply"};
  Child<Button> join_{this, "Button_join"};
  Child<Sprite> listMark_{this, "Sprite_list"};

  Alliance alliance_;
  Value kid_;  // the alliance's kingdom; set only by `initSearchData`
};
