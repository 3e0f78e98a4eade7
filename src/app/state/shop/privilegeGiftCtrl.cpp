#include "app/state/shop/privilegeGiftCtrl.h"

#include <algorithm>

#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/putOff.h"
#include "app/state/city/cityBase.h"
#include "app/state/items/playerGoods.h"
#include "app/state/shop/paidOrders.h"
#include "app/state/shop/privilegeGiftRead.h"

PLAYER_MODULE(privilegeGiftCtrl);
MODULE_OPERATION(privilegeGiftCtrl, getGiftVersion);
MODULE_OPERATION(privilegeGiftCtrl, IsDollarGiftType);
MODULE_OPERATION(privilegeGiftCtrl, getCurCanBuyRechargeID);

namespace {

const FeatureEntry<PaidEffect> bought({gBuyType::PRIVILEGE_GIFT,
                                       [](const Value& rid, const Value&) {
                                         return module<privilegeGiftCtrl>().bring(rid);
                                       }});

}  // namespace

int privilegeGiftCtrl::getGiftVersion() const { return gCastleGiftVersion::VERSION_3; }
bool privilegeGiftCtrl::IsDollarGiftType() const { return true; }

Table privilegeGiftCtrl::getCurCanBuyRechargeID() const {
  Table ids;
  for (const Value& id : privilegeGiftRead::getGiftsOfLevel(playerCity().getCastleLv()).values())
    if (module<paidOrders>().bought(id) == 0) ids.push(id);
  return ids;
}

std::optional<privilegeGiftCtrl::Offer> privilegeGiftCtrl::getUpgradeLvAndRid() const {
  const Table ids = getCurCanBuyRechargeID();
  if (ids.isEmpty()) return {};
  return Offer{playerCity().getCastleLv(), ids[1]};
}

Request privilegeGiftCtrl::sendInitMsg() {
  return putOff("privilegeGiftCtrl.sendInitMsg",
                [this] { answer("MESSAGE_SERVER_CASTLE_GIFT_CHANGED"); });
}

Request privilegeGiftCtrl::sendBuyMsg(const Value& rid) {
  return putOff("privilegeGiftCtrl.sendBuyMsg", std::tie(rid), [this](const Value& rid) {
    const bool isOffered = std::ranges::any_of(
        getCurCanBuyRechargeID().values(), [&](const Value& id) { return id.num() == rid.num(); });
    if (!isOffered) return refuse(gErrDef::Err_ATY_BUY_COUNT_LIMIT);
    const Value gift = privilegeGiftRead::getRechargeGiftByID(rid);
    if (gift["isSpar"] != 1) return void(rechargeCheckReq(rid));
    if (!playerGoods::pay(gIDDef::SPAR, gift["price"].num()))
      return refuse(gErrDef::Err_SPAR_NOT_REACH);
    answer({{"rid", rid}, {"goods", module<paidOrders>().bring(rid)}});
  });
}

Table privilegeGiftCtrl::bring(const Value& rid) {
  const Value gift = privilegeGiftRead::getRechargeGiftByID(rid);
  Table goods = gift["rewards"].table();
  if (double points = gift["vipPoint"].num(); points > 0) {
    goods.push(gIDDef::VIP_POINT);
    goods.push(points);
  }
  for (const Value& more : gift["alliancegift"].table().values()) goods.push(more);
  playerGoods::gainList(goods);
  announce("MESSAGE_MAINCITY_CASTLE_GIFT_MSG", {{"success", true}});
  announce("MESSAGE_SERVER_CASTLE_GIFT_CHANGED");
  return playerGoods::records(goods);
}
