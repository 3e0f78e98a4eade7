// Stores all chat messages: a list for each channel and gChatSet, or, in channels with several
// conversations, for each of their keys. Screens use these lists themselves, not copies.
#pragma once

#include <map>
#include <string>
#include <tuple>
#include <unordered_map>
#include <vector>

#include "app/constdef/chat/chatDef.h"
#include "app/constdef/ids.h"
#include "app/facade/chat/chatMgrs.h"
#include "app/state/chat/chatRecords.h"

// Names a list of messages in the store.
struct ChatPlace {
  int chatChannel = 0;            // gChatChannel
  int chatSet = gChatSet::TOTAL;  // gChatSet
  Value key = {};                 // identifies the conversation
};

// Messages to add to a list.
struct ChatBatch {
  ChatPlace place;
  Table data;              // server data, or ChatRecords if `isWrapped`
  bool isHistory = false;  // from the history, not new
  int direction = gDirection::FORWARD;
  Value more = {};
  Value target = {};  // the alliance, for a message board
  bool isWrapped = false;
  bool isNeedScroll = false;
};

class chatDataMgr : public chatBaseMgr {
 public:
  void init() override;
  void reset() override;
  void registerMessageListener() override;

  // ---- lists

  // The list of messages, made when it is first asked for. Null when the channel has several
  // conversations and `key` names none.
  Ref<ChatRows> getData(int chatChannel, int chatSet, const Value& key = {});
  Ref<ChatRows> getData(const ChatPlace& p) { return getData(p.chatChannel, p.chatSet, p.key); }
  bool hasData(int chatChannel, int chatSet, const Value& key = {}) const;
  // All conversations of a set.
  std::vector<ChatPlace> getDataSet(int chatChannel, int chatSet) const;
  Ref<ChatRows> getKingdomData(int chatSet) { return getData(gChatChannel::KINGDOM, chatSet); }
  Ref<ChatRows> getAllianceData(int chatSet) { return getData(gChatChannel::ALLIANCE, chatSet); }
  Ref<ChatRows> getAreaData(int chatSet) { return getData(gChatChannel::AREA, chatSet); }
  Ref<ChatRows> getCampData(int chatSet) { return getData(gChatChannel::CAMP, chatSet); }

  // Finds a message of a public chat, or of a conversation by mail, by its id.
  bool hasExistData(int chatChannel, int chatSet, const Value& key, long long chatId) const;
  ChatRecord getExistDataByChatId(int chatChannel, int chatSet, const Value& key,
                                  long long chatId) const;
  void addExtraRealNum(int chatChannel, int chatSet, const Value& key, int n);
  int getExtraRealNum(int chatChannel, int chatSet,
                      const Value& key = {}) const;  // number of messages
  // The id of the oldest message, from which the history continues; 0 if there is none.
  long long getStartId(int chatChannel, int chatSet, const Value& key = {});
  // The id of the newest message that the server knows; 0 if there is none.
  long long getReadChatId(const ChatPlace& place);
  // The newest message, which may still be on its way to the server. Skips messages that got lost;
  // empty if there is none.
  ChatRecord getNewest(const ChatPlace& place);
  // Sets whether a message is being sent or translated, or got lost, and updates its row and the
  // main screen.
  void setNetStatus(ChatRecord record, int netStatus);

  // ---- adding

  void addChatData(const ChatBatch& batch);
  // If `record` is the server's copy of a message that the player is sending, marks that message as
  // sent. Returns whether it was such a copy.
  bool updateIfExistSending(const ChatPlace& place, const ChatRecord& record);
  void updateChatId(ChatRecord localRecord, const ChatRecord& serverRecord);
  void onLoadSuccess(const Table& payload);
  void onNewMessage(const Table& payload);

  // ---- tidying

  // Empties a list, or without a key all conversations of the set. A screen that shows the list
  // keeps the old messages until it calls `getData` again.
  void cleanData(int chatChannel, int chatSet, const Value& key = {});
  // Detaches the messages of a list from the rows that showed them.
  void cleanDataNode(int chatChannel, int chatSet, const Value& key = {});
  void cleanKingdomAllianceDataNode();
  void cleanAllianceData();
  void cleanAreaData();
  // Clears the stored size of the message's text, so that its row measures the text again.
  static void resetMetaInfo(ChatRecord record);
  // Renews the texts and translations in the public channels after the player has chosen another
  // language.
  void refreshLanguage();

  // ---- the chat on the screen: {chatChannel, chatSet, key} and fields that its screen adds;
  // nothing when no chat is shown

  void setChatChannelInfo(const Value& info) { curChatChannelInfo_ = info; }
  Value getChatChannelInfo() const { return curChatChannelInfo_; }
  Value getChatChannel() const { return curChatChannelInfo_["chatChannel"]; }
  void pushChatChannelInfo();
  Value popChatChannelInfo();
  // Removes a chat that has closed from the open ones, even if another chat covers it. `info` is
  // the table that the closed chat passed to `setChatChannelInfo`.
  void leaveChatChannel(const Table& info);

  // ---- the channel chosen on the main screen

  void setGChatChannel(int chatChannel) { mChatChannel_ = chatChannel; }
  int getGChatChannel();
  void saveGChatChannel();

  // ---- parameters of a list's requests

  // The parameters of a list's requests, such as the index at which its history continues. Nothing
  // if the channel has several conversations and `key` names none.
  std::optional<Table> getSetParam(int chatChannel, int chatSet, const Value& key = {});
  void setSetParam(int chatChannel, int chatSet, const Value& key, const Table& tbInfo);
  void cleanSetParam(int chatChannel, int chatSet, const Value& key = {});

  // ---- boards, mails, rooms, escorts, teams (chatDataMgrFeeds.cpp)

  static std::string getAllianceMsgChatKey(int chatChannel, int chatSet, AllianceId allianceId);
  Ref<ChatRows> getAllianceMsgData(const Value& key) {
    return feed(gChatChannel::ALLIANCEMSG, key);
  }
  void cleanAllianceMsgData(const Value& key) { cleanFeed(gChatChannel::ALLIANCEMSG, key); }
  // The key of a conversation by mail; nothing for other mails.
  static Value getMailChatKey(int chatChannel, int chatSet, int mailType, const Value& target);
  Ref<ChatRows> getMailChatData(const Value& key) { return feed(gChatChannel::MAIL, key); }
  void cleanMailChatData(const Value& key) { cleanFeed(gChatChannel::MAIL, key); }
  // The id of the oldest mail, from which the history continues; nothing if there is none.
  Value getMailStartMid(const Value& key);
  Ref<ChatRows> getChatRoomData(const Value& key) { return feed(gChatChannel::CHATROOM, key); }
  void cleanChatRoomData(const Value& key) { cleanFeed(gChatChannel::CHATROOM, key); }
  int getChatRoomStartId(const Value& key);  // the position of the next message to ask for
  Ref<ChatRows> getKingdomEscortData() { return feed(gChatChannel::ESCORTKINGDOM); }
  Ref<ChatRows> getAllianceEscortData() { return feed(gChatChannel::ESCORTALLIANCE); }
  void cleanEscortData();
  // Sets which log is shown, a gEscortIntelChannel. With nothing, the choice is read from the
  // player's settings again.
  void setEscortChannel(const Value& channel) { escortChannel_ = channel; }
  Value getEscortChannel();
  void saveEscortChannel();
  void setCurrentEscortType(int chatType) { escortType_ = chatType; }
  int getCurrentEscortType() const { return escortType_; }
  Ref<ChatRows> getTeamMsgData(const Value& key) { return feed(gChatChannel::TEAMMSG, key); }
  void cleanTeamMsgData(const Value& key) { cleanFeed(gChatChannel::TEAMMSG, key); }

  static bool needsKey(int chatChannel);

 private:
  struct List {
    Value key;
    Ref<ChatRows> rows;
    std::unordered_map<long long, ChatRecord> exist;  // messages in `rows`, by `chatId`
    std::vector<ChatRecord> echoes;                   // the player's unconfirmed messages
    int realNum = 0;
  };
  using Id = std::tuple<int, int, std::string>;
  static Id idOf(int chatChannel, int chatSet, const Value& key);
  const List* find(int chatChannel, int chatSet, const Value& key) const;
  List* list(int chatChannel, int chatSet, const Value& key);

  void dropSent(const ChatPlace& place);
  void addNew(const ChatBatch& batch);
  void addHistory(const ChatBatch& batch);
  std::vector<ChatRecord> wrap(const ChatBatch& batch) const;
  ChatRecord insertDate(List& list, int place, const ChatRecord& of);
  void tellBox(const ChatPlace& place);
  bool confirm(List& list, const ChatRecord& record);

  Ref<ChatRows> feed(int channel, const Value& key = {}) {
    return getData(channel, gChatSet::TOTAL, key);
  }
  void cleanFeed(int channel, const Value& key) { cleanData(channel, gChatSet::TOTAL, key); }
  bool isBoardOpen(AllianceId allianceId) const;
  void sMsgNewAllianceMsg(const Table& message);
  void sMsgHistoryAllianceMsg(const Table& message);
  void sMsgEscortLogGetMsgSuccess(const Table& message);
  void sMsgEscortNewMsg(const Table& message);

  std::map<Id, List> lists_;
  std::map<Id, Table> params_;
  int mChatChannel_ = gChatChannel::KINGDOM;
  Value curChatChannelInfo_;
  std::vector<Value> tbChatChannelInfoStack_;
  Value escortChannel_;
  int escortType_ = gChatTypeUI::escortKingdom;
};
