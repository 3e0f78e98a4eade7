// A row of the war hall for single marches of one alliance to one target. It shows the first of
// them, with the two sides next to each other.
#pragma once

#include <optional>

#include "app/game/alliance/warHall/refreshThrottle.h"
#include "app/game/alliance/warHall/warListRow.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class allianceWarListSingle : public warListRow {
 public:
  void initData(const Value& indexID, const List<MarchQueue>& queues, bool isFilter) override;
  void updateData(const Value& indexID, const List<MarchQueue>& queues, bool isFilter) override;
  void resetData() override;

 protected:
  void ctor(const Args& params) override;
  virtual void initCfg();
  virtual void initUi() {}
  virtual void showBlackWarnning(bool isShown);
  // Whether the left side shows a catapult at its picture's own size.
  virtual bool hasFreeLeft() const { return true; }
  virtual bool showsOwnMark() const { return true; }

  Color attackColor, defandColor, assistColor, underLineColor;

 private:
  // The names of the nodes of one side.
  struct Half {
    const char *head, *state, *place, *name, *memberBox, *member, *own, *search;
    std::optional<Table> toPos = {};
  };
  void dataSort();
  void initView();
  void showSide(Half& half, const Table& record, const Table& place, int viewType);
  void openTimeUp();
  void stopClock();

  Half left_{"Image_leftHead",   "Sprite_leftState", "Text_leftPos",   "Text_leftName",
             "Image_leftMember", "Text_leftMember",  "Sprite_leftOwn", "Image_leftSearch"};
  Half right_{"Image_rightHead",   "Sprite_rightState", "Text_rightPos",   "Text_rightName",
              "Image_rightMember", "Text_rightMember",  "Sprite_rightOwn", "Image_rightSearch"};
  Value indexID_;
  bool isFilter_ = false;
  List<MarchQueue> tableSingleData_;
  MarchQueue tableShowData_;
  bool haveOwn_ = false;
  RefreshThrottle throttle_;
  TimerId timer_ = 0;
};
