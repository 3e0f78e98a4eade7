// Kinds of parameter in a text that the game server composes: {trtype, trid} or {trtype, trvalue}.
#pragma once

namespace gTextAttrType {
// The numbers arrive inside texts that the server composes, so changing one here alone would make
// existing texts read as another kind.
inline constexpr int plain = 1;
inline constexpr int textkey = 2;
inline constexpr int numbert = 3;
inline constexpr int numberu = 4;
inline constexpr int item = 5;
inline constexpr int itemcount = 6;
inline constexpr int itemcount_t = 7;
inline constexpr int timesec = 8;
inline constexpr int timeday = 9;
inline constexpr int timeyear = 10;
inline constexpr int timesys = 11;
inline constexpr int buildid = 12;
inline constexpr int soldierid = 13;
inline constexpr int technologyid = 14;
inline constexpr int petid = 15;
inline constexpr int rechargeid = 16;
inline constexpr int playername = 17;
inline constexpr int alliancename = 18;
// Heroes and equipment use the same order: id, quality, then both together. Each equipment kind is
// its hero kind plus 3, so heroid_with_quality 21 corresponds to equipid_with_quality 24.
inline constexpr int heroid = 19;
inline constexpr int heroquality = 20;
inline constexpr int heroid_with_quality = 21;
inline constexpr int equipid = 22;
inline constexpr int equipquality = 23;
inline constexpr int equipid_with_quality = 24;
}  // namespace gTextAttrType
