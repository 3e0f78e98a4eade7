// The conquest war between the player's kingdom and the one it is matched with.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"
#include "app/state/city/queueCtrl.h"

class conquestWarCtrl : public PlayerModule {
 public:
  // ---- the war as it stands
  std::optional<int> matchKid() const;  // the other kingdom
  Table matchKingdomInfo() const;       // {kname, kingdomScore} by kingdom id as text
  Table endInfo() const;                // {mySelf, enemy}: {beOccupy, score, occupyName}
  Table reportData() const;             // {leftTimes}
  bool isFortissimoKingdom() const;
  int getConquestWarState() const;     // gConquestWarState
  bool isFoughtIn(int kingdom) const;  // whether the player may attack there
  double getLeftTime() const;  // whole seconds left of the state; after a war, until the next one
  bool getIsLastBattleWin() const;
  bool isPlayerConquestWarMigration() const;
  std::optional<double> getConquestWarWinBuffLefttime() const;
  bool isConquestWarWinBuffActive() const { return getConquestWarWinBuffLefttime().has_value(); }
  bool isFought() const;
  double getWinBuff(BuffId buffId) const;            // per mille; 0 when the buff isn't active
  std::optional<Queue> queryQueue(int queue) const;  // queue 100: how long a betrayal still counts

  // Puts the war into a gConquestWarState for its usual time, as a server would. A war that is
  // being prepared gets an enemy, and a finished one a winner. Sends
  // MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH.
  void setState(int state, bool isWon = true);
  // Goes on to the next state, which begins when the last one ended, even if that was days ago.
  void advance();
  // Makes a betrayal count for that many seconds.
  void setBetrayal(double seconds);

  // ---- requests: MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_…, except the last two
  Request getConquestWarInfoReq();             // REFRESH
  Request getConquestWarRankReq();             // RANKDATA
  Request reqGetRankInAlliance(int index);     // ALLIANCE_RANKDATA
  Request reqGetConquestWarBattleResult();     // HISTORY, the oldest first
  Request getHonorRankReq();                   // HONOURDATA
  Request reqGetConquestWarStageInfo();        // STAGE
  Request reqSearch(const std::string& text);  // MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTLIST
  Request reqReport(long long uid);            // MESSAGE_WORLD_MAP_CONQUESTWAR_REPORTBACK

 private:
  void begin(int state, bool isWon, double time);
  void record(bool isWon, double time);
  double scoreOf(KingdomId kid) const;
};
