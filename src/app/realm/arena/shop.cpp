// The arena's shop: goods that are always there, and some that change.
#include "app/constdef/gameIDDef.h"
#include "app/realm/arena/day.h"
#include "app/realm/arena/replies.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"

namespace {

Table arena() { return records("arena"); }

// Buys the goods, or returns the error if that isn't possible.
std::string_view buy(const arenaGoods& goods, int bought, int count) {
  if (count < 1 || (goods.limit() > 0 && bought + count > goods.limit())) return kHasChanged;
  if (!playerGoods::pay(arenaRead::scoreId(), goods.value()[2].num() * count))
    return "Trial_new_text_53";
  playerGoods::gain(goods.item()[1], goods.item()[2].num() * count);
  return gErrDef::Err_None;
}

Answer changed() {
  push("MESSAGE_UI_ARENA_NOTIFY_COIN");
  return arenaReply();
}

const Rule buyGoods(arenaCtrl::reqBuyGood, [](int index, int shopId, int count) -> Answer {
  arenaDay::renew();
  const arenaCtrl& own = module<arenaCtrl>();
  if (const int place = own.getGoodsIndex(shopId)) {
    const int bought = own.getGoodsBuyNum(shopId).value_or(0);
    const std::string_view error = buy(arenaRead::staticGoods()[place], bought, count);
    if (error != gErrDef::Err_None) return refusal(error);
    arena()["boughtGoods"].table().setById(shopId, bought + count);
    return changed();
  }
  const arenaGoods goods = own.getRandomGoods()[index];
  if (goods.shopId() != shopId) return refusal(kHasChanged);
  const std::string_view error = buy(goods, goods.buyNum(), count);
  if (error != gErrDef::Err_None) return refusal(error);
  arenaGoods(arena()["randomGoods"][index]).buyNum(goods.buyNum() + count);
  return changed();
});

const Rule otherGoods(arenaCtrl::reqRefreshGood, []() -> Answer {
  arenaDay::renew();
  const int used = module<arenaCtrl>().getShopRefreshNum();
  if (used >= arenaRead::shopRefreshNum()) return refusal(kHasChanged);
  if (!playerGoods::pay(gIDDef::GOLD, arenaRead::getRefreshShopPrice(used)))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  arenaDay::drawGoods();
  arena().set("shopRefreshes", used + 1);
  return changed();
});

}  // namespace
