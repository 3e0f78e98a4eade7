// The configuration of alliance gifts.
#pragma once

#include "engine/base/record.h"

struct AllianceGiftData : Record {
  RECORD(AllianceGiftData)
  FIELD(std::string, icon)
  FIELD(std::string, name)  // text key, with {lv} for gifts from monsters
  FIELD(std::string, des)   // text key
  FIELD(int, dropGroup)     // the pack whose contents the gift holds
  FIELD(int, packs)         // how many packs the gift holds; 0 means 1
  FIELD(double, exp)        // earned by claiming, as is `point`
  FIELD(double, point)
};

namespace allianceGiftRead {

AllianceGiftData getGiftData(const Value& dropId);
double getExpLimitByLv(int lv);    // gift experience needed to complete the level
double getHonerLimitById(int lv);  // honour that fills the honour box
bool isMaxLv(int lv);
AllianceGiftData getHonerGiftDataByLv(int lv);  // the honour box of a level
int getHonerDropIdByLv(int lv);

}  // namespace allianceGiftRead
