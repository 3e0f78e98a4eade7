// Battles as the server writes them down: who fought, and what each round took from whom.
//
// Troops of one type fight as one group. Its key tells the side and the place on the battlefield,
// "atk_1" or "def_9-5": the type of a troop ("1" to "8", and "13" for elite soldiers), "9-" and the
// type of a trap, "10" and so on for the wall's towers.
#pragma once

#include <string>

#include "engine/base/record.h"

inline constexpr const char* kBattlePlaces[] = {"1",  "2",   "3",   "4",   "5",    "6",    "7", "8",
                                                "13", "9-5", "9-6", "9-7", "10-1", "10-2", "10"};

struct BattleHero : Record {
  RECORD(BattleHero)
  FIELD(int, id)
  FIELD(int, lv)
  FIELD(int, star)
  FIELD(int, skillId)  // the skill that the hero strikes with
};

struct BattleLord : Record {
  RECORD(BattleLord)
  FIELD(long long, uid)
  FIELD(std::string, nickName)
  FIELD(Table, told)  // names who is no player, see mailFunctions::getTold
  FIELD(std::string, avatar)
  FIELD(int, iconID)
  FIELD(List<BattleHero>, heros)
};

struct BattleGroup : Record {
  RECORD(BattleGroup)
  FIELD(double, hp)
  FIELD(double, num)    // soldiers
  FIELD(Table, armies)  // their number by id
};

struct BattleHit : Record {
  RECORD(BattleHit)
  FIELD(bool, isAtk)      // struck by the attacker
  FIELD(std::string, by)  // the group that strikes; empty for a hero
  FIELD(int, hero)        // his place on his side, from 1; 0 for a group
  FIELD(std::string, to)  // the other side's group that is struck
  FIELD(double, hp)       // that the struck group loses
};

// Attacker and defender.
template <class T>
struct BattleSides : Record {
  using Record::Record;
  BattleSides() = default;
  FIELD(T, atk)
  FIELD(T, def)
  static constexpr const char* kRecordName = "BattleSides";
};

struct BattleInfo : Record {
  RECORD(BattleInfo)
  FIELD(int, ver)      // only from 2 on it can be shown
  FIELD(int, warType)  // gWarType, 0 between players
  FIELD(BattleSides<BattleLord>, lordInfo)
  FIELD(BattleSides<Table>, camp)  // a BattleGroup by its key
  FIELD(Table, rounds)             // lists of BattleHit
  FIELD(bool, isAtkWin)
  FIELD(Table, extra)  // of one against monsters: {pveType}, the film that can tell it
};

// A side that goes into battle.
struct Fighter : Record {
  RECORD(Fighter)
  FIELD(Table, info)    // as a BattleLord, without heroes
  FIELD(Table, armies)  // by id: {id, num} or the number alone
  FIELD(Table, heros)   // {id, lv, star} each, in a list or under "1" and "2"
  // What his soldiers have besides, per mille, by their id: attack, defence, life, and under
  // "against" how much harder they strike a gArmyType.
  FIELD(Table, additions)
  FIELD(double, walls)      // how much they withstand before anybody behind them is struck
  FIELD(double, towers)     // how hard those on the walls strike while the walls stand
  FIELD(double, dread)      // how much weaker the other side strikes, per mille
  FIELD(Table, companions)  // the ids of the players whose soldiers are among his
  FIELD(bool, isInCity)     // he defends it
};

// What a fight came to, and where it can be looked up.
struct FoughtBattle : Record {
  RECORD(FoughtBattle)
  FIELD(bool, isAttackWin)
  FIELD(std::string, recordKey)  // of the replay
  FIELD(long long, mailId)       // the mail that reports the fight
  FIELD(double, attackKillSum)
  FIELD(double, attackRemain)  // soldiers left
  FIELD(Table, attackHeros)    // as the Fighter had them
  FIELD(Table, attackLeft)     // the number of soldiers left by id
  FIELD(double, defendKillSum)
  FIELD(double, defendRemain)
  FIELD(Table, defendHeros)
  FIELD(Table, defendLeft)
};
