// Pages of older lines, each channel from its own controller.
#include "app/common/dialogs/loading.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/chatroomCtrl.h"

namespace {

// The list ends it when the page comes, or the end of the history.
void showLoading() { VornDShowLoading({}, {.mark = std::string(gShowLoadingMark::chat)}); }

}  // namespace

void chatSendMgr::requestHistory(const HistoryRequest& param) {
  const ChatPlace& place = param.place;
  auto& store = chatMgr<chatDataMgr>();
  auto nextOf = [](const Ref<ChatRows>& rows) { return rows->size() + 1; };
  switch (place.chatChannel) {
    case gChatChannel::KINGDOM:
    case gChatChannel::ALLIANCE:
    case gChatChannel::AREA:
    case gChatChannel::CAMP:
      return requestHistory_noraml(param);
    case gChatChannel::TEAMMSG:
      askModule(
          "remainsTeamCtrl", "reqTeamMsgList",
          {param.startId.value_or(store.getStartId(place.chatChannel, place.chatSet, place.key)),
           param.pageSize ? param.pageSize : gChatPageSize(place.chatChannel)});
      return;
    case gChatChannel::ALLIANCEMSG:
      return requestHistory_chatAllianceMsg(param);
    case gChatChannel::MAIL:
      showLoading();
      return VornDSendMessage("MESSAGE_MAIL_UI_REQUEST_HISTORY_MAIL_LIST",
                              {{"flag", store.getMailStartMid(place.key)},
                               {"num", param.num},
                               {"mailSetType", param.mailSetType},
                               {"key", place.key}});
    case gChatChannel::CHATROOM:
      showLoading();
      return void(module<chatroomCtrl>().getChatRoomMsgs(
          param.crid, store.getChatRoomStartId(place.key), param.num));
    case gChatChannel::ESCORTKINGDOM:
      showLoading();
      askModule("escortIntelCtrl", "getKingdomMsgs",
                {nextOf(store.getKingdomEscortData()), param.num});
      return;
    case gChatChannel::ESCORTALLIANCE:
      showLoading();
      askModule("escortIntelCtrl", "getAllianceMsgs",
                {nextOf(store.getAllianceEscortData()), param.num});
      return;
  }
}

void chatSendMgr::requestHistory_noraml(const HistoryRequest& param) {
  const ChatPlace& place = param.place;
  long long startId = param.startId.value_or(
      chatMgr<chatDataMgr>().getStartId(place.chatChannel, place.chatSet, place.key));
  module<chatDataModuleAPI>().load(
      place.chatChannel, place.chatSet, "", startId,
      param.pageSize ? param.pageSize : gChatPageSize(place.chatChannel), param.direction);
}

void chatSendMgr::requestHistory_chatAllianceMsg(const HistoryRequest& param) {
  const ChatPlace& place = param.place;
  auto board = chatMgr<chatDataMgr>().getSetParam(place.chatChannel, place.chatSet, place.key);
  Value next = board ? (*board)["nextIndex"] : Value();
  if (next.isNothing())
    return VornDSendMessage(
        "MESSAGE_CHAT_HISTORY_END",
        {{"chatChannel", place.chatChannel}, {"chatSet", place.chatSet}, {"key", place.key}});
  showLoading();
  module<allianceMsg>().reqAllianceMsgList((*board)["allianceId"], next.integer());
}
