// Chat rooms: players who talk among themselves.
#pragma once

#include <optional>

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"

struct ChatRoom : Record {
  RECORD(ChatRoom)
  FIELD(Value, crid)
  FIELD(std::string, name)
  FIELD(int, state)      // gChatRoomState
  FIELD(Value, owner)    // a player's id
  FIELD(Table, members)  // ids
  FIELD(Table, msgs)     // messages, the oldest first
};

class chatroomCtrl : public PlayerModule {
 public:
  std::optional<ChatRoom> getChatRoom(const Value& crid) const;

  // ---- requests: messages come as those of the channel CHATROOM, under the room's id

  // `iBegin` counts from the newest message, which is 1.
  static constexpr Question<void(const Value& crid, int iBegin, int num)> getChatRoomMsgs{
      "chatroomCtrl.getChatRoomMsgs"};
  // {chatType, content, …} with a gChatRoomChatType.
  Request reqChatRoomSendMsg(const Value& crid, const Table& msgData);
  // `status` is a gMsgStatus.
  static constexpr Note<void(const Value& crid, const Value& msgid, int status)>
      reqChatRoomReportChatMsgStatus{"chatroomCtrl.reqChatRoomReportChatMsgStatus"};

  // ---- the orders behind these requests
  static constexpr Order<void(const Value& crid, const Table& msgData, int number)> say{
      "chatroomCtrl.reqChatRoomSendMsg"};
};
