/*
 * Keeps chat messages in lists that run from the newest, at index 1, to the oldest, and broadcasts
 * what changes in them. Payloads from the server become a `ChatBatch`, `wrap` turns its data into
 * records, and `addNew` puts them at the front while `addHistory` puts them further back. What the
 * player writes is listed at once as an unconfirmed echo, which `confirm` later matches with the
 * server's copy so that it shows once. Beside its rows, a list holds an index by `chatId`, the
 * open echoes and a count, which both ways of adding must keep up to date.
 */
#include "app/facade/chat/chatDataMgr.h"

#include <algorithm>

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatNodeDef.h"
#include "app/constdef/world/escortDef.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/facade/chat/chatTranslateMgr.h"
#include "app/facade/chat/chatUnReadMgr.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatDataModuleAPI.h"

CHAT_MANAGER(chatDataMgr);

namespace {

// `reset` makes lists for these channels in advance, and cleaning and language changes loop over
// them. None of them is in `needsKey`, so their lists can be fetched without a key and are not
// null.
constexpr int kPublicChannels[] = {gChatChannel::ALLIANCE, gChatChannel::KINGDOM,
                                   gChatChannel::AREA, gChatChannel::CAMP};

// A lost message stays in its list, but `getNewest` passes over it, so a change of this state can
// change what the main screen shows.
bool isMissing(const ChatRecord& record) {
  const int status = record.netStatus();
  return status == gChatNetStatus::warn_sending || status == gChatNetStatus::warn_uploading;
}

// Whether `rows` already has this message, which the player wrote. If the player has sent the
// message again, the server also sends it back again.
bool isCopy(const ChatRows& rows, const ChatRecord& record) {
  // `chatId` and `chatIndex` must both match, since an index alone can recur after a new login.
  // Unsent rows do not count as copies; matching those is the task of `confirm`.
  return record.chatIndex() && !record.isUnsent() && record.isSelf().isTrue() &&
         std::any_of(rows.begin(), rows.end(), [&](const ChatRecord& row) {
           return row.chatId() == record.chatId() && row.chatIndex() == record.chatIndex() &&
                  !row.isUnsent();
         });
}

// The index at which to insert an older message into `rows`, which begins with the newest: after
// all newer messages. That is usually the end. But if the newest page of the history comes late,
// `rows` may already have messages that belong between those of the page. The player's own messages
// are skipped, as they stay where they were written, whenever the server received them.
int placeBehindNewer(const ChatRows& rows, const ChatRecord& record) {
  // Walks from the oldest row towards the newest and stops at the first one that is newer. With
  // ids 9, 7, 3 in the rows and 5 to insert, row 3 sets the place to 3, then 7 ends the loop, so 5
  // lands between 7 and 3. In an empty list the result is 1.
  int place = rows.size() + 1;
  for (int i = rows.size(); i > 0; --i) {
    const ChatRecord row = rows[i];
    // A skipped row neither moves `place` nor ends the loop, so one of the player's messages with
    // an id out of order cannot stop the walk too early.
    if (gFakeDataTypeMap(row.dataType()) || row.isSelf().isTrue()) continue;
    if (row.chatId() > record.chatId()) break;
    place = i;
  }
  return place;
}

// Whether a channel's list has date rows, unconfirmed messages of the player's, and a count. Escort
// logs have none of these.
bool needsCheck(int channel) {
  return channel != gChatChannel::ESCORTKINGDOM && channel != gChatChannel::ESCORTALLIANCE;
}

Table listOf(const std::vector<ChatRecord>& records) {
  Table list;
  for (const ChatRecord& record : records) list.push(record);
  return list;
}

ChatPlace placeOf(const Table& payload) {
  // `chatDataSet` wins if a payload has both fields; with neither, the set is TOTAL.
  Value set = payload["chatDataSet"].isNothing() ? payload["chatSet"] : payload["chatDataSet"];
  return {payload["chatChannel"].integer(), set.integer(gChatSet::TOTAL), payload["key"]};
}

ChatBatch batchOf(const Table& payload, bool isHistory) {
  // A payload without a direction counts as FORWARD, which `addHistory` treats as a page of older
  // messages.
  return {.place = placeOf(payload),
          .data = payload["data"].table(),
          .isHistory = isHistory,
          .direction = payload["direction"].integer(gDirection::FORWARD),
          .more = payload["more"],
          .target = payload["target"],
          .isWrapped = payload["isWrapped"].isTrue(),
          .isNeedScroll = payload["isNeedScroll"].isTrue()};
}

}  // namespace

// ---- lists

bool chatDataMgr::needsKey(int chatChannel) {
  // A channel listed here has one list for each key, and `list` returns null when the key is
  // missing. Any other channel has one list per set whatever key is passed, because `idOf` drops
  // it.
  switch (chatChannel) {
    case gChatChannel::MAIL:
    case gChatChannel::ALLIANCEMSG:
    case gChatChannel::CHATROOM:
    case gChatChannel::TEAMMSG:
      return true;
  }
  return false;
}

chatDataMgr::Id chatDataMgr::idOf(int chatChannel, int chatSet, const Value& key) {
  return {chatChannel, chatSet, needsKey(chatChannel) ? key.text() : std::string()};
}

// Looks up without creating anything, unlike `list`, so the const methods leave the store
// unchanged.
const chatDataMgr::List* chatDataMgr::find(int chatChannel, int chatSet, const Value& key) const {
  auto found = lists_.find(idOf(chatChannel, chatSet, key));
  return found == lists_.end() || !found->second.rows ? nullptr : &found->second;
}

// The pointer stays valid while other lists are added, as `std::map` does not move its entries,
// but not once this entry is erased.
chatDataMgr::List* chatDataMgr::list(int chatChannel, int chatSet, const Value& key) {
  if (needsKey(chatChannel) && key.isNothing()) return nullptr;
  List& list = lists_[idOf(chatChannel, chatSet, key)];
  if (!list.rows) {
    list.key = key;
    list.rows = make<ChatRows>();
  }
  return &list;
}

// `reset` does not touch `mChatChannel_`, so the chosen channel outlives a reset but not an
// `init`.
void chatDataMgr::init() {
  mChatChannel_ = gChatChannel::KINGDOM;
  reset();
}

void chatDataMgr::reset() {
  lists_.clear();
  params_.clear();
  tbChatChannelInfoStack_.clear();
  escortChannel_ = gEscortIntelChannel::KINGDOM;
  escortType_ = gChatTypeUI::escortKingdom;
  // Made in advance, so `hasData` is true for these lists even before their first message.
  for (int channel : kPublicChannels)
    for (int set : {gChatSet::TOTAL, gChatSet::NOTICE, gChatSet::RED_PACKET})
      list(channel, set, {});
  list(gChatChannel::ESCORTKINGDOM, gChatSet::TOTAL, {});
  list(gChatChannel::ESCORTALLIANCE, gChatSet::TOTAL, {});
}

Ref<ChatRows> chatDataMgr::getData(int chatChannel, int chatSet, const Value& key) {
  List* found = list(chatChannel, chatSet, key);
  return found ? found->rows : nullptr;
}

bool chatDataMgr::hasData(int chatChannel, int chatSet, const Value& key) const {
  return !(needsKey(chatChannel) && key.isNothing()) && find(chatChannel, chatSet, key);
}

// The places are copies, so a caller may erase lists while it goes through them, as `cleanData`
// does.
std::vector<ChatPlace> chatDataMgr::getDataSet(int chatChannel, int chatSet) const {
  std::vector<ChatPlace> places;
  for (const auto& [id, list] : lists_)
    if (std::get<0>(id) == chatChannel && std::get<1>(id) == chatSet && list.rows)
      places.push_back({chatChannel, chatSet, list.key});
  return places;
}

// Relies on `exist`, which is filled only where `gNeedCountExist` holds. For other lists the
// answer is false even if the message is among the rows.
bool chatDataMgr::hasExistData(int chatChannel, int chatSet, const Value& key,
                               long long chatId) const {
  const List* found = find(chatChannel, chatSet, key);
  return found && found->exist.contains(chatId);
}

ChatRecord chatDataMgr::getExistDataByChatId(int chatChannel, int chatSet, const Value& key,
                                             long long chatId) const {
  return hasExistData(chatChannel, chatSet, key, chatId)
             ? find(chatChannel, chatSet, key)->exist.at(chatId)
             : ChatRecord();
}

// Makes the list if there is none yet, while `getExtraRealNum` then reports 0 and makes nothing.
void chatDataMgr::addExtraRealNum(int chatChannel, int chatSet, const Value& key, int n) {
  if (List* found = list(chatChannel, chatSet, key)) found->realNum += n;
}
int chatDataMgr::getExtraRealNum(int chatChannel, int chatSet, const Value& key) const {
  const List* found = find(chatChannel, chatSet, key);
  return found ? found->realNum : 0;
}

// Date rows are skipped: their ids are copied from messages, perhaps before the server gave those
// their final ids.
long long chatDataMgr::getStartId(int chatChannel, int chatSet, const Value& key) {
  Ref<ChatRows> rows = getData(chatChannel, chatSet, key);
  // Starts at the oldest end. An unsent message does not have the server's id yet, so the history
  // cannot continue from it.
  for (int i = rows ? rows->size() : 0; i > 0; --i) {
    ChatRecord row = (*rows)[i];
    if (!gFakeDataTypeMap(row.dataType()) && !row.isUnsent()) return row.chatId();
  }
  return 0;
}

long long chatDataMgr::getReadChatId(const ChatPlace& place) {
  Ref<ChatRows> rows = getData(place);
  if (!rows) return 0;
  // Starts at the newest end, so the first match is the answer. Ids of 0 or less are passed over,
  // which leaves 0 free to mean that there is none.
  for (const ChatRecord& row : *rows)
    if (!gFakeDataTypeMap(row.dataType()) && !row.isUnsent() && row.chatId() > 0)
      return row.chatId();
  return 0;
}

ChatRecord chatDataMgr::getNewest(const ChatPlace& place) {
  // `place` must name a list: in a channel that needs a key, the key has to be given.
  const Ref<ChatRows> rows = getData(place);
  for (const ChatRecord& row : *rows)
    if (!gFakeDataTypeMap(row.dataType()) && !isMissing(row)) return row;
  return {};
}

// The record comes by value, yet the change shows in the list too, because copies of a
// `ChatRecord` share one message.
void chatDataMgr::setNetStatus(ChatRecord record, int netStatus) {
  const bool wasMissing = isMissing(record);
  record.netStatus(netStatus);
  if (ChatRow* row = record.itemNode()) row->updateNetStatus();
  // The main screen shows the newest message that is not lost, so it is told only when that state
  // flips. Going to `warn_sending` can make an earlier message the newest; going from `uploading`
  // to `normal` cannot.
  if (isMissing(record) != wasMissing && isPublicChatChannel(record.chatChannel()))
    tellBox({record.chatChannel(), record.chatSet()});
}

// ---- adding

void chatDataMgr::addChatData(const ChatBatch& batch) {
  batch.isHistory ? addHistory(batch) : addNew(batch);
}

// Marks each record with the place of the batch. Entries that are no tables or that the parser
// rejects are left out, so the result may be shorter than the data, or empty. Data with
// `isWrapped` are records already and bypass the parser.
std::vector<ChatRecord> chatDataMgr::wrap(const ChatBatch& batch) const {
  std::vector<ChatRecord> records;
  int chatType = gChatChannel2ChatTypeUI(batch.place.chatChannel);
  Table custom{{"target", batch.target}};
  for (const Value& data : batch.data.values()) {
    if (!data.isTable()) continue;  // malformed data from another player
    auto record = batch.isWrapped
                      ? std::optional<ChatRecord>(data)
                      : chatDataParser::wrapChatData(chatType, data.table(), false, custom);
    if (!record) continue;
    record->chatChannel(batch.place.chatChannel);
    record->chatSet(batch.place.chatSet);
    record->key(batch.place.key);
    record->isHistoryMsg(batch.isHistory);
    records.push_back(*record);
  }
  if (gDataDirectionCfg(batch.place.chatChannel) == gDataDirection::reverse)
    std::ranges::reverse(records);
  return records;
}

// Date rows stay out of `exist`, `echoes` and `realNum`. The new row is returned so that the
// caller can announce it along with the messages.
ChatRecord chatDataMgr::insertDate(List& list, int place, const ChatRecord& of) {
  ChatRecord date = chatDataParser::wrapDateData(of);
  date.chatChannel(of.chatChannel());
  list.rows->insert(place, date);
  return date;
}

void chatDataMgr::tellBox(const ChatPlace& place) {
  VornDSendMessage("MESSAGE_CHAT_UPDATE_CHAT_BOX", {{"chatChannel", place.chatChannel},
                                                    {"chatSet", place.chatSet},
                                                    {"content", getNewest(place)}});
}

// Each new record goes in at index 1, so the last one of the batch ends up first. A record is
// tested in turn as the copy of an echo, as a duplicate to drop, and otherwise becomes a new row.
void chatDataMgr::addNew(const ChatBatch& batch) {
  const ChatPlace& place = batch.place;
  List* to = list(place.chatChannel, place.chatSet, place.key);
  if (!to) return;
  std::vector<ChatRecord> added;  // the newest last
  int realNum = 0;
  bool hasConfirmed = false;
  const bool isIndexed = gNeedCountExist(place.chatChannel, place.chatSet);
  for (const ChatRecord& record : wrap(batch)) {
    // Escort logs take each record as it comes, with no test for duplicates and no effect on the
    // index or the count.
    if (!needsCheck(place.chatChannel)) {
      to->rows->insert(1, record);
      added.push_back(record);
      continue;
    }
    // The message may already have come with a page of the history.
    const bool isIndexedLine = isIndexed && !record.isUnsent();
    const bool isThere = isIndexedLine && to->exist.contains(record.chatId());
    // `confirm` has to come before the tests for duplicates, because it marks the waiting message
    // as sent; skipping the record first would leave the echo open. It also gives the row the
    // server's `chatId`, by which `isCopy` can recognise a second copy.
    if (confirm(*to, record)) {
      hasConfirmed = true;
    } else if (isThere || isCopy(*to->rows, record)) {
      continue;
    } else {
      // Read before anything is inserted, to compare days with the row that was first until now.
      // On a new day the date row goes in at 1 and the message then pushes it to 2, so the date
      // stands just behind the first message of its day.
      ChatRecord newest = to->rows->newest();
      if (gNeedInsertDate(place.chatChannel) &&
          (to->rows->isEmpty() || !chatFunctions::getIsSameDay(newest.date(), record.date())))
        added.push_back(insertDate(*to, 1, record));
      to->rows->insert(1, record);
      added.push_back(record);
      // The echo waits here until `confirm` finds the server's copy and takes it out.
      if (record.isUnsent()) to->echoes.push_back(record);
    }
    // A confirmed message gets here too, so that `exist` learns its final `chatId` and a later
    // history page with the same message skips it.
    if (gFakeDataTypeMap(record.dataType())) continue;
    ++realNum;
    if (isIndexedLine) to->exist[record.chatId()] = record;
  }
  if (added.empty()) return;
  // Announced with the newest first, in the order of the rows.
  std::ranges::reverse(added);
  if (gNeedCountRealNum(place.chatChannel)) to->realNum += realNum;
  if (isPublicChatChannel(place.chatChannel)) tellBox(place);
  if (hasConfirmed) return;
  VornDSendMessage("MESSAGE_CHAT_ADD_MESSAGE",
                   {{"chatData", Table{{"data", listOf(added)}, {"isHistoryMsg", false}}},
                    {"chatType", added.front().chatType()},
                    {"chatSet", place.chatSet},
                    {"chatChannel", place.chatChannel},
                    {"direction", batch.direction},
                    {"key", place.key},
                    {"more", batch.more},
                    {"isNeedScroll", batch.isNeedScroll}});
}

void chatDataMgr::updateChatId(ChatRecord localRecord, const ChatRecord& serverRecord) {
  localRecord.chatId(serverRecord.chatId());
}

// Returns false if a needed key is missing. May make the list, which then has no echoes to
// confirm.
bool chatDataMgr::updateIfExistSending(const ChatPlace& place, const ChatRecord& record) {
  List* in = list(place.chatChannel, place.chatSet, place.key);
  return in && confirm(*in, record);
}

// If `record` is the server's copy of an unconfirmed message in `echoes`, marks that message as
// sent and returns true. Ignores confirmed messages, as `chatIndex` starts again at each login.
bool chatDataMgr::confirm(List& list, const ChatRecord& record) {
  if (!record.chatIndex() || record.isUnsent() ||
      chatFunctions::getIsPlayerSelf(record.playerId()) != true)
    return false;
  // Starts with the latest echo, since echoes from different logins may have the same `chatIndex`.
  for (std::size_t i = list.echoes.size(); i > 0; --i) {
    ChatRecord echo = list.echoes[i - 1];
    if (echo.chatIndex() != record.chatIndex()) continue;
    // A history message dated before the echo is taken for one from an earlier login that had the
    // same index. If the echo has index 3 and date 500, a history record with index 3 and date 400
    // is no match.
    if (record.isHistoryMsg() && record.date().num() < echo.date().num()) continue;
    // The first echo to get this far decides: if it is still uploading or no longer unsent, older
    // ones are not tried.
    if (!echo.isUnsent() || echo.netStatus() == gChatNetStatus::uploading) return false;
    // `echo` is a copy, so it stays usable after its entry is erased. The id is set before the
    // status, because `setNetStatus` may broadcast the message, which then has its final id.
    list.echoes.erase(list.echoes.begin() + (i - 1));
    updateChatId(echo, record);
    setNetStatus(echo, gChatNetStatus::normal);
    return true;
  }
  return false;
}

// Inserts a page record by record, with `at` moving on behind each. FORWARD pages continue the
// list, while BACKWARDS pages go where `chatUnReadMgr` says. In an empty list with date rows, ids
// 20 and 19 from Tuesday and 18 from Monday become 20, 19, Tuesday's date, 18, Monday's date.
void chatDataMgr::addHistory(const ChatBatch& batch) {
  const ChatPlace& place = batch.place;
  List* to = list(place.chatChannel, place.chatSet, place.key);
  if (!to || batch.data.size() == 0) return;
  bool isBackWard = batch.direction == gDirection::BACKWARDS;
  int at = isBackWard ? chatMgr<chatUnReadMgr>().getUnReadInsertIndex(place) : to->rows->size() + 1;
  bool hasDates = gNeedInsertDate(place.chatChannel);
  bool isIndexed = gNeedCountExist(place.chatChannel, place.chatSet);
  std::vector<ChatRecord> added;
  std::optional<long long> nextPage;
  Value date;
  int realNum = 0;
  for (const ChatRecord& record : wrap(batch)) {
    bool isMessage = !gFakeDataTypeMap(record.dataType());
    // Taken from the first record before any is skipped, so even a page of known messages leads on
    // to `requestHistoryPartRsp`.
    if (!nextPage) nextPage = record.chatId();
    // `emplace` tests and registers the id in one step; it fails if the id is already there, and
    // the record is dropped.
    if (isMessage && isIndexed && !to->exist.emplace(record.chatId(), record).second) continue;
    if (isMessage && confirm(*to, record))
      continue;  // the list already shows this message, which the player sent
    realNum += isMessage;
    // Each message looks for its own place, which replaces the running `at`. Pages of unread
    // messages keep counting from the index they began with.
    if (isMessage && isIndexed && !isBackWard) at = placeBehindNewer(*to->rows, record);
    if (date.isNothing()) date = record.date();
    // The first record sets `date` itself, so by the time the day changes `added` has at least one
    // entry. Its last one is the oldest message of the day just finished and gives the date row
    // its date.
    if (hasDates && !chatFunctions::getIsSameDay(date, record.date())) {
      added.push_back(insertDate(*to, at++, added.back()));
      date = record.date();
    }
    to->rows->insert(at++, record);
    added.push_back(record);
  }
  // A date row follows the last message of a page at the end of the list, and of a page of unread
  // messages. Messages inserted anywhere else already have a date row below them.
  const bool endsDay = isBackWard || at > to->rows->size();
  // `realNum` above 0 means that a message was added, so `added.back()` exists.
  if (realNum > 0 && hasDates && endsDay) added.push_back(insertDate(*to, at, added.back()));
  if (gNeedCountRealNum(place.chatChannel)) to->realNum += realNum;
  if (!added.empty()) tellBox(place);
  // Also sent, with empty data, when each record was skipped, so a screen waiting for the page
  // still gets a reply.
  VornDSendMessage("MESSAGE_CHAT_ADD_MESSAGE",
                   {{"chatData", Table{{"data", listOf(added)}, {"isHistoryMsg", true}}},
                    {"chatSet", place.chatSet},
                    {"chatChannel", place.chatChannel},
                    {"key", place.key},
                    {"direction", batch.direction},
                    {"more", batch.more},
                    {"isBackWard", isBackWard}});
  if (!isBackWard || !nextPage) return;
  auto& unRead = chatMgr<chatUnReadMgr>();
  if (unRead.getCurRequestIndex(place.chatChannel) == 1)
    VornDSendMessage(
        "MESSAGE_CHAT_SCROLL_JUMPTO_TOP",
        {{"chatSet", place.chatSet}, {"chatChannel", place.chatChannel}, {"key", place.key}});
  unRead.requestHistoryPartRsp(place, *nextPage);
}

// ---- messages from the server

void chatDataMgr::registerMessageListener() {
  // Removing the old listeners first keeps a repeated call from handling messages twice. The
  // listeners hold `this`, so they must not outlive the manager.
  removeMessageListener();
  auto hear = [this](MessageName name, void (chatDataMgr::*handle)(const Table&)) {
    VornDAddMessage(this, name, [this, handle](const Table& m) { (this->*handle)(m); });
  };
  hear("MESSAGE_CHAT_SERVER_LOAD_SUCCESS", &chatDataMgr::onLoadSuccess);
  hear("MESSAGE_CHAT_SERVER_NEW_MESSAGE", &chatDataMgr::onNewMessage);
  hear("MESSAGE_ALLIANCE_NEW_ALLIANCE_MSG", &chatDataMgr::sMsgNewAllianceMsg);
  hear("MESSAGE_ALLIANCE_HISTORY_ALLIANCE_MSG", &chatDataMgr::sMsgHistoryAllianceMsg);
  hear("MESSAGE_SERVER_ESCORT_LOG_GET_MSG_SUCCESS", &chatDataMgr::sMsgEscortLogGetMsgSuccess);
  hear("MESSAGE_SERVER_ESCORT_LOG_NEW_MSG", &chatDataMgr::sMsgEscortNewMsg);
}

void chatDataMgr::onLoadSuccess(const Table& payload) {
  ChatBatch batch = batchOf(payload, true);
  // Only an explicit false means that there is no more; a missing field counts as more.
  bool hasMore = !(payload["more"] == false);
  // Needed above all for an empty page, on which `addHistory` returns without a broadcast.
  if (batch.direction == gDirection::FORWARD && (!hasMore || batch.data.size() == 0))
    VornDSendMessage("MESSAGE_CHAT_HISTORY_END", {{"direction", batch.direction},
                                                  {"chatChannel", batch.place.chatChannel},
                                                  {"chatSet", batch.place.chatSet},
                                                  {"key", batch.place.key},
                                                  {"more", payload["more"]},
                                                  {"requestId", payload["requestId"]},
                                                  {"startId", payload["startId"]}});
  addChatData(batch);
  if (!payload["isLogin"].isTrue()) return;
  // A recorded channel replaces the current choice; 0 means that none is recorded, and the current
  // choice is stored instead. The broadcast below asks `getGChatChannel`, so a closed regional
  // channel has already given way to KINGDOM.
  int recorded = module<chatCtrl>().getChatChannel();
  if (recorded) {
    setGChatChannel(gServer2ChatChannel(recorded));
  } else {
    saveGChatChannel();
  }
  VornDSendMessage("MESSAGE_CHAT_GO_TO_CHANNEL", {{"channel", getGChatChannel()}});
}

void chatDataMgr::onNewMessage(const Table& payload) { addChatData(batchOf(payload, false)); }

// ---- tidying

void chatDataMgr::cleanData(int chatChannel, int chatSet, const Value& key) {
  if (!needsKey(chatChannel)) {
    // Replaced rather than erased, so the list still exists but starts with fresh rows, index,
    // echoes and count. Lists with a key are erased and made again when next asked for.
    lists_[idOf(chatChannel, chatSet, {})] = {.rows = make<ChatRows>()};
  } else if (!key.isNothing()) {
    lists_.erase(idOf(chatChannel, chatSet, key));
  } else {
    for (const ChatPlace& place : getDataSet(chatChannel, chatSet))
      lists_.erase(idOf(chatChannel, chatSet, place.key));
  }
}

void chatDataMgr::cleanDataNode(int chatChannel, int chatSet, const Value& key) {
  // Uses `find`, so that detaching rows does not make a list that nobody has opened.
  const List* found = find(chatChannel, chatSet, key);
  if (!found) return;
  for (ChatRecord row : *found->rows) row.itemNode(nullptr);
}

// Covers all of `kPublicChannels`, thus AREA and CAMP too, but not the RED_PACKET lists.
void chatDataMgr::cleanKingdomAllianceDataNode() {
  for (int channel : kPublicChannels)
    for (int set : {gChatSet::TOTAL, gChatSet::NOTICE}) cleanDataNode(channel, set);
}
void chatDataMgr::cleanAllianceData() {
  for (int set : {gChatSet::TOTAL, gChatSet::NOTICE}) cleanData(gChatChannel::ALLIANCE, set);
}
void chatDataMgr::cleanAreaData() {
  for (int set : {gChatSet::TOTAL, gChatSet::NOTICE}) cleanData(gChatChannel::AREA, set);
}

void chatDataMgr::resetMetaInfo(ChatRecord record) {
  record.metaInfo({});
  record.tMetaInfo({});
}

void chatDataMgr::refreshLanguage() {
  const TranslateCustom quietly{.isAutoTranslate = true, .ignoreUpdateScroll = true};
  auto& translations = chatMgr<chatTranslateMgr>();
  for (int channel : kPublicChannels) {
    Ref<ChatRows> rows = getData(channel, gChatSet::TOTAL);
    for (ChatRecord row : *rows) {
      // Goes back to the original text before the old translation is cleared. A new translation is
      // then requested only for messages by others that already had one.
      translations.showOrigin(row, quietly);
      row.tHtmlText({});  // the text was in the previous language
      if (!row.isSelf().isTrue() && row.translation().isTable())
        translations.refreshTranslation(row, quietly);
    }
  }
}

// ---- channels

void chatDataMgr::pushChatChannelInfo() {
  // The current chat stays set; the caller replaces it with `setChatChannelInfo`.
  if (!curChatChannelInfo_.isNothing()) tbChatChannelInfoStack_.push_back(curChatChannelInfo_);
}

// Only takes the entry off the stack. Making it the current chat is up to the caller, as in
// `leaveChatChannel`.
Value chatDataMgr::popChatChannelInfo() {
  if (tbChatChannelInfoStack_.empty()) return {};
  Value top = tbChatChannelInfoStack_.back();
  tbChatChannelInfoStack_.pop_back();
  return top;
}

void chatDataMgr::leaveChatChannel(const Table& info) {
  const auto isIts = [&info](const Value& open) { return open.table() == info; };
  // The stack is cleared of the closed chat first, so the pop below cannot bring it back. With A
  // and B on the stack and B current, leaving B makes A current and empties the stack; with
  // nothing left, no chat is current.
  std::erase_if(tbChatChannelInfoStack_, isIts);
  if (isIts(curChatChannelInfo_)) curChatChannelInfo_ = popChatChannelInfo();
}

int chatDataMgr::getGChatChannel() {
  // Asking can change the choice: if the regional channels are closed, KINGDOM is stored and stays
  // chosen even when they open again.
  bool isRegional = mChatChannel_ == gChatChannel::AREA || mChatChannel_ == gChatChannel::CAMP;
  if (isRegional && !chatFunctions::isAreaChannelOpen().isOpen)
    mChatChannel_ = gChatChannel::KINGDOM;
  return mChatChannel_;
}

// The server numbers channels differently, so the value is converted here and back again in
// `onLoadSuccess`.
void chatDataMgr::saveGChatChannel() {
  module<chatCtrl>().setChatChannel(gChatChannel2Server(mChatChannel_));
}

// ---- parameters

std::optional<Table> chatDataMgr::getSetParam(int chatChannel, int chatSet, const Value& key) {
  if (needsKey(chatChannel) && key.isNothing()) return {};
  // The first request for a list's parameters makes an empty entry.
  return params_[idOf(chatChannel, chatSet, key)];
}
void chatDataMgr::setSetParam(int chatChannel, int chatSet, const Value& key, const Table& tbInfo) {
  // Without a needed key, `tbInfo` is dropped.
  if (auto param = getSetParam(chatChannel, chatSet, key)) param->merge(tbInfo);
}
// `cleanData` leaves `params_` alone, so forgetting a list's parameters takes this call or
// `reset`.
void chatDataMgr::cleanSetParam(int chatChannel, int chatSet, const Value& key) {
  params_.erase(idOf(chatChannel, chatSet, key));
}
