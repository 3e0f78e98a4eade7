// Gifts for everybody in the alliance.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "engine/base/id.h"

using GiftId = IdOf<struct GiftKind>;

struct Goods : Record {
  RECORD(Goods)
  FIELD(int, id)
  FIELD(double, count)
};

struct AllianceGift : Record {
  RECORD(AllianceGift)
  // Where the gift comes from: a package that a member bought, or a monster that was defeated.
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
  FIELD(Value, id)    // identifies the gift in requests
  FIELD(int, type)    // gAllianceGiftType
  FIELD(int, dropId)  // the kind of gift, a row of the gifts' table
  static constexpr int kUnclaimed = 0, kClaimed = 1;
  FIELD(int, status)
  FIELD(double, limitTime)  // expiry, server time
  FIELD(double, exp)        // gained by claiming, like the next two
  FIELD(double, point)
  FIELD(List<Goods>, goodsList)
  FIELD(Source, sourceInfo)
  FIELD(Sender, playerBaseInfo)
  bool isClaimable() const;
};

struct AllianceGiftBase : Record {
  RECORD(AllianceGiftBase)
  FIELD(int, lv)
  FIELD(double, exp)    // experience within the current level
  FIELD(double, point)  // gathered towards the honour box
};

class allianceGiftCtrl : public PlayerModule {
 public:
  // The gifts of a gAllianceGiftType. Those that can be claimed come first, in the order in which
  // they expire.
  List<AllianceGift> getItemListByType(int giftType) const;
  AllianceGiftBase getBaseGiftInfo() const;
  struct RedPoints {
    Table byType;  // counts, by gAllianceGiftType
    int total = 0;
  };
  RedPoints getGiftRedPointNum() const;

  // ---- requests
  // MESSAGE_ALLIANCE_GIFT_INIT
  static constexpr Question<void()> reqInitData{"allianceGiftCtrl.reqInitData"};
  // Answered by MESSAGE_ALLIANCE_GIFT_GET_REWARD {rewardList, oneKey}. Messages with the changes of
  // the list follow.
  static constexpr Order<void(GiftId id)> reqGiveReward{"allianceGiftCtrl.reqGiveReward"};
  // Claims all normal gifts.
  static constexpr Order<void()> reqOnekeyReward{"allianceGiftCtrl.reqOnekeyReward"};
  // Removes claimed and expired gifts.
  static constexpr Order<void(int giftType)> reqDeleteGift{"allianceGiftCtrl.reqDeleteGift"};
};
