// The rules of the alliance's technologies and its shop.
#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace allianceltCtrl {

Value scienceAttr(ScienceId id, std::string_view attribute);  // gAScienceInfo
// A column of gAScienceLv as a list: the ordinary amount, followed by the amounts of lucky
// donations if they differ.
Table scienceLvInfo(ScienceId id, int lv, std::string_view column);
// How much of a resource one donation costs; `tier` is a gAScienceDonateType.
double getDonateCost(ScienceId id, int lv, int tier, ResourceId resId);
// The points that a whole level needs, and the points that the first `star` stars of it need.
std::optional<double> getSciStarLvUpTotalPoint(ScienceId id, int lv);
double getSciStarLvAlreadyPoint(ScienceId id, int lv, int star);
struct Effect {
  int type = 1;  // 1: `value` is a share, shown as a percentage
  double value = 0;
};
Effect getScienceValue(ScienceId id, int lv);
// The bonus as digits: two for its kind, two for the kind of value, then the value.
std::string getPower(ScienceId id, int lv);
double getResearchTime(ScienceId id, int lv);
Table getScienceIds(int group);
int getGroupCount();
int getGroupOpenLv(int group);  // the sum of all technologies' levels at which the group opens

// The shop.
Table getAllianceItemList();  // [{itemID}]
double getPrice(ItemId itemID, int currencyId);

}  // namespace allianceltCtrl
