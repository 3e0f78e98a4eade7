// The daily quests and their rewards. Everything is reset at the start of the server's day.

#include <algorithm>
#include <string>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/activities/meritRead.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/base/playerDeeds.h"
#include "app/state/overall/publicRead.h"
#include "engine/system/digest.h"

namespace {

const ConfigTable treasures("dailyTreasure");

newDailyQuestCtrl& quests() { return module<newDailyQuestCtrl>(); }
Table today(const char* part) { return records("dailyQuests")[part].table(); }

// Draws a new offer. Its item differs from the current one, and the player's castle level is high
// enough to use it, because the screen doesn't show required levels.
TreasureOffer draw(int index) {
  const Value present = quests().getTreasureInfo(index).item();
  Table offers;
  for (const Value& offer : treasures.value(index, "offers").table().values())
    if (offer["item"] != present && !publicRead::checkLevelCondition(offer["item"]))
      offers.push(offer);
  return offers[int(Random::whole(1, offers.size()))].table().copy();
}

// Adds war badges to some of the chests in the edition `zym`.
Table withBadges(Table rewards) {
  constexpr int kChests = 4;  // on average, one chest in `kChests` has badges
  if (gzym() && Random::whole(1, kChests) == 1)
    rewards.push(Table{{"id", gBadgeItemID::COMMON_BADGE_ID}, {"num", Random::whole(3, 5)}});
  return rewards;
}

const Rule openChest(newDailyQuestCtrl::requestDailyReward, [](int index) -> Answer {
  if (index < 1 || index > meritRead::chestCount()) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  if (quests().isDaiylChestClaimed(index)) return refusal(gErrDef::Err_HAVE_GETRWD);
  if (quests().getDailyPoint() < meritRead::getChestGoal(index))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  const Table rewards = withBadges(meritRead::getDailyChestRewards(index));
  for (const Value& reward : rewards.values()) playerGoods::gain(reward["id"], reward["num"].num());
  today("chests").setById(index, true);
  return {"MESSAGE_MERIT_DAILY_CHEST_CLAIMED", {{"index", index}, {"rewards", rewards}}};
});

const Rule refresh(newDailyQuestCtrl::requestRefreshTreasure, [](int index) -> Answer {
  const TreasureOffer offer = quests().getTreasureInfo(index);
  if (offer.table.isEmpty() || quests().isTreasureClaimed(index))
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  const bool isFree = offer.free() > 0;
  if (!isFree && !playerGoods::pay(gIDDef::GOLD, offer.cost()))
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  TreasureOffer next = draw(index);
  next.free(isFree ? offer.free() - 1 : 0);
  today("offers").setById(index, next);
  return {"MESSAGE_MERIT_TREASURE_REFRESH", {}, index};
});

const Rule buy(newDailyQuestCtrl::buyTreasure, [](int index, const Value& item) -> Answer {
  // The refusal shows the error to the player. The message tells the offer's screen that nothing
  // was bought.
  auto refuse = [index](std::string_view error) {
    push("MESSAGE_MERIT_TREASURE_PURCHASED", {{"err", error}, {"clientData", index}});
    return refusal(error);
  };
  const TreasureOffer offer = quests().getTreasureInfo(index);
  if (offer.table.isEmpty() || quests().isTreasureClaimed(index) ||
      quests().getDailyPoint() < meritRead::getTreasureScore(index))
    return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  // An earlier request of the player has replaced the offer.
  if (!(offer.item() == item)) return refuse("ZYM_common_text_4949");
  if (!playerGoods::pay(gIDDef::GOLD, offer.offPrice())) return refuse(gErrDef::Err_GOLD_NOT_REACH);
  playerGoods::gain(offer.item(), offer.num());
  today("treasures").setById(index, true);
  return {"MESSAGE_MERIT_TREASURE_PURCHASED", {}, index};
});

const FeatureEntry<DeedListener> deeds({[](PlayerDeed deed, double amount) {
  bool isCounted = false;
  for (int id : meritRead::getDailyQuests()) {
    const DailyQuestConfig quest = *meritRead::getDailyQuestConfig(id);
    const double done = today("quests").byId(id).num();
    if (quest.deed() != int(deed) || done >= quest.dailyTime()) continue;
    today("quests").set(std::to_string(id), std::min(done + amount, quest.dailyTime()));
    isCounted = true;
  }
  if (isCounted) push("MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS");
}});

const FeatureEntry<Clockwork> days({[](double before, double now) {
  if (serviceFunctions::isSameDayByServerTimeZone(before, now)) return;
  for (const char* part : {"quests", "chests", "treasures"})
    records("dailyQuests").set(part, Table());
  for (int i = 1; i <= meritRead::treasureCount(); ++i) today("offers").setById(i, draw(i));
  push("MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS");
}});

}  // namespace
