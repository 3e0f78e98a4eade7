// Names and pictures of war gems, their holes and the halls of the gem palace.
#pragma once

#include <optional>
#include <string>

#include "engine/base/record.h"

// A hole for a gem, identified by both fields. It opens at war level `castleLv` of the Pyramid Gate
// (`BUILDID::MIRACLE`).
struct GemHole : Record {
  RECORD(GemHole)
  FIELD(int, castleLv)
  FIELD(int, idx)
};

// All holes of one colour.
struct HolePlace : Record {
  RECORD(HolePlace)
  FIELD(int, rank)   // screens list the colours in descending order of this
  FIELD(int, color)  // gWarGemColor
  FIELD(std::string, bg)
  FIELD(std::string, iconBg)
  FIELD(std::string, desc)  // text key, such as that of "Red Sockets"
  FIELD(std::string, titleColor)
  FIELD(List<GemHole>, data)
};

// The bonus of a gem. Percentages are stored per mille.
struct GemBonus : Record {
  RECORD(GemBonus)
  FIELD(int, type)
  FIELD(double, count)
};

namespace wargemResRead {

List<HolePlace> getWarStonePlaceCfg();

// ---- gems
std::string getName(int gemId);
int getLevel(int gemId);
std::string getIcon(int gemId);
int getGemID(int gemId);               // id of the gem's kind, without its level
int getGemType(int gemId);             // the colour of the holes that take the gem
std::string getAttrByID(int gemId);    // "Attack +3.5%"
std::string getColorBgNew(int gemId);  // the ring around the gem in a hole
std::string getBgRound(int gemId);     // the background inside that ring
std::string getColorBgRound(int color);
std::string getColorBgByQuality(int quality);  // the background in the bag
std::string getFrameBgNew(int gemId);          // the frame in the bag
std::string getFrameBgNewLvColor(int gemId);   // colour of the level text in that frame, "#rrggbb"

// Universal gems can be used as material for gems of every kind.
bool isUniversalWargemId(int gemId);
int getUniversalWargemBaseId();
int getMinUniversalWargemId();
int getMaxUniversalWargemId();

// ---- attributes
std::optional<GemBonus> getAttrBuff(int gemId);
struct NameAndValue {
  std::string name, value;  // the name's text key
};
NameAndValue getAttrNameEx(int type, double amount);
std::string convertToPercent(double perMille);

// ---- levelling
// How many gems of level 1 a gem of that level is worth; 0 for an invalid level.
int getWarStoneLevelUpStoneCount(int level);
// The help table: rows of cells {text, kind}, the header first.
Table getWarStoneLevelUpConfig();

// ---- the palace: halls 1 to 5, sub-halls of gWarGemHallSmallType, six seats in each
int getSoulHallCount();
std::optional<int> getSoulHallTypeByColor(int color);
std::string getSoulHallNameByType(int hallType);  // text keys
std::string getSoulHallIconByType(int hallType);
std::string getSoulHallBgIconByType(int hallType);
std::string getSoulHallRuleByType(int hallType);
Table getAllSubHallType(int hallType);
int getSuperHallType(int subHallType);
std::string getSubSoulHallNameByType(int subHallType);
std::string getSubSoulHallIconByType(int subHallType);
int getSubHallUnlockLevels(int subHallType, int position);  // the hall's level that opens the seat
// Returns the skills that count in the sub-hall.
Table filterUnvalidSkillId(int subHallType, const Table& skillIds);

}  // namespace wargemResRead
