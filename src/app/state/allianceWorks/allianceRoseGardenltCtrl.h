// The rules of the alliance's rose gardens.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/ids.h"
#include "engine/base/record.h"

namespace allianceRoseGardenltCtrl {

struct ShowInfo : Record {
  RECORD(ShowInfo)
  FIELD(std::string, activityName)             // text key
  FIELD(int, itemID)                           // what is picked
  FIELD(std::optional<std::string>, act_join)  // text key
};
ShowInfo getShowInfo();
int getSeedID();
std::string getBuildingName(int activityType, SiteId bid);  // text key, takes {lv}
std::string getBuildingbuildIcon(int activityType, SiteId bid);

// A kind of garden. An alliance has one of each class at a time, and earns the next level of a
// class with the one before.
struct Rules : Record {
  RECORD(Rules)
  FIELD(int, bid)
  FIELD(int, buildClass)
  FIELD(int, level)
  FIELD(std::string, name)   // text keys begin so, and end with the type of the activity
  FIELD(Table, condition)    // seeds and what else it costs: id, count, id, count, …
  FIELD(double, points)      // that building takes
  FIELD(int, maxNumOfQueue)  // marches that may build at once
  FIELD(double, maxNumOfSoldier)
  FIELD(double, life)       // seconds that the finished garden stands
  FIELD(double, harvest)    // all roses that the garden bears
  FIELD(Table, pickReward)  // {what is picked, how much of the harvest one of it takes}
  FIELD(double, seed)       // how much of the harvest brings the alliance a seed
};
List<Rules> getGardens();
Rules getGarden(int bid);
// The hit points that so many soldiers build in a second.
double getBuildSpeed(double soldiers);
double getPickSpeed(double soldiers);

}  // namespace allianceRoseGardenltCtrl
