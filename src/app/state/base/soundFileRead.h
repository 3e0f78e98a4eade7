// The names of sounds, by list and number, for VornDPlaySound.
#pragma once

#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace soundFileRead {

// The name of the sound at `index` in a list.
std::string soundOfList(std::string_view listName, const Value& index);

// If the table has no entry, number 3 gives "ui_3". The list name thus serves both as the key in
// the table and as the start of the sound's name, so changing it changes both.
inline std::string getUiSound(int n) { return soundOfList("ui", n); }
inline std::string getNormalSound(int n) { return soundOfList("normal", n); }
inline std::string getInnerControlSound(int n) { return soundOfList("innerControl", n); }
inline std::string getInnerBuildSound(BuildingId buildId) {
  return soundOfList("innerBuild", buildId);
}
inline std::string getWorldMapSound(int n) { return soundOfList("worldMap", n); }
inline std::string getFirstWarSound(int n) { return soundOfList("firstWar", n); }
inline std::string getBattleActivitySwitchSound(int n) {
  return soundOfList("battleActivitySwitch", n);
}
// List names are matched as written, so "hcBattle" must keep its spelling, which differs from that
// of the function.
inline std::string getHCBattleSound(int n) { return soundOfList("hcBattle", n); }
inline std::string getPyramidSound(int n) { return soundOfList("pyramid", n); }
inline std::string getPyramidBattleSound(int n) { return soundOfList("pyramidBattle", n); }
inline std::string getBeautySound(int n) { return soundOfList("beauty", n); }
inline std::string getHeroSound(int n) { return soundOfList("hero", n); }
// Reads another list than getHeroSound, so the same number can give two sounds: "hero_7" and
// "heroWords_7" if the table names neither.
inline std::string getHeroWordsSound(HeroId heroId) { return soundOfList("heroWords", heroId); }
inline std::string getWarGemSound(int n) { return soundOfList("warGem", n); }
// Takes a Value, which soundOfList receives unconverted.
inline std::string getTrainsoildersound(const Value& n) { return soundOfList("trainSoldier", n); }

}  // namespace soundFileRead
