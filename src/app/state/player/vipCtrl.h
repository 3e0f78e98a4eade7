// The player's VIP level, its privileges and its gifts.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

class vipCtrl : public PlayerModule {
 public:
  int getCurrentVipLv() const;
  double getCurrentVipPoint() const;
  bool isCurrentVipActived() const { return activeSeconds() > 0; }
  double activeSeconds() const;  // seconds of VIP time left
  // The text key of the button that a player with too low a VIP level gets. The button offers a
  // higher level, because more VIP time wouldn't help.
  std::string getBtnTextAccordiToVipActived() const { return "vip_button_upgrade"; }
  bool getIsShowVipOnChat() const;
  // The VIP level that allows more than `slotCount` troop formations; nothing if none does.
  std::optional<int> getNextArmyCompileUnlockLv(int slotCount) const;

  static constexpr Order<void()> reqBuyActiveDay{"vipCtrl.reqBuyActiveDay"};

  // ---- the gift of each level
  int getPlayerVersion() const;  // 0: the gifts cost gold; other versions: they cost money
  int getExclusiveCashGiftVersion(int lv) const;
  bool isCurrentVipLvEnoughToClaimExclusiveGift(int lv) const;
  bool isVipExclusiveGiftHadBeenClaimed(int lv) const;
  static constexpr Order<void(int lv)> requestBuyVipExclusiveGift{
      "vipCtrl.requestBuyVipExclusiveGift"};
  static constexpr Question<void(PackId rechargeID)> reqBuyVipRechargeGift{
      "vipCtrl.reqBuyVipRechargeGift"};
};

// The VIP level on the badge beside a lord's chat messages; 0 without a badge.
int vipBadgeOf(const PlayerInfo& lord);
