// The way of an own message from the input bar to the server: how often the player may send, the
// line that shows at once, its time-out, and another try. Also the requests for history.
//
// Who sends takes a number with `getNewChatIndex`, makes the line with `createSendingMessage`, adds
// it to the store, registers the time-out and hands the content to the channel's controller. The
// server's copy has the same number and confirms the line.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>

#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatMgrs.h"
#include "app/facade/chat/chatTimers.h"
#include "app/state/base/request.h"

// An own line before a server knows it.
struct SendingMessage {
  ChatPlace place;
  int messageType = 0;  // gChatTypeDef of a text, an emoticon or a voice message
  Value message;        // the text, the emoticon's id, or {localAudioId, audioLen, audioId}
  long long chatIndex = 0;
  Value packetId = {};  // of the emoticon
  Value alv = {};       // the player's rank in the alliance
};

// A page of history. What isn't given follows from the list.
struct HistoryRequest {
  ChatPlace place;
  std::optional<long long> startId = {};
  int pageSize = 0;
  int direction = gDirection::FORWARD;
  int num = 0;             // of mails, room messages and escort news
  Value mailSetType = {};  // of a conversation by mail
  Value crid = {};         // of a chat room
  bool isQuiet = false;    // without a mark while it is on its way
};

class chatSendMgr : public chatBaseMgr {
 public:
  void reset() override;

  // ---- leave to send; a refusal is told to the player

  // Whether the pause between two sends of a gChatSendIntervalType is over.
  bool checkIntervalTime(int chatIntervalType, bool isKeyboardShow = false);
  bool checkReportMsg(const Value& chatId);
  // The report of that message was lost: it can be reported again.
  void forgetReport(const Value& chatId) { reported_.erase(chatId.text()); }
  void forgetReports() {
    reported_.clear();
    lastReport_.reset();
  }

  // ---- sending

  long long getNewChatIndex() { return ++chatIndex_; }
  void restartChatIndex() { chatIndex_ = 0; }
  ChatRecord createSendingMessage(const SendingMessage& param);
  // What the public channels receive.
  static Table wrapSendMessageContent(const Value& message, long long chatIndex,
                                      const Value& packetId = {});
  void sendMsgTimeOutManage(long long index, const ChatPlace& place);
  // Words that nobody should read are taken out on the way; the player's own line keeps them.
  static std::string withoutShieldedWords(std::string text);
  // Sends to the kingdom, alliance, area or camp; other channels have controllers of their own.
  static Request sendToChannel(int chatChannel, const Table& content, int contentType);
  // For a line without a number, which shows only when the server's copy comes: the player is told
  // when none does, and `failed` hears it.
  static void tellMissing(int chatChannel, const Request& line, Fn<void()> failed = {});

  // The whole way: the line shows at once, the list goes down to it, and the content goes out.
  // `to` says where a mail {target} or room message {crid} goes.
  void sendMessage(SendingMessage message, const Table& to = {});
  // Sends a line that shows already; whether there was somebody to send to.
  bool deliver(ChatRecord data);

  // ---- the mark beside a line that failed

  void handleNodeStatusClick(ChatRecord data);
  void confirmSend(int eventType, ChatRecord data);
  void confirmUpload(int eventType, ChatRecord data);
  void confirmDownload(int eventType, ChatRecord data);

  // ---- history (chatSendMgrHistory.cpp)

  Request requestHistory(const HistoryRequest& param);

 private:
  void sendMsgTimeOut(long long index, const ChatPlace& place);
  bool confirmSend_noraml(ChatRecord data);
  bool confirmSend_mail(ChatRecord data);
  void lookFor(const ChatRecord& letter);
  bool confirmSend_chatroom(ChatRecord data);
  Request askForPage(const HistoryRequest& param);
  Request requestHistory_noraml(const HistoryRequest& param);
  Request requestHistory_chatAllianceMsg(const HistoryRequest& param);

  long long chatIndex_ = 0;
  std::map<int, double> tblSendInterval_;  // when the last one of a kind went out
  std::set<std::string> reported_;
  std::optional<double> lastReport_;
  ChatTimers sendTimer_;
};
