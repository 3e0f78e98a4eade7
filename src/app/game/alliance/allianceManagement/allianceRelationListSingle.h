// The head of a group of alliances: allies, friends, enemies, or invitations.
#pragma once

#include "app/common/panels/basePanel.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class allianceRelationListSingle : public basePanel {
 public:
  using Callback = Fn<void(int groupKey, bool isExpanded)>;

  void ctor(const Args& params) override;
  // {a gAllianceRelationType or 4 for the invitations, how many there are, whether they are shown}
  void initData(const Args& args) override;
  void setState(bool isExpanded);
  bool getLaunched() const { return isExpanded_; }
  void setClickCallBack(Callback callback) { callback_ = std::move(callback); }

 private:
  int groupKey = 0;
  bool isExpanded_ = false;
  Callback callback_;
  Child<Text> title_{this, "Text_title"}, count_{this, "Text_member"};
  Child<Sprite> arrow_{this, "Sprite_FLIP_arr"};
};
