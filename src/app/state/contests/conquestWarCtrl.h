// The conquest war between the player's kingdom and the one it is matched with.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/city/queueCtrl.h"

class conquestWarCtrl : public PlayerModule {
 public:
  // ---- the present war
  std::optional<int> matchKid() const;  // the kingdom that the player's kingdom fights
  Table matchKingdomInfo() const;       // {kname, kingdomScore} by kingdom id as text
  Table endInfo() const;                // {beOccupy, score, occupyName} under `mySelf` and `enemy`
  Table reportData() const;             // {leftTimes}
  bool isFortissimoKingdom() const;
  int getConquestWarState() const;     // gConquestWarState
  bool isFoughtIn(int kingdom) const;  // whether the player may attack in that kingdom
  // Whole seconds until the present state ends; after a war, until the next war begins.
  double getLeftTime() const;
  bool getIsLastBattleWin() const;
  bool isPlayerConquestWarMigration() const;
  std::optional<double> getConquestWarWinBuffLefttime() const;
  bool isConquestWarWinBuffActive() const { return getConquestWarWinBuffLefttime().has_value(); }
  bool isFought() const;
  double getWinBuff(BuffId buffId) const;  // per mille; 0 when the buff isn't active
  // Queue 100 tells how long players can still report a betrayal. There are no other queues.
  std::optional<Queue> queryQueue(int queue) const;

  // Puts the war into a gConquestWarState for its usual time, as a server would. A war that is
  // being prepared gets an enemy, and a finished one a winner. Sends
  // MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH.
  void setState(int state, bool isWon = true);
  // Goes on to the next state, which begins when the last one ended, even if that was days ago.
  void advance();
  // Gives players that many seconds to report a betrayal.
  void setBetrayal(double seconds);

  // ---- requests
  // MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH
  static constexpr Question<void()> getConquestWarInfoReq{"conquestWarCtrl.getConquestWarInfoReq"};
  // MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_RANKDATA
  static constexpr Question<void()> getConquestWarRankReq{"conquestWarCtrl.getConquestWarRankReq"};
  // MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_ALLIANCE_RANKDATA
  static constexpr Question<void(int index)> reqGetRankInAlliance{
      "conquestWarCtrl.reqGetRankInAlliance"};
  // MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_HISTORY, the oldest first
  static constexpr Question<void()> reqGetConquestWarBattleResult{
      "conquestWarCtrl.reqGetConquestWarBattleResult"};
  // MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_HONOURDATA
  static constexpr Question<void()> getHonorRankReq{"conquestWarCtrl.getHonorRankReq"};
  // MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_STAGE
  static constexpr Question<void()> reqGetConquestWarStageInfo{
      "conquestWarCtrl.reqGetConquestWarStageInfo"};
  // MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTLIST
  static constexpr Question<void(const std::string& text)> reqSearch{"conquestWarCtrl.reqSearch"};
  // MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTBACK
  static constexpr Order<void(long long uid)> reqReport{"conquestWarCtrl.reqReport"};

 private:
  void begin(int state, bool isWon, double time);
  void record(bool isWon, double time);
  double scoreOf(KingdomId kid) const;
};
