// Offers for the castle's current level, each of which can be bought once.

#include <algorithm>

#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/realm/shop/orders.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/privilegeGiftCtrl.h"
#include "app/state/shop/privilegeGiftRead.h"

namespace {

Table bring(PackId rid, const std::string&) {
  const Table goods = privilegeGiftRead::getGoods(rid);
  playerGoods::gainList(goods);
  push("MESSAGE_MAINCITY_CASTLE_GIFT_MSG", {{"success", true}});
  push("MESSAGE_SERVER_CASTLE_GIFT_CHANGED");
  return playerGoods::records(goods);
}
const FeatureEntry<PaidEffect> bought({gBuyType::PRIVILEGE_GIFT, &bring});

const Rule look(privilegeGiftCtrl::sendInitMsg,
                [] { return Answer("MESSAGE_SERVER_CASTLE_GIFT_CHANGED"); });

const Rule buy(privilegeGiftCtrl::sendBuyMsg, [](PackId rid) -> Answer {
  const Table offered = module<privilegeGiftCtrl>().getCurCanBuyRechargeID();
  if (std::ranges::none_of(offered.values(),
                           [&](const Value& id) { return id.num() == rid.num(); }))
    return refusal(kHasChanged);
  const Value gift = privilegeGiftRead::getRechargeGiftByID(rid);
  if (gift["isSpar"] != 1) return orders::check(rid);
  if (!playerGoods::pay(gIDDef::SPAR, gift["price"].num()))
    return refusal(gErrDef::Err_SPAR_NOT_REACH);
  return Answer(Table{{"rid", rid}, {"goods", orders::bring(rid)}});
});

}  // namespace
