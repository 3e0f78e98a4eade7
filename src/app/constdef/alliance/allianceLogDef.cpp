/*
 * Picks a template for the data of an alliance log entry from its type number. Kinds that carry
 * the same fields share a case, and placeholder values such as "", 0 or true show the type
 * expected in each field. Where an entry has a place on the map, pos is a nested table with x and
 * y, built by a small local helper.
 */
#include "app/constdef/alliance/allianceLogDef.h"

#include "app/constdef/alliance/allianceDef.h"

Value gALogData(int logType) {
  const auto tile = [] { return Table{{"x", 0}, {"y", 0}}; };
  switch (logType) {
    case gALogType::JOIN_ALLIANCE:
    case gALogType::QUIT_ALLIANCE:
    case gALogType::ROME_ACTIVITY:
      return Table{{"user", ""}};
    case gALogType::CITY_PLUNDER:
    case gALogType::RES_POINT_PLUNDER:
      return Table{{"user", ""}, {"pos", tile()}, {"abbr", ""}, {"atk", ""}};
    case gALogType::TECHNOLOGY_REACH:
      return Table{{"user", ""}, {"tech", ""}};
    case gALogType::ADD_ALLIANCE_BWLIST:
      return Table{{"user", ""}, {"score", 0}, {"aname", ""}, {"bwtype", 1}, {"abbr", ""}};
    case gALogType::DEL_ALLIANE_BWLIST:
      return Table{{"user", ""}, {"aname", ""}, {"bwtype", 1}, {"abbr", ""}};
    case gALogType::NOTICE:
      return Table{{"content", ""}};
    case gALogType::AGREE_APPLY_JOIN_ALLIANCE:
    case gALogType::AGREE_INVITE_JOIN_ALLIANCE:
      return Table{{"cuser", ""}, {"cid", 0}, {"uuser", ""}, {"uid", 0}};
    case gALogType::SET_BUILDING:
      return Table{{"user", ""}, {"cid", 0}, {"bid", 0}, {"pos", tile()}};
    case gALogType::DEMOLISH_BUILDING:
      return Table{{"user", ""}, {"cid", 0}, {"bid", 0}};
    case gALogType::RECYCLING_BUILDING:
      return Table{{"bid", 0}};
    case gALogType::MODIFY_PERMISSION:
      return Table();
    case gALogType::ALLIANCE_BUILD_BE_ATTACKED:
    case gALogType::ALLIANCE_BUILD_BE_MASSED:
      return Table{
          {"defAbbr", ""}, {"objId", 0}, {"atkAbbr", ""}, {"atkUser", ""}, {"isAtkWin", true}};
  }
  // Reached by types without a case, such as ARMY_POINT_PLUNDER (9) or ROSE_GARDEN (20). This
  // differs from MODIFY_PERMISSION, which does return a table, only one without fields.
  return {};
}
