/*
 * Keeps the server's unread figures per channel and loads the unread messages of public channels
 * in pages. `requestAllHistoryData` plans the page sizes and requests the first page;
 * `requestHistoryPartRsp` then takes the id where a page ended and requests the next, moving from
 * older to newer messages. `getUnReadInsertIndex` gives the place of a page in the list, which has
 * the newest message first. It has to be called for the first page before `requestHistoryPartRsp`,
 * since it notes the end of the gap in `insertChatId` only while `newestLoaded` is unset.
 */
#include "app/facade/chat/chatUnReadMgr.h"

#include <algorithm>
#include <utility>

#include "app/common/messages/gameMessageManager.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/chatDataModuleAPI.h"

CHAT_MANAGER(chatUnReadMgr);

namespace {

constexpr int kFirstPage = 20, kLaterPages = 100;
constexpr double kRetryPause = 5;

}  // namespace

void chatUnReadMgr::registerMessageListener() {
  removeMessageListener();
  VornDAddMessage(this, "MESSAGE_CHAT_SERVER_UN_READ_BACK", [this](const Table& m) {
    int channel = m["channel"].integer();
    unReadInfos_[channel] = {lineNumber(m["chatId"]), m["num"].integer(),
                             m["hasRedPacket"] != false};
    VornDSendMessage("MESSAGE_CHAT_UPDATE_TIP", {{"chatChannel", channel}});
  });
}

std::optional<chatUnReadMgr::UnRead> chatUnReadMgr::getUnReadInfo(int chatChannel) const {
  auto found = unReadInfos_.find(chatChannel);
  return found == unReadInfos_.end() ? std::nullopt : std::optional(found->second);
}

Request chatUnReadMgr::reqUnReadInfo(int chatChannel) {
  return module<chatDataModuleAPI>().reqPromptInfo(chatChannel);
}

// Asks again every five seconds until the request succeeds. The figures themselves arrive through
// the listener above.
void chatUnReadMgr::renewUnReadInfo(int chatChannel) {
  module<chatDataModuleAPI>()
      .reqPromptInfo(chatChannel)
      .then([this, chatChannel](const Answer& answer) {
        if (!answer.isDone())
          retries_.after(kRetryPause, [this, chatChannel] { renewUnReadInfo(chatChannel); });
      });
}

void chatUnReadMgr::reqReadChatMsg(const ChatPlace& place) {
  if (long long read = chatMgr<chatDataMgr>().getReadChatId(place))
    module<chatDataModuleAPI>().readChatMsg(place.chatChannel, read);
}

// ---- paging

int chatUnReadMgr::getReuestPageSize(int index) { return index == 1 ? kFirstPage : kLaterPages; }

Request chatUnReadMgr::requestAllHistoryData(const ChatPlace& place, const UnRead& unReadInfo) {
  int channel = place.chatChannel;
  // The plan stays after the last page, so a further call for the channel requests nothing.
  if (!isPublicChatChannel(channel) || tbRequestAllMsgInfo_.contains(channel)) return {};
  Plan& plan = tbRequestAllMsgInfo_[channel];
  plan.pageSizes = {getReuestPageSize(1)};
  // With 250 unread messages the pages are 20, 100, 100 and 30; with 20 or fewer there is just the
  // first.
  for (int rest = unReadInfo.num - kFirstPage; rest > 0; rest -= kLaterPages)
    plan.pageSizes.push_back(std::min(rest, getReuestPageSize(2)));
  plan.curRequestIndex = 1;
  return requestHistoryPart(place, unReadInfo.chatId);
}

Request chatUnReadMgr::requestHistoryPart(const ChatPlace& place, long long startId) {
  const Plan& plan = tbRequestAllMsgInfo_[place.chatChannel];
  const Request part =
      chatMgr<chatSendMgr>().requestHistory({.place = place,
                                             .startId = startId,
                                             .pageSize = plan.pageSizes[*plan.curRequestIndex - 1],
                                             .direction = gDirection::BACKWARDS});
  return part.then([this, place, startId](const Answer& answer) {
    if (!answer.isDone()) partFailed(place, startId);
  });
}

// If the first page fails, loading can start again from the beginning. Later pages are retried:
// nothing else would load the messages of a missing page.
void chatUnReadMgr::partFailed(const ChatPlace& place, long long startId) {
  if (!tbRequestAllMsgInfo_[place.chatChannel].newestLoaded)
    return void(tbRequestAllMsgInfo_.erase(place.chatChannel));
  // `curRequestIndex` hasn't moved, so the same page is requested again.
  retries_.after(kRetryPause,
                 [this, place, startId] { quietly(requestHistoryPart(place, startId)); });
}

void chatUnReadMgr::requestHistoryPartRsp(const ChatPlace& place, long long chatId) {
  auto found = tbRequestAllMsgInfo_.find(place.chatChannel);
  if (found == tbRequestAllMsgInfo_.end()) return;
  Plan& plan = found->second;
  // False if the page ended where the previous one did. This ends the extra pages: with 500 as
  // `insertChatId`, a last planned page ending at 480 leads to one more, and loading stops if that
  // ends at 480 again or reaches 500.
  const bool isFurther = std::exchange(plan.newestLoaded, chatId) != chatId;
  if (*plan.curRequestIndex >= int(plan.pageSizes.size())) {
    // The player's own messages weren't counted, so there may be more pages than planned.
    if (!isFurther || chatId >= plan.insertChatId.value_or(0)) return;
    plan.pageSizes.push_back(kLaterPages);
  }
  // Moved before the request, which takes its page size from this index.
  ++*plan.curRequestIndex;
  requestHistoryPart(place, chatId);
}

std::optional<int> chatUnReadMgr::getCurRequestIndex(int chatChannel) const {
  auto found = tbRequestAllMsgInfo_.find(chatChannel);
  return found == tbRequestAllMsgInfo_.end() ? std::nullopt : found->second.curRequestIndex;
}
std::optional<int> chatUnReadMgr::getMaxRequestIndex(int chatChannel) const {
  auto found = tbRequestAllMsgInfo_.find(chatChannel);
  if (found == tbRequestAllMsgInfo_.end()) return {};
  return int(found->second.pageSizes.size());
}

// The next page belongs between the pages loaded so far, which are older, and the messages that the
// list had before the first page came, which are newer.
int chatUnReadMgr::getUnReadInsertIndex(const ChatPlace& place) {
  auto& store = chatMgr<chatDataMgr>();
  Ref<ChatRows> rows = store.getData(place);
  auto found = tbRequestAllMsgInfo_.find(place.chatChannel);
  if (!rows) return 1;
  if (found == tbRequestAllMsgInfo_.end()) return rows->size() + 1;
  Plan& plan = found->second;
  if (!plan.newestLoaded) {
    const long long oldest = store.getStartId(place.chatChannel, place.chatSet, place.key);
    if (oldest) plan.insertChatId = oldest;
    return rows->size() + 1;
  }
  // With 500, 499 and 498 in the list before, the first page went to index 4. The next goes to 4
  // as well, right behind 498 and ahead of the older messages of the first page.
  if (plan.insertChatId) return getInsertIndex(*rows, *plan.insertChatId);
  // No older end was noted, so the page goes directly in front of the newest message loaded so
  // far.
  for (int i = 1; i <= rows->size(); ++i)
    if ((*rows)[i].chatId() == *plan.newestLoaded) return i;
  return 1;
}

int chatUnReadMgr::getInsertIndex(const ChatRows& targetData, long long chatId) {
  if (targetData.isEmpty()) return 1;
  for (int i = 1; i <= targetData.size(); ++i) {
    // Rows of the types in `gFakeDataTypeMap` that follow the message stay with it: with the
    // message at 3 and one such row at 4, the result is 5.
    if (targetData[i].chatId() != chatId) continue;
    while (i < targetData.size() && gFakeDataTypeMap(targetData[i + 1].dataType())) ++i;
    return i + 1;
  }
  return 2;
}
