/*
 * Carries requests and answers between the phone's native chat screen and the game. A request from
 * the screen leaves its id in `requestIdList_` under a key for its kind and goes on to a
 * controller. The answer comes later as a game message, and a listener finds the id again and
 * calls the native side with it. Translations differ: their id travels with the request and
 * returns with the answer. Menu choices run here too, some of them after a native dialog. `init`
 * has to run first, because it registers the listeners, and it also clears the ids and the report
 * history.
 */
#include "app/facade/chat/sdk/chatDataClient.h"

#include <cmath>

#include "app/common/dialogs/headReport.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatRedPacketMgr.h"
#include "app/facade/chat/parsers/chatDataParser.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/alliance/allianceMgr.h"
#include "app/state/alliance/allianceQuery.h"
#include "app/state/alliance/permissionCtrl.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/allianceMsg.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/rechargeRedEnvelopesltCtrl.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/chat/translateCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/settingCtrl.h"
#include "app/state/world/worldMapDefine.h"
#include "engine/scene/stage.h"
#include "engine/system/clock.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

namespace {

// ---- the native side

Value native(const char* operation, const Args& args = {}) {
  // The module and its operation are found by name at run time, so a misspelt operation is not
  // caught when compiling.
  return askModule("chatSDKManager", operation, args);
}
bool isSDKVersion() { return native("isSDKVersion").isTrue(); }
bool IsSDKOpened() { return native("IsSDKOpened").isTrue(); }

// Answers a request of the native side. The id must be inside `json`, because this call passes
// nothing else that tells which request is meant.
void respond(const std::string& json) {
  native("Call2SDK", {Table{{"name", "Response"}, {"args", Table{{"parameter", json}}}}});
}

// If the request gets lost, tells the player in the native chat, which would hide the game's tips.
void tellLossThere(const Request& order) {
  // Only a lost request is reported here; an answer that does arrive, even a refusal, shows
  // nothing from this function.
  order.then([](const Answer& answer) {
    if (answer.isLost) native("ShowMsgTip", {i18n("login_no_answer")});
  });
}

// Shows a question in the native chat and runs `act` only if the player chooses yes. The answer
// comes after this function has returned, so `act` must capture its values by copy, as the callers
// do. With a null `no`, the second button gets no title.
void showSDKDialog(const std::string& question, const char* yes, const char* no, Fn<void()> act) {
  Value answered([act](const Args& args) {
    if (args[0] == MSGBOX_CALLBACK_YES) act();
    return Value();
  });
  native("ShowSDKDialog", {Table{{"showMsg", question},
                                 {"yesBtnTitle", i18n(yes)},
                                 {"noBtnTitle", no ? Value(i18n(no)) : Value()},
                                 {"callBackHandle", answered}}});
}

// Adds a line about a player to the chat that is open now. The text comes from `key` with the
// nickname filled in, or with a fixed text where the message has no nickname.
void addTagMessage(const char* key, const Table& message) {
  Value name = message["data"]["nickName"];
  native("addTagMessage",
         {Table{{"chatType", native("currentChatType")},
                {"message", i18n(key, {{"name", name.isNothing() ? "缺少数据" : name}})}}});
}

// ---- channels and messages of the native chat

int channelOf(const Value& chatType) {
  // Every type but alliance counts as the kingdom, so a caller that must refuse other chats, as
  // `getMessage` does, has to test the type beforehand.
  return chatType == gChatTypeUI::alliance ? gChatChannel::ALLIANCE : gChatChannel::KINGDOM;
}
bool isNativeChannel(int channel) {
  return channel == gChatChannel::KINGDOM || channel == gChatChannel::ALLIANCE;
}

// `message` is one record, or a list of them.
ChatRecord firstOf(const Value& message) {
  // Lists count from 1, so `message[1]` is the first record. The test relies on a single record
  // having only named fields and therefore a size of 0.
  return message.table().size() > 0 ? ChatRecord(message[1]) : ChatRecord(message);
}

// Gives the name of the chat that a translation request comes from. Types outside the five cases
// give an empty text, and `reqTranslate` then uses the plain chat id of each message.
std::string sourceOf(int chatType) {
  switch (chatType) {
    case gChatTypeUI::kingdom:
    case gChatTypeUI::alliance:
    case gChatTypeUI::mail:
    case gChatTypeUI::allianceMsg:
    case gChatTypeUI::chatRoom:
      return std::string(gChatChannel2From(gChatTypeUI2ChatChannel(chatType)));
  }
  return {};
}

// Tells the game's own screens whether a message now shows its translation or its original text.
// It is marked as not automatic because both callers act on a menu choice of the player.
void tellTranslation(const ChatRecord& message, bool isShown) {
  VornDSendMessage("MESSAGE_CHAT_TRANSLATION_CHANGED",
                   {{"isShowTranslate", isShown},
                    {"chatType", message.chatType()},
                    {"translationList", Table::list({message.translation()})},
                    {"isAutoTranslate", false}});
}

}  // namespace

// The chat type is read now, while the native chat still knows it, and not when the panel closes.
// `operation` is kept as a bare pointer until then, so pass a string literal or other text that
// lives as long.
void reopenNativeChat(std::string_view panel, const char* operation) {
  Value reopen([operation](const Args& args) { return native(operation, args); });
  userSDKManager::insertNeedCallBack2SDK(
      {{"viewName", panel},
       {"func", reopen},
       {"data", Table{{"chatType", native("currentChatType")}, {"restoreState", true}}}});
}

// The instance is made on the first call. The extra `retain` is never released here, so the object
// outlives the listeners and callbacks that hold `this`.
chatDataClient& chatDataClient::get() {
  static chatDataClient& client = *[]() {
    auto* made = new chatDataClient;
    made->retain();
    return made;
  }();
  return client;
}

void chatDataClient::init() {
  removeAll();
  registerMessageListener();
}

// Drops the listeners before the ids, and forgets the reports, so the same message can be reported
// again and the waiting time starts anew.
void chatDataClient::removeAll() {
  removeMessageListener();
  requestIdList_.clear();
  reported_.clear();
  lastReport_.reset();
}

void chatDataClient::removeMessageListener() { VornDRemoveMessageByTarget(this); }

void chatDataClient::registerMessageListener() {
  // Removing the old listeners first makes a second call harmless; otherwise each message could be
  // handled twice.
  removeMessageListener();
  enum class When { Always, NativeVersion, NativeOpen };
  // The condition is tested for each message as it arrives and not at registration, so a listener
  // follows the native chat as it opens and closes.
  auto hear = [this](MessageName name, When when, MessageCallback act) {
    VornDAddMessage(this, name, [when, act](const Table& message) {
      if (when == When::NativeVersion && !isSDKVersion()) return;
      if (when == When::NativeOpen && !IsSDKOpened()) return;
      act(message);
    });
  };
  // The set comes from `chatDataSet`, else from `chatSet`, else it is TOTAL. The key must come out
  // the same as in `getMessage`, or the loaded lines go out without the id of their request.
  hear("MESSAGE_CHAT_SERVER_LOAD_SUCCESS", When::NativeVersion, [this](const Table& m) {
    Value set = m["chatDataSet"].isNothing() ? m["chatSet"] : m["chatDataSet"];
    sendLines(m, idOf(getKey(m["chatChannel"].integer(), set.integer(gChatSet::TOTAL))));
  });
  // New messages answer no request, so they go out with an empty id.
  hear("MESSAGE_CHAT_SERVER_NEW_MESSAGE", When::Always,
       [this](const Table& m) { sendLines(m, ""); });
  // `requestUnReadInfo` stored the id under "unRead" and the channel's number, so the text of
  // `channel` here must be that same number.
  hear("MESSAGE_CHAT_SERVER_UN_READ_BACK", When::Always, [this](const Table& m) {
    native(
        "setUnReadInfo",
        {idOf("unRead" + m["channel"].text()),
         Table{{"chatId", m["chatId"]}, {"num", m["num"]}, {"hasRedPacket", m["hasRedPacket"]}}});
  });
  // Quitting, dismissal and being kicked all end the membership, so the native chat gets the same
  // notice for each of them.
  for (MessageName left : std::initializer_list<MessageName>{"MESSAGE_ALLIANCE_QUIT_SUCCESS",
                                                             "MESSAGE_ALLIANCE_DISMISS_SUCCESS",
                                                             "MESSAGE_ALLIACNE_BE_KICKED"})
    hear(left, When::NativeVersion, [](const Table&) { native("QuitAlliance"); });
  hear("MESSAGE_CHAT_SERVER_GET_RED_PACKET_SUCCESS", When::NativeVersion,
       [this](const Table& m) { sMsgRedPacketSuccess(m); });
  hear("MESSAGE_CHAT_SERVER_GET_RED_PACKET_FAILED", When::NativeVersion,
       [this](const Table& m) { sMsgRedPacketFailed(m); });
  // Reacts only to alliance data that carries the mark set by `onMenuJoin`; other requests for
  // alliance data are left to their own screens. The native chat is dismissed first because it
  // would cover the panel, and it is set to reopen when the panel closes.
  hear("MESSAGE_ALLIANCE_REQ_INFO_BACK", When::NativeVersion, [](const Table& m) {
    if (!(m["clientData"]["from"] == "chatSDK") || !m["alliance"].isTable()) return;
    native("Dismiss");
    openPanel("allianceInfoView", {m["alliance"]});
    reopenNativeChat("allianceInfoView");
  });
  hear("MESSAGE_CHAT_SHIELD_USER", When::NativeOpen,
       [](const Table& m) { addTagMessage("common_text_511", m); });
  hear("MESSAGE_CHAT_UNSHIELD_USER", When::NativeOpen,
       [](const Table& m) { addTagMessage("common_text_513", m); });
  // A translation without a request id was not asked for through `reqTranslate`, so the native
  // side gets no answer for it.
  hear("MESSAGE_CHAT_SERVER_TRANSLATE_BACK", When::NativeVersion, [this](const Table& m) {
    Value requestId = m["target"]["requestId"];
    if (!requestId.isNothing()) rspTranslate(requestId, m["translation"].table());
  });
  hear("MESSAGE_ITEM_USE_SUCCESS_RED_PACKET", When::NativeVersion,
       [this](const Table& m) { sMsgUseRedPacketSuccess(m); });
  hear("MESSAGE_SHOW_SDK_DIALOG", When::NativeOpen,
       [](const Table& m) { native("ShowSDKDialog", {m}); });
  hear("MESSAGE_SHOW_SDK_TIP", When::NativeOpen,
       [](const Table& m) { native("ShowMsgTip", {m["msgTip"]}); });
  hear("MESSAGE_CHAT_SERVER_SDK_VOICE_INVITATION", When::Always, [](const Table& m) {
    VornDSendMessage("MESSAGE_VOICECHAT_SERVER_NOTICE_INVITEMSG", {{"redata", m["data"]}});
  });
  hear("MESSAGE_CHAT_SERVER_TRANSLATION_INFO_CHANGE", When::Always,
       [](const Table&) { native("setAutoTranslationInfo"); });
  hear("MESSAGE_SYSTEM_NOTICE_UI_CLEAN_NOTICE", When::Always,
       [](const Table&) { native("cleanSystemNotice"); });
}

// Joins the two numbers with a sign between them, so that channel 1 with set 12 gives "1@12" and
// cannot be mixed up with channel 11 and set 2, "11@2".
std::string chatDataClient::getKey(int channel, int set) {
  return std::to_string(channel) + "@" + std::to_string(set);
}
// Gives an empty id if nothing of that kind was asked since the last `removeAll`. The id is not
// removed, so several answers of one kind can use it.
Value chatDataClient::idOf(const std::string& key) const {
  auto found = requestIdList_.find(key);
  return found == requestIdList_.end() ? Value("") : found->second;
}

// ---- sending and loading

void chatDataClient::sendMessage(const Table& data) {
  Value parameter = data["parameter"], chatType = parameter["chatType"];
  Table message = parameter["message"].table();
  message.set("requestId", data["requestId"]);
  int dataType = parameter["dataType"].integer();
  // Any data type other than an emotion or audio is sent as plain text.
  int contentType = dataType == gChatDataType::dataType_emotion
                        ? gChatTypeDef::chat_content_expression
                    : dataType == gChatDataType::dataType_audio ? gChatTypeDef::chat_content_audio
                                                                : gChatTypeDef::chat_content_text;
  // Only these two chats are sent from here; a message for any other type is dropped without a
  // word.
  if (chatType == gChatTypeUI::alliance) {
    module<chatCtrl>().sendAllianceMessage(message, contentType);
  } else if (chatType == gChatTypeUI::kingdom) {
    // Inside the remains the kingdom chat takes no messages, so the player gets a tip instead. The
    // trailing `void()` turns the value of the tip call into a valid return for this function.
    if (worldMapDefine::isInRemains()) return VornDShowMsgTip(i18n("remains_text_180")), void();
    module<chatCtrl>().sendKingDomMessage(message, contentType);
  }
}

void chatDataClient::getMessage(const Table& data) {
  Value chatType = data["chatType"];
  if (!(chatType == gChatTypeUI::kingdom) && !(chatType == gChatTypeUI::alliance)) return;
  int channel = channelOf(chatType), set = gChatSet::TOTAL;
  // The whole channel is the default; notices and red packets have sets of their own, and each set
  // keeps its own request id.
  if (data["contentType"] == gCannelContentType::NOTICE) set = gChatSet::NOTICE;
  if (data["contentType"] == gCannelContentType::RED_PACKET) set = gChatSet::RED_PACKET;
  // The id is stored before loading starts, so that it is there however soon the answer comes. A
  // later request for the same channel and set replaces it.
  requestIdList_[getKey(channel, set)] = data["requestId"];
  module<chatDataModuleAPI>().load(
      channel, set, data["requestId"].isNothing() ? Value("") : data["requestId"],
      lineNumber(data["startId"]), data["pageSize"].integer(gChatPageSize(channel)),
      data["direction"].integer(gDirection::FORWARD));
}

// Hands lines of the kingdom or alliance chat to the native screen. The checks are needed here
// because the listener for new messages runs for every channel and version.
void chatDataClient::sendLines(const Table& message, const Value& requestId) {
  int channel = message["chatChannel"].integer();
  if (!isNativeChannel(channel) || !isSDKVersion()) return;
  Table lines = chatDataParser::wrapServerDataArray(message["data"].table(), true);
  Value set = message["chatDataSet"].isNothing() ? message["chatSet"] : message["chatDataSet"];
  // Without lines, `msgList` is left as nothing instead of an empty list, but the message still
  // goes out, so a request that found no lines also gets its answer.
  native("AddMessage",
         {Table{{"requestId", requestId},
                {"parameter", Table{{"msgList", lines.isEmpty() ? Value() : Value(lines)},
                                    {"chatType", gChatChannel2ChatTypeUI(channel)},
                                    {"setType", set}}}}});
}

void chatDataClient::requestUnReadInfo(const Table& dataJson) {
  int channel = channelOf(dataJson["parameter"]["chatType"]);
  requestIdList_["unRead" + std::to_string(channel)] = dataJson["requestId"];
  module<chatDataModuleAPI>().reqPromptInfo(channel);
}

// ---- red packets

void chatDataClient::getLuckyPackInfo(const Value& requestId, const Value& rid) {
  // Both the success and the failure listener look up this exact key. The key for claims is spelt
  // "claimLuckypack", with a small second p, and has to stay the same in all places.
  requestIdList_["luckyPack"] = requestId;
  module<redenvelopesCtrl>().sendCheck(rid);
}
void chatDataClient::claimLuckyPack(const Value& requestId, const Table& redPacketInfo) {
  requestIdList_["claimLuckypack"] = requestId;
  module<redenvelopesCtrl>().sendGet(redPacketInfo["RID"]);
}

// Answers a request to view or claim a red packet, and opens the details if they are due. If they
// are not, `canClaim` is true and the native side can offer the claim. A claim that leads to the
// details is answered under the id of the claim; everything else goes under "luckyPack".
void chatDataClient::sMsgRedPacketSuccess(const Table& message) {
  if (!message["redPacketInfo"].isTable()) return;
  RedPacketInfo info = message["redPacketInfo"];
  bool isClaim = message["isClaim"].isTrue();
  // The exchange stands on the left so that it always runs: the wish to view counts for one answer
  // only and is cleared even if the packet would show its details anyway.
  bool isDetail =
      std::exchange(isReqViewRedPacket_, false) || chatFunctions::isNeedShowRedPacketDetail(info);
  native("setLuckyPackInfo",
         {idOf(isDetail && isClaim ? "claimLuckypack" : "luckyPack"),
          Table{{"canClaim", !isDetail}, {"success", true}, {"message", "xxx"}}});
  if (!isDetail) return;
  // The message that brought the packet supplies the words for the panel: the phrase of a recharge
  // packet if it has one, else its plain text.
  const Value content = module<chatDataModuleAPI>().findRedPacket(info.RID()).content();
  const std::string phrase = rechargeRedEnvelopesltCtrl::phraseOf(content);
  openPanel("redPacketDetail", {info, phrase.empty() ? content["text"] : Value(phrase)});
  reopenNativeChat("redPacketDetail");
}

// A failed claim and a failed view have different ids, so `isClaim` picks the one that is waiting.
// The server's error text goes along for the native side to show.
void chatDataClient::sMsgRedPacketFailed(const Table& message) {
  native("setLuckyPackInfo",
         {idOf(message["isClaim"].isTrue() ? "claimLuckypack" : "luckyPack"),
          Table{{"canClaim", false}, {"success", false}, {"message", message["errMsg"]}}});
}

// After a red packet item is used, goes to the channel that the packet was sent to. The game's
// current channel changes in any case, but the native chat opens only if that channel is one it
// shows.
void chatDataClient::sMsgUseRedPacketSuccess(const Table& message) {
  if (!message["isSuccess"].isTrue()) return;
  int channel = chatMgr<chatRedPacketMgr>().sendRPChannel.integer();
  chatMgr<chatDataMgr>().setGChatChannel(channel);
  if (isNativeChannel(channel))
    native("OpenChat",
           {Table{{"chatType", gChatChannel2ChatTypeUI(channel)}, {"restoreState", false}}});
}

// ---- translations

void chatDataClient::reqTranslate(const Value& requestId, const std::string& from,
                                  const std::vector<ChatRecord>& items, bool isAutoTranslate) {
  // This table goes with the request. The listener later reads `requestId` from the answer's
  // `target`, so nothing is stored in `requestIdList_`, and several translations can be under way
  // together.
  Table customData{{"from", from}, {"requestId", requestId}, {"isAutoTranslate", isAutoTranslate}};
  Table ids;
  for (const ChatRecord& item : items) {
    Value id = item.chatId();
    // Mail and chat rooms identify a message by the server's own id and not by the chat id. There
    // is one `crid` for the whole request, so all items must come from the same room.
    if (from == gChatTypeUIFrom::mail) id = item.mail()["property"]["mid"];
    Value room = item.serverMsg()["chatroom"];
    if (from == gChatTypeUIFrom::chatRoom && room.isTable()) {
      id = item.serverMsg()["msgid"];
      customData.set("crid", room["crid"]);
    }
    ids.push(id);
  }
  module<translateCtrl>().translate(ids, customData);
}

void chatDataClient::rspTranslate(const Value& requestId, const Table& translationList) {
  if (!isSDKVersion()) return;
  // Adds display data to each translation for which the parser finds some; the others go out as
  // they are.
  for (const Value& translation : translationList.values())
    if (auto info = chatDataParser::getTranlsateInfo(translation.table()))
      translation.table().set("translateInfo", *info);
  // The list is written as JSON text inside the outer JSON, and the whole is then URL-encoded, so
  // the native side has to undo these three steps in reverse order.
  respond(urlEncode(
      json::write(Table{{"requestId", requestId}, {"parameter", json::write(translationList)}})));
}

// ---- menus

void chatDataClient::onMenuCallBack(const Table& dataJson) {
  using namespace chatConst::OpId;
  Value parameter = dataJson["parameter"], requestId = dataJson["requestId"];
  // The message may be a list, but only translation works on all of it; the other operations use
  // the first record.
  ChatRecord message = firstOf(parameter["message"]);
  Value playerId = message.playerId();
  Table name{{"name", message.nickName()}};
  if (parameter["opId"].isNothing()) return;
  switch (parameter["opId"].integer()) {
    case OpOriginText:
      return onMenuOrigin(requestId, message);
    case OpTranslate:
      return onMenuTranslate(requestId, parameter["message"]);
    case OpJoin:
      return onMenuJoin(message);
    case OpInvite:
      return onMenuInvite(message);
    case OpShield:
      return showSDKDialog(i18n("common_text_512", name), "common_text_054", "common_text_185",
                           [playerId] { tellLossThere(module<chatCtrl>().shieldUser(playerId)); });
    // Lifting a block needs no question, unlike setting one.
    case OpUnShield:
      return tellLossThere(module<chatCtrl>().unShieldUser(playerId));
    case OpForbidLord:
      // This dialog has no title for a second button, and the player is added to the alliance's
      // list only after a yes.
      return showSDKDialog(i18n("common_text_1881", name), "common_text_054", nullptr, [playerId] {
        tellLossThere(module<allianceMsg>().reqOperateShieldList(gAShieldListOperate::add,
                                                                 {{"uid", playerId}}));
      });
    case OpReport:
      return onMenuReport(message, parameter["extra"]);
    case OpCommonView:
      // Wraps the record as `parameter`, the shape in which the native side's own "messageAction"
      // request would bring it.
      native("chatSDKManager_MessageActionCallBack", {Table{{"parameter", message}}});
      return;
    case OpReportHeadImg:
      return VornDReportHeadImg(playerId, message.avatarUrl().text(), true);
    case OpBuy:
      return onMenuBuy(message);
  }
}

// Going back to the original needs nothing from the server, so the empty answer goes out at once
// to complete the request.
void chatDataClient::onMenuOrigin(const Value& requestId, const ChatRecord& message) {
  tellTranslation(message, false);
  respond(json::write(Table{{"requestId", requestId}, {"parameter", ""}}));
}

void chatDataClient::onMenuTranslate(const Value& requestId, const Value& given) {
  const ChatRecord message = firstOf(given);
  std::string language = module<settingCtrl>().getTranslateLanguage();
  // The first message decides. If it already has a translation in the player's language, that one
  // is answered at once; if not, all the messages are requested and the answer comes through the
  // listener.
  if (!Translation(message.translation()).textIn(language)) {
    std::vector<ChatRecord> all;
    for (const Value& line : given.table().values()) all.push_back(ChatRecord(line));
    return reqTranslate(requestId, sourceOf(message.chatType()), all, false);
  }
  rspTranslate(requestId, Table::list({message.translation()}));
  tellTranslation(message, true);
}

// Asks for the alliance of the message's sender, if the player has none and the sender has one.
// The "chatSDK" mark lets the listener know the answer and open the alliance's panel.
void chatDataClient::onMenuJoin(const ChatRecord& message) {
  if (!module<allianceMgr>().getAlliance() && !message.allianceId().isNothing())
    module<allianceQuery>().reqAllianceByID(message.allianceId(), Table{{"from", "chatSDK"}});
}

// Needs the right to recruit, and does nothing for a migrated player. The invitation is sent only
// after a yes.
void chatDataClient::onMenuInvite(const ChatRecord& message) {
  if (!module<permissionCtrl>().checkPermission(gAPermission::RECRUIT) ||
      allianceDesRead::isPlayerMigrated())
    return;
  showSDKDialog(i18n("common_text_2301"), "common_text_204", "common_text_185",
                [playerId = message.playerId()] {
                  tellLossThere(module<allianceMgr>().reqInviteJoin(playerId));
                });
}

void chatDataClient::onMenuReport(const ChatRecord& message, const Value& extra) {
  // An id of 0 is turned into nothing, which the check refuses without a tip.
  if (!checkReportMsgSDK(message.chatId() ? Value(message.chatId()) : Value())) return;
  // Thanks are not held back for the server: the tip appears as soon as the report passes the
  // check.
  native("ShowMsgTip", {i18n("common_text_1452")});
  bool isVoice = message.dataType() == gChatDataType::dataType_audio;
  chatFunctions::sendComplain(
      {{"complainid", chatFunctions::getSelfId()},
       {"bycomplainid", message.playerId()},
       {"message", isVoice ? message.customData()["audioId"] : Value(message.content())},
       {"serverid", module<gametop>().getKingdomID()},
       {"reportReason", extra["reportReason"].num()}},
      [this, id = Value(message.chatId()).text()](bool isSent) {
        // If sending failed, the message may be reported again, though the waiting time since that
        // attempt still counts.
        if (!isSent) reported_.erase(id);
      });
}

// Decides whether a message may be reported now, and if so records it at once. Each message can be
// reported once, and two reports must be some time apart. A refusal changes nothing, so trying too
// early does not lengthen the wait.
bool chatDataClient::checkReportMsgSDK(const Value& chatId) {
  auto refuse = [](const char* why) { return native("ShowMsgTip", {i18n(why)}), false; };
  if (chatId.isNothing()) return false;
  if (reported_.contains(chatId.text())) return refuse("common_text_1454");
  // Whole seconds are compared. With an interval of 10, a report at 100.9 counts as 100, so the
  // next is allowed from 110.0, which is 9.1 seconds later.
  double now = std::floor(steadyTime());
  if (lastReport_ && now - *lastReport_ < gChatSendInterval(gChatSendIntervalType::reportMsg))
    return refuse("common_text_1455");
  lastReport_ = now;
  reported_.insert(chatId.text());
  return true;
}

// Goes to the castle and opens the dresses there, at the bubble of the message.
void chatDataClient::onMenuBuy(const ChatRecord& message) {
  constexpr int kCastle = 1050;  // its slot in the city
  constexpr double kArrival = 0.5;
  native("Dismiss");
  double dressId = message.customProperty()["sysBubbleId"].num();
  VornDRemoveAllPanelFromManager();
  // Used by both ways below. The jump to the dress comes after `show`, and the native chat is set
  // to reopen once this panel closes.
  auto openDress = [dressId] {
    auto dresses = VornDCreatePanel("castleChangeView");
    dresses->call("setIsSkipRecover", {true});
    dresses->show();
    dresses->call("jumpToDressByID", {dressId, true});
    reopenNativeChat("castleChangeView");
  };
  const Display& display = Stage::get().display();
  // Places the castle on the screen. On a display of 1000 by 2000 the offsets are 650 and 1600, or
  // 501 and 1600 if `VornDFIsRA()` holds. Both duration flags make the view jump there without an
  // animation.
  Table way{{"offsetType", MAINCITYVIEW_OFFSET_TYPE_BUILD},
            {"scale", 0.5},
            {"xOffset", display.width / 2 + (VornDFIsRA() ? 1 : 150)},
            {"yOffset", display.height - 400},
            {"buildIndex", kCastle},
            {"noOffsetDuration", true},
            {"noScaleDuration", true}};
  MainSceneBase* scene = MainSceneBase::running();
  // From the world map the city has to be shown first, so the opening of the panel goes along as
  // `handle`, with a delay of half a second. From anywhere else the panel opens at once and the
  // city only moves.
  if (scene && scene->currentSceneShowView() &&
      scene->currentSceneShowView()->className() == "worldMapView") {
    way.merge({{"handle", [openDress](const Args&) { return openDress(), Value(); }},
               {"delay", kArrival}});
    return VornDSendMessage("MESSAGE_MAINSCEN_ONSHOW",
                            {{"viewType", VIEW_TYPE_CITY}, {"otherData", way}});
  }
  openDress();
  VornDSendMessage("MESSAGE_MAINCITYVIEW_OFFSET_BUILD", way);
}
