/*
 * Shows one pack and starts its purchase. A cell can be given different packs in turn: showPack
 * updates the name, focus mark and price each time, but rebuilds the goods only if the pack has
 * changed. A tap on the button buys the pack of the latest showPack and logs the entrance that
 * came with it, so showPack has to run before the cell is used.
 */
#include "app/game/items/store/rechargeGiftSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/account/gmCommands.h"
#include "app/facade/items/giftContents.h"
#include "app/facade/payment/rechargeAnalytics.h"
#include "app/facade/payment/rechargePrices.h"
#include "app/facade/payment/storePrices.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/facade/rewards/rewardScroll.h"
#include "app/state/shop/privilegeGiftRead.h"
#include "app/state/shop/rechargeRead.h"

VIEW_CLASS(rechargeGiftSingle, .isPart = true);

namespace {

constexpr double kPitch = 94;
constexpr double kGoldsWidth = 270;  // room for the picture of a pack that is mainly gold

// Looks among the privilege gifts first. A pack that has no goods there takes them from the
// general recharge table.
Table goodsOf(PackId rid) {
  const Table own = privilegeGiftRead::getGoods(rid);
  return own.isEmpty() ? rechargeRead::getGoods(rid) : own;
}

}  // namespace

void rechargeGiftSingle::ctor(const Args&) {
  // Keeps the original box before showGoods changes it. Each later layout starts from this box, so
  // the widths taken off don't add up from pack to pack.
  goodsPlace_ = goods_->box();
  bindCellTap(*buy_, own([this] { buy(); }));
}

void rechargeGiftSingle::showPack(PackId rid, const Value& entrance, bool isFocused) {
  // Has to be compared before rid_ is overwritten, and rid_ has to be set before showGoods, which
  // reads it.
  const bool isOther = rid_ != rid;
  rid_ = rid;
  if (isOther) showGoods();
  entrance_ = entrance;
  name_->setText(rechargeRead::getGiftName(rid));
  node().at("Image_focus").setVisible(isFocused);
  // A price of 0 or less shows the word for free and never asks for a store price.
  const double price = rechargeRead::getRechargePrice(rid);
  VornDSetRechargePriceString(
      *buy_, price > 0 ? paymentManager::judgePrice(rid, price).text : i18n("common_text_free"),
      price <= 0);
}

// Shows the pack's contents. Goods that don't fit beside the price can be scrolled into view.
void rechargeGiftSingle::showGoods() {
  const std::string picture = rechargeRead::getPicture(rid_);
  node().at("Node_gold").setVisible(!picture.empty());
  node().at("Image_pack").showFrame(picture);
  Table goods;
  for (const auto& [id, count] : pairsOf(goodsOf(rid_))) {
    // With a picture, the gold's amount is written in Text_gold and left out of the list. Without
    // one, gold is listed like any other item.
    if (!picture.empty() && id == gIDDef::GOLD)
      setChildText(node(), "Text_gold", thousandsText(count));
    else
      goods.push(Table{{"itemID", id}, {"num", count}});
  }
  const double gold = picture.empty() ? 0 : kGoldsWidth;
  goods_->setSize(Size{goodsPlace_.width - gold, goodsPlace_.height});
  // Needs the new width, so it follows setSize. With a place at x = 10, 500 wide, and an anchor of
  // 0.5, a picture leaves 230: x is 10 + 270 + 115 = 395, or 125 right to left, where the
  // picture's room is on the right.
  goods_->setX(goodsPlace_.x + (VornDFIsRA() ? 0 : gold) + goods_->anchor().x * goods_->width());
  goods_->removeAllChildren();
  VorndSetRewardScrollView(goods, *goods_, kPitch, goods_->height(), {}, {.alignH = gAlignH::left});
}

void rechargeGiftSingle::buy() {
  VornDDugRecharge(rid_);
  paymentManager::recordRechargeActionV3(paymentManager::kRechargeLog,
                                         gRechargeActionEnumV3::RequestRecharge, entrance_,
                                         gRechargeSubCategoryEnumV3::undefine,
                                         {{"productid", rid_},
                                          {"pushid", 0},
                                          {"label", gRechargeSubLabelEnumV3::default_},
                                          {"position", VornDGetRechargeLogPositon()}});
  paymentManager::normalGiftBuyClassify(rid_);
}
