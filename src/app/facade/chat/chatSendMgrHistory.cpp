// Requests pages of older messages from the controller that the channel belongs to.
#include "app/common/dialogs/loading.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/chatroomCtrl.h"

namespace {

// Opening and closing name the same mark, so requestHistory closes only the one for chat.
const std::string kMark(gShowLoadingMark::chat);
void showLoading(const HistoryRequest& page) {
  if (!page.isQuiet) VornDShowLoading({}, {.mark = kMark});
}

}  // namespace

// The list removes the loading mark when it gets the page or the end of the history; here it is
// removed if the request fails.
Request chatSendMgr::requestHistory(const HistoryRequest& param) {
  const Request page = askForPage(param);
  page.then([](const Answer& answer) {
    if (!answer.isDone()) VornDCloseLoading({}, kMark);
  });
  return page;
}

Request chatSendMgr::askForPage(const HistoryRequest& param) {
  const ChatPlace& place = param.place;
  auto& store = chatMgr<chatDataMgr>();
  // The rows already loaded decide where the next page begins: with 20 rows it is asked for from
  // 21.
  auto nextOf = [](const Ref<ChatRows>& rows) { return rows->size() + 1; };
  switch (place.chatChannel) {
    case gChatChannel::KINGDOM:
    case gChatChannel::ALLIANCE:
    case gChatChannel::AREA:
    case gChatChannel::CAMP:
      return requestHistory_noraml(param);
    case gChatChannel::TEAMMSG:
      // A startId from the caller wins over the one that the list gives, and a pageSize of 0
      // stands for the channel's default.
      return Request(askModule(
          "remainsTeamCtrl", "reqTeamMsgList",
          {param.startId.value_or(store.getStartId(place.chatChannel, place.chatSet, place.key)),
           param.pageSize ? param.pageSize : gChatPageSize(place.chatChannel)}));
    case gChatChannel::ALLIANCEMSG:
      return requestHistory_chatAllianceMsg(param);
    case gChatChannel::MAIL: {
      showLoading(param);
      const Table wanted{{"flag", store.getMailStartMid(place.key)},
                         {"num", param.num},
                         {"mailSetType", param.mailSetType},
                         {"key", place.key}};
      // The handler has to write its Request into `wanted` during this call, since the next line
      // reads it immediately and nothing waits for it.
      VornDSendMessage("MESSAGE_MAIL_UI_REQUEST_HISTORY_MAIL_LIST", wanted);
      return Request(wanted["request"]);  // set by mailCtrl, which handles the message
    }
    case gChatChannel::CHATROOM:
      showLoading(param);
      // num is passed on as it is; unlike pageSize, it gets no default here if it is 0.
      return module<chatroomCtrl>().getChatRoomMsgs(param.crid, store.getChatRoomStartId(place.key),
                                                    param.num);
    case gChatChannel::ESCORTKINGDOM:
      showLoading(param);
      return Request(askModule("escortIntelCtrl", "getKingdomMsgs",
                               {nextOf(store.getKingdomEscortData()), param.num}));
    case gChatChannel::ESCORTALLIANCE:
      showLoading(param);
      return Request(askModule("escortIntelCtrl", "getAllianceMsgs",
                               {nextOf(store.getAllianceEscortData()), param.num}));
  }
  // For a channel without a case nothing is requested, and an empty Request comes back.
  return {};
}

// Shows no loading mark, even if isQuiet is false. The request's direction is used only here.
Request chatSendMgr::requestHistory_noraml(const HistoryRequest& param) {
  const ChatPlace& place = param.place;
  long long startId = param.startId.value_or(
      chatMgr<chatDataMgr>().getStartId(place.chatChannel, place.chatSet, place.key));
  return module<chatDataModuleAPI>().load(
      place.chatChannel, place.chatSet, "", startId,
      param.pageSize ? param.pageSize : gChatPageSize(place.chatChannel), param.direction);
}

Request chatSendMgr::requestHistory_chatAllianceMsg(const HistoryRequest& param) {
  const ChatPlace& place = param.place;
  auto board = chatMgr<chatDataMgr>().getSetParam(place.chatChannel, place.chatSet, place.key);
  // nextIndex is the only cursor here; startId and the page sizes of the request aren't used.
  // Without a board, or without nextIndex on it, next is nothing, and a message tells that the
  // history has ended. That return comes before showLoading, so no mark stays behind.
  Value next = board ? (*board)["nextIndex"] : Value();
  if (next.isNothing()) {
    VornDSendMessage(
        "MESSAGE_CHAT_HISTORY_END",
        {{"chatChannel", place.chatChannel}, {"chatSet", place.chatSet}, {"key", place.key}});
    return {};
  }
  showLoading(param);
  // next isn't nothing here, so board is known to exist and can be dereferenced.
  return module<allianceMsg>().reqAllianceMsgList((*board)["allianceId"], next.integer());
}
