#include "app/state/revival/lifeWaterCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/state/base/constantRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/putOff.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/items/playerGoods.h"
#include "app/state/player/lordInfoCtrl.h"

PLAYER_MODULE(lifeWaterCtrl);
MODULE_OPERATION(lifeWaterCtrl, getResurrectionState);

namespace {

constexpr double kAllHelped = 10;  // a rate
constexpr int kReward = 811004;

}  // namespace

lifeWaterCtrl::lifeWaterCtrl()
    : reviveCtrl("springs", "MESSAGE_SPRINGS_RESURGENCE_ARMY",
                 "MESSAGE_SPRINGS_RESURGENCE_STATE_CHANGE") {}

double lifeWaterCtrl::getCurItemCount() const { return playerGoods::count(revival_["item"]); }

Request lifeWaterCtrl::changeDeadScore() {
  return putOff("lifeWaterCtrl.changeDeadScore", [this] {
    double score = 0;
    for (const Table::Entry& kind : getTotalScore()) score += kind.value["score"].num();
    const double count =
        std::min(std::floor(score / constantRead::getValueByKey("DEATHSCORE").num()),
                 constantRead::getValueByKey("DEATHLIMIT").num());
    if (getIsReceive() || count < 1) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    setIsReceive(true);
    playerGoods::gain(kReward, count);
    answer("MESSAGE_SPRINGS_REWARD_RECEIVE",
           {{"data", Table{{"item", Table{{"id", kReward}, {"count", count}}}}}});
  });
}

// ---- the alliance's help

LifeWaterHelp lifeWaterCtrl::ownHelp() const {
  LifeWaterHelp own = revival_["ownHelp"].table();
  own.uid(double(module<lordInfoCtrl>().getBaseInfo().uid()));
  own.maxArmy(getTotalArmy());
  return own;
}

std::optional<LifeWaterHelp> lifeWaterCtrl::helpOf(const Value& uid) const {
  if (uid.isNothing() || uid.num() == module<lordInfoCtrl>().getBaseInfo().uid()) return ownHelp();
  for (const Value& help : revival_["help"].table().values())
    if (help["uid"].num() == uid.num()) return help.table();
  return {};
}

Request lifeWaterCtrl::reqGetHelpPlayerInfo(const Value& uid) {
  return putOff("lifeWaterCtrl.reqGetHelpPlayerInfo", std::tie(uid), [this](const Value& uid) {
    const std::optional<LifeWaterHelp> help = helpOf(uid);
    if (!help) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    answer("MESSAGE_SPRINGS_HELP_PLAYER_INFO", {{"data", help->table.copy()}});
  });
}

Request lifeWaterCtrl::reqGetHelpListInfo() {
  return putOff("lifeWaterCtrl.reqGetHelpListInfo", [this] {
    Table list;
    for (const Value& help : revival_["help"].table().values()) list.push(help.table().copy());
    list.push(ownHelp().table.copy());
    answer("MESSAGE_SPRINGS_HELP_PLAYER_LIST_INFO", {{"data", Table{{"list", list}}}});
  });
}

Request lifeWaterCtrl::reqHelpPlayerRelive(const Value& uid, int count) {
  return putOff("lifeWaterCtrl.reqHelpPlayerRelive", std::tie(uid, count),
                [this](const Value& uid, int count) {
                  constexpr const char* kBack = "MESSAGE_SPRINGS_HELP_PLAYER_BACK";
                  std::optional<LifeWaterHelp> help = helpOf(uid);
                  if (!help || help->relived() || help->count() + count > help->maxCount())
                    return answer(kBack, {{"err", gErrDef::Err_CONDITION_NOT_REACH}});
                  if (!playerGoods::pay(revival_["item"], count))
                    return answer(kBack, {{"err", gErrDef::Err_ITEM_NOT_REACH}});
                  help->count(help->count() + count);
                  help->rate(help->maxRate() * help->count() / help->maxCount());
                  answer(kBack,
                         {{"data", Table{{"uid", help->uid()},
                                         {"helpReliveInfo", Table{{"curCount", help->count()},
                                                                  {"curRate", help->rate()}}}}}});
                });
}

Request lifeWaterCtrl::reqSendHelpReliveArmy() {
  return putOff("lifeWaterCtrl.reqSendHelpReliveArmy", [this] {
    constexpr const char* kBack = "MESSAGE_SPRINGS_HELP_RELIVE_ARMY_BACK";
    LifeWaterHelp own = ownHelp();
    if (own.relived() || own.rate() <= 0)
      return answer(kBack, {{"err", gErrDef::Err_CONDITION_NOT_REACH}});
    own.relived(true);
    Table counts;
    for (const Table::Entry& e : revive(std::ceil(own.rate() * own.maxArmy() / kAllHelped)))
      counts.set(e.key.text(), e.value);
    answer(kBack, {{"data", Table{{"reliveRet", counts}}}});
  });
}

Request lifeWaterCtrl::reqSendHelpChat() {
  return putOff("lifeWaterCtrl.reqSendHelpChat", [this] {
    ownHelp().demandTime(serviceFunctions::systemTime());
    module<chatCtrl>().sendAllianceMessage({{"actId", gActivityTimeActivityID::KINGDOM_BATTLE}},
                                           gChatTypeDef::chat_content_help_resurrect_solider);
  });
}
