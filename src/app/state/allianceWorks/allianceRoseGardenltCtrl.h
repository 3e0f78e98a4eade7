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
  FIELD(int, itemID)                           // the item that is picked
  FIELD(std::optional<std::string>, act_join)  // text key
};
ShowInfo getShowInfo();
int getSeedID();
std::string getBuildingName(int activityType, SiteId bid);  // text key, takes {lv}
std::string getBuildingbuildIcon(int activityType, SiteId bid);

// One level of a class of gardens. An alliance has at most one garden of each class at a time, and
// must complete a level before it can build the next one.
struct Rules : Record {
  RECORD(Rules)
  FIELD(int, bid)
  FIELD(int, buildClass)
  FIELD(int, level)
  FIELD(std::string, name)   // start of the text keys; the event's type is appended
  FIELD(Table, condition)    // cost including seeds: id, count, id, count, …
  FIELD(double, points)      // needed to finish building
  FIELD(int, maxNumOfQueue)  // marches that may build at the same time
  FIELD(double, maxNumOfSoldier)
  FIELD(double, life)       // seconds that the finished garden lasts
  FIELD(double, harvest)    // total number of roses in the garden
  FIELD(Table, pickReward)  // {the item that is picked, how much of the harvest each one uses up}
  FIELD(double, seed)       // roses picked for each seed that the alliance gets
};
List<Rules> getGardens();
Rules getGarden(int bid);
// How many of a garden's `points` the given number of soldiers builds in a second.
double getBuildSpeed(double soldiers);
double getPickSpeed(double soldiers);

}  // namespace allianceRoseGardenltCtrl
