// The head of a group in a list of members: badge, title, number of members, and an arrow that
// shows whether the group is open.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/ids.h"
#include "app/state/others/allianceRecords.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class groupHead : public basePanel {
 public:
  using Callback = Fn<void(int rank, bool isExpanded)>;

  void onMessageListener() override;
  // `callback` runs after a tap has opened or closed the group.
  void setClickCallBack(Callback callback) { callback_ = std::move(callback); }
  bool getState() const { return isLaunched_; }
  virtual void setState(bool isExpanded);

 protected:
  void construct() override;
  // `records` are the members of a rank. The officers' group has posts, or members that a search
  // has found.
  void showGroup(int rank, const Table& records, AllianceId aid);
  // Whether the arrow looks as in the second edition.
  virtual bool hasNewArrow() const;
  virtual std::string badge() const;

  int rank_ = 0;
  Value aid_;
  Child<Node> head_{this, "Panel_touch"};

 private:
  void updateOtherUI();
  void turnArrow();

  bool isLaunched_ = false;
  Callback callback_;
  Child<Text> title_{this, "Text_title"};
  Child<Text> count_{this, "Text_member"};
  Child<Sprite> icon_{this, "Sprite_icon"};
  Child<Sprite> arrow_{this, "Sprite_FLIP_arr"};
};
