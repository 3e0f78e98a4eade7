// Chat rooms, in which a few players talk among themselves.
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

  // ---- requests; the room's messages arrive on the channel CHATROOM, with its id as `key`

  // `iBegin` counts from the newest message, which is 1.
  static constexpr Question<void(const Value& crid, int iBegin, int num)> getChatRoomMsgs{
      "chatroomCtrl.getChatRoomMsgs"};
  // `msgData` is {chatType, content, …} with a gChatRoomChatType.
  Request reqChatRoomSendMsg(const Value& crid, const Table& msgData);
  // `status` is a gMsgStatus.
  static constexpr Note<void(const Value& crid, const Value& msgid, int status)>
      reqChatRoomReportChatMsgStatus{"chatroomCtrl.reqChatRoomReportChatMsgStatus"};

  // ---- the order that `reqChatRoomSendMsg` sends
  static constexpr Order<void(const Value& crid, const Table& msgData, int number)> say{
      "chatroomCtrl.reqChatRoomSendMsg"};
};
