// Message boards, mails, chat rooms, escort logs and teams in the store.
#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/world/escortDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/mailLogic.h"

namespace {

constexpr const char* kEscortSetting = "Escort:logView:channel~integer";

}  // namespace

std::string chatDataMgr::getAllianceMsgChatKey(int chatChannel, int chatSet,
                                               AllianceId allianceId) {
  return std::to_string(chatChannel) + "_" + std::to_string(chatSet) + "_" + allianceId.text();
}

Value chatDataMgr::getMailChatKey(int, int, int mailType, const Value& target) {
  if (mailType != gMailType::CHAT && mailType != gMailType::ALLIANCE_GROUP_MAIL) return {};
  return mailLogic::getKeyOfMailList(mailType, target);
}

// The `chatId` of a message sent by mail is the mail's id.
Value chatDataMgr::getMailStartMid(const Value& key) {
  const long long oldest = getStartId(gChatChannel::MAIL, gChatSet::TOTAL, key);
  return oldest ? Value(oldest) : Value();
}

int chatDataMgr::getChatRoomStartId(const Value& key) {
  int next = 1;
  if (Ref<ChatRows> messages = getChatRoomData(key))
    for (const ChatRecord& row : *messages) next += row.dataType() != gChatDataType::dataType_date;
  return next;
}

void chatDataMgr::cleanEscortData() {
  cleanFeed(gChatChannel::ESCORTKINGDOM, {});
  cleanFeed(gChatChannel::ESCORTALLIANCE, {});
}

Value chatDataMgr::getEscortChannel() {
  if (escortChannel_.isNothing()) escortChannel_ = VornDConfigGet(kEscortSetting);
  return escortChannel_;
}
void chatDataMgr::saveEscortChannel() {
  if (!escortChannel_.isNothing()) VornDConfigSet(kEscortSetting, escortChannel_);
}

// ---- new entries of open boards; a closed board shows its new entries when it opens again

// Whether the alliance's message board is open, even if another chat covers it.
bool chatDataMgr::isBoardOpen(AllianceId allianceId) const {
  const auto isIts = [&](const Value& info) { return info["allianceId"] == allianceId; };
  return !allianceId.isNothing() &&
         (isIts(curChatChannelInfo_) || std::ranges::any_of(tbChatChannelInfoStack_, isIts));
}

void chatDataMgr::sMsgNewAllianceMsg(const Table& message) {
  Value allianceId = message["allianceId"], entry = message["allianceMsg"];
  if (!isBoardOpen(allianceId)) return;
  addChatData({.place = {.chatChannel = gChatChannel::ALLIANCEMSG,
                         .key = getAllianceMsgChatKey(gChatChannel::ALLIANCEMSG, gChatSet::TOTAL,
                                                      allianceId)},
               .data = Table::list({entry}),
               .target = allianceId,
               .isNeedScroll = chatFunctions::getIsPlayerSelf(entry["uid"]) == true});
}

void chatDataMgr::dropSent(const ChatPlace& place) {
  cleanDataNode(place.chatChannel, place.chatSet, place.key);
  List& from = *list(place.chatChannel, place.chatSet, place.key);
  for (int i = from.rows->size(); i > 0; --i)
    if (!(*from.rows)[i].isUnsent()) from.rows->remove(i);
  from.exist.clear();
  from.realNum = 0;
}

void chatDataMgr::sMsgHistoryAllianceMsg(const Table& message) {
  Value allianceId = message["allianceId"], next = message["nextindex"];
  if (!isBoardOpen(allianceId)) return;
  std::string key = getAllianceMsgChatKey(gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, allianceId);
  auto board = getSetParam(gChatChannel::ALLIANCEMSG, gChatSet::TOTAL, key);
  const int start = message["startindex"].integer();
  // The newest page replaces the list, as it includes everything written so far. An older page is
  // ignored if it no longer continues the list, which may have been reset since.
  if (start <= 1)
    dropSent({.chatChannel = gChatChannel::ALLIANCEMSG, .key = key});
  else if (board && (*board)["nextIndex"].integer() != start)
    return;
  if (board) board->set("nextIndex", next);  // `next` is nothing at the end of the board
  onLoadSuccess({{"data", message["retdata"]["msglist"].table()},
                 {"chatChannel", gChatChannel::ALLIANCEMSG},
                 {"chatDataSet", gChatSet::TOTAL},
                 {"key", key},
                 {"more", !next.isNothing()},
                 {"target", allianceId},
                 {"isNeedScroll", false}});
}

// ---- escorts, whose controller keeps both logs

void chatDataMgr::sMsgEscortLogGetMsgSuccess(const Table& message) {
  const char* log = nullptr;
  int channel = message["chatChannel"].integer();
  if (channel == gChatChannel::ESCORTKINGDOM) log = "kingdomIntel";
  if (channel == gChatChannel::ESCORTALLIANCE) log = "allianceIntel";
  Value page =
      log ? askModule("escortIntelCtrl", log, {message["iBegin"], message["nCount"]}) : Value();
  onLoadSuccess({{"data", page.table()},
                 {"chatChannel", channel},
                 {"chatSet", message["chatSet"]},
                 {"more", !page.isNothing()},
                 {"isNeedScroll", false}});
}

void chatDataMgr::sMsgEscortNewMsg(const Table& message) { onNewMessage(message); }
