// The chest that friends of the social network help to open.
#pragma once

#include "app/state/base/playerModule.h"

struct FriendChest : Record {
  RECORD(FriendChest)
  FIELD(int, lv)
  FIELD(double, cur)  // what friends have helped so far
  FIELD(double, total)
  FIELD(double, cdTime)  // seconds until it can be opened again
  FIELD(int, state)      // 1: can be opened, 2: can't now, else it isn't full
  FIELD(Table, help)     // game ids of those who have helped
  FIELD(Table, history)  // {time, name}
};

class fbTreasureCtrl : public PlayerModule {
 public:
  fbTreasureCtrl();

  Request sendOpenPage();
  Request sendGetReward();
  Request sendHelp(const std::string& userId);
  FriendChest getData() const;

 private:
  void refuse(std::string_view err);

  Table chest_;
  double waitsUntil_ = 0;  // server time
};
