// The battles of two alliances, each on a battlefield that is a kingdom of its own, and the
// player's way there and back.
#pragma once

#include <optional>
#include <vector>

#include "app/constdef/ids.h"
#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/others/allianceRecords.h"
#include "app/state/world/realmMap.h"

struct WarCamp : Record {
  RECORD(WarCamp)
  FIELD(int, number)  // number of its match time in `pyramidWarltCtrl`
  FIELD(long long, aid)
  FIELD(double, points)
  FIELD(int, memberNum)
};

struct KingdomWar : Record {
  RECORD(KingdomWar)
  FIELD(std::optional<int>, warStatus)  // gKingdomWarStatusType; none without a battle
  FIELD(double, warMaxTime)             // length of the battle in seconds
  // WarCamp by gAllianceWarCampType as text; empty without a battle.
  FIELD(Table, warCampData)
  std::optional<WarCamp> camp(int type) const;
};

// A battle between two alliances, running or about to begin.
struct Battlefield : Record {
  RECORD(Battlefield)
  FIELD(int, kingdomId)
  FIELD(int, number)  // number of its match time in `pyramidWarltCtrl`
  FIELD(double, beginTime)
  FIELD(double, endTime)
  FIELD(bool, isPostSeason)
  FIELD(bool, isPlayoff)  // of the playoffs in `pyramidPlayoffs.cpp`, not of the championship
  FIELD(Table, aids)      // alliances by gAllianceWarCampType
  FIELD(double, boost)    // highest bonus from items that the player had there, as a fraction
  bool hasBegun() const;
  double passed() const;     // fraction of the battle's time that has passed
  int rewardSeason() const;  // gSeasonType whose rewards its fighters get
};

// The outcome of a battle for the player.
struct WarResult : Record {
  RECORD(WarResult)
  FIELD(bool, isWin)
  FIELD(double, points)
  FIELD(Table, rewards)  // [{id, count}]
};

class allianceWarCtrl : public PlayerModule {
 public:
  // ---- the battle of a kingdom
  std::optional<Battlefield> battlefield(KingdomId kingdomId) const;
  // The id of the battlefield's kingdom for match time `number`. `match` numbers the battles that
  // are fought at that time.
  static int kingdomOf(int number, int match = 0);
  KingdomWar getWarData(KingdomId kingdomId) const;
  Table getAllianceWarCampData(KingdomId kingdomId) const;
  // The points that a fighter has earned by the end of a battle.
  double pointsOf(const Member& fighter) const;
  // The fighters of a camp, the strongest first, but the player before all others.
  std::vector<Member> fighters(KingdomId kingdomId, int camp) const;
  // The buildings and cities on the battlefield.
  std::vector<MapObject> objects(KingdomId kingdomId) const;
  // Answered by MESSAGE_SERVER_PYRAMIDBATTLE_FIELDINTEGRAL with `retdate`: the fighters in the
  // south and in the north, the best first.
  static constexpr Question<void(KingdomId kingdomId, bool withSouth, bool withNorth)>
      getPersonalPointsList{"allianceWarCtrl.getPersonalPointsList"};

  // ---- the battle that the player takes part in, or else looks at
  bool getIsPyramidPostSeasonBattle() const;
  Table getBuildings() const;    // [{id, allianceWarCamp, finishOccupy}]
  double getStatusTime() const;  // seconds until the battle begins, or until it ends; 0 without one

  // The id of the alliance that got more cheers in the player's match of the championship.
  Value getIsPyramidPostSeasonCheerWinAid() const;

  // The result of the last battle, until the player has seen it.
  std::optional<WarResult> getResult() const;
  bool isInside(KingdomId kingdomId) const;  // whether the player fights there

 private:
  Value shownKingdom() const;
};
