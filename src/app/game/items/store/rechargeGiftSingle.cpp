#include "app/game/items/store/rechargeGiftSingle.h"

#include "app/common/language/i18n.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/account/gmCommands.h"
#include "app/facade/items/giftContents.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/facade/payment/rechargeAnalytics.h"
#include "app/facade/payment/rechargePrices.h"
#include "app/facade/payment/storePrices.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/privilegeGiftRead.h"
#include "app/state/shop/rechargeRead.h"

VIEW_CLASS(rechargeGiftSingle, .isPart = true);

namespace {

constexpr int kGoods = 4;  // as many as have room

Table goodsOf(const Value& rid) {
  const Value castleGift = privilegeGiftRead::getRechargeGiftByID(rid);
  return playerGoods::records(castleGift.isNothing() ? rechargeRead::getGoods(rid)
                                                     : castleGift["rewards"].table());
}

}  // namespace

void rechargeGiftSingle::ctor(const Args&) {
  bindCellTap(*buy_, own([this] { buy(); }));
}

void rechargeGiftSingle::showPack(const Value& rid, const Value& entrance, bool isFocused) {
  rid_ = rid;
  entrance_ = entrance;
  name_->setText(rechargeRead::getGiftName(rid));
  node().at("Image_focus").setVisible(isFocused);
  const double price = rechargeRead::getRechargePrice(rid);
  VornDSetRechargePriceString(
      *buy_, price > 0 ? paymentManager::judgePrice(rid, price).text : i18n("common_text_free"),
      price <= 0);
  const Table goods = goodsOf(rid);
  for (int i = 1; i <= kGoods; ++i) {
    auto item = cellChild<rewardEventItem>(node(), "CCS_rewardEventItem_" + std::to_string(i));
    item->node().setVisible(i <= goods.size());
    if (i <= goods.size()) item->initData({{"itemID", goods[i]["id"]}, {"num", goods[i]["count"]}});
  }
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
