// The messages that the player hasn't read yet: counts them for each channel, and loads them.
#pragma once

#include <map>
#include <optional>
#include <vector>

#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatMgrs.h"
#include "app/facade/chat/chatTimers.h"
#include "app/state/base/request.h"

class chatUnReadMgr : public chatBaseMgr {
 public:
  void reset() override {
    unReadInfos_.clear();
    tbRequestAllMsgInfo_.clear();
    retries_.clear();
  }
  void registerMessageListener() override;

  struct UnRead {
    long long chatId;  // the first unread message
    int num;
    bool hasRedPacket;  // the channel has an unclaimed red packet, read or unread
  };
  // The channel's unread messages; nothing before the server has answered.
  std::optional<UnRead> getUnReadInfo(int chatChannel) const;
  Request reqUnReadInfo(int chatChannel);  // answered by MESSAGE_CHAT_UPDATE_TIP
  void renewUnReadInfo(int chatChannel);   // asks again after a change; retries until answered
  // Tells the server how far the player has read that list.
  void reqReadChatMsg(const ChatPlace& place);

  // ---- loading all unread messages, page by page, the oldest first; once per login for each
  // channel

  // Starts loading; returns the request for the first page.
  Request requestAllHistoryData(const ChatPlace& place, const UnRead& unReadInfo);
  // Call when the store has inserted a page. Requests the next one, which begins at `chatId`.
  void requestHistoryPartRsp(const ChatPlace& place, long long chatId);
  std::optional<int> getCurRequestIndex(int chatChannel) const;  // counted from 1
  std::optional<int> getMaxRequestIndex(int chatChannel) const;
  static int getReuestPageSize(int index);
  // The index in the list at which the store inserts the next page.
  int getUnReadInsertIndex(const ChatPlace& place);
  // The index after the message `chatId` and the date rows that follow it.
  static int getInsertIndex(const ChatRows& targetData, long long chatId);

 private:
  struct Plan {
    std::vector<int> pageSizes;
    std::optional<int> curRequestIndex = {};
    // The oldest message that the list had before the first page came; nothing if it was empty.
    std::optional<long long> insertChatId = {};
    std::optional<long long> newestLoaded = {};  // newest message of the pages so far
  };
  Request requestHistoryPart(const ChatPlace& place, long long startId);
  void partFailed(const ChatPlace& place, long long startId);

  std::map<int, UnRead> unReadInfos_;
  std::map<int, Plan> tbRequestAllMsgInfo_;
  ChatTimers retries_;
};
