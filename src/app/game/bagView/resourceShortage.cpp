/*
 * Works out which single resource an item gives and compares it with what the player lacks.
 * `resourceYieldOf` reads the item's result, and the class sets that yield against the need list
 * and the city's stock. Protected resources are turned into their plain ids for the lookup, the
 * stock and the name.
 */
#include "app/game/bagView/resourceShortage.h"

#include <algorithm>
#include <cmath>
#include <iterator>

#include "app/common/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/state/backpackltCtrl.h"
#include "app/state/cityCtrl.h"
#include "app/state/resDesRead.h"

namespace {

using namespace gIDDef;

constexpr int kResources[] = {GOLD,      FOOD,      WOOD,      IRON,         MITHRIL,
                              STEEL,     STAMINA,   VIP_POINT, S_VIP_POINT,  CRYSTAL,
                              FOOD_SAFE, WOOD_SAFE, IRON_SAFE, MITHRIL_SAFE, CRYSTAL_SAFE};

// A protected resource fills the same need as the plain one.
int plainId(int id) {
  switch (id) {
    case FOOD_SAFE:
      return FOOD;
    case WOOD_SAFE:
      return WOOD;
    case IRON_SAFE:
      return IRON;
    case MITHRIL_SAFE:
      return MITHRIL;
    case CRYSTAL_SAFE:
      return CRYSTAL;
    default:
      return id;
  }
}

}  // namespace

ResourceYield resourceYieldOf(const Value& itemId) {
  Value result = backpackltCtrl::getResult(itemId);
  // An item with several results, or none, gives an empty yield, since it can't be counted towards
  // one resource.
  if (!result.isTable() || result.table().size() != 1) return {};
  int id = result[1]["id"].integer();
  bool isResource = std::ranges::find(kResources, id) != std::end(kResources);
  return isResource ? ResourceYield{id, result[1]["count"].num()} : ResourceYield();
}

double ResourceShortage::missing(const ResourceYield& yield) const {
  Table need = needList_.byId(plainId(yield.id)).table();
  if (!yield || need.isEmpty()) return 0;
  // With 1000 needed and 400 in stock, 600 are missing; a surplus gives 0.
  return std::max(0.0, need["rescount"].num() - module<cityCtrl>().getResCount(plainId(yield.id)));
}

double ResourceShortage::unitsFor(const ResourceYield& yield) const {
  // Rounds up, so 600 missing at 250 each takes 3 items. The test on `count` keeps an empty yield
  // from dividing by zero.
  return yield.count > 0 ? std::ceil(missing(yield) / yield.count) : 0;
}

void ResourceShortage::show(Text& line, const ResourceYield& yield, double units,
                            const Colors& colors) const {
  // Two items of 250 gain 500; against 600 missing, that takes the `tooFew` colour.
  double missing = this->missing(yield), gain = yield.count * units;
  line.setVisible(missing > 0);
  if (missing <= 0) return;
  line.setText(resDesRead::getName(plainId(yield.id)) + ":" + thousandsText(gain) + "/" +
               thousandsText(missing));
  line.setTextColor(gain < missing ? colors.tooFew : colors.enough);
}
