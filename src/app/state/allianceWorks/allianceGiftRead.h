// The configuration of alliance gifts.
#pragma once

#include "engine/base/record.h"

struct AllianceGiftData : Record {
  RECORD(AllianceGiftData)
  FIELD(std::string, icon)
  FIELD(std::string, name)  // text key; {lv} for what monsters leave
  FIELD(std::string, des)   // text key
  FIELD(int, dropGroup)     // the pack whose contents it holds
  FIELD(int, packs)         // how many of it: 0 is one
  FIELD(double, exp)        // that claiming earns
  FIELD(double, point)
};

namespace allianceGiftRead {

AllianceGiftData getGiftData(const Value& dropId);
double getExpLimitByLv(int lv);    // gift experience that the level holds
double getHonerLimitById(int lv);  // honour that fills the honour box
bool isMaxLv(int lv);
AllianceGiftData getHonerGiftDataByLv(int lv);  // the honour box of a level
int getHonerDropIdByLv(int lv);

}  // namespace allianceGiftRead
