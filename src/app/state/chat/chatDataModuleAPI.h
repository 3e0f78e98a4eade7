// The kingdom, alliance, area and camp chats as a server keeps them: pages of what was said, how
// far the player has read, and what others say while he plays.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/state/base/playerModule.h"
#include "app/state/chat/chatRecords.h"
#include "engine/base/scheduler.h"

class chatDataModuleAPI : public PlayerModule {
 public:
  chatDataModuleAPI();
  ~chatDataModuleAPI() override;

  // ---- requests

  // A page of a gChatChannel and gChatSet as MESSAGE_CHAT_SERVER_LOAD_SUCCESS, the newest line
  // first: those before `startId` (0: the newest), or with gDirection::BACKWARDS that one and those
  // after it.
  Request load(int chatChannel, int chatSet, const Value& requestId, long long startId,
               int pageSize, int direction);
  // MESSAGE_CHAT_SERVER_UN_READ_BACK {channel, chatId, num, hasRedPacket}.
  Request reqPromptInfo(int chatChannel);
  Request readChatMsg(int chatChannel, long long chatId);

  // ---- what a server does by itself

  // The player comes into the game: the newest pages, and others begin to talk.
  void begin();
  // Somebody says something: everybody gets it as MESSAGE_CHAT_SERVER_NEW_MESSAGE.
  void say(int chatChannel, const Value& uid, int contentType, const Value& content,
           const Table& more = {});

  // ---- for the other controllers of the chat

  // The line of that id, shared; an empty one when there is none.
  ChatServerRecord find(const Value& msgID) const;
  ChatServerRecord findRedPacket(const Value& RID) const;
  Table getNewest(int chatChannel) const { return newestOf(chatChannel).lines; }

 private:
  struct Channel {
    std::vector<ChatServerRecord> lines;  // the oldest first
    long long readId = 0;
    Table talk;  // what others say in turn: {from, text}
    int talked = 0;
  };
  // What the player reads of a channel: nothing by those whom he shields.
  struct Page {
    Table lines;  // copies, the newest first
    bool hasMore = false;
  };
  Page pageOf(int chatChannel, int chatSet, long long startId, int pageSize, int direction) const;
  Page newestOf(int chatChannel) const;
  ChatServerRecord makeLine(int chatChannel, const Table& said);
  void othersTalk();
  void forgetAlliance();

  std::map<int, Channel> channels_;
  TimerId talking_ = 0;
};
