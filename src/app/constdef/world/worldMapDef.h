// How world-map data travels: field names are abbreviated, the map comes in square pieces.
#pragma once

#include <string_view>

// Classes of kingdom maps; `normal` wherever a class is missing.
namespace gKingdomClassType {
inline constexpr int normal = 1;
inline constexpr int pyramid = 3;
inline constexpr int remains = 4;
inline constexpr int legendLord = 6;
}  // namespace gKingdomClassType

// A field's abbreviation is "~" and its place in this list, from 1. The server has the same list.
// clang-format off
inline constexpr std::string_view gMapDataCompressKey[] = {
    "class", "mapDataVersion", "type", "user", "castleEffect", "castleEffectStatusEndTime",
    "castleSkin", "cityLevel", "isCanSoliderHelp", "isSafe",
    // 11
    "isSoliderHelp", "isSoliderMass", "leagueFlag", "leagueID", "leagueName", "nameBox", "official",
    "playerID", "playerLevel", "playerName",
    // 21
    "raceType", "sourceKid", "faceTo", "status", "resource", "lvBgColor", "createTime",
    "currentMoveTime", "armyList", "wounded",
    // 31
    "from", "isMainQueue", "isPlayerWarQueue", "matrixType", "moveLineColor", "moveLineModel",
    "moveLineType", "moveTimeSpan", "distancePrecent", "time",
    // 41
    "realTotalTime", "statusEndTime", "statusStartTime", "targetUid", "mapType", "subMapType",
    "orgMapType", "objId", "toAlliance", "kingdomId",
    // 51
    "effectId", "lordName", "alliance", "settingId", "queueType", "allianceQueueClass",
    "maxMassNum", "placeId", "selfCastleEffectStatusEndTime", "selfCastleEffect",
    // 61
    "kingWarRank", "isNoticeWorking", "battlefieldSite", "nickName", "imageId", "avatar", "betray",
};
// clang-format on

// "class" to "~1" and back; empty for what the list doesn't hold.
std::string_view gMapDataKeyAbbr(std::string_view key);
std::string_view gMapDataAbbrKey(std::string_view abbreviation);

inline constexpr int MAP_SYNC_PIECE_SIZE = 10;  // side of a piece, in tiles
inline constexpr int MAP_SYNC_VIEW_PIECE_RANGE = 1;

// How many pieces a kingdom's map has along a side.
int gGetMapPieceMax(int kingdomClass = gKingdomClassType::normal);
