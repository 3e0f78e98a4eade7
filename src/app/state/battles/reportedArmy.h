// An army as reports of battles list it.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/constdef/player/armyDef.h"
#include "engine/base/record.h"

// All soldiers of a kind, or one hero.
struct ReportedTroop : Record {
  RECORD(ReportedTroop)
  FIELD(int, battleItemType)  // eWarObj
  FIELD(int, battleItemId)
  FIELD(double, lost)  // soldiers who died
  FIELD(double, wounded)
  FIELD(double, survive)
  FIELD(double, kill)
  // ---- only for a hero
  FIELD(int, skillId)
  FIELD(std::optional<int>, lv)
  FIELD(std::optional<int>, star)
  FIELD(int, stage)

  bool isHero() const { return battleItemType() == eWarObj::hero; }
  bool isSoldier() const { return battleItemType() == eWarObj::soldier; }
  double fallen() const { return lost() + wounded(); }
};

struct ReportedArmy : Record {
  RECORD(ReportedArmy)
  FIELD(Table, uinfo)  // {id, nickName, …} of the army's lord
  FIELD(List<ReportedTroop>, detailInfo)
};

// The soldiers of the player `uid` on one side of a battle.
inline List<ReportedTroop> troopsOf(const List<ReportedArmy>& side, PlayerId uid) {
  for (const ReportedArmy& army : side)
    if (army.uinfo()["id"].num() == uid.num()) return army.detailInfo();
  return {};
}
