// Sending, translations and voice messages in the older chat.
#include <cmath>

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/facade/chat/older/chatData.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/facade/native/recordings.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/recordWrites.h"
#include "app/state/chat/translateCtrl.h"
#include "app/state/dress/dressCtrl.h"
#include "app/state/player/settingCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/system/clock.h"

namespace {

// Both waits run from the moment of the request. If the line is still in its waiting state when
// the time is up, it becomes a failed one.
constexpr double deltaCheckSendTime = 5, deltaCheckTranslateTime = 5;

// Gives -1, which is no page, for a source that has no channel. rspTranslate therefore checks the
// list it gets for this type before using it.
int chatTypeOf(const std::string& from) {
  int channel = gChatTypeUIFrom2Channel(from);
  return channel ? gChatChannel2ChatTypeUI(channel) : -1;
}

// Adds the languages of `translation` to those that the message already has.
void takeTranslation(ChatRecord record, const Value& translation) {
  if (record.translation().isTable()) {
    record.translation()["tText"].table().merge(translation["tText"].table());
  } else {
    // The first translation is stored whole, with its other fields. Later ones add only their
    // tText.
    record.translation(translation);
  }
}

// For a message that has no row at the moment: its next row will show the translation. Clears the
// stored sizes, so that this row is measured again.
void showLater(ChatRecord record, const std::string& language) {
  record.isShowTranslate(true);
  record.table.set("curl", language);
  record.table.set("labelSize", {});
  record.itemWidth(0);
  record.itemHeight(0);
  // Works through its lifetime, so it needs a name and has to stand before the merge. An unnamed
  // object would be gone at the end of its own line.
  const RealmActs notes;  // lets the client add fields of its own to the server's record
  if (const Value mail = record.mail()["property"]["data"]; mail.isTable())
    mail.table().merge({{"curl", language}, {"isShowTranslate", true}});
}

}  // namespace

// ---- sending

ChatRecord chatData::createSendingMessage(int chatType, int messageType, const Value& message,
                                          long long chatIndex, const Value& alv) {
  const dressCtrl& dress = module<dressCtrl>();
  // The shared manager builds the line, and the rest of this method turns it into one of the older
  // chat.
  ChatRecord record = send_.createSendingMessage({.place = {gChatTypeUI2ChatChannel(chatType)},
                                                  .messageType = messageType,
                                                  .message = message,
                                                  .chatIndex = chatIndex,
                                                  .alv = alv});
  // Has to come before the loop below, which empties oriBubbleId.
  record.bubbleId(record.oriBubbleId());
  // The king's bubble and head frame are replaced by the normal ones in the echo. The dresses the
  // player really wears are kept apart, in the two origin fields below.
  if (record.bubbleId() == gBubbleId::BUBBLE_ID_KING) record.bubbleId(gBubbleId::BUBBLE_ID_NORMAL);
  if (record.headWearId() == gHeadWearId::HEAD_ID_KING)
    record.headWearId(gHeadWearId::HEAD_ID_NORMAL);
  // An empty Value makes a field read as nothing. bubbleId and headWearId aren't in this list, so
  // the values chosen above stay.
  for (const char* field : {"chatChannel", "chatSet", "key", "direction", "htmlText", "text",
                            "nodeType", "name", "bottomText", "emoticonId", "packetId", "audioLen",
                            "audioId", "isHegemon", "oriBubbleId", "showBubbleId"})
    record.table.set(field, {});
  // The server hasn't given the message an id yet. Until it does, the line is found by its
  // chatIndex, as in sendMsgTimeOutManage.
  record.chatId(0);
  record.vipLv(module<vipCtrl>().getCurrentVipLv());
  record.isVip(module<vipCtrl>().isCurrentVipActived());
  // Read from dressCtrl and not from the record, where a king's dresses have just been replaced.
  record.table.set("originBubbleId", dress.getCurDressID(gDressType::CHAT_TEXT_FRAME));
  record.table.set("originAvatarFrameId", dress.getCurDressID(gDressType::CHAT_AVATAR_FRAME));
  // The device's clock stands in for the time of the message, which the server has yet to send.
  chatDataParser::setTime(record, deviceSeconds(), false);
  return record;
}

void chatData::reSendMessage(const Table& again) {
  if (currentChatType_ != gChatTypeUI::kingdom && currentChatType_ != gChatTypeUI::alliance) return;
  Value message = again["message"], given = again["chatIndex"];
  int messageType = again["messageType"].integer();
  // A given index is kept, so that the wait started below finds the line that is already in the
  // list. Only a message without one gets a new number.
  long long index = given.isNothing() ? getNewChatIndex() : lineNumber(given);
  // A voice message carries just the id and length of its recording. Anything else is treated as
  // text and goes through the word filter first.
  Table content = messageType == gChatTypeDef::chat_content_audio
                      ? chatAudioMgr::wrapSendAudioContent(message["audioId"],
                                                           message["audioLen"].integer(), index)
                      : chatSendMgr::wrapSendMessageContent(
                            chatSendMgr::withoutShieldedWords(message.text()), index);
  chatSendMgr::sendToChannel(gChatTypeUI2ChatChannel(currentChatType_), content, messageType);
  // The wait marks a line as failed only if it is in the state sending, so a line that is sent
  // again has to be back in that state before the time is up.
  sendMsgTimeOutManage(index, currentChatType_);
}

void chatData::sendMsgTimeOutManage(long long chatIndex, int chatType) {
  // Keeps the index and page rather than the record, because the list may be replaced while the
  // timer runs. The line is looked up afresh in whatever list the page has by then.
  sendTimer_.after(deltaCheckSendTime, [this, chatIndex, chatType] {
    Ref<ChatRows> list = getData(chatType);
    if (!list) return;
    for (const ChatRecord& row : *list) {
      if (row.chatIndex() != chatIndex) continue;
      // A line whose state has changed in the meantime is left as it is. The search ends at the
      // first line with this index either way.
      if (statusOf(row) == gChatNetStatus::sending) setStatus(row, gChatNetStatus::warn_sending);
      return;
    }
  });
}

// Compares times that are rounded down, so a wait can be up to almost one unit shorter than the
// interval. With an interval of 3, a message at 10.9 is stored as 10, and one at 13.0 passes
// because 13 - 10 = 3. A refused try isn't stored and so doesn't lengthen the wait.
bool chatData::checkIntervalTime(int intervalType) {
  double now = std::floor(steadyTime());
  auto last = tblSendInterval_.find(intervalType);
  if (last == tblSendInterval_.end() || now - last->second >= gChatSendInterval(intervalType)) {
    tblSendInterval_[intervalType] = now;
    return true;
  }
  bool isEmoticon = intervalType == gChatSendIntervalType::kingdomEmotion ||
                    intervalType == gChatSendIntervalType::allianceEmotion;
  TipOptions options;
  options.offset = {3, 18};
  VornDShowMsgTip(i18n(isEmoticon ? "common_text_509" : "common_text_508"), "#linzhu_gaiming.png",
                  nullptr, options);
  return false;
}

// ---- translations

void chatData::reqTranslate(const std::string& from, const std::vector<ChatRecord>& records,
                            bool isAutoTranslate) {
  // customData comes back with the reply: rspTranslate reads from it which page asked and whether
  // the translation was automatic.
  Table customData{{"from", from}, {"isAutoTranslate", isAutoTranslate}}, ids;
  if (records.empty()) return;
  // The board takes one entry for each request, since its reply is matched by a single key.
  if (from == gChatTypeUIFrom::allianceMsg) return translateBoardEntry(records.front(), customData);
  for (const ChatRecord& record : records) {
    long long id = record.chatId();
    // The source is part of the key because ids are only looked up within one page. Id 42 gives
    // the name of the source followed by 42.
    std::string key = from + std::to_string(id);
    if (!tblReqTranslate_.emplace(key, record).second) break;
    setStatus(record, gChatNetStatus::translating);
    translateTimer_.after(deltaCheckTranslateTime, [this, key] {
      auto asked = tblReqTranslate_.find(key);
      // The reply has come first and removed the entry.
      if (asked == tblReqTranslate_.end()) return;
      // Copied before the erase, which destroys the entry that asked points to. Erasing it lets
      // the player ask for the same message again.
      ChatRecord waiting = asked->second;
      tblReqTranslate_.erase(asked);
      if (statusOf(waiting) == gChatNetStatus::translating)
        setStatus(waiting, gChatNetStatus::warn_translating);
    });
    // There is one crid for the whole request, so the records of one call have to come from the
    // same room.
    if (Value crid = record.serverMsg()["chatroom"]["crid"]; !crid.isNothing())
      customData.set("crid", crid);
    ids.push(id);
  }
  // Without any id there is nothing to ask for, and no request goes out.
  if (ids.size() > 0) module<translateCtrl>().translate(ids, customData);
}

// The server doesn't know board entries by an id, so it gets their text.
void chatData::translateBoardEntry(const ChatRecord& record, Table customData) {
  // The counter gives each request a key of its own. If an entry is asked for twice, it carries
  // the newer key, and a late reply to the first request no longer matches it.
  std::string key = std::string(gChatTypeUIFrom::allianceMsg) + std::to_string(++tIndex2_);
  customData.set("tKey2", key);
  // Writes to the entry's own table through a second handle, as the record is const here.
  // rspBoardEntry finds the entry by this field.
  Table(record.table).set("tKey2", key);
  setStatus(record, gChatNetStatus::translating);
  module<translateCtrl>().translateContent(record.content(), {}, customData);
}

void chatData::rspTranslate(const Value& translations, const Value& customData) {
  // Without customData nothing tells which page asked, so the reply is dropped.
  if (!customData.isTable()) return;
  std::string from = customData["from"].text(),
              language = module<settingCtrl>().getTranslateLanguage();
  if (from == gChatTypeUIFrom::allianceMsg) return rspBoardEntry(translations, customData);
  int chatType = chatTypeOf(from);
  Ref<ChatRows> list = getData(chatType);
  bool isAuto = customData["isAutoTranslate"].isTrue();
  for (const Value& translation : translations.table().values()) {
    long long id = lineNumber(translation["chatId"]);
    if (!list) break;
    for (ChatRecord record : *list) {
      // The search goes on after a match, so every line with this id gets the translation.
      if (record.chatId() != id) continue;
      // Stored before the row is told, so that the row finds the text when it shows the
      // translation.
      takeTranslation(record, translation);
      // Removing the entry keeps the timer from marking the line as failed later.
      tblReqTranslate_.erase(from + std::to_string(id));
      setStatus(record, gChatNetStatus::normal);
      if (auto* row = record.rowAs<OldChatRow>()) {
        row->showTranslate(true, isAuto);
        row->hideTranslateStatus();
      } else if (Translation(record.translation()).textIn(language)) {
        showLater(record, language);
      }
    }
  }
  // An empty reply changed no line, so the pages needn't be told.
  if (translations.table().size() == 0) return;
  VornDSendMessage("MESSAGE_CHAT_UPDATE_SCROLLVIEW", {{"chatType", chatType}});
  VornDSendMessage(
      "MESSAGE_CHAT_TRANSLATION_CHANGED",
      {{"chatType", chatType}, {"translationList", translations}, {"isAutoTranslate", isAuto}});
}

void chatData::rspBoardEntry(const Value& translations, const Value& customData) {
  std::string language = module<settingCtrl>().getTranslateLanguage();
  // The reply is either a list, whose first item has the index 1, or the translation itself.
  Value translation = translations.table().size() > 0 ? translations[1] : translations;
  for (ChatRecord record : *getAllianceMsgData()) {
    if (!(record.table["tKey2"] == customData["tKey2"].view())) continue;
    takeTranslation(record, translation);
    setStatus(record, gChatNetStatus::normal);
    // Looks at this reply alone, not at languages merged into the entry earlier. With a row, the
    // entry shows the translation or, if the player's language is missing, loses what is stored.
    // Without a row, it is prepared for its next row only if that language is there.
    bool isTranslated = Translation(translation).textIn(language).has_value();
    auto* row = record.rowAs<OldChatRow>();
    if (row && isTranslated) row->showTranslate(true, false);
    if (row && !isTranslated) record.translation({});
    if (row) row->hideTranslateStatus();
    if (row || !isTranslated) continue;
    showLater(record, language);
  }
  VornDSendMessage("MESSAGE_CHAT_UPDATE_SCROLLVIEW", {{"chatType", gChatTypeUI::allianceMsg}});
}

// ---- voices

Ref<ChatRows> chatDataAudio::rowsOf(const ChatPlace& place) const {
  return store_.getData(gChatChannel2ChatTypeUI(place.chatChannel));
}
int chatDataAudio::netStatusOf(const ChatRecord& record) const {
  return chatData::statusOf(record);
}
void chatDataAudio::setNetStatus(ChatRecord record, int netStatus) const {
  chatData::setStatus(record, netStatus);
}
void chatDataAudio::setPlayStatus(ChatRecord record, int playStatus) const {
  // Stored even when the line has no row, so the state isn't lost while the line is out of view.
  record.playStatus(playStatus);
  auto* row = record.rowAs<OldChatRow>();
  if (!row) return;
  // Any state other than the default one starts the animation.
  playStatus == chatConst::playStatus::default_ ? row->stopPlayAudioAnim() : row->playAudio();
}

// The page that is shown, with the conversation or room that is open there.
Value chatDataAudio::channelInfo() const {
  int type = store_.getCurrentChatType();
  Table info{{"chatChannel", gChatTypeUI2ChatChannel(type)}};
  if (type == gChatTypeUI::mail || type == gChatTypeUI::chatRoom) {
    Value open =
        askModule("mailViewData", type == gChatTypeUI::mail ? "getMailChat" : "getChatRoom");
    // No conversation or room is open, so there is no place to send to. The empty result tells the
    // caller so.
    if (!open.isTable()) return {};
    info.merge(open.table());
  }
  return info;
}

ChatRecord chatDataAudio::addEcho(const ChatPlace& place, const Table& recording,
                                  long long chatIndex, const Value& alv, const Value& info) {
  int type = gChatChannel2ChatTypeUI(place.chatChannel);
  // While the player is in team status the echo goes without alv, just as the parser leaves it out
  // of alliance lines then.
  ChatRecord echo =
      store_.createSendingMessage(type, gChatTypeDef::chat_content_audio, recording, chatIndex,
                                  worldMapDefine::isInTeamStatus() ? Value() : alv);
  // The echo of an alliance message goes without this block. Elsewhere it holds the place and the
  // looks of the line, read after createSendingMessage has settled them.
  if (type != gChatTypeUI::alliance)
    echo.otherData({{"key", info["key"]},
                    {"target", info["target"]},
                    {"crid", info["crid"]},
                    {"isKing", echo.isKing()},
                    {"isLegendKing", echo.isLegendKing()},
                    {"bubbleId", echo.bubbleId()},
                    {"avatarFrameId", echo.avatarFrameId()},
                    {"headWearId", echo.headWearId()},
                    {"originBubbleId", echo.table["originBubbleId"]},
                    {"originAvatarFrameId", echo.table["originAvatarFrameId"]}});
  // The echo is a finished record, so it is passed as already wrapped, and the page is asked to
  // scroll to it.
  store_.addChatData(Table::list({echo}), false, type, {}, true, true);
  return echo;
}

long long chatDataAudio::newChatIndex() const { return store_.getNewChatIndex(); }
void chatDataAudio::awaitCopy(const ChatPlace& place, long long chatIndex) const {
  // Voice messages in chat rooms get no time limit here.
  if (place.chatChannel == gChatChannel::CHATROOM) return;
  store_.sendMsgTimeOutManage(chatIndex, gChatChannel2ChatTypeUI(place.chatChannel));
}
bool chatDataAudio::deliver(const ChatRecord& record) const {
  // A copy, so that the channel set for sending doesn't show up in the line on the screen. It has
  // to be set again because createSendingMessage emptied it.
  ChatRecord sent(record.table.copy());
  sent.chatChannel(gChatTypeUI2ChatChannel(record.chatType()));
  // Uses the newer chat's manager, not the store's own send_. The message already has its index
  // from the store.
  return chatMgr<chatSendMgr>().deliver(sent);
}
