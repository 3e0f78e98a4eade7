// Sends the player's messages to the server: limits how often, shows a message immediately, and
// handles time-outs and retries. Also requests the history. Each message has a number; the server
// sends a copy with the same number, which confirms the message.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>

#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatMgrs.h"
#include "app/facade/chat/chatTimers.h"
#include "app/state/base/request.h"

// A message of the player's that the server doesn't know yet.
struct SendingMessage {
  ChatPlace place;
  int messageType = 0;  // gChatTypeDef of a text, an emoticon or a voice message
  Value message;        // the text, the emoticon's id, or {localAudioId, audioLen, audioId}
  long long chatIndex = 0;
  Value packetId = {};  // the emoticon's group
  Value alv = {};       // the player's rank in the alliance
};

// A page of the history. Fields that aren't set are derived from the list.
struct HistoryRequest {
  ChatPlace place;
  std::optional<long long> startId = {};
  int pageSize = 0;
  int direction = gDirection::FORWARD;
  int num = 0;             // page size for mails, room messages and escort news
  Value mailSetType = {};  // gMailSetType, for a conversation by mail
  Value crid = {};         // id of the chat room
  bool isQuiet = false;    // doesn't show a loading mark
};

class chatSendMgr : public chatBaseMgr {
 public:
  void reset() override;

  // ---- whether a message may be sent; if not, the player is told

  // Whether enough time has passed since the last message of that gChatSendIntervalType. If not,
  // tells the player.
  bool checkIntervalTime(int chatIntervalType, bool isKeyboardShow = false);
  bool checkReportMsg(const Value& chatId);
  // Call when the report of that message got lost, so that it can be reported again.
  void forgetReport(const Value& chatId) { reported_.erase(chatId.text()); }
  void forgetReports() {
    reported_.clear();
    lastReport_.reset();
  }

  // ---- sending

  long long getNewChatIndex() { return ++chatIndex_; }
  void restartChatIndex() { chatIndex_ = 0; }
  ChatRecord createSendingMessage(const SendingMessage& param);
  // The content as the public channels receive it.
  static Table wrapSendMessageContent(const Value& message, long long chatIndex,
                                      const Value& packetId = {});
  void sendMsgTimeOutManage(long long index, const ChatPlace& place);
  // The text with forbidden words replaced, for other players to read.
  static std::string withoutShieldedWords(std::string text);
  // Sends to the kingdom, alliance, area or camp; other channels have controllers of their own.
  static Request sendToChannel(int chatChannel, const Table& content, int contentType);

  // Sends a message in one call: shows the message, scrolls the list down to it and sends the
  // content. `to` is the recipient of a mail {target} or room message {crid}.
  void sendMessage(SendingMessage message, const Table& to = {});
  // Sends a message that is already shown. Returns false if there is nobody to send it to.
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
  bool confirmSend_chatroom(ChatRecord data);
  Request askForPage(const HistoryRequest& param);
  Request requestHistory_noraml(const HistoryRequest& param);
  Request requestHistory_chatAllianceMsg(const HistoryRequest& param);

  long long chatIndex_ = 0;
  std::map<int, double> tblSendInterval_;  // time of the last message of each kind
  std::set<std::string> reported_;
  std::optional<double> lastReport_;
  ChatTimers sendTimer_;
};
