// A duel in the report of an alliance league match.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

struct LeagueDuel : Record {
  RECORD(LeagueDuel)
  FIELD(double, warRecordId)
  FIELD(bool, isAttackWin)
  FIELD(AllianceId, atkAid)
  FIELD(AllianceId, defAid)
  FIELD(PlayerId, atkUid)
  FIELD(PlayerId, defUid)
  FIELD(std::string, atkNickName)
  FIELD(std::string, defNickName)
  FIELD(double, atkAllPower)  // power before the duel
  FIELD(double, defAllPower)
  FIELD(double, atkRemainPower)
  FIELD(double, defRemainPower)

  struct Side {
    PlayerId uid;
    std::string name;
    double before, after;  // power before and after the duel
    double lost() const { return before - after; }
  };
  Side side(bool isAttacker) const {
    return isAttacker ? Side{atkUid(), atkNickName(), atkAllPower(), atkRemainPower()}
                      : Side{defUid(), defNickName(), defAllPower(), defRemainPower()};
  }

  // The duels of a lane, counted from 1, in a match as `reqWarReport` returns it.
  static List<LeagueDuel> ofLane(const Table& match, int lane) {
    return match["memberWarReport"].table()[lane];
  }
};
