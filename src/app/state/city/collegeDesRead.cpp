#include "app/state/city/collegeDesRead.h"

#include <cmath>

#include "app/common/tables/pairsOf.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/state/base/configTable.h"
#include "app/state/city/armyDesRead.h"

namespace {

const ConfigTable technologies("technology");

// The id whose texts or pictures the technology uses: the one in the given column, or else its own.
// Several technologies share texts and pictures.
Value sharedId(TechnologyId tid, Key column) {
  const Value shared = technologies.value(tid, column);
  return shared.isNothing() ? Value(tid) : shared;
}

double grown(double first, double growth, int level) {
  return std::round(first * std::pow(growth, level - 1));
}

// The last levels of technologies that need a high college level also cost iron: at that stage
// mines produce more of it than buildings and soldiers use.
double ironFor(const Table& row, int level, double wood) {
  constexpr int kFirstLevel = 8, kGrownCollege = 12;
  constexpr double kShare = 0.2;
  const bool takesIron =
      level >= kFirstLevel && row["collegeLv"].num() >= kGrownCollege && !row.has("scienceBadges");
  return takesIron ? std::round(wood * kShare) : 0;
}

}  // namespace

// A technology that evolves a soldier has the name and the picture of the evolved one.
std::string collegeDesRead::getName(TechnologyId tid) {
  const Value soldier = technologies.value(tid, "army");
  return soldier.isNothing() ? configText("tech_name_", sharedId(tid, "texts"))
                             : armyDesRead::getName(soldier, true);
}
std::string collegeDesRead::getDes(TechnologyId tid) {
  return configText("tech_des_", sharedId(tid, "des"));
}
std::string collegeDesRead::getIcon(TechnologyId tid) {
  const Value soldier = technologies.value(tid, "army");
  return soldier.isNothing() ? "icon_tech_" + sharedId(tid, "picture").text() + ".png"
                             : armyDesRead::getIcon(soldier);
}
std::string collegeDesRead::getType(TechnologyId tid) {
  return technologies.value(tid, "tree").text();
}

Table collegeDesRead::getTree(const Value& category) {
  Table ids;
  for (const Table::Entry& e : technologies.rows())
    if (e.value["tree"] == category) ids.push(e.key.text());
  return ids;
}

Table collegeDesRead::row(TechnologyId tid) { return technologies.row(tid); }
bool collegeDesRead::has(TechnologyId tid) { return technologies.has(tid); }

Table collegeDesRead::costOfLevel(TechnologyId tid, int level) {
  Table row = technologies.row(tid), costs;
  for (const auto& [id, first] : pairsOf(row["costRes"].table())) {
    const double count = grown(first.num(), row["growth"].num(), level);
    costs.push(id);
    costs.push(count);
    if (id != gIDDef::WOOD) continue;
    if (const double iron = ironFor(row, level, count)) {
      costs.push(gIDDef::IRON);
      costs.push(iron);
    }
  }
  if (const double badges = row["scienceBadges"].num()) {
    costs.push(gBadgeItemID::SCIENCE_BADGE_ID);
    costs.push(badges * level);
  }
  return costs;
}

double collegeDesRead::timeOfLevel(TechnologyId tid, int level) {
  Table row = technologies.row(tid);
  return grown(row["time"].num(), row["growth"].num(), level);
}

double collegeDesRead::effectOfLevel(TechnologyId tid, int level) {
  return technologies.value(tid, "effectValue").num() * level;
}
