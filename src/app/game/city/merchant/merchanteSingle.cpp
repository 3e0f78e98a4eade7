#include "app/game/city/merchant/merchanteSingle.h"

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/city/cityResources.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/priceColors.h"
#include "app/state/overall/publicRead.h"
#include "app/state/shop/merchanteRead.h"
#include "app/state/shop/smugglerCtrl.h"

VIEW_CLASS(merchanteSingle, .isPart = true);

namespace {

constexpr const char* kNoTip = "merchantView:noTipToday~integer";
constexpr double kPriceGap = 3;
constexpr int kFirstBadge = 2;

}  // namespace

bool isMerchantTipOff() {
  const double since = VornDConfigGet(kNoTip, {.byUID = true}).num();
  return since != 0 && serviceFunctions::isSameDayByServerTimeZone(since);
}

void setMerchantTipOff(bool isOff) {
  VornDConfigSet(kNoTip, isOff ? serviceFunctions::systemTime() : 0, {.byUID = true});
}

void merchanteSingle::ctor(const Args&) {
  item_ = extendedChild<rewardEventItem>(*this, "CCS_rewardEventItem_merchant2");
  bindCellTap(*buy_, [this] { btnBuyClick(); });
}

void merchanteSingle::initData(ShopItemId shopItemID) {
  shopItemID_ = shopItemID;
  good_ = merchanteRead::getItemInfo(shopItemID);
  good_.set("shopItemID", shopItemID);
  initView();
}

void merchanteSingle::initView() {
  buy_->setTitle("");
  item_->initData({{"itemID", good_["itemId"]}, {"num", good_["itemNum"]}});
  const double discount = good_["res_discount"].num() * 100;
  const bool isBought = module<smugglerCtrl>().isBuyCurItem(shopItemID_);
  badge_->setVisible(discount > 0 && !isBought);
  setChildText(*badge_, "Text_benefits", i18n("Smuggler_new_02", {{"num", discount}}));
  badge_->at("Image_benefits")
      .showFrame(good_["color_discount"].num() == kFirstBadge ? "zym_shenmishangren_tehui01.png"
                                                              : "zym_shenmishangren_tehui02.png");
  priceRow_->setVisible(!isBought);
  item_->setDark(isBought);
  buy_->setTouchEnabled(!isBought);
  buy_->setBright(!isBought);
  gSetBtnColor(*buy_, isBought);
  isBought ? showBought() : showPrice();
}

void merchanteSingle::showBought() { buy_->setTitle(i18n("common_text_4288")); }

void merchanteSingle::showPrice() {
  price_->setText(thousandsText(good_["price"]));
  showPriceEnough(*price_, isAffordable());
  node().at("Image_cost_0").showFrame(publicRead::getSIcon(good_["pricetype"]));
  VornDToCenter(priceRow_.get(), kPriceGap, VornDFIsRA(), true);
}

bool merchanteSingle::isAffordable() const {
  const double price = good_["price"].num();
  return good_["pricetype"] == gIDDef::GOLD ? VornDEnoughGold(price, true)
                                            : gGetResCount(good_["pricetype"]) >= price;
}

void merchanteSingle::btnBuyClick() {
  if (good_["pricetype"] == gIDDef::GOLD && !isMerchantTipOff())
    return void(openPanel("merchanteItemBuyPopBox", {good_}));
  if (comparePrice()) module<smugglerCtrl>().reqBuyItem(shopItemID_);
}

// Returns whether the player can pay. If not, tells them what is missing and where to get it.
bool merchanteSingle::comparePrice() {
  const Value currency = good_["pricetype"];
  const double price = good_["price"].num();
  if (currency == gIDDef::GOLD) return VornDEnoughGold(price);
  if (VornDEnoughRes(currency, price)) return true;
  Handle<commonPromptBox> box = VornDShowMsgBox(
      i18n("Smuggler_shop_10"), i18n("common_text_477"), {}, onYes([currency, price] {
        const Table need{
            {"resid", currency}, {"rescount", price}, {"curcount", gGetResCount(currency)}};
        openPanel("resourceBuyView", {currency, Table::list({need})});
      }),
      {.hideClickSound = true});
  VornDAddMessage(box.get(), "MESSAGE_STORES_ALLREFRESH",
                  [box = box.get()](const Table&) { box->closePanel(); });
  return false;
}
