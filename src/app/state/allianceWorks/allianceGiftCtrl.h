// Gifts for everybody in the alliance.
#pragma once

#include "app/state/base/playerModule.h"

struct Goods : Record {
  RECORD(Goods)
  FIELD(int, id)
  FIELD(double, count)
};

struct AllianceGift : Record {
  RECORD(AllianceGift)
  // From a package that a member bought, or a monster that fell.
  struct Source : Record {
    RECORD(Source)
    FIELD(int, source)    // gAllianceGiftSource
    FIELD(Table, params)  // {rid, giftName}, or {mapType, bossType, lv}
  };
  struct Sender : Record {
    RECORD(Sender)
    FIELD(long long, uid)
    FIELD(std::string, nickName)
    FIELD(int, isAnonymous)  // gStatus
  };
  FIELD(Value, id)    // sent back when claiming
  FIELD(int, type)    // gAllianceGiftType
  FIELD(int, dropId)  // the kind of gift, a row of the gifts' table
  static constexpr int kUnclaimed = 0, kClaimed = 1;
  FIELD(int, status)
  FIELD(double, limitTime)  // expiry, server time
  FIELD(double, exp)        // what claiming gave
  FIELD(double, point)
  FIELD(List<Goods>, goodsList)
  FIELD(Source, sourceInfo)
  FIELD(Sender, playerBaseInfo)
  bool isClaimable() const;
};

struct AllianceGiftBase : Record {
  RECORD(AllianceGiftBase)
  FIELD(int, lv)
  FIELD(double, exp)    // within the level
  FIELD(double, point)  // gathered towards the honour box
};

class allianceGiftCtrl : public PlayerModule {
 public:
  // The gifts of a gAllianceGiftType: first those to claim, the next to expire on top.
  List<AllianceGift> getItemListByType(int giftType) const;
  AllianceGiftBase getBaseGiftInfo() const;
  struct RedPoints {
    Table byType;  // counts, by gAllianceGiftType
    int total = 0;
  };
  RedPoints getGiftRedPointNum() const;

  // ---- requests
  Request reqInitData();  // MESSAGE_ALLIANCE_GIFT_INIT
  // MESSAGE_ALLIANCE_GIFT_GET_REWARD {rewardList, oneKey}, then the changes of the list.
  Request reqGiveReward(const Value& id);
  Request reqOnekeyReward();            // all normal gifts
  Request reqDeleteGift(int giftType);  // removes claimed and expired gifts
};
