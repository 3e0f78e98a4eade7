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
  double getLeftTime() const;  // whole seconds of that state; after a war, until the next one
  bool getIsLastBattleWin() const;
  bool isPlayerConquestWarMigration() const;
  std::optional<double> getConquestWarWinBuffLefttime() const;
  bool isConquestWarWinBuffActive() const { return getConquestWarWinBuffLefttime().has_value(); }
  bool isFought() const;
  double getWinBuff(BuffId buffId) const;            // per mille, while it lasts
  std::optional<Queue> queryQueue(int queue) const;  // 100: how long a betrayal still counts

  // Puts the war into a gConquestWarState, as a server would: every state has its usual time, a war
  // that is prepared an enemy, and one that has ended a winner. Sends
  // MESSAGE_SERVER_EVENTCENTER_KINGDOMBATTLE_REFRESH.
  void setState(int state, bool isWon = true);
  // Goes on to the next one. Who was away for days finds the times kept.
  void advance();
  // Lets a betrayal count for so many seconds.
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
