// The battles of two alliances, each on a battlefield that is a kingdom of its own, and the
// player's way there and back.
#pragma once

#include <optional>
#include <vector>

#include "app/constdef/world/pyramidWarDef.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"
#include "app/state/world/realmMap.h"

struct WarCamp : Record {
  RECORD(WarCamp)
  FIELD(int, number)  // the match time
  FIELD(long long, aid)
  FIELD(double, points)
  FIELD(int, memberNum)
};

struct KingdomWar : Record {
  RECORD(KingdomWar)
  FIELD(std::optional<int>, warStatus)  // gKingdomWarStatusType; none without a battle
  FIELD(double, warMaxTime)             // how long it is fought, in seconds
  // By gAllianceWarCampType as text. Without a battle there is none.
  FIELD(Table, warCampData)
  std::optional<WarCamp> camp(int type) const;
};

// What the player has got out of a battle.
struct WarResult : Record {
  RECORD(WarResult)
  FIELD(bool, isWin)
  FIELD(double, points)
  FIELD(Table, rewards)  // [{id, count}]
};

class allianceWarCtrl : public PlayerModule {
 public:
  // ---- the battle of a kingdom
  KingdomWar getWarData(const Value& kingdomId) const;
  Table getAllianceWarCampData(const Value& kingdomId) const;
  // Who fights for a camp, the strongest first; of a far alliance nobody is known.
  std::vector<Member> fighters(const Value& kingdomId, int camp) const;
  // The buildings and cities on its map.
  std::vector<MapObject> objects(const Value& kingdomId) const;
  // Answered by MESSAGE_SERVER_PYRAMIDBATTLE_FIELDINTEGRAL with `retdate`: who fights in the south
  // and in the north, the best first.
  Request getPersonalPointsList(const Value& kingdomId, bool withSouth, bool withNorth);

  // ---- the battle that the player takes part in, or else looks at
  bool getIsPyramidPostSeasonBattle() const;
  Table getBuildings() const;    // [{id, allianceWarCamp, finishOccupy}]
  double getStatusTime() const;  // until the battle begins, then until it ends; 0 without one

  // The alliance for which most have cheered in the championship.
  Value getIsPyramidPostSeasonCheerWinAid() const;

  // ---- as a server does; each sends MESSAGE_SERVER_PYRAMIDBATTLE_CAMP_DATA
  struct Battle {
    int number;  // the match time
    long long red, blue;
    double secondsToBegin = 0, seconds = PYRAMIDWAR_ALLIANCE_BATTLE_TIME;
    bool isPostSeason = false;
    int match = 0;  // among those of the same time
  };
  // Opens a battlefield and answers its kingdom. One that is open already stays as it is.
  int openBattle(const Battle& battle);
  void enter(int kingdomId);
  void leave();
  // Ends the battle at once. Who fights in it gets his reward, and is home a moment later.
  void finish(int kingdomId);
  // The result of the last battle, until the player has seen it.
  std::optional<WarResult> getResult() const;
  void resetResult();

 private:
  struct War;
  std::optional<War> war(const Value& kingdomId) const;
  Value shownKingdom() const;
  bool isInside(const Value& kingdomId) const;
};
