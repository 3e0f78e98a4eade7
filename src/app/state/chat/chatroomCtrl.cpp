#include "app/state/chat/chatroomCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/chat/chatDef.h"
#include "app/state/base/putOff.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/vipCtrl.h"

PLAYER_MODULE(chatroomCtrl);

namespace {

Table userOf(const Value& uid) {
  auto member = module<realmWorld>().lord(uid);
  if (!member) return {{"uid", uid}};
  bool isOwn = uid.num() == double(module<realmWorld>().own().uinfo().uid());
  PlayerInfo player = member->uinfo();
  const vipCtrl& vip = module<vipCtrl>();
  return {{"uid", uid},
          {"imageId", player.iconID()},
          {"avatar", player.avatar()},
          {"nickName", player.nickName()},
          {"isVip", isOwn && vip.isCurrentVipActived() ? Value(true) : Value()},
          {"vipLv", isOwn ? vip.getCurrentVipLv() : 0},
          {"alliance", player.allianceAbbr()},
          {"allianceId", member->minfo().aid()}};
}

// As a server sends it; the realm's file only names who wrote.
Table sentMessage(const ChatRoom& room, const Table& kept) {
  Table message = kept.deepCopy();
  if (!message["from"].isNothing()) message.set("user", userOf(message["from"]));
  message.set("chatroom", Table{{"crid", room.crid()}});
  return message;
}

}  // namespace

chatroomCtrl::chatroomCtrl() : rooms_(realm("chatRooms")["rooms"]) {
  for (ChatRoom room : rooms_) {
    long long id = 0;
    for (const Value& message : room.msgs().values()) message.table().set("msgid", ++id);
  }
}

std::optional<ChatRoom> chatroomCtrl::getChatRoom(const Value& crid) const {
  for (const ChatRoom& room : rooms_)
    if (room.crid().text() == crid.text()) return room;
  return {};
}

Request chatroomCtrl::getChatRoomMsgs(const Value& crid, int iBegin, int num) {
  return putOff("chatroomCtrl.getChatRoomMsgs", std::tie(crid, iBegin, num),
                [this](const Value& crid, int iBegin, int num) {
                  auto room = getChatRoom(crid);
                  if (!room) return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  Table all = room->msgs(), page;
                  int at = all.size() - std::max(iBegin, 1) + 1;
                  for (; at > 0 && page.size() < num; --at)
                    page.push(sentMessage(*room, all[at].table()));
                  answer("MESSAGE_CHAT_SERVER_LOAD_SUCCESS",
                         {{"chatChannel", gChatChannel::CHATROOM},
                          {"key", crid},
                          {"data", page},
                          {"more", at > 0}});
                });
}

Request chatroomCtrl::reqChatRoomSendMsg(const Value& crid, const Table& msgData) {
  return putOff("chatroomCtrl.reqChatRoomSendMsg", std::tie(crid, msgData),
                [this](const Value& crid, const Table& msgData) {
                  auto room = getChatRoom(crid);
                  if (!room || room->state() == gChatRoomState::KICKED)
                    return refuse(gErrDef::Err_ILLEGAL_PARAMS);
                  Table message{{"msgid", room->msgs().size() + 1},
                                {"msgType", gChatRoomMsgType::CHAT},
                                {"t", serviceFunctions::systemTime()},
                                {"from", module<realmWorld>().own().uinfo().uid()},
                                {"data", msgData.deepCopy()}};
                  room->msgs().push(message);
                  answer("MESSAGE_CHAT_SERVER_NEW_MESSAGE",
                         {{"chatChannel", gChatChannel::CHATROOM},
                          {"key", crid},
                          {"data", Table::list({sentMessage(*room, message)})},
                          {"isNeedScroll", true}});
                });
}

Request chatroomCtrl::reqChatRoomReportChatMsgStatus(const Value& crid, const Table& serverMsg,
                                                     int status) {
  return putOff("chatroomCtrl.reqChatRoomReportChatMsgStatus", std::tie(crid, serverMsg, status),
                [this](const Value& crid, const Table& serverMsg, int status) {
                  if (auto room = getChatRoom(crid))
                    for (const Value& message : room->msgs().values())
                      if (message["msgid"].num() == serverMsg["msgid"].num())
                        message.table().set("status", status);
                  answer();
                });
}
