#include "app/state/chat/chatroomCtrl.h"

#include "app/state/base/explainedRefusal.h"
#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/messageNumber.h"

PLAYER_MODULE(chatroomCtrl);

static List<ChatRoom> rooms() { return records("chatRooms")["rooms"]; }

std::optional<ChatRoom> chatroomCtrl::getChatRoom(const Value& crid) const {
  for (const ChatRoom& room : rooms())
    if (room.crid().text() == crid.text()) return room;
  return {};
}

Request chatroomCtrl::reqChatRoomSendMsg(const Value& crid, const Table& msgData) {
  return hideLoss(ask("chatroomCtrl.reqChatRoomSendMsg", {crid, msgData, newMessageNumber()}));
}
Request chatroomCtrl::reqChatRoomReportChatMsgStatus(const Value& crid, const Table& serverMsg,
                                                     int status) {
  return quietly(
      ask("chatroomCtrl.reqChatRoomReportChatMsgStatus", {crid, serverMsg["msgid"], status}));
}
