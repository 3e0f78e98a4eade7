// The chest that friends of the social network help to open.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct FriendChest : Record {
  RECORD(FriendChest)
  FIELD(int, lv)
  FIELD(double, cur)  // the help that friends have given so far
  FIELD(double, total)
  FIELD(double, waitsUntil)  // server time from which the chest can be opened again
  FIELD(double, cdTime)      // seconds until `waitsUntil`
  enum State { Filling = 0, Full = 1, Waiting = 2 };
  FIELD(int, state)
  FIELD(Table, help)     // game ids of those who have helped
  FIELD(Table, history)  // {time, name}
};

class fbTreasureCtrl : public PlayerModule {
 public:
  FriendChest getData() const;

  // ---- requests; if one is refused, MESSAGE_FACEBOOK_FLAGBACK_TREASUREERROR {err} follows

  // MESSAGE_FACEBOOK_FLAGBACK_OPENVIEWDATA {retdate}
  static constexpr Question<void()> sendOpenPage{"fbTreasureCtrl.sendOpenPage"};
  // MESSAGE_FACEBOOK_FLAGBACK_REFRESHVIEWDATA {retdate, getReward}
  static constexpr Order<void()> sendGetReward{"fbTreasureCtrl.sendGetReward"};
  // MESSAGE_FACEBOOK_FLAGBACK_REFRESHVIEWDATA {retdate}
  static constexpr Order<void(const std::string& userId)> sendHelp{"fbTreasureCtrl.sendHelp"};
};
