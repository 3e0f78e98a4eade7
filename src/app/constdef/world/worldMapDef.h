// How world-map data is transmitted: field names are abbreviated, and the map comes in square
// pieces.
#pragma once

#include <string_view>

// Classes of kingdom maps. A missing class means `normal`.
namespace gKingdomClassType {
inline constexpr int normal = 1;
inline constexpr int pyramid = 3;
inline constexpr int remains = 4;
inline constexpr int legendLord = 6;
}  // namespace gKingdomClassType

// A field's abbreviation is "~" and its position in this list, from 1. The server has the same
// list.
// clang-format off
inline constexpr std::string_view gMapDataCompressKey[] = {
    "class", "mapDataVersion", "type", "user", "castleEffect", "castleEffectStatusEndTime",
    "castleSkin", "cityLevel", "isCanSoliderHelp", "isSafe",
    // from position 11
    "isSoliderHelp", "isSoliderMass", "leagueFlag", "leagueID", "leagueName", "nameBox", "official",
    "playerID", "playerLevel", "playerName",
    // from position 21
    "raceType", "sourceKid", "faceTo", "status", "resource", "lvBgColor", "createTime",
    "currentMoveTime", "armyList", "wounded",
    // from position 31
    "from", "isMainQueue", "isPlayerWarQueue", "matrixType", "moveLineColor", "moveLineModel",
    "moveLineType", "moveTimeSpan", "distancePrecent", "time",
    // from position 41
    "realTotalTime", "statusEndTime", "statusStartTime", "targetUid", "mapType", "subMapType",
    "orgMapType", "objId", "toAlliance", "kingdomId",
    // from position 51
    "effectId", "lordName", "alliance", "settingId", "queueType", "allianceQueueClass",
    "maxMassNum", "placeId", "selfCastleEffectStatusEndTime", "selfCastleEffect",
    // from position 61
    "kingWarRank", "isNoticeWorking", "battlefieldSite", "nickName", "imageId", "avatar", "betray",
};
// clang-format on

// Convert "class" to "~1" and back; empty for anything that isn't in the list.
std::string_view gMapDataKeyAbbr(std::string_view key);
std::string_view gMapDataAbbrKey(std::string_view abbreviation);

inline constexpr int MAP_SYNC_PIECE_SIZE = 10;  // side of a piece, in tiles
inline constexpr int MAP_SYNC_VIEW_PIECE_RANGE = 1;

// The number of pieces along one side of a kingdom's map.
int gGetMapPieceMax(int kingdomClass = gKingdomClassType::normal);
