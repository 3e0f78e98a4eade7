/*
 * Builds the tables that hero screens read, and finds one player's entry in tables keyed by player
 * id. The four look-ups follow one rule, that of VornDGetHeroList. The other functions return new
 * tables instead of changing their argument, and their skill maps use text keys that count from
 * "1".
 */
#include "app/facade/army/heroRecords.h"

#include "app/constdef/player/heroDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/heroes/heroRead.h"
#include "app/state/heroes/heroSkillltCtrl.h"
#include "app/state/player/ownUid.h"

Table VornDGetHeroList(const Table& byPlayer, PlayerId uid) {
  return byPlayer[(uid.isNothing() ? PlayerId(VornDGetMyUid()) : uid).text()].table();
}
Table VornDgetPetList(const Table& byPlayer, PlayerId uid) {
  return VornDGetHeroList(byPlayer, uid);
}
Table VornDGetRuneInfo(const Table& byPlayer, PlayerId uid) {
  return VornDGetHeroList(byPlayer, uid);
}
Table VornDGetRuneSmeltInfo(const Table& byPlayer, PlayerId uid) {
  return VornDGetHeroList(byPlayer, uid);
}

Table VornDGetNPCHeroInfoForDetail(const Table& hero) {
  // The one skill is the hero's base skill at level 1. It goes under "1" below, the key that
  // byPlace gives a first entry.
  Table skill{{"exp", 0}, {"id", heroRead::getBaseSkill(hero["id"])}, {"lv", 1}};
  return {{"appointStatus", Table{{"state", gHeroAppointStatus::idle}}},
          {"awakenSkill", Table()},
          {"exp", 0},
          {"id", hero["id"]},
          {"lv", hero["lv"]},
          {"power", hero["power"]},
          {"isOther", hero["isOther"]},
          {"skillList", Table{{"1", skill}}},
          {"star", hero["star"]},
          {"status", Table{{"state", gHeroStatus::battle}}}};
}

std::optional<Table> VorndGenerateHeroData(const Value& hero, bool showGarrisonState) {
  if (!hero.isTable()) return {};
  // The extra keys go into a copy, so the caller's record doesn't gain them.
  Table shown = hero.table().copy();
  shown.merge({{"heroId", hero["id"]}, {"level", hero["lv"]}, {"disableDefaultValue", true}});
  // A hero in garrison gets these keys only if the caller asked for them.
  if (showGarrisonState && hero["status"]["state"] == gHeroStatus::garrison)
    shown.merge({{"isGarrison", true}, {"showQuality", true}});
  return shown;
}

namespace {

// Converts a list to the server's format: a map whose keys are the positions, as text.
Table byPlace(const Table& list) {
  Table places;
  // Counting starts at 1: two skills end up under "1" and "2", and an empty list gives an empty
  // map.
  int place = 0;
  for (const Value& entry : list.values()) places.set(std::to_string(++place), entry);
  return places;
}

}  // namespace

Table VorndGeneratePreviewHeroObj(HeroId heroId) {
  Table skills;
  for (const HeroSkill& skill :
       heroSkillltCtrl::generateFullHeroSkillList(heroId.integer(), gHeroMaxMaxStarLevel, {}, true))
    skills.push(Table{{"id", skill.id()}, {"lv", skill.lv()}, {"exp", 0}, {"bReplace", false}});
  return {{"id", heroId},
          {"lv", gHeroMaxMaxLevel},
          {"exp", 0},
          {"star", gHeroMaxMaxStarLevel},
          {"starExp", 0},
          {"status", Table{{"state", gHeroStatus::idle}}},
          {"wallPos", 0},
          {"skillList", byPlace(skills)},
          {"awakenSkill", byPlace(heroRead::getAwakenSkillArray(heroId, true))}};
}
