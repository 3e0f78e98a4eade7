// Battles as the server records them: who fought, and what each side lost in each round.
//
// Troops of one type fight as one group. Its key, such as "atk_1" or "def_9-5", consists of the
// side and the place on the battlefield: the type of a troop ("1" to "8", or "13" for elite
// soldiers), "9-" and the type of a trap, or "10", "10-1" and "10-2" for the wall's towers.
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
  FIELD(Table, told)  // the name of anybody who isn't a player, see mailFunctions::getTold
  FIELD(std::string, avatar)
  FIELD(int, iconID)
  FIELD(List<BattleHero>, heros)
};

struct BattleGroup : Record {
  RECORD(BattleGroup)
  FIELD(double, hp)
  FIELD(double, num)    // soldiers
  FIELD(Table, armies)  // number of soldiers by id
};

struct BattleHit : Record {
  RECORD(BattleHit)
  FIELD(bool, isAtk)      // whether the attacker strikes
  FIELD(std::string, by)  // the group that strikes; empty for a hero
  FIELD(int, hero)        // the hero's position on that side, from 1; 0 for a group
  FIELD(std::string, to)  // the other side's group that is struck
  FIELD(double, hp)       // hit points that the struck group loses
};

// A value of the same type for the attacker and for the defender.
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
  FIELD(int, ver)      // version 2 and later can be replayed
  FIELD(int, warType)  // gWarType, 0 between players
  FIELD(BattleSides<BattleLord>, lordInfo)
  FIELD(BattleSides<Table>, camp)  // BattleGroups by key
  FIELD(Table, rounds)             // lists of BattleHit
  FIELD(bool, isAtkWin)
  FIELD(Table, extra)  // {pveType}: which film can show a battle against monsters
};

// One side as it goes into battle.
struct Fighter : Record {
  RECORD(Fighter)
  FIELD(Table, info)    // a BattleLord without heroes
  FIELD(Table, armies)  // soldiers by id: {id, num}, or the number alone
  FIELD(Table, heros)   // {id, lv, star} each, in a list or under "1" and "2"
  // Bonuses of the soldiers by id, per mille: attack, defence, life, and under "against" the
  // additional attack against a gArmyType.
  FIELD(Table, additions)
  FIELD(double, walls)   // hit points of the walls, which shield everybody behind them
  FIELD(double, towers)  // strength of the turrets, which strike while the walls stand
  FIELD(double, dread)   // how much the fighter weakens the enemy's blows, per mille
  // Soldiers of other players in this army: for each player, numbers by id.
  FIELD(Table, companions)
  FIELD(bool, isInCity)  // whether the fighter defends a city
};

// The outcome of a fight, and where to look it up.
struct FoughtBattle : Record {
  RECORD(FoughtBattle)
  FIELD(bool, isAttackWin)
  FIELD(std::string, recordKey)  // the replay's key
  FIELD(long long, mailId)       // the mail that reports the fight
  FIELD(double, attackKillSum)
  FIELD(double, attackRemain)  // soldiers left
  FIELD(Table, attackHeros)    // the Fighter's `heros`
  FIELD(Table, attackLeft)     // soldiers left, by id
  FIELD(double, defendKillSum)
  FIELD(double, defendRemain)
  FIELD(Table, defendHeros)
  FIELD(Table, defendLeft)
};
