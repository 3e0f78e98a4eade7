// The tribute shop. The player can renew its offer for free from time to time, or immediately for
// gold.

#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/gameIDDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/companions/beautyCtrl.h"
#include "app/state/companions/beautyltCtrl.h"
#include "engine/system/digest.h"

namespace {

constexpr int kOffered = 8;
constexpr double kPause = 8 * 3600;

Table state() { return records("companions"); }
beautyCtrl& ctrl() { return module<beautyCtrl>(); }

void draw() {
  std::vector<Value> ids = beautyltCtrl::tributeIds().values();
  Table offer;
  while (!ids.empty() && offer.size() < kOffered) {
    const auto at = ids.begin() + std::ptrdiff_t(Random::whole(0, (long long)ids.size() - 1));
    offer.push(Table{{"nTributeId", *at}, {"nLastCount", 1}});
    ids.erase(at);
  }
  state().set("tributes", offer);
}

// Tells the screen that the next renewal is free, one second after the due time, because the
// screen's countdown ends then.
const FeatureEntry<Clockwork> nextIsFree({[](double before, double now) {
  const double told = ctrl().getNextRefreshTime() + 1;
  if (before < told && told <= now) push("MESSAGE_UI_BEAUTY_TRIBUTE_VIEW");
}});

std::string_view pay(int kind) {
  const double now = serviceFunctions::systemTime();
  if (kind == beautyCtrl::Free) {
    if (ctrl().getNextRefreshTime() > now) return kHasChanged;
    state().set("nextTribute", now + kPause);
    return gErrDef::Err_None;
  }
  const int number = ctrl().getTodayQuickCount() + 1;
  if (!playerGoods::pay(gIDDef::GOLD, beautyltCtrl::getFastTributeCost(number)))
    return gErrDef::Err_GOLD_NOT_REACH;
  state().set("quickTributes", number);
  return gErrDef::Err_None;
}

const Rule refresh(beautyCtrl::refreshTribute, [](int kind) -> Answer {
  if (kind != beautyCtrl::Info) {
    const std::string_view error = pay(kind);
    if (error != gErrDef::Err_None) return refusal(error);
    draw();
  }
  return {"MESSAGE_UI_BEAUTY_TRIBUTE_VIEW"};
});

const Rule buy(beautyCtrl::reqBuyTribute, [](ShopItemId tributeId) -> Answer {
  for (TributeGoods goods : ctrl().getAryTributes()) {
    if (goods.nTributeId() != tributeId.num() || goods.nLastCount() <= 0) continue;
    const BeautyTribute row = beautyltCtrl::getTributeData(tributeId);
    if (!playerGoods::pay(row.costId(), row.costCount()))
      return refusal(row.costId() == Value(gIDDef::GOLD).num() ? gErrDef::Err_GOLD_NOT_REACH
                                                               : gErrDef::Err_ITEM_NOT_REACH);
    goods.nLastCount(goods.nLastCount() - 1);
    playerGoods::gain(row.itemId(), row.itemCount());
    return {"MESSAGE_UI_BEAUTY_TRIBUTE_VIEW"};
  }
  return refusal(kHasChanged);
});

}  // namespace
