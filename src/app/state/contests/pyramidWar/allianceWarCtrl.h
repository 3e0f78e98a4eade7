// The battles of two alliances, each on a battlefield that is a kingdom of its own, and the
// player's way there and back.
#pragma once

#include <optional>
#include <vector>

#include "app/constdef/ids.h"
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

// Where two alliances fight, or are about to.
struct Battlefield : Record {
  RECORD(Battlefield)
  FIELD(int, kingdomId)
  FIELD(int, number)  // the match time
  FIELD(double, beginTime)
  FIELD(double, endTime)
  FIELD(bool, isPostSeason)
  FIELD(bool, isPlayoff)  // of the older form
  FIELD(Table, aids)      // by gAllianceWarCampType
  FIELD(double, boost)    // what items have added to the player's soldiers there, a share
  bool hasBegun() const;
  double passed() const;     // the share of its time, from 0 to 1: so far the points have grown
  int rewardSeason() const;  // gSeasonType whose rewards its fighters get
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
  std::optional<Battlefield> battlefield(KingdomId kingdomId) const;
  // The kingdom of the battle of that match time; `match` is its place among those of the same
  // time.
  static int kingdomOf(int number, int match = 0);
  KingdomWar getWarData(KingdomId kingdomId) const;
  Table getAllianceWarCampData(KingdomId kingdomId) const;
  // What a fighter brings to the end of a battle.
  double pointsOf(const Member& fighter) const;
  // Who fights for a camp, the strongest first; of a far alliance nobody is known.
  std::vector<Member> fighters(KingdomId kingdomId, int camp) const;
  // The buildings and cities on its map.
  std::vector<MapObject> objects(KingdomId kingdomId) const;
  // Answered by MESSAGE_SERVER_PYRAMIDBATTLE_FIELDINTEGRAL with `retdate`: who fights in the south
  // and in the north, the best first.
  Request getPersonalPointsList(KingdomId kingdomId, bool withSouth, bool withNorth);

  // ---- the battle that the player takes part in, or else looks at
  bool getIsPyramidPostSeasonBattle() const;
  int getRewardSeason() const;   // gSeasonType; without a battle the regular season
  Table getBuildings() const;    // [{id, allianceWarCamp, finishOccupy}]
  double getStatusTime() const;  // until the battle begins, then until it ends; 0 without one

  // The alliance for which most have cheered in the championship.
  Value getIsPyramidPostSeasonCheerWinAid() const;

  // The result of the last battle, until the player has seen it.
  std::optional<WarResult> getResult() const;
  bool isInside(KingdomId kingdomId) const;  // the player fights there

 private:
  Value shownKingdom() const;
};
