// The springs of life: medals for the fallen, and help among the members of an alliance.

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/realm/alliance/members.h"
#include "app/realm/allianceWorks/pace.h"
#include "app/realm/base/rule.h"
#include "app/realm/shared/goods.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/recordWrites.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/revival/lifeWaterCtrl.h"

namespace {

constexpr double kMostHelped = 10;  // the highest rate: per cent of the fallen
constexpr int kMedal = 811004;

Table springs() { return records("revival")["springs"].table(); }

const Rule medals(lifeWaterCtrl::changeDeadScore, []() -> Answer {
  double score = 0;
  for (const Table::Entry& kind : springs()["score"].table()) score += kind.value["score"].num();
  const double count = std::min(std::floor(score / constantRead::getValueByKey("DEATHSCORE").num()),
                                constantRead::getValueByKey("DEATHLIMIT").num());
  if (springs()["isReceive"].isTrue() || count < 1)
    return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  springs().set("isReceive", true);
  playerGoods::gain(kMedal, count);
  return {"MESSAGE_SPRINGS_REWARD_RECEIVE",
          {{"data", Table{{"item", Table{{"id", kMedal}, {"count", count}}}}}}};
});

// ---- the alliance's help

LifeWaterHelp ownHelp() {
  const RecordsGoOn follows;  // these updates don't count as changes by a request
  LifeWaterHelp own = springs()["ownHelp"].table();
  own.uid(double(module<lordInfoCtrl>().getBaseInfo().uid()));
  own.maxArmy(std::ceil(module<lifeWaterCtrl>().getTotalArmy() * kMostHelped / 100));
  return own;
}

std::optional<LifeWaterHelp> helpOf(PlayerId uid) {
  if (uid.isNothing() || uid.num() == module<lordInfoCtrl>().getBaseInfo().uid()) return ownHelp();
  for (const Value& help : springs()["help"].table().values())
    if (help["uid"].num() == uid.num()) return help.table();
  return {};
}

double rateOf(const LifeWaterHelp& help) { return kMostHelped * help.count() / help.maxCount(); }

// Adds the rate, and the name and the portrait of the player who asks for help.
Table told(const LifeWaterHelp& help) {
  Table all = help.table.copy();
  all.merge({{"rate", rateOf(help)}, {"maxRate", kMostHelped}});
  if (const auto lord = module<realmWorld>().lord(help.uid()))
    all.merge({{"name", lord->uinfo().nickName()},
               {"head", lord->uinfo().iconID()},
               {"avatar", lord->uinfo().avatar()}});
  return all;
}

const Rule look(lifeWaterCtrl::reqGetHelpPlayerInfo, [](PlayerId uid) -> Answer {
  const std::optional<LifeWaterHelp> help = helpOf(uid);
  if (!help) return refusal(gErrDef::Err_CONDITION_NOT_REACH);
  return {"MESSAGE_SPRINGS_HELP_PLAYER_INFO", {{"data", told(*help)}}};
});

// Lists only members of the player's current alliance.
const Rule listAll(lifeWaterCtrl::reqGetHelpListInfo, []() -> Answer {
  const realmWorld& world = module<realmWorld>();
  Table list;
  for (const Value& help : springs()["help"].table().values())
    if (const auto lord = world.lord(help["uid"]);
        lord && lord->minfo().aid() == world.own().minfo().aid())
      list.push(told(help));
  list.push(told(ownHelp()));
  return {"MESSAGE_SPRINGS_HELP_PLAYER_LIST_INFO", {{"data", Table{{"list", list}}}}};
});

const Rule give(lifeWaterCtrl::reqHelpPlayerRelive, [](PlayerId uid, int count) -> Answer {
  constexpr const char* kBack = "MESSAGE_SPRINGS_HELP_PLAYER_BACK";
  std::optional<LifeWaterHelp> help = helpOf(uid);
  const bool isOpen =
      module<lifeWaterCtrl>().getResurrectionState() == gLifeWaterActivityState::OPEN;
  if (!isOpen || !help || count < 1 || help->relived() || help->count() + count > help->maxCount())
    return {kBack, {{"err", gErrDef::Err_CONDITION_NOT_REACH}}};
  if (!playerGoods::pay(springs()["item"], count))
    return {kBack, {{"err", gErrDef::Err_ITEM_NOT_REACH}}};
  help->count(help->count() + count);
  return {kBack,
          {{"data", Table{{"uid", help->uid()},
                          {"helpReliveInfo",
                           Table{{"curCount", help->count()}, {"curRate", rateOf(*help)}}}}}}};
});

// Soldiers revived with help are only counted in `helped`, not among those whom the player has
// revived. So the player can revive as many themselves as before.
const Rule reviveHelped(lifeWaterCtrl::reqSendHelpReliveArmy, []() -> Answer {
  constexpr const char* kBack = "MESSAGE_SPRINGS_HELP_RELIVE_ARMY_BACK";
  const lifeWaterCtrl& fallen = module<lifeWaterCtrl>();
  LifeWaterHelp own = ownHelp();
  if (own.relived() || own.count() <= 0)
    return {kBack, {{"err", gErrDef::Err_CONDITION_NOT_REACH}}};
  own.relived(true);
  const double dead = fallen.getUnResurrectionArmyCount();
  double left = std::min(dead, std::ceil(rateOf(own) * own.maxArmy() / kMostHelped));
  const double share = dead > 0 ? left / dead : 0;
  Table helped;
  for (const FallenArmy& army : fallen.getResurrectionHistory()) {
    const double back = std::min(std::ceil(fallen.getDeadCount(army) * share), left);
    if (back <= 0) continue;
    left -= back;
    playerGoods::gain(army.id(), back);
    helped.set(std::to_string(army.id()), back);
  }
  springs().set("helped", helped);
  return {kBack, {{"data", Table{{"reliveRet", helped.copy()}}}}};
});

const Rule askAll(lifeWaterCtrl::reqSendHelpChat, []() -> Answer {
  ownHelp().demandTime(serviceFunctions::systemTime());
  module<chatCtrl>().sendAllianceMessage({{"actId", gActivityTimeActivityID::KINGDOM_BATTLE}},
                                         gChatTypeDef::chat_content_help_resurrect_solider);
  return {};
});

// Allies help from time to time after the player has asked them.
const FeatureEntry<Clockwork> allies({[](double before, double now) {
  constexpr double kPause = 240;
  const double asked = springs()["ownHelp"]["demandTime"].num();
  const int gifts = asked > 0 ? timesBetween(std::max(before, asked), now, kPause) : 0;
  if (gifts < 1 || !anyAlly() ||
      module<lifeWaterCtrl>().getResurrectionState() != gLifeWaterActivityState::OPEN)
    return;
  LifeWaterHelp own = ownHelp();
  const int left = own.maxCount() - own.count();
  if (left < 1 || own.relived() || own.maxArmy() <= 0) return;
  own.count(own.count() + std::min(gifts, left));
  push("MESSAGE_SPRINGS_HELP_PLAYER_INFO", {{"data", told(own)}});
}});

}  // namespace
