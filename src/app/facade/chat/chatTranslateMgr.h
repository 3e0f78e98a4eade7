// Translations of other players' messages, either at the player's request or, depending on the
// settings, automatically.
#pragma once

#include <map>
#include <string>
#include <vector>

#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatMgrs.h"
#include "app/facade/chat/chatTimers.h"

// The part of a translation request that comes back with its answer.
struct TranslateCustom {
  std::string from = {};  // gChatChannel2From
  bool isAutoTranslate = false;
  Value dataKey = {};  // identifies the conversation
  Value crid = {};     // id of the chat room
  // Whether the caller updates the layout of the list itself, once for many rows.
  bool ignoreUpdateScroll = false;

  static TranslateCustom of(const Table& table);
  Table table() const;
};

class chatTranslateMgr : public chatBaseMgr {
 public:
  void reset() override;
  void registerMessageListener() override;

  // ---- asking

  // Requests translations for the records in order, up to the first that is already being
  // translated.
  void reqTranslate(const std::string& from, const std::vector<ChatRecord>& dataItemList,
                    bool isAutoTranslate, const Value& dataKey = {});
  bool isReqTranslating(const ChatRecord& data) const;
  // Whether the message is to be translated now according to the player's settings.
  bool needAutoTranslate(const ChatRecord& data) const;
  bool needTranslate(const ChatRecord& data) const;
  bool langNeedAutoTranslate(const Value& sl) const;  // whether `sl` isn't the game's language
  struct TranslateKey {
    std::string key;
    long long id;
  };
  TranslateKey getTranslateKey(const ChatRecord& data) const;
  long long getTranslateId(const ChatRecord& data) const { return data.chatId(); }

  // ---- the answer

  void rspTranslate(const Table& translationList, const Value& customData);
  void updateTranslation(ChatRecord data, const Table& translation);

  // ---- showing

  // Shows the translation if possible, otherwise the original text.
  void refreshTranslation(ChatRecord data, const TranslateCustom& customData);
  bool canShowTranslation(const Value& translation, const TranslateCustom& customData) const;
  void showTranslate(ChatRecord data, const TranslateCustom& customData = {});
  void showOrigin(ChatRecord data, const TranslateCustom& customData = {});
  void toggleTranslate(ChatRecord data, const TranslateCustom& customData = {});
  // Stores whether the translation is shown, both in `data` and in the mail or room message from
  // which `data` was made.
  void setDataIsShowTranslate(ChatRecord data, bool isShowTranslate);

 private:
  void translateTimeOut(const std::string& key);
  Ref<ChatRows> getItemDatasFrom(const std::string& from, const Value& key, int chatSet) const;

  std::map<std::string, ChatRecord> tblReqTranslate_;  // by `TranslateKey::key`
  ChatTimers translateTimer_;
};
