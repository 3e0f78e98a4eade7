// The player's companions: their love, names and skills, the coffee and presents they get, and the
// tribute that they bring.
#pragma once

#include <map>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct Beauty : Record {
  RECORD(Beauty)
  FIELD(int, id)
  FIELD(std::string, name)  // given by the player; "" for her own name
  FIELD(double, love)
  FIELD(int, giftCount)
  FIELD(int, renameCount)
  FIELD(Table, skills)  // by the numbers of the open slots
  FIELD(bool, isKnown)  // the player was told that she has come

  bool getIsLocked() const;
  std::string getName() const;
  double getLove() const { return love(); }
  double getStage1Love() const { return rule("stage1Love"); }  // the love at which stage 2 begins
  double getStage2Love() const { return rule("stage2Love"); }  // the highest possible love
  double getCloth2Love() const { return rule("cloth2Love"); }
  double getCloth3Love() const { return rule("cloth3Love"); }
  int getCurMaxClothStage() const;
  int getGiftCount() const { return giftCount(); }
  int getMaxPresentCount() const { return int(rule("maxPresentCount")); }
  double getMaxPresentLove() const { return rule("maxPresentLove"); }
  double getPatronizeNeedLove() const { return rule("patronizeNeedLove"); }
  Table getSkillList() const { return skills(); }
  int getRenameCount() const;  // includes a rename under way, after which the next one isn't free

 private:
  double rule(Key name) const;
};

// All companions, including those who haven't come yet.
class BeautyMgr {
 public:
  Table getAllbeautyId() const;
  Beauty getBeauty(CompanionId id) const;
};

struct TributeGoods : Record {
  RECORD(TributeGoods)
  FIELD(int, nTributeId)
  FIELD(int, nLastCount)  // still for sale
};

class beautyCtrl : public PlayerModule {
 public:
  beautyCtrl();

  BeautyMgr getBeautyMgr() const { return {}; }
  bool firstBeautyUnlocked() const;
  // A companion who has come and whom the player hasn't met; nothing when there is none.
  Value newBeauty() const;
  static constexpr Note<void(CompanionId id)> setKnown{"beautyCtrl.setKnown"};

  // What the skills of the companions who have come add to `about`, such as "attack", as a share.
  double getSkillBonus(std::string_view about) const;

  // ---- today's counts: patronages, coffee beans bought, paid renewals of the tribute shop
  int getTdyPtrCnt() const;
  int getBuyDivineCount() const;
  int getTodayQuickCount() const;

  struct GuideScene {
    bool isForGuide = false;
    int sceneId = 0;
  };
  GuideScene getDivineSceneIdForGuide(CompanionId beautyId) const;

  // ---- requests; when their messages arrive, the love has already changed

  // Answered by MESSAGE_UI_BEAUTY_PLAY_COFFEE_EFFECT, then MESSAGE_UI_BEAUTY_REFRESH_VIEW, both
  // {data}.
  static constexpr Order<void(CompanionId beautyId, int sceneId, int optionId)> reqDivine{
      "beautyCtrl.reqDivine"};
  // The next three are answered by MESSAGE_UI_BEAUTY_REFRESH_VIEW {data}.
  static constexpr Order<void(CompanionId beautyId, ItemId itemId)> reqSendPresent{
      "beautyCtrl.reqSendPresent"};
  static constexpr Order<void(CompanionId beautyId)> reqResetPresentCount{
      "beautyCtrl.reqResetPresentCount"};
  Request reqRename(const Table& named);  // {nTypeId, sName}
  // Answered by MESSAGE_UI_BEAUTY_PATRONIZE_ACTION {data = {beautyId, rewards}}.
  static constexpr Order<void(CompanionId beautyId)> reqPatronize{"beautyCtrl.reqPatronize"};
  // The skill replaces another one, if possible of its own kind. Answered by
  // MESSAGE_UI_BEAUTY_SKILL_VIEW_REFRESH {data}.
  static constexpr Order<void(CompanionId beautyId, SkillId skillId)> reqLearnSkill{
      "beautyCtrl.reqLearnSkill"};

  // ---- the tribute shop; its requests are answered by MESSAGE_UI_BEAUTY_TRIBUTE_VIEW
  List<TributeGoods> getAryTributes() const;
  double getNextRefreshTime() const;
  enum Tribute { Info = 1, Free = 2, Quick = 3 };
  Request reqRefreshTribute(int kind);
  static constexpr Order<void(ShopItemId tributeId)> reqBuyTribute{"beautyCtrl.reqBuyTribute"};

  // ---- the orders that the functions above send
  static constexpr Order<void(const Table& named)> rename{"beautyCtrl.reqRename"};
  static constexpr Question<void(int kind)> refreshTribute{"beautyCtrl.reqRefreshTribute"};

 private:
  friend Beauty;
  std::map<int, Request> renames_;  // the latest request for each companion
};
