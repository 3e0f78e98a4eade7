// The alliance's storehouse, where members dig up treasures and help each other to open them.

#include <algorithm>
#include <cmath>
#include <optional>
#include <vector>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/panelDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/alliance/presence.h"
#include "app/realm/alliance/tellAllies.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/realm/shared/hasChanged.h"
#include "app/state/allianceWorks/allianceTreasureCtrl.h"
#include "app/state/base/configTable.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/ownUid.h"
#include "engine/system/digest.h"

namespace {

const ConfigTable kinds("allianceTreasure");

constexpr int kOffered = 5;
constexpr int kDigs = 4, kHelps = 3;  // a day
constexpr double kFreeDigPause = 4 * 3600;
constexpr double kRefreshInterval = 6 * 3600;
constexpr double kHelpedShare = 0.5;  // share of the opening time that a helper saves
// Seconds between two answers of allies to calls for help, and between two treasures that allies
// dig up. At most `kWaiting` of their treasures wait for the player.
constexpr double kAnswerPause = 600, kAlliesDigPause = 2 * 3600;
constexpr int kWaiting = 3;

allianceTreasureCtrl& house() { return module<allianceTreasureCtrl>(); }
Table state() { return records("allianceTreasures"); }
// The list wraps the record's own table, so pushing or removing changes the storehouse itself.
List<Treasure> treasures(const char* list) { return state()[list]; }

// Places start at 1, and 0 means not found. The player's own treasures carry no owner and are
// looked up with uid 0.
int placeOf(const char* list, long long ownUid, int index) {
  const List<Treasure> all = treasures(list);
  for (int i = 1; i <= all.size(); ++i)
    if (all[i].index() == index && all[i].ownUid() == ownUid) return i;
  return 0;
}

std::optional<Treasure> find(const char* list, long long ownUid, int index) {
  const int place = placeOf(list, ownUid, index);
  return place ? std::optional(treasures(list)[place]) : std::nullopt;
}

// Creates a treasure of a random kind.
Treasure draw() {
  std::vector<Value> ids;
  for (const Table::Entry& e : kinds.rows()) ids.push_back(parseNumber(e.key.text()));
  const Value id = ids.empty() ? Value() : ids[Random::whole(0, ids.size() - 1)];
  // A deep copy, because the index and times set on a treasure must not reach the shared row of
  // its kind.
  Treasure treasure = kinds.row(id).deepCopy();
  constexpr int kNumbers = 1000000;  // far more than there are treasures at a time
  // Runs from 1 to 1000000 and starts over: after 999999 comes 1000000, and after that 1 + 0 = 1.
  // An index is never 0, and a negative stored value is treated as 0.
  const int index = 1 + std::max(0, state()["lastIndex"].integer()) % kNumbers;
  state().set("lastIndex", index);
  treasure.teasureID(id.integer());
  treasure.index(index);
  return treasure;
}

// Replaces the whole offer, including treasures not dug up, and restarts the six hours. A refresh
// for gold therefore also puts off the next free one.
void fillOffer() {
  List<Treasure> offer;
  for (int i = 0; i < kOffered; ++i) offer.push(draw());
  state().merge(
      {{"offer", offer}, {"refreshTime", serviceFunctions::systemTime() + kRefreshInterval}});
}

void tellBadges() {
  push("MESSAGE_GREEN_POINT_UPDATE", {{"type", GREEN_POINT_NOTICE_TYPE::ALLIANCE}});
}

const Rule look(allianceTreasureCtrl::reqInitData,
                [] { return Answer("MESSAGE_ALLIANCE_TREASURE_INIT_BACK"); });

// `price` is what the player was shown. If a refresh costs more now, the treasures have just been
// refreshed for free, so there is nothing left to do.
const Rule refresh(allianceTreasureCtrl::refresh, [](double price) -> Answer {
  const double cost = house().getRefreshCostGold();
  // An empty answer: nothing is paid, and the offer stays as it is.
  if (price < cost) return {};
  if (!playerGoods::pay(gIDDef::GOLD, cost)) {
    push("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH", {{"err", gErrDef::Err_GOLD_NOT_REACH}});
    return refusal(gErrDef::Err_GOLD_NOT_REACH);
  }
  fillOffer();
  return {"MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH", {{"isRefresh", true}}};
});

// ---- digging

// The player never pays more than the `price` shown: another dig may have used up the free one.
const Rule dig(allianceTreasureCtrl::dig, [](int index, double price) -> Answer {
  const int place = placeOf("offer", 0, index);
  const auto button = house().getDigBtnStatus();
  if (!place) return refusal(kHasChanged);
  if (button.status == gTreasureBtnStatus::UNDIG || house().getJoin1hourTime() > 0)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  if (button.gold > price) return refusal(kHasChanged);
  if (!playerGoods::pay(gIDDef::GOLD, button.gold)) return refusal(gErrDef::Err_GOLD_NOT_REACH);
  const double now = serviceFunctions::systemTime();
  // Only a free dig starts the four-hour pause. A dig for gold leaves the time of the next free
  // one alone.
  if (button.status == gTreasureBtnStatus::FREE) state().set("freeTime", now + kFreeDigPause);
  // Free or paid, a dig uses up one of the day's chances.
  state().set("leftChance", house().getLeftChance() - 1);
  // The treasure moves from the offer to the dug ones, and its place stays empty until the next
  // fillOffer. Its opening time runs from the dig, not from when it was offered.
  Treasure treasure = treasures("offer").table.remove(place);
  treasure.endTime(now + treasure.openTime());
  treasures("dug").push(treasure);
  return {"MESSAGE_ALLIANCE_STORE_DIG_REFRESH", {{"index", index}}};
});

void callFor(const Treasure& treasure, long long uid) {
  tellAllies(uid, {{"chatSysMsgType", gChatSysMsgType::alliance_treasure},
                   {"values",
                    Table{{"teasureID", treasure.teasureID()}, {"quality", treasure.quality()}}}});
}

const Rule callHelp(allianceTreasureCtrl::reqCallHelp, [](int index) -> Answer {
  auto treasure = find("dug", 0, index);
  if (!treasure) return refusal(gErrDef::Err_ILLEGAL_PARAMS);
  // Calling again for the same treasure gets the same answer but doesn't send allies another
  // message.
  if (!treasure->isHelpCalled()) callFor(*treasure, ownUid());
  treasure->isHelpCalled(true);
  return {"MESSAGE_ALLIANCE_TREASURE_DIGLIST_REFRESH"};
});

// ---- helping

const Rule help(allianceTreasureCtrl::reqHelpAlies, [](long long ownUid, int index) -> Answer {
  const auto help = house().getHelpDigStatus(ownUid, index);
  if (help.status != gTreasureHelpStatus::CAN_HELP) return refusal(kHasChanged);
  // Starts the player's help. The treasure stays on the list until `receive` hands out its reward.
  find("help", ownUid, index)->helpEndTime(serviceFunctions::systemTime() + help.totalTime);
  state().set("helpCount", house().getHelpCount() - 1);
  return {"MESSAGE_ALLIANCE_TREASURE_HELPLIST_REFRESH"};
});

const Rule helpForGold(allianceTreasureCtrl::reqHelpAliesByGold,
                       [](long long ownUid, int index) -> Answer {
                         const auto help = house().getHelpDigStatus(ownUid, index);
                         const bool isNew = help.status == gTreasureHelpStatus::CAN_HELP;
                         // Gold either helps at once or finishes help that is already under way.
                         // In any other state there is nothing to pay for.
                         if (!isNew && help.status != gTreasureHelpStatus::HELPED)
                           return refusal(kHasChanged);
                         // The price that the player was shown: the full price, reduced as time
                         // passes.
                         const double price =
                             std::max(1.0, std::floor(help.gold * help.time / help.totalTime));
                         // With `gold` 10, `time` 900 and `totalTime` 3600, 2.5 is rounded down to
                         // 2. The price never falls below 1, however little time is left.
                         if (!playerGoods::pay(gIDDef::GOLD, price))
                           return refusal(gErrDef::Err_GOLD_NOT_REACH);
                         // Help that is under way took its share of the daily count when it began,
                         // so only new help is counted here.
                         if (isNew) state().set("helpCount", house().getHelpCount() - 1);
                         // Ending now makes the help complete at once. The time also marks the
                         // treasure as helped with, so alliesCollect won't take it away.
                         find("help", ownUid, index)->helpEndTime(serviceFunctions::systemTime());
                         tellBadges();
                         return {"MESSAGE_ALLIANCE_TREASURE_HELPLIST_REFRESH"};
                       });

const Rule receive(allianceTreasureCtrl::reqReceive,
                   [](int type, long long ownUid, int index) -> Answer {
                     const bool isOwn = type == 1;
                     const char* list = isOwn ? "dug" : "help";
                     // Type 1 means the player's own treasure, which is stored without an owner;
                     // any other type means an ally's.
                     const int place = placeOf(list, isOwn ? 0 : ownUid, index);
                     const bool isReady = isOwn ? house().getDigedBtnStatus(index).status ==
                                                      gTreasureDigStatus::REWARD
                                                : house().getHelpDigStatus(ownUid, index).status ==
                                                      gTreasureHelpStatus::REWARD;
                     if (!place || !isReady) return refusal(kHasChanged);
                     // Once removed, the treasure can't be claimed again: a second request finds
                     // no place and is refused.
                     const Treasure treasure = treasures(list).table.remove(place);
                     playerGoods::gainList(treasure.award());
                     tellBadges();
                     if (isOwn) return {"MESSAGE_ALLIANCE_TREASURE_DIGLIST_REFRESH"};
                     return {"MESSAGE_ALLIANCE_TREASURE_HELPLIST_REFRESH"};
                   });

// ---- changes over time

// Allies answer the player's calls for help. Each saves half of a treasure's opening time.
bool answerCalls(int count, double now) {
  bool isHelped = false;
  for (Treasure treasure : treasures("dug")) {
    // A treasure gets at most one helper: the stored nickname shows that an ally has already come.
    // Treasures that are already open need none.
    if (!treasure.isHelpCalled() || !treasure.assistNickName().empty() || treasure.endTime() <= now)
      continue;
    const auto ally = anyAlly();
    // `count` is how many answers fit into the time that has passed, so with 2, the first two
    // waiting treasures are helped and the rest wait.
    if (!ally || count-- < 1) break;
    showUp(ally->uinfo().uid());
    treasure.assistNickName(ally->uinfo().nickName());
    // Saves half of the full opening time, not of what is left. With an opening time of 7200
    // seconds and 5000 left, 1400 remain; with 3000 left it opens now. Stopping at `now` keeps the
    // end within the current span, where `works` notices that it has opened.
    treasure.endTime(std::max(now, treasure.endTime() - treasure.openTime() * kHelpedShare));
    isHelped = true;
  }
  return isHelped;
}

bool isAlly(long long uid) {
  const auto lord = module<realmWorld>().lord(uid);
  // An owner who can't be found counts as having left.
  return lord && lord->minfo().aid() == ownMember().minfo().aid();
}

// Removes allies' treasures that the player hasn't helped with, once they open or their owner has
// left the alliance. Returns whether there were any.
bool alliesCollect(double now) {
  List<Treasure> all = treasures("help");
  const int before = all.size();
  for (int i = before; i > 0; --i)
    if (all[i].helpEndTime() <= 0 && (all[i].endTime() <= now || !isAlly(all[i].ownUid())))
      all.table.remove(i);
  return all.size() < before;
}

bool alliesDig(int count, double now) {
  bool isNew = false;
  // Treasures helped with but not yet received also take up places. With one on the list and a
  // count of 5, only two more are dug up.
  for (; count > 0 && treasures("help").size() < kWaiting; --count) {
    const auto ally = anyAlly();
    if (!ally) break;
    Treasure treasure = draw();
    treasure.ownUid(ally->minfo().uid());
    treasure.helpEndTime(0);
    treasure.endTime(now + treasure.openTime());
    treasures("help").push(treasure);
    callFor(treasure, treasure.ownUid());
    isNew = true;
  }
  return isNew;
}

// Updates the storehouse as time passes: allies help and dig, treasures open, and new ones are
// offered.
const FeatureEntry<Clockwork> works({[](double before, double now) {
  // Leaves out `before` and includes `now`, so a moment on the border between two adjoining spans
  // is noticed once, not twice.
  auto hasEnded = [=](double time) { return time > before && time <= now; };
  const bool isNowOpen =  // for a new member
      hasEnded(ownMember().minfo().joinTime() + allianceTreasureCtrl::kJoinPause);
  // The call stands before the `||` so that it runs even for a player who can only now start
  // digging.
  bool isMineChanged = answerCalls(timesBetween(before, now, kAnswerPause), now) || isNowOpen;
  const bool isNewDay = !serviceFunctions::isSameDayByServerTimeZone(before, now);
  // Sets the counts instead of adding to them, so unused digs and helps don't carry over to the
  // next day.
  if (isNewDay) state().merge({{"leftChance", kDigs}, {"helpCount", kHelps}});
  // Collecting comes before digging, because the places it frees count towards the limit of
  // waiting treasures. It stands first in the `||`, so a new day can't skip it.
  bool isHelpChanged = alliesCollect(now) || isNewDay || isNowOpen;
  isHelpChanged |= alliesDig(timesBetween(before, now, kAlliesDigPause), now);
  for (const Treasure& treasure : treasures("dug")) isMineChanged |= hasEnded(treasure.endTime());
  for (const Treasure& treasure : treasures("help"))
    isHelpChanged |= hasEnded(treasure.helpEndTime());
  if (isMineChanged) push("MESSAGE_ALLIANCE_TREASURE_DIGLIST_REFRESH");
  if (isHelpChanged) push("MESSAGE_ALLIANCE_TREASURE_HELPLIST_REFRESH");
  if (isMineChanged || isHelpChanged) tellBadges();

  const bool isOfferOver = state()["refreshTime"].num() <= now;
  if (isOfferOver) fillOffer();
  // `isRefresh` tells the screen that the treasures themselves are new. On a new day or at the end
  // of the joining pause they stay, and only what the player may do with them has changed.
  if (isOfferOver) {
    push("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH", {{"isRefresh", true}});
  } else if (isNewDay || isNowOpen) {
    push("MESSAGE_ALLIANCE_TREASURE_LIST_REFRESH");
  }
}});

}  // namespace
