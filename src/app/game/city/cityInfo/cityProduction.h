// What the city's buildings yield, as the pages of its production show it.
#pragma once

#include <string>
#include <vector>

#include "app/state/city/buildLogic.h"

// A building that yields a resource.
struct ResBuilding {
  int bid = 0, iid = 0, level = 0;
  bool isBoosted = false, isBusy = false, isUpgrading = false;
  buildLogic::ResOutput output;  // an hour
  int id() const;                // as the edition's screens and requests know it
  int dynamicId = 0;
};
// The highest first.
std::vector<ResBuilding> resBuildings(int bid);

std::string perHour(double count);  // "1,200/h"
