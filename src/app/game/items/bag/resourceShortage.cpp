/*
 * Works out how many of an item cover what the player lacks of a resource. An item is first
 * reduced to the id and amount it gives. The shortage is the needed total from the stored list
 * minus the stock, which is read anew in each call, and dividing it by the amount per item gives
 * the count.
 */
#include "app/game/items/bag/resourceShortage.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "app/common/language/valueTexts.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/safeResources.h"
#include "app/facade/city/cityResources.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/resDesRead.h"

namespace {

using namespace gIDDef;

constexpr int kResources[] = {GOLD,      FOOD,      WOOD,      IRON,         MITHRIL,
                              STEEL,     STAMINA,   VIP_POINT, S_VIP_POINT,  CRYSTAL,
                              FOOD_SAFE, WOOD_SAFE, IRON_SAFE, MITHRIL_SAFE, CRYSTAL_SAFE};

}  // namespace

ResourceYield firstYieldOf(ItemId itemId) {
  const Value first = backpackltCtrl::getResult(itemId)[1];
  return {first["id"].integer(), first["count"].num()};
}

// The result list must have exactly one entry. Unless countsProtected is set, an id that
// wholeResource maps to a different one gives an empty yield.
ResourceYield resourceYieldOf(ItemId itemId, bool countsProtected) {
  if (backpackltCtrl::getResult(itemId).table().size() != 1) return {};
  const ResourceYield yield = firstYieldOf(itemId);
  const bool isResource = std::ranges::find(kResources, yield.id) != std::end(kResources);
  const bool isCounted = countsProtected || wholeResource(yield.id) == yield.id;
  return isResource && isCounted ? yield : ResourceYield();
}

int ResourceShortage::resourceOf(const ResourceYield& yield) const {
  return countsProtected_ ? wholeResource(yield.id) : yield.id;
}

double ResourceShortage::missing(const ResourceYield& yield) const {
  const int id = resourceOf(yield);
  Table need = needList_.byId(id).table();
  if (!yield || need.isEmpty()) return 0;
  const double owned = gGetResCount(id);
  need.set("curcount", owned);
  // With 5000 needed and 3200 owned, 1800 are missing; with 6000 owned the result is 0, not -1000.
  return std::max(0.0, need["rescount"].num() - owned);
}

double ResourceShortage::unitsFor(const ResourceYield& yield) const {
  // Rounds up, as items can't be split: 1800 missing at 500 each is 3.6, so 4. The test of the
  // count prevents a division by zero.
  return yield.count > 0 ? std::ceil(missing(yield) / yield.count) : 0;
}

void ResourceShortage::show(Text& line, const ResourceYield& yield, double units,
                            const Colors& colors) const {
  double missing = this->missing(yield), gain = yield.count * units;
  line.setVisible(missing > 0);
  if (missing <= 0) return;
  line.setText(captionText(resDesRead::getName(resourceOf(yield))) + thousandsText(gain) + "/" +
               thousandsText(missing));
  // The gain isn't capped, so 4 items of 500 show 2000 against 1800. An exact match counts as
  // enough.
  line.setTextColor(gain < missing ? colors.resNotEnough : colors.resNeedNormal);
}
