/*
 * Turns ids of gems and halls into the names, pictures, texts and amounts that belong to them. A
 * gem id is split first: name, icon, type and attribute come from the kind, while quality, growth
 * and stones come from the level. Halls list their sub-halls in one column, which is read in both
 * directions. The player's own state isn't used here; callers such as warGemCtrl pass in what is
 * needed, for example the skills of a hero.
 */
#include "app/state/warGems/wargemResRead.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/state/base/configTable.h"
#include "app/state/city/kestAttributeltCtrl.h"
#include "app/state/warGems/warGemltCtrl.h"

using warGemltCtrl::gemKind;
using warGemltCtrl::gemLevel;

namespace {

const ConfigTable kinds("warGem"), levels("warGemLevel"), places("warGemPlace"),
    halls("warGemHall"), subHalls("warGemSubHall");

// The ids of gem kinds are this number plus multiples of 100.
constexpr int kFirstKind = 930000;
constexpr int kUniversalKind = 932100;

// Numbers the kinds for names and icons: 930203 gives (930200 - 930000) / 100 = 2, and universal
// gems get 21.
int kindNumber(int gemId) { return (gemKind(gemId) - kFirstKind) / 100; }

// A level without a stated quality counts as 1, the lowest, so that the picture names still get a
// usable number.
int qualityOf(int gemId) { return levels.value(gemLevel(gemId), "quality").integer(1); }

std::string frame(const char* name, int number) {
  // For example, "ring" and 3 give wargem_ring_3.png.
  return "wargem_" + std::string(name) + "_" + std::to_string(number) + ".png";
}

}  // namespace

List<HolePlace> wargemResRead::getWarStonePlaceCfg() {
  Table all;
  for (const Table::Entry& place : places.rows()) all.push(place.value);
  return all;
}

// ---- gems

std::string wargemResRead::getName(int gemId) {
  return configText("war_stone_name_", kindNumber(gemId));
}
int wargemResRead::getLevel(int gemId) { return gemLevel(gemId); }
std::string wargemResRead::getIcon(int gemId) { return frame("stone", kindNumber(gemId)); }
int wargemResRead::getGemID(int gemId) { return gemKind(gemId); }

int wargemResRead::getGemType(int gemId) { return kinds.value(gemKind(gemId), "type").integer(); }

std::string wargemResRead::getAttrByID(int gemId) {
  const std::optional<GemBonus> bonus = getAttrBuff(gemId);
  // The text for universal gems also appears for any other gem that has no bonus.
  if (!bonus) return i18n("war_stone_universal_des");
  const NameAndValue attribute = getAttrNameEx(bonus->type(), bonus->count());
  return i18n(attribute.name) + " " + attribute.value;
}

std::string wargemResRead::getColorBgNew(int gemId) { return frame("ring", qualityOf(gemId)); }
std::string wargemResRead::getBgRound(int gemId) { return getColorBgRound(getGemType(gemId)); }
std::string wargemResRead::getColorBgRound(int color) { return frame("disc", color); }
std::string wargemResRead::getColorBgByQuality(int quality) { return frame("ground", quality); }
std::string wargemResRead::getFrameBgNew(int gemId) { return frame("border", qualityOf(gemId)); }

std::string wargemResRead::getFrameBgNewLvColor(int gemId) {
  return levels.value(gemLevel(gemId), "levelColor").text();
}

// Compares kinds, so that universal gems of every level match.
bool wargemResRead::isUniversalWargemId(int gemId) { return gemKind(gemId) == kUniversalKind; }
int wargemResRead::getUniversalWargemBaseId() { return kUniversalKind; }
// The base id has level 0 and is no gem itself. With a maxLevel of 10, universal gems run from
// 932101 to 932110.
int wargemResRead::getMinUniversalWargemId() { return kUniversalKind + 1; }
int wargemResRead::getMaxUniversalWargemId() {
  return kUniversalKind + kinds.value(kUniversalKind, "maxLevel").integer();
}

// ---- attributes

std::optional<GemBonus> wargemResRead::getAttrBuff(int gemId) {
  const Table kind = kinds.row(gemKind(gemId));
  const double growth = levels.value(gemLevel(gemId), "bonus").num();
  if (!kind.has("attribute") || growth <= 0) return {};
  return GemBonus(Table{{"type", kind["attribute"]}, {"count", kind["bonus"].num() * growth}});
}

wargemResRead::NameAndValue wargemResRead::getAttrNameEx(int type, double amount) {
  // The name is still a text key, which getAttrByID translates. The amount is wrapped to keep the
  // plus sign in front of the number in languages written from right to left.
  return {kestAttributeltCtrl::getAttrDesc(type), leftToRight("+" + convertToPercent(amount))};
}

// Per mille becomes per cent here, so 15 is shown as 1.5.
std::string wargemResRead::convertToPercent(double perMille) { return percentText(perMille / 10); }

// ---- levelling

int wargemResRead::getWarStoneLevelUpStoneCount(int level) {
  return levels.value(level, "stones").integer();
}

Table wargemResRead::getWarStoneLevelUpConfig() {
  // Each cell is a pair of its content and the word "string", and each row has two cells. The
  // first row holds the headings, so the levels start at the second.
  const auto row = [](const Value& level, const Value& stones) {
    return Table::list({Table::list({level, "string"}), Table::list({stones, "string"})});
  };
  Table rows = Table::list({row(i18n("war_stone_table_level"), i18n("war_stone_table_worth"))});
  for (const Table::Entry& level : levels.rows())
    rows.push(row(levelText(Value(level.key).num()), thousandsText(level.value["stones"])));
  return rows;
}

// ---- the palace

int wargemResRead::getSoulHallCount() { return halls.rows().count(); }

std::optional<int> wargemResRead::getSoulHallTypeByColor(int color) {
  // A hall has the same number as its colour. Colours without a row in the table have no hall.
  return halls.has(color) ? std::optional(color) : std::nullopt;
}

std::string wargemResRead::getSoulHallNameByType(int hallType) {
  return "war_gem_hall_" + std::to_string(hallType);
}
std::string wargemResRead::getSoulHallIconByType(int hallType) { return frame("hall", hallType); }
std::string wargemResRead::getSoulHallBgIconByType(int hallType) {
  return frame("hallbg", hallType);
}
std::string wargemResRead::getSoulHallRuleByType(int hallType) {
  return "war_gem_hall_rule_" + std::to_string(hallType);
}

Table wargemResRead::getAllSubHallType(int hallType) {
  // Copied so that callers can change the list without changing the table.
  return halls.value(hallType, "subHalls").table().copy();
}

// Searches the lists of all halls, since a sub-hall's own row isn't asked for its hall. A sub-hall
// that no hall lists gives 0.
int wargemResRead::getSuperHallType(int subHallType) {
  for (const Table::Entry& hall : halls.rows())
    for (const Value& sub : hall.value["subHalls"].table().values())
      if (sub.integer() == subHallType) return Value(hall.key).integer();
  return 0;
}

std::string wargemResRead::getSubSoulHallNameByType(int subHallType) {
  return "war_gem_subhall_" + std::to_string(subHallType);
}
std::string wargemResRead::getSubSoulHallIconByType(int subHallType) {
  return frame("troop", subHallType);
}

// Positions count from 1, which is why openSeats asks for the number of open seats plus one.
int wargemResRead::getSubHallUnlockLevels(int subHallType, int position) {
  return subHalls.value(subHallType, "seats")[position].integer();
}

Table wargemResRead::filterUnvalidSkillId(int subHallType, const Table& skillIds) {
  const Table counting = subHalls.value(subHallType, "skills").table();
  Table valid;
  // Ids are compared as numbers, not as texts. The result keeps the order of the hero's skills,
  // not that of the table.
  for (const Value& id : skillIds.values())
    if (std::ranges::any_of(counting.values(),
                            [&](const Value& one) { return one.num() == id.num(); }))
      valid.push(id);
  return valid;
}
