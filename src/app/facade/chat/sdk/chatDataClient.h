// Between the game and the phone's own chat screen: that one's requests go to the server and the
// managers, and the answers back under the ids that it gave. This client never opens it, so what is
// only meant for an open one waits for `chatSDKManager` to say that there is one.
#pragma once

#include <map>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "app/constdef/ids.h"
#include "app/state/chat/chatRecords.h"

class chatDataClient : public Object {
 public:
  static chatDataClient& get();

  void init();
  void removeAll();
  void registerMessageListener();
  void removeMessageListener();

  // ---- what the native screen asks: {requestId, parameter}

  void sendMessage(const Table& data);
  void getMessage(const Table& data);  // the parameter itself, with the id
  void requestUnReadInfo(const Table& dataJson);
  void getLuckyPackInfo(const Value& requestId, PlayerId uid, const Value& rid);
  void claimLuckyPack(const Value& requestId, const Table& redPacketInfo);
  void setIsReqViewRedPacket(bool value) { isReqViewRedPacket_ = value; }
  bool getIsReqViewRedPacket() const { return isReqViewRedPacket_; }
  void reqTranslate(const Value& requestId, const std::string& from,
                    const std::vector<ChatRecord>& items, bool isAutoTranslate);
  void rspTranslate(const Value& requestId, const Table& translationList);
  // An operation of chatConst::OpId chosen there; the parameter is {opId, message, extra}.
  void onMenuCallBack(const Table& dataJson);
  bool checkReportMsgSDK(const Value& chatId);

 private:
  static std::string getKey(int channel, int set);
  Value idOf(const std::string& key) const;
  void sendLines(const Table& message, const Value& requestId);
  void sMsgRedPacketSuccess(const Table& message);
  void sMsgRedPacketFailed(const Table& message);
  void sMsgUseRedPacketSuccess(const Table& message);

  void onMenuOrigin(const Value& requestId, const ChatRecord& message);
  void onMenuTranslate(const Value& requestId, const ChatRecord& message);
  void onMenuJoin(const ChatRecord& message);
  void onMenuInvite(const ChatRecord& message);
  void onMenuReport(const ChatRecord& message, const Value& extra);
  void onMenuBuy(const ChatRecord& message);

  std::map<std::string, Value> requestIdList_;  // the last of each kind
  std::set<std::string> reported_;
  std::optional<double> lastReport_;
  bool isReqViewRedPacket_ = false;
};

// Opens the native chat again once that panel has closed, or with "openLBS" the one of the war
// zone.
void reopenNativeChat(std::string_view panel, const char* operation = "OpenChat");
