// Cards of events and mini-games.
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/facade/chat/cards/cardOpening.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/state/activities/circusTroupeRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/player/lordInfoCtrl.h"

using namespace cardOpening;
using namespace gChatDataType;
using namespace gChatSysMsgType;

namespace {

void onMenuCommonView_eliminateGame_share(const SharedCard&) {
  // A client without the game gets a tip here, should the handler be reached although
  // opensSomething() is false.
  askIfThere("eliminateGameCommon", "enterGame");
}
// No system message belongs to this card, so it is found by its type alone.
const FeatureEntry<ChatCard> puzzle({.dataType = dataType_eliminateGame_share,
                                     .open = onMenuCommonView_eliminateGame_share,
                                     .needs = "eliminateGameCommon.enterGame"});

void onMenuCommonView_groupbuy_good(const SharedCard&) {
  // When the event is closed the tap does nothing, without a tip.
  if (isActivityOpen(gActivityTimeActivityID::GROUP_BUY)) openPanel("groupBuyView");
}
const FeatureEntry<ChatCard> groupBuy({.dataType = dataType_groupbuy_good,
                                       .open = onMenuCommonView_groupbuy_good,
                                       .messages = {{groupbuy_good}},
                                       .needs = "groupBuyView"});

void onMenuCommonView_worldcup_puzzle(const SharedCard&) {
  // As with the group purchase, a closed event ends the tap without a word.
  if (isActivityOpen(gActivityTimeActivityID::WORLDCUP_SIEGE_COMBAT))
    askModule("worldCupGameCommon", "enterGame");
}
// The handler reads nothing from the card, so nothing of the message's content has to be kept.
const FeatureEntry<ChatCard> worldCup({.dataType = dataType_worldcup_puzzle,
                                       .open = onMenuCommonView_worldcup_puzzle,
                                       .messages = {{worldcup_puzzle}},
                                       .keeps = ChatCard::Keeps::Nothing,
                                       .needs = "worldCupGameCommon.enterGame"});

void onMenuCommonView_solomonKey_reward(const SharedCard& s) {
  // The key's id lies in the message's values. They are there because this entry leaves `keeps` at
  // Content, which stores the whole content.
  openPanel("solomonKeyView", {s.values["item"]["keyID"]});
}
const FeatureEntry<ChatCard> solomonKey({.dataType = dataType_solomonKey_reward,
                                         .open = onMenuCommonView_solomonKey_reward,
                                         .messages = {{solomonKey_reward}},
                                         .needs = "solomonKeyView"});

// Makes three lines: the message's own text, the task of the player who shared it, and the
// matching task that a helper would get. The notice calls the player "name", while the text
// expects "lordName".
std::string circusTask(const Notice& n) {
  Value partner = circusTroupeRead::getCooprateTaskIdBySelfTaskId(n.v["taskId"]);
  return n.with({{"lordName", n.v["name"]}}) + "\n" +
         i18n("circus_text_19", {{"des1", taskDetailRead::getTaskDesDetail(n.v["taskId"])}}) +
         "\n" + i18n("circus_text_20", {{"des2", taskDetailRead::getTaskDesDetail(partner)}});
}

// The checks that need nothing from the circus module come first: where the player is from,
// whether the card is the player's own, and whether the event is open. Each refusal has its own
// tip, and the request goes out only if none applies.
void onMenuCommonView_circur_troupe(const SharedCard& s) {
  const Value& v = s.values;
  auto circus = [](const char* operation, const Args& args = {}) {
    return askModule("circusTroupeCtrl", operation, args);
  };
  Value task = v["taskId"], opener = v["openerId"], self = chatFunctions::getSelfId();
  if (module<lordInfoCtrl>().getSourceKid() > 0) return tip("circus_text_57");
  if (opener.num() == self.num()) return tip("circus_text_61");
  if (!isActivityOpen(gActivityTimeActivityID::CIRCUS_TROUPE)) return tip("common_text_2486");
  Value quest = circus("getHelperQuestByTaskId", {task});
  // The player may be helping already. That is so if the quest for this task names the player as
  // partner and the quests of the matching task include one under the opener's id. Both have to
  // hold; a partner of somebody else can go on.
  if (quest["nPartnerId"].num() == self.num() && quest["id"].num() == task.num()) {
    Value partner = circusTroupeRead::getCooprateTaskIdBySelfTaskId(task);
    if (!circus("getCoopQuestByTaskId", {partner}).table().byId(opener).isNothing())
      return tip("circus_text_62");
  }
  // A card is good for the day and the round in which it was shared: one from round 3 is refused
  // in round 4, even on the same day.
  if (!serviceFunctions::isSameDay(v["time"].num(), serviceFunctions::systemTime()) ||
      circus("getRound").num() != v["round"].num())
    return tip("circus_text_21");
  // The card's time goes along with the task and the opener, so the request names the very call
  // for help that was tapped.
  circus("reqApplyHelp", {task, opener, v["time"]});
}
// `needs` names the last operation that the handler calls; a client without it shows no link.
const FeatureEntry<ChatCard> circus({.dataType = dataType_circus_troupe,
                                     .open = onMenuCommonView_circur_troupe,
                                     .messages = {{circus_troupe, circusTask}},
                                     .needs = "circusTroupeCtrl.reqApplyHelp"});

std::string raceScore(const Notice& n) {
  // The score is read from shareData in the message's content, not from the notice's values as in
  // circusTask().
  return i18n("SeaWarfare_text_18", {{"num", n.content.table["shareData"]["maxScore"]}});
}

void onMenuCommonView_sea_war_activity(const SharedCard&) {
  constexpr int id = gActivityTimeActivityID::SEA_WAR_ACT;
  // Comes before the event screen is created, as removing the panels later would take that screen
  // away too.
  VornDRemoveAllPanelFromManager();
  if (!isActivityOpen(id)) return tip("common_text_2486");
  auto centre = VornDCreatePanel("eventUIShowView");
  // The screen gets the event's id before it is shown, and jumpToActivity then selects the event
  // on the open screen.
  centre->initData({id});
  centre->show();
  centre->call("jumpToActivity", {id});
}
// Without `needs` the link is shown in any client; a closed event is noticed at the tap.
const FeatureEntry<ChatCard> race({.dataType = dataType_race_time,
                                   .open = onMenuCommonView_sea_war_activity,
                                   .messages = {{race_time, raceScore}}});

}  // namespace
