// The store of the older chat screens, with a list for each kind of chat. This class alone does
// what several managers (chatMgrs.h) do for the newer screens. Its messages have one field for a
// transfer under way (chatConst::netStatus) and another for a failed one (warnStatus).
#pragma once

#include <array>
#include <map>
#include <string>
#include <vector>

#include "app/constdef/chat/chatDef.h"
#include "app/facade/chat/chatAudioMgr.h"
#include "app/facade/chat/chatMsgMgr.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/facade/chat/chatTimers.h"
#include "app/state/chat/chatRecords.h"

// The calls by which the store tells a line's row about a change of state. Every call does nothing
// by default, so a row overrides just those it can show. The store gets the row with
// rowAs<OldChatRow>() and has to check it for null, since a line can be in a list without having a
// row.
class OldChatRow {
 public:
  virtual ~OldChatRow() = default;
  virtual void hideTip() {}
  virtual void showSending() {}
  virtual void hideSending() {}
  virtual void showWaring() {}
  virtual void showTranslateStatus() {}
  virtual void hideTranslateStatus() {}
  virtual void showWarnTranslate() {}
  // Both handlers of translation replies pass true for ignoreUpdateScroll, because they send one
  // MESSAGE_CHAT_UPDATE_SCROLLVIEW themselves after their loop.
  virtual void showTranslate(bool ignoreUpdateScroll, bool isAutoTranslate) {}
  virtual void hideUploading() {}
  virtual void showWarnUploading() {}
  virtual void hideWarnUploading() {}
  virtual void showDownloading() {}
  virtual void hideDownloading() {}
  virtual void showWarnDownloading() {}
  virtual void hideWarnDownloading() {}
  virtual void playAudio() {}
  virtual void stopPlayAudioAnim() {}
};

class chatData;

// Connects the shared voice code to the older store. The overrides turn a place into one of the
// store's lists, read and write a line's state through chatData's statusOf and setStatus, and
// build the echo of a recording with the store's own createSendingMessage and addChatData.
// Delivery alone goes around the store, to the send manager of the newer chat.
class chatDataAudio : public chatAudioMgr {
 public:
  explicit chatDataAudio(chatData& store) : store_(store) {}

 protected:
  Ref<ChatRows> rowsOf(const ChatPlace& place) const override;
  int netStatusOf(const ChatRecord& record) const override;
  void setNetStatus(ChatRecord record, int netStatus) const override;
  void setPlayStatus(ChatRecord record, int playStatus) const override;
  Value channelInfo() const override;
  ChatRecord addEcho(const ChatPlace& place, const Table& recording, long long chatIndex,
                     const Value& alv, const Value& info) override;
  long long newChatIndex() const override;
  void awaitCopy(const ChatPlace& place, long long chatIndex) const override;
  bool deliver(const ChatRecord& record) const override;
  bool isOlder() const override { return true; }

 private:
  // Has to outlive this object, which the store itself holds in audio_.
  chatData& store_;
};

class chatData : public chatMsgMgr {
 public:
  static chatData& get();

  // Which page opens when the player has sent a red packet: 0 for the kingdom's, 1 for the
  // alliance's.
  void setSendRPChatType(int type) { sendRPChatType_ = type; }

  // ---- lists, by gChatTypeUI

  Ref<ChatRows> getData(int chatType) const;
  Ref<ChatRows> getKingdomData() const { return getData(gChatTypeUI::kingdom); }
  Ref<ChatRows> getAllianceData() const { return getData(gChatTypeUI::alliance); }
  Ref<ChatRows> getMailChatData() const { return getData(gChatTypeUI::mail); }
  Ref<ChatRows> getAllianceMsgData() const { return getData(gChatTypeUI::allianceMsg); }
  Ref<ChatRows> getChatRoomData() const { return getData(gChatTypeUI::chatRoom); }
  Ref<ChatRows> getKingdomEscortData() const { return getData(gChatTypeUI::escortKingdom); }
  Ref<ChatRows> getAllianceEscortData() const { return getData(gChatTypeUI::escortAlliance); }
  Ref<ChatRows> getCurrentTypeData() const;
  void setMailChatData(const Ref<ChatRows>& list) { lists_[gChatTypeUI::mail] = list; }
  void setPrevMailChatData(const Ref<ChatRows>& list) { prevMailChatData_ = list; }
  Ref<ChatRows> getPrevMailChatData() const { return prevMailChatData_; }

  void cleanChatData();
  void cleanAllianceData() { emptyList(gChatTypeUI::alliance); }
  void cleanMailChatData() { emptyList(gChatTypeUI::mail); }
  void cleanAllianceMsgData() { emptyList(gChatTypeUI::allianceMsg); }
  void cleanChatRoomData() { emptyList(gChatTypeUI::chatRoom); }
  void cleanEscortData();
  void cleanReportMsgData() { send_.forgetReports(); }
  // Drops the waits but leaves the lines alone: a line that is still sending stays so, since its
  // timer was what would have turned it into a failed one.
  void cleanSendTimeOutData() { sendTimer_.clear(); }
  void cleanTranslateTimeOutData() { translateTimer_.clear(); }
  void cleanAudioData() { audio_->forget(); }
  void cleanDataNode();
  void removeAll();
  Table getTestData() const { return testData(gChatTypeUI::kingdom); }
  Table getTestMailChatData() const { return testData(gChatTypeUI::mail); }

  // ---- the page that is shown, and its channel

  void setCurrentChatType(int type) { currentChatType_ = type; }
  int getCurrentChatType() const { return currentChatType_; }
  void setPrevChatType(int type) { prevChatType_ = type; }
  int getPrevChatType() const { return prevChatType_; }
  void setCurrentChatChannel(int channel) { currentChatChannel_ = channel; }
  int getCurrentChatChannel() const { return currentChatChannel_; }
  void saveChatChannel();
  void setEscortChannel(const Value& channel) { escortChannel_ = channel; }
  Value getEscortChannel();
  void saveEscortChannel();
  void setCurrentEscortType(int type) { escortType_ = type; }
  int getCurrentEscortType() const { return escortType_; }

  // ---- receiving

  void registerMessageListener() override;
  void removeMessageListener() override;
  void initLoginChatData();
  // Pass true for isWrapped when the list already holds finished ChatRecords, as
  // chatDataAudio::addEcho does with its single echo.
  void addChatData(const Table& list, bool isHistory, int chatTypeUI, const Value& target = {},
                   bool isWrapped = false, bool isNeedScroll = false);
  bool updateIfExistSending(const ChatRows& list, const ChatRecord& record);
  void refreshDataAlign();
  void refreshReadStatus();
  void refreshLanguage();
  std::string parseChatContent(const ChatServerRecord& record) const;

  // ---- sending (chatDataSending.cpp)

  long long getNewChatIndex() { return send_.getNewChatIndex(); }
  // Only builds the line. The caller has to put it into a list with addChatData and start the wait
  // with sendMsgTimeOutManage, as the voice code does in addEcho and awaitCopy.
  ChatRecord createSendingMessage(int chatType, int messageType, const Value& message,
                                  long long chatIndex, const Value& alv = {});
  // Sends {message, messageType, chatIndex} again, to the kingdom or alliance page that is shown.
  void reSendMessage(const Table& again);
  void sendMsgTimeOutManage(long long chatIndex, int chatType);
  // Not a plain question: a call that returns true also starts the next interval, so call it once
  // for each message that is about to be sent. A call that returns false shows the player a tip.
  bool checkIntervalTime(int intervalType);
  bool checkReportMsg(const Value& chatId) { return send_.checkReportMsg(chatId); }

  // ---- translations: `from` is a gChatTypeUIFrom

  void reqTranslate(const std::string& from, const std::vector<ChatRecord>& records,
                    bool isAutoTranslate);
  void rspTranslate(const Value& translations, const Value& customData);

  // ---- red packets

  void setIsReqViewRedPacket(bool value) { isReqViewRedPacket_ = value; }
  bool getIsReqViewRedPacket() const { return isReqViewRedPacket_; }
  void setKingdomSurprise(const Value& value) { kingdomSurpise_ = value.isTrue(); }
  void setAllianceSurpise(const Value& value) { allianceSurpise_ = value.isTrue(); }
  bool hasKingdomSurprise() const { return kingdomSurpise_; }
  bool hasAllianceSurprise() const { return allianceSurpise_; }

  chatAudioMgr& audio() { return *audio_; }

  // ---- the state of a line: a gChatNetStatus, kept in two fields; its row shows the change
  static int statusOf(const ChatRecord& record);
  // Takes the record by value because a ChatRecord is a handle on its table. Writing to the copy
  // changes the line in the list.
  static void setStatus(ChatRecord record, int netStatus);

 protected:
  void leftAlliance(bool isKicked) override;

 private:
  // Private, so that other code takes the store from get() and can't build a second one with lists
  // and chat indexes of its own.
  chatData();
  static Table testData(int chatType);
  // Puts a new list in place instead of emptying the old one. Code that still holds a Ref to the
  // old list keeps the old lines and has to call getData again to see new ones.
  void emptyList(int chatType) { lists_[chatType] = make<ChatRows>(); }
  void addChatDataToBegin(const std::vector<ChatRecord>& records, bool isNeedScroll);
  void addChatDataToEnd(const std::vector<ChatRecord>& records);
  void tellAdded(const std::vector<ChatRecord>& batch, bool isHistory, const Value& isNeedScroll,
                 bool hasEcho);
  void sMsgRedPacketBack(const Table& message);
  void sMsgUseRedPacketSuccess(const Table& message);
  void translateBoardEntry(const ChatRecord& record, Table customData);
  void rspBoardEntry(const Value& translation, const Value& customData);

  // The gChatTypeUI value itself is the index, and there is one place for each of the seven page
  // getters above. emptyList and setMailChatData index directly, so a type has to be within 0 to
  // 6.
  std::array<Ref<ChatRows>, 7> lists_;
  Ref<ChatRows> prevMailChatData_ = make<ChatRows>();
  int currentChatType_ = 0, prevChatType_ = 0;
  // Holds a gChatTypeDef value, while currentChatType_ holds a gChatTypeUI one. The two number
  // their pages separately, so don't compare them or assign one to the other.
  int currentChatChannel_ = gChatTypeDef::chat_kingDom_type;
  Value escortChannel_ = 1;
  int escortType_ = gChatTypeUI::escortKingdom;

  Ref<chatSendMgr> sendOwner_ =
      make<chatSendMgr>();  // numbers and limits messages separately from the newer chat
  // Has to be declared after sendOwner_: members are initialised in the order of their
  // declaration, and this reference is bound to the object that sendOwner_ holds.
  chatSendMgr& send_ = *sendOwner_;
  Ref<chatDataAudio> audio_;
  // Two sets of timers, so that dropping the waits for translations doesn't drop those for sent
  // messages.
  ChatTimers sendTimer_, translateTimer_;
  // The time of the last message that was let through, rounded down, by interval type. A type
  // without an entry may send at once.
  std::map<int, double> tblSendInterval_;
  // An entry stands for a request that is still waiting. Whichever comes first, the reply or the
  // timer, removes it, and the other then finds nothing to do.
  std::map<std::string, ChatRecord> tblReqTranslate_;  // by the message's source and id
  int tIndex2_ = 0;                                    // numbers the board entries to translate

  int sendRPChatType_ = 0;
  bool isReqViewRedPacket_ = false, kingdomSurpise_ = false, allianceSurpise_ = false;
};
