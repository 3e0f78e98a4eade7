// The kingdom, alliance, area and camp chats as a server keeps them: pages of what was said, and
// how far the player has read.
#pragma once

#include "app/state/base/playerModule.h"
#include "app/state/chat/chatRecords.h"

// What is kept of a channel.
struct KeptChannel : Record {
  RECORD(KeptChannel)
  FIELD(List<ChatServerRecord>, lines)  // the oldest first
  FIELD(long long, readId)
  FIELD(Table, talk)  // what others say in turn: {from, text}
  FIELD(int, talked)  // how often they have
};

class chatDataModuleAPI : public PlayerModule {
 public:
  // ---- requests

  // The player comes into the game: the newest pages, and others begin to talk.
  Request begin();
  // A page of a gChatChannel and gChatSet as MESSAGE_CHAT_SERVER_LOAD_SUCCESS, the newest line
  // first: those before `startId` (0: the newest), or with gDirection::BACKWARDS that one and those
  // after it.
  Request load(int chatChannel, int chatSet, const Value& requestId, long long startId,
               int pageSize, int direction);
  // MESSAGE_CHAT_SERVER_UN_READ_BACK {channel, chatId, num, hasRedPacket}.
  Request reqPromptInfo(int chatChannel);
  Request readChatMsg(int chatChannel, long long chatId);

  // ---- what was said

  KeptChannel channel(int chatChannel) const;
  // The line of that id, shared; an empty one when there is none.
  ChatServerRecord find(const Value& msgID) const;
  ChatServerRecord findRedPacket(const Value& RID) const;
  Table getNewest(int chatChannel) const { return newestOf(chatChannel).lines; }
  static bool isIn(const ChatServerRecord& line, int chatSet);  // gChatSet

  // What the player reads of a channel: nothing by those whom he shields.
  struct Page {
    Table lines;  // copies, the newest first
    bool hasMore = false;
  };
  Page pageOf(int chatChannel, int chatSet, long long startId, int pageSize, int direction) const;
  Page newestOf(int chatChannel) const;
  // A line with its number and what is known of whoever said it.
  ChatServerRecord makeLine(int chatChannel, const Table& said) const;
};
