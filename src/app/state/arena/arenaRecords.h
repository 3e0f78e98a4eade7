// The records that the arena's screens and its server exchange.
#pragma once

#include <string>

#include "app/state/battles/battleRecords.h"

// One of a player's three teams for attack or defence. A team without any fields is an open, empty
// slot.
struct arenaTeam : Record {
  RECORD(arenaTeam)
  FIELD(Table, armies)  // {id, num} by the troop's id
  FIELD(Table, heros)   // the records of up to two heroes, under "1" and "2"
  FIELD(double, power)  // only set in other players' teams
  bool isEmpty() const { return table.isEmpty(); }
  // The hero at a place; nothing when the place is free. A server may send the places as numbers or
  // as text.
  Value hero(int place) const { return heros().byId(place); }
};

// The team slots of one side, under "1", "2" and "3"; a missing slot is locked.
struct arenaTeamBoard : Record {
  RECORD(arenaTeamBoard)
  static constexpr int kTeams = 3;
  bool isOpen(int team) const { return table.byId(team).isTable(); }
  arenaTeam team(int team) const { return table.byId(team); }
  void team(int team, const arenaTeam& value) { table.setById(std::to_string(team), value); }
  bool hasTeam() const {
    for (int i = 1; i <= kTeams; ++i)
      if (!team(i).isEmpty()) return true;
    return false;
  }
};

// A player or a robot in the ranking or among the opponents, together with the fields of their
// avatar.
struct arenaPlayerRow : Record {
  RECORD(arenaPlayerRow)
  FIELD(int, rank)  // from 1; 0 is unranked
  FIELD(bool, isNpc)
  FIELD(int, index)  // the robot's number in the arena's configuration
  FIELD(long long, uid)
  FIELD(std::string, nickName)
  FIELD(std::string, abbr)  // the alliance's abbreviation
  FIELD(arenaTeamBoard, fight)
  FIELD(double, power)
};

struct arenaSide : Record {
  RECORD(arenaSide)
  FIELD(arenaPlayerRow, info)
  FIELD(int, beforRank)
  FIELD(int, afterRank)
};

// The result of one team's fight against another.
struct arenaRoundReport : Record {
  RECORD(arenaRoundReport)
  FIELD(std::string, recordKey)  // the replay's key; may be empty
  FIELD(long long, mailId)
  FIELD(int, atkIndex)
  FIELD(int, defendIndex)
  FIELD(bool, isAttackWin)
  FIELD(double, attackKillSum)
  FIELD(double, attackRemain)
  FIELD(Table, attackHeros)
  FIELD(Table, attackLeft)  // soldiers left, by id
  FIELD(double, defendKillSum)
  FIELD(double, defendRemain)
  FIELD(Table, defendHeros)
  FIELD(Table, defendLeft)
};

struct arenaBriefReports : Record {
  RECORD(arenaBriefReports)
  FIELD(Table, attackHeros)  // the heroes of each team, by its number
  FIELD(Table, defendHeros)
  FIELD(List<arenaRoundReport>, data)  // in the order they were fought
};

// A fight between two players, in up to three rounds.
struct arenaBattleRecord : Record {
  RECORD(arenaBattleRecord)
  static constexpr int kKept = 30;  // how many of each player's latest fights are kept
  FIELD(double, battleTime)         // server time
  FIELD(bool, isWin)                // whether the attacker won
  FIELD(bool, redis)                // a flag from the server for the view that shows the reports
  FIELD(arenaSide, attack)
  FIELD(arenaSide, defend)
  FIELD(arenaBriefReports, briefReports)
};

struct arenaGoods : Record {
  RECORD(arenaGoods)
  FIELD(int, shopId)
  FIELD(Table, item)   // item id, and the count in one unit
  FIELD(Table, value)  // the currency's id, and the price of one unit
  FIELD(int, limit)    // units that may be bought; 0 for no limit
  FIELD(int, type)     // the shop doesn't show the limit for type 2
  FIELD(int, buyNum)   // units bought
  FIELD(int, index)    // position in the shop's list, used in requests
};
