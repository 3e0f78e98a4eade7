// The player's war gems, in holes and in the bag, and the heroes seated in the halls of the gem
// palace.
#pragma once

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/warGems/warGemltCtrl.h"

// A bonus of a sub-hall. Percentages are stored per mille.
struct HallAttribute : Record {
  RECORD(HallAttribute)
  FIELD(int, attrId)
  FIELD(double, attrValue)
};

class warGemCtrl : public PlayerModule {
 public:
  static constexpr int kSeats = 6;  // seats of a sub-hall

  // ---- gems
  Table getGemData() const;  // empty until the server has sent the gems
  // [hole's unlock level as text][index]: the gem there, 0 or nothing for none.
  Table getGemPanel() const;
  static int gemIn(const Table& panel, int lv, int idx);
  List<GemStack> getGemBagList() const;  // the highest levels first
  double getItemCount(GemId gemId) const;
  int getGemListMax() const;  // how many levels a kind of gem has
  // What the gems in all holes add to an attribute together, per mille.
  double getInlaidBonus(int attrId) const;

  // ---- gems that the player hasn't seen, by their ids as texts
  Table getNewItems() const;
  void removeItemsByID(GemId gemId);
  void removeNewItems();

  // ---- the palace
  int getSoulHallLv(int hallType) const;
  // The fraction of a hero's strength that counts in the sub-hall.
  double getHallConversionRate(int subHallType) const;
  int openSeats(int subHallType) const;
  // Seats 1 to 6: the hero's id, 0 for an empty seat, nothing for a locked one.
  Table getSoulHallHerosBySubHallType(int subHallType) const;
  bool anyHeroInSoulHallHerosBySubHallType(int subHallType) const;
  Table getHeroIdsInSubHall(int subHallType) const;
  // Where the heroes in other sub-halls are seated: the sub-hall by hero id as text.
  Table getHeroIdsInOtherSubHall(int subHallType) const;
  List<HallAttribute> getSubHallAttrOverView(int subHallType) const;
  // What the sub-hall adds to the attribute.
  double getSubHallBonus(int subHallType, int attrId) const;
  // What a hero's own strength and awakened skills add in a sub-hall. The `calcu…` functions are
  // for heroes who aren't seated there yet.
  List<HallAttribute> getHeroBaseAttrAddtion(int subHallType, HeroId heroId) const;
  List<HallAttribute> getHeroAwakeSkillAddtion(int subHallType, HeroId heroId) const;
  List<HallAttribute> calcuOneHeroWarAttr(int subHallType, HeroId heroId) const;
  List<HallAttribute> calcuOneHeroBingFaAttr(int subHallType, HeroId heroId) const;

  // ---- sub-halls with seats that have just opened
  Table getNewUnlockedSubHall() const;
  bool ifNewHallUnlocked(int hallType) const;
  static constexpr Note<void(int hallType)> checkNewUnlockedSubHall{
      "warGemCtrl.checkNewUnlockedSubHall"};

  // ---- requests; all answers have {err}
  // MESSAGE_UI_WARGEM_MOUNT_RSP
  static constexpr Order<void(int gemId, int lv, int idx)> reqMountInPanel{
      "warGemCtrl.reqMountInPanel"};
  // MESSAGE_UI_WARGEM_DISMOUNT_RSP
  static constexpr Order<void(int lv, int idx)> reqDismountFromPanel{
      "warGemCtrl.reqDismountFromPanel"};
  // MESSAGE_UI_WARGEM_REPLACE_RSP
  static constexpr Order<void(int lv, int idx, int gemId)> ReqReplaceToPanel{
      "warGemCtrl.ReqReplaceToPanel"};
  // MESSAGE_UI_WARGEM_MERGE_RSP
  static constexpr Order<void(int toMid)> reqMergeInBag{"warGemCtrl.reqMergeInBag"};
  // MESSAGE_UI_WARGEM_MERGE_RSP
  static constexpr Order<void(int toMid)> reqMergeAllInBag{"warGemCtrl.reqMergeAllInBag"};
  Request reqMergeInPanel(int lv, int idx);  // MESSAGE_UI_WARGEM_MERGE_RSP
  // For `tabRequest`. `materials` is id, count, id, count, …
  Request ReqLevelUpGemInPanel(int lv, int idx, const Table& materials);
  // MESSAGE_UI_WARGEM_SOULHALL_DATA_UPDATE follows.
  static constexpr Order<void(int heroId, int subHallType, int subHallPos)>
      reqWarGemHallAppointHero{"warGemCtrl.reqWarGemHallAppointHero"};
  Request reqWarGemHallDisappointHero(int subHallType, int subHallPos);

  // ---- sent by the functions above
  // Marks the gem as seen; without an id, all gems.
  static constexpr Note<void(GemId gemId)> lookAt{"warGemCtrl.lookAt"};
  // `gem` is the one that the player has seen in the hole.
  static constexpr Order<void(int lv, int idx, Shown<int> gem)> mergeInPanel{
      "warGemCtrl.reqMergeInPanel"};
  static constexpr Order<void(int lv, int idx, const Table& materials, Shown<int> gem)>
      levelUpInPanel{"warGemCtrl.ReqLevelUpGemInPanel"};
  // `heroId` is the hero who has the seat.
  static constexpr Order<void(int subHallType, int subHallPos, int heroId)> dismissHero{
      "warGemCtrl.reqWarGemHallDisappointHero"};
};
