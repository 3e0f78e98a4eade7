// The rules of the alliance's technologies and its shop.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace allianceltCtrl {

Value scienceAttr(ScienceId id, std::string_view attribute);  // gAScienceInfo
// A column of gAScienceLv: the ordinary amount, followed by those of lucky donations if they
// differ.
Table scienceLvInfo(ScienceId id, int lv, std::string_view column);
// How much of a resource one donation costs; `tier` is a gAScienceDonateType.
double getDonateCost(ScienceId id, int lv, int tier, ResourceId resId);
// The points that a whole level takes, and how many of them its full stars stand for.
std::optional<double> getSciStarLvUpTotalPoint(ScienceId id, int lv);
double getSciStarLvAlreadyPoint(ScienceId id, int lv, int star);
struct Effect {
  int type = 1;  // 1 is a share, shown in per cent
  double value = 0;
};
Effect getScienceValue(ScienceId id, int lv);
// The bonus as digits: two for its kind, two for the kind of value, then the value.
std::string getPower(ScienceId id, int lv);
double getResearchTime(ScienceId id, int lv);
Table getScienceIds(int group);
int getGroupCount();
int getGroupOpenLv(int group);  // the sum of all levels that opens the group

// The shop.
Table getAllianceItemList();  // [{itemID}]
double getPrice(ItemId itemID, int currencyId);

}  // namespace allianceltCtrl
