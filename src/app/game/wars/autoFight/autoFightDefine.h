// The states of groups and soldiers that fight automatically.
#pragma once

enum class SoldierState {
  SoldierStateNone,
  SoldierStateRun,
  SoldierStateHit,
  SoldierStateDeath,
  SoldierStateWait
};
enum class GroupState {
  GroupStateNone,
  GroupStateRun,
  GroupStateHit,
  GroupStateDeath,
  GroupStateWait
};
enum class GroupType { None = 1, Attack, Defense };
