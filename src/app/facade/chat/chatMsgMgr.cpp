/*
 * Turns requests from the message bus into server requests about players and alliances, and turns
 * the replies into tips and screens. Adding to a silence list or blocking a player asks for
 * confirmation first; lifting either is sent at once. A request for a player's details carries a
 * small table describing where it came from, and the reply handler reads that table to choose what
 * to open. Leaving or joining an alliance empties the stored alliance chat. The style set at
 * construction decides which messages are heard and whether a loading mark is shown.
 */
#include "app/facade/chat/chatMsgMgr.h"

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/htmlEscape.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/errDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatSendMgr.h"
#include "app/facade/chat/sdk/chatDataClient.h"
#include "app/facade/players/playerFacts.h"
#include "app/state/base/tellLoss.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"

CHAT_MANAGER(chatMsgMgr);

namespace {

constexpr int kSystemSpeaker = 1000;

void ask(const std::string& question, Fn<void()> yes) {
  VornDShowMsgBox(question, i18n("common_text_054"), i18n("common_text_185"), onYes(yes));
}

// Clears the alliance chat's newest message from the main screen.
void clearPreview() {
  VornDSendMessage("MESSAGE_CHAT_UPDATE_CHAT_BOX",
                   {{"chatChannel", gChatChannel::ALLIANCE}, {"chatSet", gChatSet::TOTAL}});
}

}  // namespace

void chatMsgMgr::registerMessageListener() {
  removeMessageListener();
  // Registers a member function for a message. The manager itself is the target, by which
  // removeMessageListener finds its listeners again.
  auto hear = [this](MessageName name, void (chatMsgMgr::*handle)(const Table&)) {
    VornDAddMessage(this, name, [this, handle](const Table& m) { (this->*handle)(m); });
  };
  VornDAddMessage(this, "MESSAGE_CHAT_SHIELD_USER",
                  [this](const Table& m) { tellOf("common_text_511", m); });
  VornDAddMessage(this, "MESSAGE_CHAT_UNSHIELD_USER",
                  [this](const Table& m) { tellOf("common_text_513", m); });
  hear("MESSAGE_CHAT_FORBID_LORD", &chatMsgMgr::msgRequesForbidUser);
  hear("MESSAGE_CHAT_REQUEST_LORD_INFO", &chatMsgMgr::requestLordData);
  hear("MESSAGE_LORDINFO_BY_UID", &chatMsgMgr::sMsgLordData);
  hear("MESSAGE_CHAT_REQUEST_SHIELD_USER", &chatMsgMgr::msgRequesShieldUser);
  hear("MESSAGE_CHAT_REQUEST_UNSHIELD_USER", &chatMsgMgr::msgRequestUnShieldUser);
  hear("MESSAGE_ALLIANCE_REQ_INFO_BACK", &chatMsgMgr::sMsgReqAllianceInfoBack);
  VornDAddMessage(this, "MESSAGE_ALLIACNE_BE_KICKED", [this](const Table&) { leftAlliance(true); });
  VornDAddMessages(this, {"MESSAGE_ALLIANCE_QUIT_SUCCESS", "MESSAGE_ALLIANCE_DISMISS_SUCCESS"},
                   [this](const Table&) { leftAlliance(false); });
  // The older style stops here: it hears neither the shield list request nor the two messages
  // about a new alliance. It still reaches msgReqOperateShieldList through
  // MESSAGE_CHAT_FORBID_LORD.
  if (style_ == Style::Older) return;
  hear("MESSAGE_ALLIANCE_OPERATE_SHIELD_LIST", &chatMsgMgr::msgReqOperateShieldList);
  // Empties the alliance chat and loads it again, as it may still have messages of the previous
  // alliance, or only some messages of the new one.
  VornDAddMessages(this, {"MESSAGE_ALLIANCE_JOIN_FRESH", "MESSAGE_ALLIACNE_CREATE_SUCCESS"},
                   [](const Table&) {
                     chatMgr<chatDataMgr>().cleanAllianceData();
                     clearPreview();
                     quietly(chatMgr<chatSendMgr>().requestHistory(
                         {.place = {gChatChannel::ALLIANCE}, .startId = 0}));
                   });
}

// ---- blocking a player, whose messages the server then no longer sends

void chatMsgMgr::msgRequesShieldUser(const Table& message) {
  ask(i18n("common_text_512", {{"name", message["nickName"]}}),
      [playerId = message["playerId"]] { module<chatCtrl>().shieldUser(playerId); });
}
void chatMsgMgr::msgRequestUnShieldUser(const Table& message) {
  module<chatCtrl>().unShieldUser(message["playerId"]);
}
void chatMsgMgr::tellOf(const char* key, const Table& message) const {
  Value name = message["data"]["nickName"];
  // Stands in for a missing name, so that the tip still has something to show. The text depends on
  // the style.
  const char* nobody = style_ == Style::Live ? "null" : "缺少数据";
  VornDShowMsgTip(i18n(key, {{"name", name.isNothing() ? nobody : VornDHtmlEscape(name.text())}}));
}

// ---- players and alliances that the player's alliance has silenced

void chatMsgMgr::msgRequesForbidUser(const Table& message) { msgReqOperateShieldList(message); }

void chatMsgMgr::msgReqOperateShieldList(const Table& message) {
  const int opType = message["opType"].integer();
  const Table opList = message["opList"].table();
  // The presence of `aid` decides whether an alliance or a single player is meant, and with it
  // which name and which question are used.
  const bool isAlliance = opList["aid"].isTrue();
  const Value name = message[isAlliance ? "abbr" : "nickName"];
  auto request = [opType, opList] { module<allianceMsg>().reqOperateShieldList(opType, opList); };
  // Only adding needs a confirmation. Other operations are sent straight away, without checking
  // the ids in the list.
  if (opType != gAShieldListOperate::add) return request();
  // An addition with neither `aid` nor `uid` is dropped without a question or a request.
  if (isAlliance || opList["uid"].isTrue())
    ask(i18n(isAlliance ? "common_text_538" : "common_text_1881", {{"name", name}}), request);
}

// ---- screens of players and alliances

void chatMsgMgr::requestLordData(const Table& message) {
  Value playerId = message["playerID"], kid = message["kid"];
  // The system speaker has no player screen, so this returns before the loading mark appears.
  if (playerId.num() == kSystemSpeaker) return;
  if (gCheckLogout(playerId)) {
    VornDShowMsgTip(i18n("log_off_text_01"));
    return;
  }
  // Shown only after the early returns above, because no reply would come to close it.
  if (style_ == Style::Live) VornDShowLoading();
  // sMsgLordData reads these fields back as `clientData`. A request without `kid` uses the kingdom
  // from gametop.
  module<lordInfoCtrl>().getLordInfoByUid(
      playerId, kid.isNothing() ? Value(module<gametop>().getKingdomID()) : kid,
      Table{{"isFromChat", true},
            {"isFromChatSDK", message["isFromChatSDK"]},
            {"SDKSource", style_ == Style::Live ? message["SDKSource"] : Value()}});
}

void chatMsgMgr::sMsgLordData(const Table& message) {
  const bool isLive = style_ == Style::Live;
  // Closed before the reply is examined, so that an error or an incomplete reply doesn't leave the
  // mark on the screen.
  if (isLive) VornDCloseLoading();
  Value error = message["err"], asked = message["clientData"], lord = message["lord"];
  // A reply without an `err` field counts as a success.
  if (isLive && !error.isNothing() && error.text() != gErrDef::Err_None) return;
  if (!asked.isTable() || !lord.isTable()) return;
  if (asked["isFromChat"] == true) openPanel("lordView", {lord});
  if (!asked["isFromChatSDK"].isTrue()) return;
  // The older style always goes back to the native chat here. The live style does so for the
  // sources IM and LBS, and LBS passes an extra argument; with another source the native chat
  // isn't reopened.
  if (!isLive || asked["SDKSource"] == "IM") return reopenNativeChat("lordView");
  if (asked["SDKSource"] == "LBS") reopenNativeChat("lordView", "openLBS");
}

void chatMsgMgr::sMsgReqAllianceInfoBack(const Table& message) {
  // Other parts of the client may ask for alliance details too, so only a reply marked as coming
  // from the chat opens the screen.
  if (message["clientData"]["from"] == "chat" && message["alliance"].isTable())
    openPanel("allianceInfoView", {message["alliance"]});
}

// ---- the player's alliance

void chatMsgMgr::leftAlliance(bool isKicked) {
  auto& store = chatMgr<chatDataMgr>();
  // Emptied before the messages below go out, so that their listeners don't find the former
  // alliance's records.
  store.cleanAllianceData();
  if (isKicked) VornDSendMessage("MESSAGE_ALLIACNE_BE_KICKED_UI");
  clearPreview();
  // After an expulsion the channel stays as it is. After leaving or a dissolution, the kingdom
  // channel is chosen and saved, and then the chat is told to go there.
  if (isKicked) return;
  store.setGChatChannel(gChatChannel::KINGDOM);
  store.saveGChatChannel();
  VornDSendMessage("MESSAGE_CHAT_GO_TO_CHANNEL", {{"channel", gChatChannel::KINGDOM}});
}
