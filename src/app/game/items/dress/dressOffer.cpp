/*
 * Gathers what the shop and the wardrobe say about a dress, and asks the player before buying,
 * activating or wearing one. A `DressOffer` is a snapshot: it reads ids, price and sale state
 * once, while `held` and `itemText` look up the player's belongings at each call. The ask
 * functions don't use the snapshot but take an id and send their request only after a yes.
 */
#include "app/game/items/dress/dressOffer.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/labels/buttonText.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/dress/castleSkinRead.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/shop/dressShopltCtrl.h"
#include "app/state/shop/shopCtrl.h"

namespace {

constexpr Color kStrike{230, 40, 30};
constexpr double kStrikeWidth = 5, kStrikeEnd = 2;

double heldItems(ItemId itemId) {
  return module<backpackCtrl>().getBackpack(gBackpackDef::PROPS).getItemCount(itemId);
}

void ask(const std::string& question, Yes yes, Fn<void()> act) {
  VornDShowMsgBox(question, i18n("common_text_204"), {}, onYes([yes, act = std::move(act)] {
                    if (yes == Yes::Heard) VornDPlaySound("uicontrol");
                    act();
                  }));
}

}  // namespace

// The members are initialised in the order of their declaration, and `entry`, `item` and `price`
// are derived from earlier ones. Keep `dress` and `entry` first in the struct.
DressOffer::DressOffer(const Value& skin, double lifetime)
    : dress(dressltCtrl::getDreesIdByTimeAndId(skin, lifetime)),
      entry(dressShopltCtrl::getShopId(dress)),
      item(dressShopltCtrl::getitemId(dress)),
      price(dressShopltCtrl::getCurrentPrice(entry)),
      original(module<shopCtrl>().getShopOriginal(dress)),
      isSold(dressShopltCtrl::inSale(entry)),
      isDiscounted(dressShopltCtrl::inDiscount(entry)) {}

Value DressOffer::held() const {
  const Table dresses = module<dressCtrl>().getWardrobeOf(dressltCtrl::getDressType(dress));
  Value held;
  // A later matching record replaces an earlier one, until a permanent one is found, which then
  // stays.
  for (const Value& record : dresses.values())
    if (record["dressID"].num() == dress.num() && !held["forever"].isTrue()) held = record;
  return held;
}

std::string DressOffer::itemText() const {
  if (item.isNothing()) return "";
  return itemDesRead::getName(item) + leftToRight("(" + thousandsText(heldItems(item)) + "/1)");
}

void DressOffer::showPrice(Text& now, Text& before, double lowY, double highY) const {
  // A discount without a known original price is shown as a plain price, since there is nothing to
  // strike through.
  const bool isReduced = isDiscounted && !original.isNothing();
  now.setText(price.isNothing() ? "" : thousandsText(price.num()));
  now.setY(isReduced ? highY : lowY);
  before.setVisible(isReduced);
  if (!isReduced) return;
  before.setText(thousandsText(original.num()));
  // Half the height turns the underline into a strike. A text 80 wide and 24 high gets a line from
  // (0, 12) to (82, 12), so the new text must be set before it is measured.
  const double middle = before.height() / 2;
  VornDDrawTextUnderLine(before, kStrike, kStrikeWidth, Point{0, middle},
                         Point{before.width() + kStrikeEnd, middle});
}

void askToBuyDress(DressId dressId, bool checksGold) {
  const Value entry = dressShopltCtrl::getShopId(dressId);
  // Reads the price anew at each call, whereas `asked` below keeps the one that the player saw.
  auto price = [entry] { return dressShopltCtrl::getCurrentPrice(entry).num(); };
  VornDShowBuyBox(i18n("common_text_2745"), price(), i18n("dressup_text_20"),
                  [=, asked = price()](int answer) {
                    // An earlier order may have made the look permanent while the question was
                    // open.
                    if (answer != MSGBOX_CALLBACK_YES || module<dressCtrl>().ownsForEver(dressId))
                      return;
                    // If 500 was asked and the price is now 400, a new question shows 400 and
                    // nothing is bought yet. This precedes the gold check, so that the check uses
                    // the current price.
                    if (price() != asked) return askToBuyDress(dressId, checksGold);
                    if (checksGold && !VornDEnoughGold(asked)) return;
                    module<shopCtrl>().buyInDressShop(entry, 1, true);
                  });
}

void askToActivateDress(ItemId itemId, Yes yes) {
  const Value dressId = module<shopCtrl>().getDressId(itemId);
  const int skin = dressltCtrl::skinOf(dressId);
  // A lifetime of 0 selects the permanent dress of the look. It is nothing if the look has none,
  // and then the usual question stays.
  const Value forEver = dressltCtrl::getDreesIdByTimeAndId(skin, 0);
  std::string question = i18n("common_text_315", {{"name", itemDesRead::getName(itemId)}});
  if (!forEver.isNothing() && module<dressCtrl>().ownDress(forEver)) {
    const std::string name = castleSkinRead::getName(skin);
    // The gold depends on the duration of the dress in the item, not on the permanent one that the
    // player owns.
    const double gold = dressltCtrl::getDressGold(
        dressltCtrl::getDressType(dressId), dressltCtrl::getDressLifetime(dressId).value_or(0));
    question = i18n("dressup_text_02",
                    {{"name", name}, {"dressName", name}, {"num", thousandsText(gold)}});
  }
  // Both questions lead to the same request; only the wording differs.
  ask(question, yes, [itemId] { module<backpackCtrl>().reqUseItem(itemId, 1); });
}

void askToWearDress(DressId dressId, Yes yes) {
  ask(i18n("common_text_315", {{"name", castleSkinRead::getName(dressId)}}), yes, [dressId] {
    dressCtrl& dresses = module<dressCtrl>();
    // Classic dresses are put on through a different request than the others.
    dresses.isClassic(dressId) ? dresses.restoreAchiDress(dressId) : dresses.selectDress(dressId);
  });
}
