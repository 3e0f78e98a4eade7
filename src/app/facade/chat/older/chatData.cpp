/*
 * Stores the rows of the older chat, one list for each chat type, with the newest at position 1.
 * Server data arrives through the listeners, is turned into records by chatClientParser, and goes
 * to the front of a list if new or to the end if it is history; date rows are put in on the way.
 * Screens learn of the change by messages such as MESSAGE_CHAT_ADD_MESSAGE. The store also keeps
 * the network status of each row and passes it on to the row's view, if there is one. Login data
 * replaces the kingdom and alliance lists, and `removeAll` ends the listening and clears the
 * state.
 */
#include "app/facade/chat/older/chatData.h"

#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/older/chatClientParser.h"
#include "app/state/chat/chatCtrl.h"

namespace {

constexpr const char* kEscortSetting = "Escort:logView:channel~integer";
constexpr int kPublic[] = {gChatTypeUI::alliance, gChatTypeUI::kingdom};

// Escort rows get no date rows and are never matched with a message that is being sent.
bool isEscort(const ChatRecord& record) {
  return record.chatType() == gChatTypeUI::escortKingdom ||
         record.chatType() == gChatTypeUI::escortAlliance;
}
// Must name the same types as `kPublic`.
bool isPublic(int chatType) {
  return chatType == gChatTypeUI::kingdom || chatType == gChatTypeUI::alliance;
}

// Gives nothing for a chat type that has no parser here, and `addChatData` then skips the entry.
// `target` matters just for alliance messages, where it is the alliance being viewed.
std::optional<ChatRecord> wrap(int chatType, const Table& data, const Value& target) {
  switch (chatType) {
    case gChatTypeUI::kingdom:
    case gChatTypeUI::alliance:
      return chatClientParser::wrapServerData(data);
    case gChatTypeUI::mail:
      return chatClientParser::wrapMailData(data);
    case gChatTypeUI::allianceMsg:
      return chatClientParser::wrapAllianceMsgData(data, target);
    case gChatTypeUI::chatRoom:
      return chatClientParser::wrapChatRoomData(data);
    case gChatTypeUI::escortKingdom:
    case gChatTypeUI::escortAlliance:
      return chatClientParser::wrapEscortMsg(data);
  }
  return {};
}

}  // namespace

// Made at the first call and never deleted. The reference taken by `retain` isn't given back, so a
// `Ref` that comes and goes can't destroy the store.
chatData& chatData::get() {
  static chatData& store = *[]() {
    auto* made = new chatData;
    made->retain();
    return made;
  }();
  return store;
}

chatData::chatData() : chatMsgMgr(Style::Older), audio_(make<chatDataAudio>(*this)) {
  // Sets up every list at once, because the code below dereferences `lists_[type]` without a test
  // for null.
  for (int type = 0; type < int(lists_.size()); ++type) emptyList(type);
}

// ---- the state of a line

int chatData::statusOf(const ChatRecord& record) {
  // `warnStatus` is 0, or the position, from 1, of a failure in gChatNetStatus.
  int warning = record.table["warnStatus"].integer();
  // A `warnStatus` of 1 gives `warn_sending` itself, 2 the status after it. While a warning is
  // set, `netStatus` doesn't count.
  return warning ? gChatNetStatus::warn_sending + warning - 1 : record.netStatus();
}

// Writes the status in the two fields that `statusOf` reads, then updates the row's view. For
// `warn_sending`, `netStatus` becomes 0 and `warnStatus` 1; for a status below it, `warnStatus`
// becomes 0. This relies on the failures standing together at the end of gChatNetStatus.
void chatData::setStatus(ChatRecord record, int netStatus) {
  bool isWarning = netStatus >= gChatNetStatus::warn_sending;
  // Read before the fields change, since the cases below depend on what the row showed until now.
  int before = statusOf(record);
  record.netStatus(isWarning ? 0 : netStatus);
  record.table.set("warnStatus", isWarning ? netStatus - gChatNetStatus::warn_sending + 1 : 0);
  auto* row = record.rowAs<OldChatRow>();
  // Without a view there is nothing to redraw, but the status has been stored.
  if (!row) return;
  switch (netStatus) {
    case gChatNetStatus::sending:
      // The sending mark is switched on here just for a row that comes from an upload, whose marks
      // have to go first.
      if (before != gChatNetStatus::uploading && before != gChatNetStatus::warn_uploading) return;
      row->hideWarnUploading();
      row->hideUploading();
      return row->showSending();
    case gChatNetStatus::warn_sending:
      row->hideSending();
      return row->showWaring();
    case gChatNetStatus::warn_uploading:
      row->hideUploading();
      return row->showWarnUploading();
    case gChatNetStatus::warn_downloading:
      row->hideDownloading();
      return row->showWarnDownloading();
    case gChatNetStatus::translating:
      return row->showTranslateStatus();
    case gChatNetStatus::warn_translating:
      row->hideTranslateStatus();
      return row->showWarnTranslate();
    case gChatNetStatus::normal:
      // A return to normal clears the download marks if a download was going on. The marks of
      // sending are left alone, which is why `updateIfExistSending` calls `hideTip` itself.
      if (!chatAudioMgr::isLoading(before)) return;
      row->hideDownloading();
      return row->hideWarnDownloading();
  }
}

// ---- lists

Ref<ChatRows> chatData::getData(int chatType) const {
  // Null for a type out of range; `addChatData` uses this to drop records that have no list.
  return chatType >= 0 && chatType < int(lists_.size()) ? lists_[chatType] : nullptr;
}
Ref<ChatRows> chatData::getCurrentTypeData() const {
  // Any type other than kingdom gives the alliance list.
  return currentChatType_ == gChatTypeUI::kingdom ? getKingdomData() : getAllianceData();
}

// Besides the two public lists this forgets the translation requests and starts the numbering of
// sent messages afresh, so an old index isn't matched with rows that are gone.
void chatData::cleanChatData() {
  for (int type : kPublic) emptyList(type);
  tblReqTranslate_.clear();
  send_.restartChatIndex();
  tIndex2_ = 0;
}
void chatData::cleanEscortData() {
  emptyList(gChatTypeUI::escortKingdom);
  emptyList(gChatTypeUI::escortAlliance);
}
void chatData::cleanDataNode() {
  // Unlinks the rows from their views; the records themselves stay in the lists.
  for (int type : kPublic)
    for (ChatRecord row : *lists_[type]) row.itemNode(nullptr);
}

void chatData::removeAll() {
  // Comes first, so that no listener fills a list again once it has been emptied.
  removeMessageListener();
  cleanChatData();
  cleanMailChatData();
  cleanAllianceMsgData();
  cleanSendTimeOutData();
  cleanTranslateTimeOutData();
  cleanChatRoomData();
  isReqViewRedPacket_ = false;
  cleanReportMsgData();
  cleanAudioData();
}

// Returns six sample rows without adding them to the store. For mail the second row names other
// pictures.
Table chatData::testData(int chatType) {
  struct Sample {
    const char *alliance, *content, *translateContent;
  };
  constexpr const char* kTranslation = " this is translate content";
  bool isMail = chatType == gChatTypeUI::mail;
  const Sample samples[] = {{"Hec", "this is chat test1", kTranslation},
                            {"Aec", isMail ? "e1.png" : "s1f.png", isMail ? "e2.png" : " s1m.png"},
                            {"Dec", "this is chat test3", kTranslation},
                            {"Sec", "this is chat test4", kTranslation},
                            {"Jec", "this is chat test5", kTranslation},
                            {"Kec", "this is chat test6", kTranslation}};
  // Goes with `samples` by position, so both need the same length. The second entry, 1, belongs to
  // the row whose content is a picture's name.
  constexpr int kDataTypes[] = {0, 1, 2, 0, 0, 0};
  Table list;
  for (int i = 0; i < int(std::size(samples)); ++i) {
    ChatRecord row = chatDataParser::newRecord(chatType);
    row.align(0);
    row.chatId(i + 1);
    row.dataType(kDataTypes[i]);
    row.playerId(100);
    row.imageId(1401);
    row.isVip(true);
    row.vipLv(3);
    row.nickName("Tester");
    row.date("2015-5-15");
    row.time("11:30");
    row.alliance(samples[i].alliance);
    row.content(samples[i].content);
    row.table.set("translateContent", samples[i].translateContent);
    list.push(row);
  }
  return list;
}

// ---- the page that is shown

void chatData::saveChatChannel() { module<chatCtrl>().setChatChannel(currentChatChannel_); }
Value chatData::getEscortChannel() {
  // The setting is read once, on first use, and then kept in the field.
  if (escortChannel_.isNothing()) escortChannel_ = VornDConfigGet(kEscortSetting);
  return escortChannel_;
}
void chatData::saveEscortChannel() {
  // If the channel was neither read nor set, there is nothing to save, and the stored setting
  // stays as it is.
  if (!escortChannel_.isNothing()) VornDConfigSet(kEscortSetting, escortChannel_);
}

// ---- receiving

void chatData::registerMessageListener() {
  chatMsgMgr::registerMessageListener();
  // New messages go to the front of a list. Note that a missing `chatTypeUI` means the escort chat
  // of the kingdom here, but the kingdom chat in the history message below.
  VornDAddMessage(this, "MESSAGE_CHAT_DATA_UPDATE", [this](const Table& m) {
    addChatData(m["data"].table(), false, m["chatTypeUI"].integer(gChatTypeUI::escortKingdom),
                m["targetAllianceId"], false, m["isNeedScroll"].isTrue());
  });
  VornDAddMessage(this, "MESSAGE_CHAT_DATA", [this](const Table& m) {
    // An empty page of history means that there is no more. The call after it then adds nothing
    // and sends no message.
    if (m["data"].table().size() == 0) VornDSendMessage("MESSAGE_CHAT_HISTORY_END");
    addChatData(m["data"].table(), true, m["chatTypeUI"].integer(gChatTypeUI::kingdom),
                m["targetAllianceId"]);
  });
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_TRANSLATE_BACK",
                  [this](const Table& m) { rspTranslate(m["translation"], m["target"]); });
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_GET_RED_PACKET",
                  [this](const Table& m) { sMsgRedPacketBack(m); });
  VornDAddMessage(this, "MESSAGE_ITEM_USE_SUCCESS_RED_PACKET",
                  [this](const Table& m) { sMsgUseRedPacketSuccess(m); });
  // The audio part has listeners of its own, which `removeMessageListener` must remove along with
  // these.
  audio_->registerMessageListener();
}

void chatData::removeMessageListener() {
  chatMsgMgr::removeMessageListener();
  audio_->removeMessageListener();
}

void chatData::initLoginChatData() {
  // Emptied first, or a second login would append the same messages again.
  for (int type : kPublic) emptyList(type);
  auto [alliance, kingdom] = module<chatCtrl>().getNewlyChatData();
  // Passed as history, so the rows keep the order in which they come and the last day gets its
  // date row.
  addChatData(alliance.table(), true, gChatTypeUI::alliance);
  addChatData(kingdom.table(), true, gChatTypeUI::kingdom);
  currentChatChannel_ = module<chatCtrl>().getChatChannel();
  // 0 means that no channel has been saved yet; the kingdom channel is then chosen and saved.
  if (!currentChatChannel_) {
    currentChatChannel_ = gChatTypeDef::chat_kingDom_type;
    saveChatChannel();
  }
  VornDSendMessage("MESSAGE_CHAT_GO_TO_CHANNEL", {{"channel", currentChatChannel_}});
  VornDSendMessage("MESSAGE_CHAT_INIT_LOGIN_DATA");
}

// With `isWrapped` the entries are records already and skip the parser. `isNeedScroll` is used for
// new messages and ignored for history.
void chatData::addChatData(const Table& list, bool isHistory, int chatTypeUI, const Value& target,
                           bool isWrapped, bool isNeedScroll) {
  std::vector<ChatRecord> records;
  for (const Value& data : list.values()) {
    auto record =
        isWrapped ? std::optional<ChatRecord>(data) : wrap(chatTypeUI, data.table(), target);
    // Uses the record's own chat type, which the parser may have set to something other than
    // `chatTypeUI`.
    if (!record || !getData(record->chatType())) continue;
    record->isHistoryMsg(isHistory);
    records.push_back(*record);
  }
  isHistory ? addChatDataToEnd(records) : addChatDataToBegin(records, isNeedScroll);
}

// Expects the oldest record first: each goes to position 1, so A then B gives B, A. The batch is
// built in the same order.
void chatData::addChatDataToBegin(const std::vector<ChatRecord>& records, bool isNeedScroll) {
  std::vector<ChatRecord> batch;  // the newest first
  bool hasEcho = false;
  for (const ChatRecord& record : records) {
    ChatRows& list = *lists_[record.chatType()];
    // The server's echo of the player's own message confirms the row that is there instead of
    // adding a second one.
    if (!isEscort(record) && updateIfExistSending(list, record)) {
      hasEcho = true;
    } else {
      // The first message of a day, or of an empty list, brings a date row. That is inserted
      // before the message and so ends up right behind it, on its older side.
      if (!isEscort(record) &&
          (list.isEmpty() || !chatFunctions::getIsSameDay(list.newest().date(), record.date()))) {
        ChatRecord date = chatClientParser::wrapDateData(record);
        list.insert(1, date);
        batch.insert(batch.begin(), date);
      }
      list.insert(1, record);
    }
    batch.insert(batch.begin(), record);
  }
  tellAdded(batch, false, isNeedScroll, hasEcho);
}

// Expects the newest record first. A date row closes each day on its older side: records of the
// 3rd, 3rd and 2nd give 3rd, 3rd, date, 2nd, date.
void chatData::addChatDataToEnd(const std::vector<ChatRecord>& records) {
  std::vector<ChatRecord> batch;
  Value day;
  auto add = [&](const ChatRecord& row) {
    ChatRows& list = *lists_[row.chatType()];
    list.insert(list.size() + 1, row);
    batch.push_back(row);
  };
  for (const ChatRecord& record : records) {
    if (day.isNothing()) day = record.date();
    if (!isEscort(record) && !chatFunctions::getIsSameDay(day, record.date())) {
      // The batch can't be empty here, because the first record has just set `day` to its own
      // date. Its last row still belongs to the day that ends.
      add(chatClientParser::wrapDateData(ChatRecord(batch.back())));
      day = record.date();
    }
    add(record);
  }
  // The loop adds a date row only when the day changes, so the last day is closed here.
  if (!batch.empty() && !isEscort(batch.back()))
    add(chatClientParser::wrapDateData(ChatRecord(batch.back())));
  tellAdded(batch, true, {}, false);
}

void chatData::tellAdded(const std::vector<ChatRecord>& batch, bool isHistory,
                         const Value& isNeedScroll, bool hasEcho) {
  if (batch.empty()) return;
  // The first row's type stands for the whole batch, so a batch should hold one chat type.
  int type = batch.front().chatType();
  // The chat box gets the newest row of the list, not of the batch, so loading history doesn't put
  // an old message there.
  if (isPublic(type))
    VornDSendMessage("MESSAGE_CHAT_UPDATE_CHAT_BOX",
                     {{"chatType", type}, {"content", getData(type)->newest()}});
  // An echo belongs to a row that is already in the list, so the chat box message is enough for
  // it.
  if (hasEcho) return;
  Table data;
  for (const ChatRecord& row : batch) data.push(row);
  VornDSendMessage("MESSAGE_CHAT_ADD_MESSAGE",
                   {{"chatData", Table{{"data", data}, {"isHistoryMsg", isHistory}}},
                    {"chatType", type},
                    {"isNeedScroll", isNeedScroll}});
}

// Looks for the player's own rows with the index of `record` and marks them as sent. A record
// without an index, or one not known to be the player's, never matches.
bool chatData::updateIfExistSending(const ChatRows& list, const ChatRecord& record) {
  if (!record.chatIndex() || chatFunctions::getIsPlayerSelf(record.playerId()) != true)
    return false;
  bool hasConfirmed = false;
  for (const ChatRecord& own : list) {
    int status = statusOf(own);
    // Failed rows count as well as waiting ones: the echo shows that the message did reach the
    // server.
    if (!own.isSelf().isTrue() || own.chatIndex() != record.chatIndex() ||
        (status != gChatNetStatus::sending && status != gChatNetStatus::warn_sending &&
         status != gChatNetStatus::warn_uploading))
      continue;
    setStatus(own, gChatNetStatus::normal);
    if (auto* row = own.rowAs<OldChatRow>()) row->hideTip();
    hasConfirmed = true;
  }
  return hasConfirmed;
}

void chatData::refreshDataAlign() {
  for (int type : kPublic)
    for (ChatRecord row : *lists_[type]) {
      // Rows that have a side keep it. Those with -1 are settled now, and a sender who isn't known
      // to be the player is put on the other side.
      if (row.align() != -1) continue;
      bool isSelf = chatFunctions::getIsPlayerSelf(row.playerId()) == true;
      if (isSelf) row.isSelf(true);
      chatDataParser::setSide(row, isSelf);
    }
}

void chatData::refreshReadStatus() {
  for (ChatRecord row : *getAllianceData()) {
    bool isVoice = row.dataType() == gChatDataType::dataType_audio && !row.isSelf().isTrue();
    // A voice message without a `status` counts as unread.
    bool isUnheard =
        isVoice && row.serverMsg()["status"].num(gMsgStatus::UNREAD) == gMsgStatus::UNREAD;
    // One that has been heard keeps its read status. The player's own voice messages and other
    // kinds of row get the default.
    if (isVoice && !isUnheard) continue;
    row.readStatus(isUnheard ? chatConst::readStatus::audio_unread
                             : chatConst::readStatus::default_);
  }
}

void chatData::refreshLanguage() {
  refreshDataAlign();
  refreshReadStatus();
  for (int type : kPublic)
    for (ChatRecord row : *lists_[type]) row.isShowTranslate(chatDataParser::markTranslation(row));
}

// Fight reports are worded by the `OldStore` rules here, whereas the content that `wrapServerData`
// puts in a record follows `OldParser`.
std::string chatData::parseChatContent(const ChatServerRecord& record) const {
  if (record.contentType() == gChatTypeDef::chat_content_fightReport)
    return chatDataParser::parseChatFightReport(record, chatDataParser::ReportRules::OldStore);
  return chatClientParser::parseChatContent(record);
}

// ---- the player's alliance

void chatData::leftAlliance(bool isKicked) {
  cleanAllianceData();
  if (isKicked) VornDSendMessage("MESSAGE_ALLIACNE_BE_KICKED_UI");
  VornDSendMessage("MESSAGE_CHAT_UPDATE_CHAT_BOX", {{"chatType", gChatTypeUI::alliance}});
  // A player who was kicked stays on the present channel; one who left is moved to the kingdom
  // channel, which is also saved.
  if (isKicked) return;
  currentChatChannel_ = gChatTypeDef::chat_kingDom_type;
  saveChatChannel();
  VornDSendMessage("MESSAGE_CHAT_GO_TO_CHANNEL", {{"channel", currentChatChannel_}});
}

// ---- red packets

void chatData::sMsgRedPacketBack(const Table& message) {
  if (!message["redPacketInfo"].isTable()) return;
  RedPacketInfo info = message["redPacketInfo"];
  // The exchange stands first so that the request flag is read and cleared each time. If it was
  // set, the details open without the other test.
  bool isDetail =
      std::exchange(isReqViewRedPacket_, false) || chatFunctions::isNeedShowRedPacketDetail(info);
  openPanel(isDetail ? "redPacketDetail" : "redPacket", {info});
}

void chatData::sMsgUseRedPacketSuccess(const Table& message) {
  if (!message["isSuccess"].isTrue()) return;
  // 0 and 1 name the chat to which the red packet was sent; another value leaves the channel as it
  // is. The chat then opens on that channel.
  if (sendRPChatType_ == 0) currentChatChannel_ = gChatTypeDef::chat_kingDom_type;
  if (sendRPChatType_ == 1) currentChatChannel_ = gChatTypeDef::chat_alliance_type;
  openPanel("chatView");
}
