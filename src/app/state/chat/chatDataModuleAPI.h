// The kingdom, alliance, area and camp chats as a server keeps them: pages of lines, and how far
// the player has read.
#pragma once

#include "app/state/base/order.h"
#include "app/state/base/playerModule.h"
#include "app/state/chat/chatRecords.h"

// What the server keeps for a channel.
struct KeptChannel : Record {
  RECORD(KeptChannel)
  FIELD(List<ChatServerRecord>, lines)  // the oldest first
  FIELD(long long, readId)
  FIELD(Table, talk)  // the lines that others will say, in order: {from, text}
  FIELD(int, talked)  // how many of these lines have been said
};

class chatDataModuleAPI : public PlayerModule {
 public:
  // ---- requests

  // Called when the player enters the game: loads the newest pages, and others begin to talk.
  static constexpr Question<void()> begin{"chatDataModuleAPI.begin"};
  // Requests a page of a gChatChannel and gChatSet. Answered by MESSAGE_CHAT_SERVER_LOAD_SUCCESS
  // with the lines before `startId` (0 for the newest). If `direction` is gDirection::BACKWARDS,
  // the page has the line `startId` and those after it instead. The newest line comes first.
  static constexpr Question<void(int chatChannel, int chatSet, const Value& requestId,
                                 long long startId, int pageSize, int direction)>
      load{"chatDataModuleAPI.load"};
  // Answered by MESSAGE_CHAT_SERVER_UN_READ_BACK {channel, chatId, num, hasRedPacket}.
  static constexpr Note<void(int chatChannel)> reqPromptInfo{"chatDataModuleAPI.reqPromptInfo"};
  static constexpr Note<void(int chatChannel, long long chatId)> readChatMsg{
      "chatDataModuleAPI.readChatMsg"};

  // ---- what was said

  KeptChannel channel(int chatChannel) const;
  // The line with the id `msgID`, not a copy; an empty record if there is none.
  ChatServerRecord find(const Value& msgID) const;
  ChatServerRecord findRedPacket(const Value& RID) const;
  Table getNewest(int chatChannel) const { return newestOf(chatChannel).lines; }
  static bool isIn(const ChatServerRecord& line, int chatSet);  // gChatSet

  // A page of a channel as the player reads it, without lines by players whom they have blocked.
  struct Page {
    Table lines;  // copies, the newest first
    bool hasMore = false;
  };
  Page pageOf(int chatChannel, int chatSet, long long startId, int pageSize, int direction) const;
  Page newestOf(int chatChannel) const;
  // Makes a line with a new id and what is known about its author.
  ChatServerRecord makeLine(int chatChannel, const Table& said) const;
};
