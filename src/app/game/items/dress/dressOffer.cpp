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
#include "app/state/base/tellLoss.h"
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

// Returns a note for looks that are only visible on the map. The collection, for example, doesn't
// tell the player that.
std::string whereItShows(DressId dressId) {
  return castleSkinRead::isOnlyOnMap(dressId) ? "\n" + i18n("common_text_4642") : "";
}

void askToUse(const std::string& name, DressId dressId, Fn<void()> use) {
  VornDShowMsgBox(i18n("common_text_315", {{"name", name}}) + whereItShows(dressId),
                  i18n("common_text_204"), {}, onYes([use = std::move(use)] {
                    VornDPlaySound("uicontrol");
                    use();
                  }));
}

// Shows `tip` once the look lasts longer, because little else changes on the screen. This also
// works when only the answer was lost.
void orderWith(const std::string& tip, DressId dressId, const Request& order) {
  const auto left = [dressId] { return module<dressCtrl>().lastsFor(dressId); };
  order.then([tip, left, before = left()](const Answer&) {
    if (left() <= before) return;
    hideLoss();
    VornDShowMsgTip(tip);
  });
  orderLook(order);
}

}  // namespace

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
  for (const Value& record : dresses.values())
    if (record["dressID"].num() == dress.num() && !held["forever"].isTrue()) held = record;
  return held;
}

std::string DressOffer::itemText() const {
  if (item.isNothing()) return "";
  return itemDesRead::getName(item) + leftToRight("(" + thousandsText(heldItems(item)) + "/1)");
}

void DressOffer::showPrice(Text& now, Text& before, double lowY, double highY) const {
  const bool isReduced = isDiscounted && !original.isNothing();
  now.setText(price.isNothing() ? "" : thousandsText(price.num()));
  now.setY(isReduced ? highY : lowY);
  before.setVisible(isReduced);
  if (!isReduced) return;
  before.setText(thousandsText(original.num()));
  const double middle = before.height() / 2;
  VornDDrawTextUnderLine(before, kStrike, kStrikeWidth, Point{0, middle},
                         Point{before.width() + kStrikeEnd, middle});
}

double timeToOffer(const Value& skin, double time, bool isChosen) {
  const auto lies = [](const DressOffer& offer) { return !offer.held()["itemID"].isNothing(); };
  if (module<dressCtrl>().ownsForEver(skin)) return 0;
  const DressOffer offer(skin, time);
  if ((isChosen && offer.isSold) || lies(offer)) return time;
  for (const Value& dress : dressltCtrl::getSameDressList(skin).values()) {
    const double other = dressltCtrl::getDressLifetime(dress).value_or(0);
    if (lies(DressOffer(skin, other))) return other;
  }
  return time;
}

void orderLook(const Request& request) { tellLoss(request, "MESSAGE_ITEM_CASTLE_DRESS_CHANGE"); }

void askToBuyDress(DressId dressId, bool checksGold) {
  const Value entry = dressShopltCtrl::getShopId(dressId);
  const Value item = dressShopltCtrl::getitemId(dressId);  // its name includes the duration
  const std::string name =
      item.isNothing() ? castleSkinRead::getName(dressId) : itemDesRead::getName(item);
  auto price = [entry] { return dressShopltCtrl::getCurrentPrice(entry).num(); };
  VornDShowBuyBox(i18n("common_text_2745") + "\n" + name + whereItShows(dressId), price(),
                  i18n("dressup_text_20"), [=, asked = price()](int answer) {
                    // An earlier order may have made the look permanent while the question was
                    // open.
                    if (answer != MSGBOX_CALLBACK_YES || module<dressCtrl>().ownsForEver(dressId))
                      return;
                    if (price() != asked) return askToBuyDress(dressId, checksGold);
                    if (checksGold && !VornDEnoughGold(asked)) return;
                    orderWith(i18n("dressup_text_21"), dressId,
                              module<shopCtrl>().buyInDressShop(entry, 1, true));
                  });
}

void askToUseDressItem(ItemId itemId) {
  const std::string name = itemDesRead::getName(itemId);
  const Value dressId = module<shopCtrl>().getDressId(itemId);
  askToUse(name, dressId, [=] {
    orderWith(i18n("bag_look_added", {{"name", name}}), dressId,
              module<backpackCtrl>().reqUseItem(itemId, 1));
  });
}

void askToActivateDress(ItemId itemId) {
  const Value dressId = module<shopCtrl>().getDressId(itemId);
  const int skin = dressltCtrl::skinOf(dressId);
  const Value forEver = dressltCtrl::getDreesIdByTimeAndId(skin, 0);
  if (forEver.isNothing() || !module<dressCtrl>().ownDress(forEver))
    return askToUseDressItem(itemId);
  const std::string name = castleSkinRead::getName(skin);
  const double gold = dressltCtrl::getDressGold(dressltCtrl::getDressType(dressId),
                                                dressltCtrl::getDressLifetime(dressId).value_or(0));
  VornDShowMsgBox(
      i18n("dressup_text_02", {{"name", name}, {"dressName", name}, {"num", thousandsText(gold)}}),
      i18n("common_text_204"), {}, onYes([itemId] {
        VornDPlaySound("uicontrol");
        orderLook(module<backpackCtrl>().reqUseItem(itemId, 1));
      }));
}

void askToWearDress(DressId dressId) {
  askToUse(castleSkinRead::getName(dressId), dressId, [dressId] {
    dressCtrl& dresses = module<dressCtrl>();
    orderLook(dresses.isClassic(dressId) ? dresses.restoreAchiDress(dressId)
                                         : dresses.selectDress(dressId));
  });
}
