// Connects the game with the phone's own chat screen. Passes its requests to the server and the
// managers, and the answers back under the ids of the requests. This client never opens that
// screen, so anything that needs it open first asks `chatSDKManager` whether it is.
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
  void getMessage(const Table& data);  // here, `requestId` is one of the parameter's own fields
  void requestUnReadInfo(const Table& dataJson);
  void getLuckyPackInfo(const Value& requestId, const Value& rid);
  void claimLuckyPack(const Value& requestId, const Table& redPacketInfo);
  void setIsReqViewRedPacket(bool value) { isReqViewRedPacket_ = value; }
  bool getIsReqViewRedPacket() const { return isReqViewRedPacket_; }
  void reqTranslate(const Value& requestId, const std::string& from,
                    const std::vector<ChatRecord>& items, bool isAutoTranslate);
  void rspTranslate(const Value& requestId, const Table& translationList);
  // Runs an operation of chatConst::OpId that the player chose in a menu of the native chat. The
  // parameter is {opId, message, extra}.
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
  void onMenuTranslate(const Value& requestId, const Value& given);
  void onMenuJoin(const ChatRecord& message);
  void onMenuInvite(const ChatRecord& message);
  void onMenuReport(const ChatRecord& message, const Value& extra);
  void onMenuBuy(const ChatRecord& message);

  std::map<std::string, Value> requestIdList_;  // the latest id for each kind of request
  std::set<std::string> reported_;
  std::optional<double> lastReport_;
  bool isReqViewRedPacket_ = false;
};

// Reopens the native chat when that panel has closed; with "openLBS", the chat of the war zone.
void reopenNativeChat(std::string_view panel, const char* operation = "OpenChat");
