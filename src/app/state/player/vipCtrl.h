// The player's VIP level, its privileges and its gifts.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

class vipCtrl : public PlayerModule {
 public:
  int getCurrentVipLv() const;
  double getCurrentVipPoint() const;
  bool isCurrentVipActived() const { return activeSeconds() > 0; }
  double activeSeconds() const;  // that the VIP time still runs
  // What the player is offered whose VIP level is too low: a text key. VIP time wouldn't help him.
  std::string getBtnTextAccordiToVipActived() const { return "vip_button_upgrade"; }
  bool getIsShowVipOnChat() const;
  // The level that opens another troop formation than the player has; nothing at the last.
  std::optional<int> getNextArmyCompileUnlockLv(int slotCount) const;

  Request reqBuyActiveDay();

  // ---- the gift of each level
  int getPlayerVersion() const;  // 0 buys the gifts with gold, others with cash
  int getExclusiveCashGiftVersion(int lv) const;
  bool isCurrentVipLvEnoughToClaimExclusiveGift(int lv) const;
  bool isVipExclusiveGiftHadBeenClaimed(int lv) const;
  Request requestBuyVipExclusiveGift(int lv);
  Request reqBuyVipRechargeGift(PackId rechargeID);
};

// The level on the badge beside a lord's words in the chats; 0 when he bears none.
int vipBadgeOf(const PlayerInfo& lord);
