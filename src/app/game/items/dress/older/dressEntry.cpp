/*
 * Answers questions about a dress record, such as whether it is owned and what it costs now, and
 * asks the shop or dress module for what the record doesn't hold. Only update writes to a record.
 */
#include "app/game/items/dress/older/dressEntry.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/state/shop/shopCtrl.h"
#include "engine/scene/node.h"

namespace {

constexpr double kCartIcon = 32;
constexpr int kForeverYours[] = {9002812, 9002437, 9002535, 9002247};

}  // namespace

void dressEntry::update(DressRecord& entry) {
  if (!entry.saleTime()) return;
  // The seconds are read from the shop on each call, not counted down here, so irregular calls do
  // no harm. Once the sale is gone, saleGold is cleared too, and price falls back to the full
  // gold.
  if (auto sale = module<shopCtrl>().dressSale(*entry.shopItemID()))
    return entry.saleTime(sale->seconds);
  entry.saleTime({});
  entry.saleGold({});
}

bool dressEntry::isOwned(const DressRecord& entry) { return entry.remainTime().has_value(); }

bool dressEntry::isWorn(const DressRecord& entry) {
  return module<dressCtrl>().isCurrentSetting(entry.dressID());
}

std::string dressEntry::lifetimeText(const DressRecord& entry) {
  if (entry.forever()) return i18n("common_text_1995");
  return VornDConvertSecondToString(module<dressCtrl>().getRemainTimeOfDress(entry.dressID()));
}

std::string dressEntry::shownLifetime(const DressRecord& entry) {
  // A listed dress that is owned only for a time still shows its remaining time.
  const bool hasOwnWords = entry.forever() && std::ranges::count(kForeverYours, entry.dressID());
  return hasOwnWords ? i18n("legendaryking_text_30") : lifetimeText(entry);
}

double dressEntry::price(const DressRecord& entry) {
  return entry.saleGold().value_or(entry.gold().value_or(0));
}

void dressEntry::showCartIcon(Node& icon, bool isInCart) {
  icon.showFrame(isInCart ? "icon_mail_delete.png" : "icon_castle_skin_shopping.png");
  // Brings pictures of different sizes to the same width: one 64 wide gets 32 / 64 = 0.5.
  icon.setScale(icon.width() > 0 ? kCartIcon / icon.width() : 1);
}
