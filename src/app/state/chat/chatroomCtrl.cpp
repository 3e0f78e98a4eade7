/*
 * Finds rooms in the `chatRooms` records and sends messages to them, each under a new number.
 */
#include "app/state/chat/chatroomCtrl.h"

#include "app/state/base/records.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/messageNumber.h"

PLAYER_MODULE(chatroomCtrl);

static List<ChatRoom> rooms() { return records("chatRooms")["rooms"]; }

std::optional<ChatRoom> chatroomCtrl::getChatRoom(const Value& crid) const {
  // Ids are compared as text, so the number 7 and the string "7" name the same room.
  for (const ChatRoom& room : rooms())
    if (room.crid().text() == crid.text()) return room;
  return {};
}

Request chatroomCtrl::reqChatRoomSendMsg(const Value& crid, const Table& msgData) {
  return hideLoss(say(crid, msgData, newMessageNumber()));
}
