// What the city's buildings produce, for the pages that show the production.
#pragma once

#include <string>
#include <vector>

#include "app/state/city/buildLogic.h"

struct ResBuilding {
  int bid = 0, iid = 0, level = 0;
  bool isBoosted = false, isBusy = false, isUpgrading = false;
  buildLogic::ResOutput output;  // per hour
  int id() const;                // the id that this edition's screens and requests use
  int dynamicId = 0;
};
// Returns the buildings of the kind `bid`, the highest first.
std::vector<ResBuilding> resBuildings(int bid);

std::string perHour(double count);  // "1,200/h"
