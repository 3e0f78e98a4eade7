// How a building looks in the city.
#pragma once

#include <string>

#include "app/constdef/ids.h"

// The name of its picture: "101", in the sheet "city_101.png". A castle begins small.
std::string cityPicture(BuildingId bid, int level);
