#include "app/state/city/collegeDesRead.h"

#include <cmath>

#include "app/state/base/configTable.h"

namespace {

const ConfigTable technologies("technology");

double grown(double first, double growth, int level) {
  return std::round(first * std::pow(growth, level - 1));
}

}  // namespace

std::string collegeDesRead::getName(const Value& tid) { return configText("tech_name_", tid); }
std::string collegeDesRead::getDes(const Value& tid) { return configText("tech_des_", tid); }
std::string collegeDesRead::getIcon(const Value& tid) { return "icon_tech_" + tid.text() + ".png"; }
std::string collegeDesRead::getType(const Value& tid) {
  return technologies.value(tid, "tree").text();
}

Table collegeDesRead::getTree(const Value& category) {
  Table ids;
  for (const Table::Entry& e : technologies.rows())
    if (e.value["tree"] == category) ids.push(e.key.text());
  return ids;
}

Table collegeDesRead::row(const Value& tid) { return technologies.row(tid); }
bool collegeDesRead::has(const Value& tid) { return technologies.has(tid); }

Table collegeDesRead::costOfLevel(const Value& tid, int level) {
  Table row = technologies.row(tid), costs;
  Table first = row["costRes"].table();
  for (int i = 1; i < first.size(); i += 2) {
    costs.push(first[i]);
    costs.push(grown(first[i + 1].num(), row["growth"].num(), level));
  }
  return costs;
}

double collegeDesRead::timeOfLevel(const Value& tid, int level) {
  Table row = technologies.row(tid);
  return grown(row["time"].num(), row["growth"].num(), level);
}

double collegeDesRead::effectOfLevel(const Value& tid, int level) {
  return technologies.value(tid, "effectValue").num() * level;
}
