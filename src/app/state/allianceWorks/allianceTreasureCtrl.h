// The alliance's store house: treasures that members dig up and help each other to open.
#pragma once

#include <optional>
#include <string>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct Treasure : Record {
  RECORD(Treasure)
  FIELD(int, index)        // identifies the treasure in requests
  FIELD(int, teasureID)    // the kind of treasure
  FIELD(int, quality)      // gQualityDef
  FIELD(Table, award)      // id, count, id, count, …
  FIELD(double, openTime)  // seconds that opening takes
  FIELD(double, endTime)   // server time at which the digging ends; 0 before it begins
  FIELD(int, status)       // gTreasureDigStatus
  FIELD(bool, isHelpCalled)
  FIELD(std::string, assistNickName)  // who helped
  FIELD(long long, ownUid)            // the player who digs
  FIELD(std::string, nickName)
  FIELD(int, iconID)
  FIELD(std::string, avatar)
  FIELD(double, helpEndTime)  // when the player's help earns its reward; 0 before they helped
};

class allianceTreasureCtrl : public PlayerModule {
 public:
  // Whether the player may take part. Only the first edition requires a certain level of the depot.
  static bool isOpenWith(int depotLv);

  // Call when the player has moved to another alliance. Treasures that aren't open yet are lost.
  void clear();

  List<Treasure> getTreasureList() const;  // on offer
  List<Treasure> getDigList() const;       // the player's own treasures, with their current status
  List<Treasure> getHelpList() const;      // other members' treasures

  // ---- digging
  int getLeftChance() const;
  // Whether the player must wait for the next free dig.
  bool isDigging() const { return getNextFreeTime() > 0; }
  // Whether any treasure isn't open yet; leaving the alliance would lose it.
  bool isOpening() const;
  double getNextFreeTime() const;
  double getNextAutoRefreshTime() const;
  double getRefreshCostGold() const;
  struct DigButton {
    int status = 0;  // gTreasureBtnStatus
    double gold = 0;
  };
  DigButton getDigBtnStatus() const;
  struct Dug {
    int status = 0;   // gTreasureDigStatus
    double time = 0;  // seconds left
  };
  Dug getDigedBtnStatus(int index) const;

  // ---- helping
  bool isHelping() const;
  int getHelpCount() const;
  struct Help {
    int status = 0;   // gTreasureHelpStatus
    double gold = 0;  // the price of finishing the digging immediately
    double time = 0, totalTime = 0;
  };
  Help getHelpDigStatus(long long ownUid, int index) const;

  // ---- badges
  // The rewards that the player can collect now; a new member has to wait for an hour.
  int getDigRewardCount() const;
  int getHelpRewardCount() const;
  static constexpr double kJoinPause = 3600;
  double getJoin1hourTime() const;  // seconds until a new member may take part

  // ---- requests
  // MESSAGE_ALLIANCE_TREASURE_INIT_BACK
  static constexpr Question<void()> reqInitData{"allianceTreasureCtrl.reqInitData"};
  Request reqReFresh();  // MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH {isRefresh}
  Request reqDig(int index);
  static constexpr Order<void(int index)> reqCallHelp{"allianceTreasureCtrl.reqCallHelp"};
  static constexpr Order<void(long long ownUid, int index)> reqHelpAlies{
      "allianceTreasureCtrl.reqHelpAlies"};
  static constexpr Order<void(long long ownUid, int index)> reqHelpAliesByGold{
      "allianceTreasureCtrl.reqHelpAliesByGold"};
  // `type` 1 is the player's treasure, 2 the reward for helping.
  static constexpr Order<void(int type, long long ownUid, int index)> reqReceive{
      "allianceTreasureCtrl.reqReceive"};

  // ---- the orders that the functions above send. The first is a `Question` because it is also
  // sent without a tap, when a free refresh is due.
  static constexpr Question<void(ShownGold gold)> refresh{"allianceTreasureCtrl.reqReFresh"};
  static constexpr Order<void(int index, ShownGold gold)> dig{"allianceTreasureCtrl.reqDig"};
};
