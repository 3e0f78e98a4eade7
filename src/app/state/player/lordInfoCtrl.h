// The player as a lord: name, portrait, currencies and home kingdom. Also requests about other
// lords.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"

struct LordBase : Record {
  RECORD(LordBase)
  FIELD(long long, uid)
  FIELD(std::string, nickName)
  FIELD(int, imageId)
  FIELD(std::string, avatar)  // the player's own picture, usually none
  FIELD(int, avatarFrameId)   // id of a dress
  FIELD(double, createTime)
  FIELD(int, partition)  // the home kingdom
  FIELD(int, sourceKid)  // the home kingdom while the player is in another, else 0
  FIELD(bool, isSrcKingWarEnabled)
  FIELD(double, totalFc)  // power
  FIELD(int, leve)        // the lord's level
  FIELD(double, exp)
  FIELD(double, physical)  // stamina
  FIELD(double, gold)
  FIELD(double, spar)
  FIELD(double, thirdCash)
  FIELD(double, ticket)
};

struct LordInfo : Record {
  RECORD(LordInfo)
  struct Power : Record {
    RECORD(Power)
    FIELD(double, totalFc)
  };
  FIELD(LordBase, base)
  FIELD(Power, fcInfo)
  FIELD(std::string, abbr)  // the alliance's abbreviation
  FIELD(int, official)      // gKingOfficialType
  FIELD(int, sex)           // 1 is male
  FIELD(int, cityLevel)
};

class lordInfoCtrl : public PlayerModule {
 public:
  lordInfoCtrl();

  LordInfo getLordInfo() const;
  LordBase getBaseInfo() const { return getLordInfo().base(); }
  std::string getAvatar() const { return getBaseInfo().avatar(); }
  int getLordSex() const { return getLordInfo().sex(); }
  // The home kingdom. `getSourceKid` returns 0 while the player is at home.
  int getSourceKid() const { return info_.base().sourceKid(); }
  int getMapSourceKid() const { return info_.base().partition(); }
  int getCurrentKid() const;          // the kingdom that the player's city is in now
  int getPlayerBattleGround() const;  // gPlayerBattleGround
  bool isOnWarMap() const;            // on a map where several kingdoms meet
  // Moves the player's city to a gPlayerBattleGround in a kingdom, as a server does. A `kingdomId`
  // of 0 is the home kingdom.
  void setPlayerBattleGround(int ground, int kingdomId = 0);
  int getAnchorStatus() const;  // 1 lets the player onto war maps as a spectator
  struct Vip {
    int vipLv = 0;
    bool isVip = false;
  };
  Vip getVip() const;
  // Whether that player's account is closed.
  bool isUidSealed(PlayerId uid) const;

  // ---- name and portrait; the functions return a gErrDef code
  std::string_view checkNickName(const std::string& name) const;
  std::string_view setNickName(const std::string& name);
  // Sets a built-in head, which replaces the player's own picture.
  std::string_view setPortrait(int imageId);

  // Whether a gIDDef is a currency that a lord holds.
  static bool isCurrency(int id);
  double currency(int id) const;

  // ---- requests
  // Answered by MESSAGE_LORDINFO_BY_UID. Its `lord` is the other lord's record, and is missing if
  // there is no such lord.
  static constexpr Question<void(PlayerId uid, KingdomId kingdomId, const Value& clientData)>
      getLordInfoByUid{"lordInfoCtrl.getLordInfoByUid"};
  // Answered by MESSAGE_ITEM_LORD_SEARCH_BACK with a page of `uinfolist`. An empty `text` finds
  // everybody.
  static constexpr Question<void(const std::string& text, int startIndex, int searchType)>
      searchLordInKingdomReq{"lordInfoCtrl.searchLordInKingdomReq"};
  // Exchanges `num` spar for ten times as much gold. MESSAGE_LORDINFO_UPDATE_BASE follows.
  static constexpr Order<void(double num, bool isUseRight)> reqExchangeSparToGold{
      "lordInfoCtrl.reqExchangeSparToGold"};
  // The reply's `rspData` has the bonuses that a lord gives as captain of that army.
  static constexpr Question<void(PlayerId uid, MarchId marchId)> reqCaptainWarPlus{
      "lordInfoCtrl.reqCaptainWarPlus"};

 private:
  LordInfo info_;
};

// The record of another lord, as screens show it.
LordInfo lordInfoOf(const Member& lord);
