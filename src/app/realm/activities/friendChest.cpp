// The chest that friends of the social network help to open.

#include <algorithm>
#include <string>

#include "app/common/rules/serviceFunctions.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/activities/fbTreasureCtrl.h"

namespace {

// Keeps a single chest record that friends fill and the player empties. Each accepted help adds 20
// points, up to the chest's total. Opening pays out the rewards and turns the same record into the
// next chest, with a four-hour wait. The rules write through chest() and answer with the
// controller's data from shown().
constexpr double kHelp = 20, kStep = 20, kWait = 4 * 3600;

// Wraps the stored record, so changes made through a temporary chest() last.
FriendChest chest() { return records("friendChest"); }
Table shown() { return module<fbTreasureCtrl>().getData().table; }

Answer refuse(std::string_view error) {
  return {"MESSAGE_FACEBOOK_FLAGBACK_TREASUREERROR", {{"err", error}}};
}

const Rule look(fbTreasureCtrl::sendOpenPage, [] {
  return Answer("MESSAGE_FACEBOOK_FLAGBACK_OPENVIEWDATA", {{"retdate", shown()}});
});

const Rule open(fbTreasureCtrl::sendGetReward, []() -> Answer {
  if (FriendChest(shown()).state() != FriendChest::Full)
    return refuse(gErrDef::Err_FB_TREASURE_STATUS_ERROR);
  // The deep copy keeps the amounts paid out; the loop below raises the stored counts, which would
  // otherwise alter the reply too.
  const Table goods = chest().table["rewards"].table().deepCopy();
  for (const Value& item : goods.values()) playerGoods::gain(item["id"], item["count"].num());
  // The next chest needs more help, and contains more.
  for (const Value& item : chest().table["rewards"].table().values())
    item.table().set("count", item["count"].num() + 1);
  chest().lv(chest().lv() + 1);
  chest().cur(0);
  chest().total(chest().total() + kStep);
  chest().help(Table());
  chest().waitsUntil(serviceFunctions::systemTime() + kWait);
  return {"MESSAGE_FACEBOOK_FLAGBACK_REFRESHVIEWDATA",
          {{"retdate", shown()}, {"getReward", goods}}};
});

const Rule help(fbTreasureCtrl::sendHelp, [](const std::string& userId) -> Answer {
  // `friends` maps user ids to the names that the history keeps.
  const Value known = chest().table["friends"][userId];
  if (known.isNothing()) return refuse(gErrDef::Err_FB_TREASURE_LTZDID_ERROR);
  if (std::ranges::any_of(chest().help().values(),
                          [&](const Value& helped) { return helped.text() == userId; }))
    return refuse(gErrDef::Err_FB_TREASURE_HELPED);
  chest().help().push(userId);
  chest().history().push(Table{{"time", serviceFunctions::systemTime()}, {"name", known}});
  // With 40 of 50 points, a help gives 50, not 60.
  chest().cur(std::min(chest().cur() + kHelp, chest().total()));
  return {"MESSAGE_FACEBOOK_FLAGBACK_REFRESHVIEWDATA", {{"retdate", shown()}}};
});

// Lets each friend help again on a new day, and updates the screen when the wait for the next chest
// is over.
const FeatureEntry<Clockwork> days({[](double before, double now) {
  const bool isNewDay = !serviceFunctions::isSameDayByServerTimeZone(before, now);
  const double end = chest().waitsUntil();
  if (isNewDay) chest().help(Table());
  // Without a new day, this goes on only if before < end <= now, so the end of a wait is announced
  // once.
  if (!isNewDay && (end <= before || now < end)) return;
  push("MESSAGE_FACEBOOK_FLAGBACK_REFRESHVIEWDATA", {{"retdate", shown()}});
}});

}  // namespace
