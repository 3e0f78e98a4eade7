#include "app/facade/items/giftContents.h"

#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/strings/numberText.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/city/cityResources.h"
#include "app/state/items/backpackltCtrl.h"

namespace {

constexpr double kHour = 3600;

// One of the items that a choice gift offers, and its count.
struct Option {
  Value item;
  double count = 0;
};

std::vector<Option> optionsOf(const Value& gift) {
  std::vector<Option> options;
  if (backpackltCtrl::getItemType(gift) != gItemType::CHOISE_GIFT) return options;
  for (const auto& [id, count] : pairsOf(backpackltCtrl::getResult(gift).table()))
    options.push_back({id, count.num()});
  return options;
}

// How much of the resource `item` gives; if none, how much of the resource's protected form.
double amountIn(const Value& item, ResourceId resId) {
  Value safe = VornDConverToSafeId(resId);
  double inSafe = 0;
  for (const Value& given : backpackltCtrl::getResult(item).table().values()) {
    if (given["id"] == resId) return given["count"].num();
    if (given["id"] == safe) inSafe = given["count"].num();
  }
  return inSafe;
}

// The seconds that a speed-up saves, or the amount that a resource item gives.
double amountOf(const Value& item) {
  Value first = backpackltCtrl::getResult(item)[1];
  return first.isTable() ? first["count"].num() : first.num();
}

void addReward(GiftRewards& sum, Value id, double count) {
  if (!backpackltCtrl::getResult(id).isTable()) return;
  bool isChoice = backpackltCtrl::getResultType(id) == gItemEffectDef::CHOISE_GIFT;
  if (isChoice) id = backpackltCtrl::getResult(id)[1];  // the first item to choose from
  if (backpackltCtrl::getResultType(id) == gItemEffectDef::ABBR_SPEED_UP) {
    sum.speedUp += amountOf(id) * count;
  } else if (isChoice || backpackltCtrl::getClassifyType(id) == gItemClassifyType::RESOURCE) {
    sum.resources += amountOf(id) * count;
  }
}

const char* textOf(const GiftRewards& sum) {
  if (sum.resources > 0 && sum.speedUp > 0) return "common_text_3989";
  if (sum.resources > 0) return "common_text_4625";
  return sum.speedUp > 0 ? "common_text_4626" : nullptr;
}

}  // namespace

double VornDChooseGiftToResCount(ItemId itemId, ResourceId resId) {
  for (const Option& option : optionsOf(itemId))
    if (double amount = amountIn(option.item, resId)) return option.count * amount;
  return 0;
}

int VornDGetChooseGiftResOrder(ItemId itemId, ResourceId resId) {
  int place = 0, found = 0;
  for (const Option& option : optionsOf(itemId)) {
    ++place;
    if (amountIn(option.item, resId) > 0) found = place;
  }
  return found;
}

GiftRewards VornDGetGiftRewardsContentDesc(const Table& totalReward) {
  GiftRewards sum;
  for (const Value& reward : totalReward.values()) {
    Value id = reward["id"], count = reward["count"];
    if (id.num() != gIDDef::GOLD)
      addReward(sum, id, count.isNothing() ? reward["num"].num() : count.num());
  }
  if (const char* key = textOf(sum)) {
    sum.text = i18n(key, {{"resource", VornDConvertNumberWithUnit(sum.resources)},
                          {"hour", std::floor(sum.speedUp / kHour)}});
  }
  return sum;
}

std::string VornDGetRechargeLogPositon(int row, int col) {
  return std::to_string(row) + " " + std::to_string(col);
}

// Does nothing: the gifts are read anew each time, so no cached data can become outdated.
void VornDMarkGiftDataDirty() {}
