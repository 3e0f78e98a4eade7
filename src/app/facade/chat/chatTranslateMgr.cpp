/*
 * Requests translations of chat messages and switches records between original and translated
 * text. `reqTranslate` notes each record in `tblReqTranslate_`, marks it as translating and starts
 * a timer. The answer comes as a separate message to `rspTranslate`, which removes the notes,
 * merges the texts into the records and refreshes them; without an answer, `translateTimeOut`
 * frees the record for another request. The fields of `TranslateCustom` travel with the request
 * and back, and tell `rspTranslate` which list the texts belong to.
 */
#include "app/facade/chat/chatTranslateMgr.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/state/base/recordWrites.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/messageNumber.h"
#include "app/state/chat/translateCtrl.h"
#include "app/state/player/settingCtrl.h"

CHAT_MANAGER(chatTranslateMgr);

namespace {

// In seconds. After this time an unanswered message can be requested again.
constexpr double deltaCheckTranslateTime = 5;

void setNetStatus(const ChatRecord& record, int netStatus) {
  chatMgr<chatDataMgr>().setNetStatus(record, netStatus);
}

}  // namespace

TranslateCustom TranslateCustom::of(const Table& table) {
  return {.from = table["from"].text(),
          .isAutoTranslate = table["isAutoTranslate"].isTrue(),
          .dataKey = table["dataKey"],
          .crid = table["crid"],
          .ignoreUpdateScroll = table["ignoreUpdateScroll"].isTrue()};
}

Table TranslateCustom::table() const {
  return {{"from", from},
          {"isAutoTranslate", isAutoTranslate},
          {"dataKey", dataKey},
          {"crid", crid},
          {"ignoreUpdateScroll", ignoreUpdateScroll}};
}

// The timers go as well, since a leftover one would otherwise end a new request that has the same
// key.
void chatTranslateMgr::reset() {
  translateTimer_.clear();
  tblReqTranslate_.clear();
}

void chatTranslateMgr::registerMessageListener() {
  // `startChat` registers at each login, so the previous listener goes first and an answer isn't
  // handled twice.
  removeMessageListener();
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_TRANSLATE_BACK",
                  [this](const Table& m) { rspTranslate(m["translation"].table(), m["target"]); });
}

// ---- asking

chatTranslateMgr::TranslateKey chatTranslateMgr::getTranslateKey(const ChatRecord& data) const {
  long long id = getTranslateId(data);
  // For id 42 the key is the channel's `from` followed by 42. `rspTranslate` builds the same key
  // from the `from` given to `reqTranslate`, so callers have to pass the one that belongs to the
  // records' channel.
  return {std::string(gChatChannel2From(data.chatChannel())) + std::to_string(id), id};
}

bool chatTranslateMgr::isReqTranslating(const ChatRecord& data) const {
  return tblReqTranslate_.contains(getTranslateKey(data).key);
}

void chatTranslateMgr::reqTranslate(const std::string& from,
                                    const std::vector<ChatRecord>& dataItemList,
                                    bool isAutoTranslate, const Value& dataKey) {
  TranslateCustom custom{.from = from, .isAutoTranslate = isAutoTranslate, .dataKey = dataKey};
  std::vector<ChatRecord> taken;
  Table ids;
  for (const ChatRecord& data : dataItemList) {
    auto [key, id] = getTranslateKey(data);
    // `emplace` fails for a key already noted, also for a record listed twice. Of the records 5, 6
    // and 7 with 6 under way, only 5 is requested.
    if (!tblReqTranslate_.emplace(key, data).second) break;
    setNetStatus(data, gChatNetStatus::translating);
    translateTimer_.after(deltaCheckTranslateTime, [this, key = key] { translateTimeOut(key); });
    if (Value crid = data.serverMsg()["chatroom"]["crid"]; !crid.isNothing()) custom.crid = crid;
    taken.push_back(data);
    ids.push(id);
  }
  if (taken.empty()) return;
  Table target = custom.table();
  // The number makes the request unique. Otherwise it wouldn't be sent while an equal one is under
  // way, even one that got lost.
  target.set("number", newMessageNumber());
  // If the player has asked again meanwhile and got all translations, the lost answer isn't
  // reported.
  const auto follow = [taken](const Request& asked) {
    asked.then([taken, asked](const Answer& answer) {
      const auto isTranslated = [](const ChatRecord& data) { return data.translation().isTable(); };
      if (answer.isLost && std::ranges::all_of(taken, isTranslated)) hideLoss(asked);
    });
  };
  auto& translator = module<translateCtrl>();
  // For these two sources the text itself is sent, so three messages make three requests.
  // Otherwise a single request lists the ids. Either way a loss is hidden only if all of `taken`
  // are translated.
  if (from == gChatTypeUIFrom::teamMsg || from == gChatTypeUIFrom::allianceMsg) {
    for (const ChatRecord& data : taken)
      follow(translator.translateContent(data.content(), getTranslateId(data), target));
  } else {
    follow(translator.translate(ids, target));
  }
}

bool chatTranslateMgr::langNeedAutoTranslate(const Value& sl) const {
  return sl.text() != GameLanguageCopy;
}

bool chatTranslateMgr::needTranslate(const ChatRecord& data) const {
  if (data.isSelf().isTrue() || data.isSysMsg() || data.dataType() != gChatDataType::dataType_text)
    return false;
  Value content = data.serverMsg()["content"];
  if (content.isTable() && content["textType"].integer(-1) != gChatTextType::text_plain)
    return false;
  Value translation = data.translation();
  return !translation.isTable() || module<translateCtrl>().needTranslate(translation).isNeeded;
}

bool chatTranslateMgr::needAutoTranslate(const ChatRecord& data) const {
  // `missing` holds a language for which an answer left no text. Having failed for French, a
  // message isn't requested automatically again while French is set, but can be once the player
  // chooses another language.
  return module<translateCtrl>().isAutoTranslateOpen() &&
         gChatAutoTranslate(gChatChannel2From(data.chatChannel())) && needTranslate(data) &&
         data.translation()["missing"] != module<settingCtrl>().getTranslateLanguage();
}

// ---- no answer

// Forgets the request even if the message is gone; otherwise its translation could never be
// requested again.
void chatTranslateMgr::translateTimeOut(const std::string& key) {
  auto asked = tblReqTranslate_.find(key);
  // An answer doesn't cancel the timer, so finding nothing here is the normal case.
  if (asked == tblReqTranslate_.end()) return;
  // Copied first, as `erase` destroys the entry.
  ChatRecord data = asked->second;
  tblReqTranslate_.erase(asked);
  // A status set by something else in the meantime stays.
  if (data.netStatus() == gChatNetStatus::translating) setNetStatus(data, gChatNetStatus::normal);
}

// ---- the answer

Ref<ChatRows> chatTranslateMgr::getItemDatasFrom(const std::string& from, const Value& key,
                                                 int chatSet) const {
  return chatMgr<chatDataMgr>().getData(gChatTypeUIFrom2Channel(from), chatSet, key);
}

void chatTranslateMgr::updateTranslation(ChatRecord data, const Table& translation) {
  // The first answer is taken over as a whole. Later ones add only their `tText`, so a message
  // translated into English and then German keeps both texts.
  if (!data.translation().isTable()) data.translation(translation);
  Table known = data.translation().table();
  if (!known["tText"].isTable()) known.set("tText", Table());
  known["tText"].table().merge(translation["tText"].table());
  // Notes that there is no translation into this language, so that only the player can request it
  // again.
  const std::string language = module<settingCtrl>().getTranslateLanguage();
  if (!Translation(known).textIn(language)) known.set("missing", language);
}

void chatTranslateMgr::rspTranslate(const Table& translationList, const Value& customData) {
  int channel = gChatTypeUIFrom2Channel(customData["from"].view());
  // Without a known source there is no list to update. The requests then stay noted until their
  // timers run out.
  if (!customData.isTable() || !channel) return;
  TranslateCustom custom = TranslateCustom::of(customData.table());
  custom.ignoreUpdateScroll = true;
  // Removes the notes even if the messages have left the list. Requested ids missing from the
  // answer wait for their timers.
  for (const Value& translation : translationList.values())
    tblReqTranslate_.erase(custom.from + std::to_string(lineNumber(translation["chatId"])));
  // Updates the list of notices as well, as it has its own copies of the messages.
  std::vector<int> sets{gChatSet::TOTAL};
  if (isPublicChatChannel(channel)) sets.push_back(gChatSet::NOTICE);
  for (int set : sets) {
    const Ref<ChatRows> rows = getItemDatasFrom(custom.from, custom.dataKey, set);
    if (!rows) continue;
    for (const Value& translation : translationList.values()) {
      const long long id = lineNumber(translation["chatId"]);
      for (ChatRecord data : *rows) {
        // The search goes on after a match, so every text row with this id is updated, while rows
        // of other types are passed over.
        if (data.chatId() != id || data.dataType() != gChatDataType::dataType_text) continue;
        updateTranslation(data, translation.table());
        // Set before the refresh, which makes the row show the status.
        data.netStatus(gChatNetStatus::normal);
        refreshTranslation(data, custom);
      }
    }
  }
  if (translationList.size() == 0) return;
  for (int set : sets)
    VornDSendMessage("MESSAGE_CHAT_UPDATE_SCROLLVIEW",
                     {{"chatChannel", channel}, {"chatSet", set}, {"key", custom.dataKey}});
  VornDSendMessage("MESSAGE_CHAT_TRANSLATION_CHANGED",
                   {{"chatChannel", channel},
                    {"chatSet", gChatSet::TOTAL},
                    {"key", custom.dataKey},
                    {"translationList", translationList},
                    {"isAutoTranslate", custom.isAutoTranslate}});
}

// ---- showing

bool chatTranslateMgr::canShowTranslation(const Value& translation,
                                          const TranslateCustom& customData) const {
  if (!translation.isTable()) return false;
  std::string language = module<settingCtrl>().getTranslateLanguage();
  if (!Translation(translation).textIn(language)) return false;
  // At the player's request any text in the chosen language will do. An automatic translation must
  // also satisfy `translateCtrl` and come from a language other than the game's: in an English
  // game, an English message isn't turned into German unasked.
  if (!customData.isAutoTranslate) return true;
  return !module<translateCtrl>().needTranslate(translation).isNeeded &&
         langNeedAutoTranslate(translation["sl"]);
}

void chatTranslateMgr::refreshTranslation(ChatRecord data, const TranslateCustom& customData) {
  if (!canShowTranslation(data.translation(), customData)) return showOrigin(data, customData);
  showTranslate(data, customData);
}

void chatTranslateMgr::showTranslate(ChatRecord data, const TranslateCustom& customData) {
  Table translation = data.translation().table();
  auto text = Translation(translation).textIn(module<settingCtrl>().getTranslateLanguage());
  // Nothing has been changed yet, so record and row stay as they are, and `toggleTranslate` then
  // has no effect.
  if (!text) return;
  setDataIsShowTranslate(data, true);
  data.itemWidth(0);
  data.itemHeight(0);
  if (auto info = chatDataParser::getTranlsateInfo(translation))
    translation.set("translateInfo", *info);
  // The wrapped text is kept, so that toggling can reuse it. `updateBubbleTheme` empties it to
  // have it built for the new bubble.
  if (data.tHtmlText().isNothing()) data.tHtmlText(chatDataParser::wrapHtmlRichText(data, *text));
  data.text(data.tHtmlText().text());
  if (ChatRow* row = data.itemNode()) row->reInit(customData.ignoreUpdateScroll);
}

void chatTranslateMgr::showOrigin(ChatRecord data, const TranslateCustom& customData) {
  ChatRow* row = data.itemNode();
  if (data.isShowTranslate() == false) {
    // The text is right already, but the status may have changed, as after an answer without a
    // usable text.
    if (row) row->updateNetStatus();
    return;
  }
  setDataIsShowTranslate(data, false);
  data.text(data.htmlText());
  data.itemWidth(0);
  data.itemHeight(0);
  if (row) row->reInit(customData.ignoreUpdateScroll);
}

void chatTranslateMgr::toggleTranslate(ChatRecord data, const TranslateCustom& customData) {
  data.isShowTranslate() == false ? showTranslate(data, customData) : showOrigin(data, customData);
}

void chatTranslateMgr::setDataIsShowTranslate(ChatRecord data, bool isShowTranslate) {
  data.isShowTranslate(isShowTranslate);
  Value source;
  if (data.chatChannel() == gChatChannel::MAIL) source = data.mail()["property"]["data"];
  if (data.chatChannel() == gChatChannel::CHATROOM) source = data.serverMsg()["data"];
  const RealmActs notes;  // lets the client add a field of its own to the server's record
  if (source.isTable()) source.table().set("isShowTranslate", isShowTranslate);
}
