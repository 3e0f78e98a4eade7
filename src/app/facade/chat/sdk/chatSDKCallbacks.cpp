// The native chat's requests to the game, by the names of their callbacks.
#include <algorithm>

#include "app/common/device/settings.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/services/sound.h"
#include "app/constdef/chat/chatConst.h"
#include "app/constdef/chat/chatDataDef.h"
#include "app/constdef/chat/chatDef.h"
#include "app/constdef/chat/mailDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/chat/chatDataMgr.h"
#include "app/facade/chat/chatFunctions.h"
#include "app/facade/chat/chatScreens.h"
#include "app/facade/chat/sdk/VoiceChatSDKManager.h"
#include "app/facade/chat/sdk/chatDataClient.h"
#include "app/facade/chat/sdk/chatSDKManager.h"
#include "app/facade/native/userSDKManager.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/facade/world/writtenPlace.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/chat/chatDataModuleAPI.h"
#include "app/state/chat/chatroomCtrl.h"
#include "app/state/chat/mailCtrl.h"
#include "app/state/chat/redenvelopesCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/overall/gametop.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/shop/shopltCtrl.h"
#include "engine/devices/audio.h"
#include "engine/system/json.h"

namespace {

constexpr int kHorn = 502001, kHornInShop = 1000059;
constexpr double kFarthest = 1200;  // the highest coordinate that a link can lead to
constexpr double kBeforeReopening = 0.2;

bool isAlliance(const Value& chatType) { return chatType == gChatTypeUI::alliance; }
// Mail, rooms and all other types count as the kingdom here, so callers that must tell them apart
// test the type themselves.
int channelOf(const Value& chatType) {
  return isAlliance(chatType) ? gChatChannel::ALLIANCE : gChatChannel::KINGDOM;
}

// Calls `open` with `data` when that panel closes, to reopen the native chat.
void reopenAfter(std::string_view panel, void (*open)(const Value&), const Table& data) {
  userSDKManager::insertNeedCallBack2SDK(
      {{"viewName", panel}, {"func", [open](const Args& args) { open(args[0]); }}, {"data", data}});
}

// ---- messages

void chatSDKManager_SendMessage_CallBack(const Table& args) {
  chatDataClient::get().sendMessage(args);
}

void chatSDKManager_GetMessages_CallBak(const Table& args) {
  Table parameter = args["parameter"].table();
  // `getMessage` expects the id among the parameter's own fields, so it is put there first.
  parameter.set("requestId", args["requestId"]);
  chatDataClient::get().getMessage(parameter);
}

void chatSDKManager_SendHorn_CallBack(const Table& args) {
  const Value parameter = args["parameter"];
  const std::string content = parameter["content"].text();
  // An empty horn would use up an item or gold for nothing, so it is dropped before either is
  // touched.
  if (content.empty()) return;
  // The player chooses how to pay. An `opType` other than these two sends nothing.
  if (parameter["opType"] == chatSDKManager::hornOpType::Use_Tool)
    module<chatCtrl>().sendServiceMessageByProp(content);
  if (parameter["opType"] == chatSDKManager::hornOpType::Use_Gold)
    module<chatCtrl>().sendServiceMessageByGold(content);
}

// Answers at once from what the game already knows: the horns in the backpack, the price of one in
// the shop, and the player's gold. The item and its offer in the shop have different ids.
void chatSDKManager_GetHornCountAndPriceCallBack(const Table& args) {
  chatSDKManager::setHornCountAndPrice(args["requestId"],
                                       {{"hornCount", module<backpackCtrl>().getItemCount(kHorn)},
                                        {"price", shopltCtrl::getPrice(kHornInShop)},
                                        {"gold", module<lordInfoCtrl>().getBaseInfo().gold()}});
}

void chatSDKManager_GetUnReadInfoCallBack(const Table& args) {
  chatDataClient::get().requestUnReadInfo(args);
}

// Marks the chat as read up to the given message. Without an id there is no point to read up to,
// so nothing is sent.
void chatSDKManager_SendReadCallBack(const Table& args) {
  const Value parameter = args["parameter"];
  if (parameter["chatId"].isNothing()) return;
  module<chatDataModuleAPI>().readChatMsg(channelOf(parameter["chatType"]),
                                          (long long)parameter["chatId"].num());
}

// Tells the server that the player has heard a voice message.
void chatSDKManager_SetMessageReaded(const Table& args) {
  const ChatRecord message(args["parameter"]);
  // Other kinds of message have no state of being heard, so only audio is reported.
  if (message.dataType() != gChatDataType::dataType_audio) return;
  const Table serverMsg = message.serverMsg();
  // Each chat names the message in its own way: `msgID` in the alliance, `mid` in mail, and
  // `msgid` together with `crid` in a room. The spellings differ in case and must stay so. A voice
  // message in the kingdom chat is not reported at all.
  if (message.chatType() == gChatTypeUI::alliance) {
    module<chatCtrl>().reportAllianceChatMsgStatus(serverMsg["msgID"], gMsgStatus::READ);
  } else if (message.chatType() == gChatTypeUI::mail && !message.mail().isEmpty()) {
    module<mailCtrl>().viewVoiceMsg(message.mail()["property"]["mid"]);
  } else if (message.chatType() == gChatTypeUI::chatRoom && !serverMsg.isEmpty()) {
    module<chatroomCtrl>().reqChatRoomReportChatMsgStatus(serverMsg["chatroom"]["crid"],
                                                          serverMsg["msgid"], gMsgStatus::READ);
  }
}

// Requests translations for messages. They all come from the same chat, that of the first message.
void chatSDKManager_autoTranslationCallBack(const Table& args) {
  std::vector<ChatRecord> messages;
  for (const Value& message : args["parameter"]["message"].table().values())
    messages.emplace_back(message);
  // The first message is read next to find the chat, so an empty list has to stop here.
  if (messages.empty()) return;
  const int type = messages[0].chatType();
  // The range test relies on the chat types from kingdom to chatRoom being consecutive numbers. A
  // type outside it is not converted to a channel, and its messages go out with an empty source.
  const bool isKnown = type >= gChatTypeUI::kingdom && type <= gChatTypeUI::chatRoom;
  const std::string from(isKnown ? gChatChannel2From(gChatTypeUI2ChatChannel(type)) : "");
  // The last argument marks the request as automatic, unlike the one that a menu choice makes.
  chatDataClient::get().reqTranslate(args["requestId"], from, messages, true);
}

void chatSDKManager_Share(const Table& args) {
  const Value parameter = args["parameter"], inner = parameter["parameter"];
  if (parameter["shareType"].isNothing()) return;
  // The inner parameter comes either as JSON text or as a table already, and both end up as a
  // table. Any chat but the alliance shares to the kingdom.
  module<chatCtrl>().share(channelOf(parameter["chatType"]), parameter["shareType"].integer(),
                           (inner.isText() ? json::parse(inner.text()) : inner).table());
}

// ---- players

void chatSDKManager_OpenPlayerDetailCallBack(const Table& args) {
  const Value parameter = args["parameter"], playerId = parameter["playerId"];
  if (playerId.num() <= 0) {
    // An id of 0 or below belongs to no player, so there are no details to show, and the native
    // chat is reopened after 0.2 seconds. The chat type is read when the timer fires, so a change
    // in between counts.
    VornDDelayCallOnce(
        "openchatsdk",
        [] {
          chatSDKManager::OpenChat(
              Table{{"chatType", chatSDKManager::currentChatType}, {"restoreState", true}});
        },
        kBeforeReopening);
    return;
  }
  // The two extra fields let the receiver know that the request came from the native chat, and
  // from which place in it.
  VornDSendMessage("MESSAGE_CHAT_REQUEST_LORD_INFO", {{"playerID", playerId.num()},
                                                      {"kid", parameter["kid"]},
                                                      {"isFromChatSDK", true},
                                                      {"SDKSource", parameter["source"]}});
}

void chatSDKManager_JoinAllianceCallBack(const Table&) {
  VornDSendMessage("MESSAGE_CHAT_OPEN_UI_ALLIANCE", {{"info", "From Chat"}});
}

void chatSDKManager_GetPlayerCallBack(const Table& args) {
  chatSDKManager::setPlayerInfo(args["requestId"], chatSDKManager::getLordInfo());
}

// Builds the menu for a message, in the order that `getMenuDataForSDK` gives. An operation without
// a configuration still gets its id and text, but its name is nothing.
void chatSDKManager_GetPopupItemsCallBack(const Table& args) {
  Table items;
  for (const Value& id : chatFunctions::getMenuDataForSDK(args["parameter"]).values()) {
    const chatConst::OpCfg* operation = chatConst::OpConfig(id.integer());
    items.push(Table{{"id", id},
                     {"text", chatFunctions::getMenuName(id.integer())},
                     {"name", operation ? Value(operation->name) : Value()}});
  }
  chatSDKManager::setPopupItems(args["requestId"], items);
}

void chatSDKManager_OnPopupItemCallBack(const Table& args) {
  chatDataClient::get().onMenuCallBack(args);
}

// ---- red packets

void chatSDKManager_ClaimLuckyPackCallBack(const Table& args) {
  const Value packet = args["parameter"]["customData"]["redPacketInfo"];
  // The packet's whole table is needed, because `claimLuckyPack` takes the `RID` from it. A
  // message without packet data is ignored, and the request gets no answer.
  if (packet.isTable()) chatDataClient::get().claimLuckyPack(args["requestId"], packet.table());
}

// Here `rid` stands at the top level of the request, and no request id is stored.
void chatSDKManager_OpenPlayerLuckCallBack(const Table& args) {
  if (!args["rid"].isNothing()) module<redenvelopesCtrl>().sendCheck(args["rid"]);
}

void chatSDKManager_GetLuckyPackInfoCallBack(const Table& args) {
  const Value parameter = args["parameter"];
  const Value packet = parameter["message"]["customData"]["redPacketInfo"]["RID"];
  if (packet.isNothing()) return;
  // Only an explicit false keeps the details closed; a missing `isOpen` counts as a wish to see
  // them. The flag must be set before the request goes out, because `chatDataClient` reads and
  // clears it when the answer comes.
  if (!(parameter["isOpen"] == false)) chatDataClient::get().setIsReqViewRedPacket(true);
  chatDataClient::get().getLuckyPackInfo(args["requestId"], packet);
}

// ---- other screens

void chatSDKManager_OpenCoordinateCallBack(const Table& args) {
  const Value parameter = args["parameter"];
  if (parameter["x"].isNothing() || parameter["y"].isNothing()) return;
  const double kingdom = parameter["k"].num();
  // Coordinates are cut to the range from 0 to 1200, so a written 1500 leads to 1200 and -3 leads
  // to 0.
  auto within = [&](const char* axis) { return std::clamp(parameter[axis].num(), 0.0, kFarthest); };
  // A kingdom of 0 means that the link names none, and this is passed on as nothing and not as a
  // number.
  gotoWrittenPlace(Table{{"x", within("x")}, {"y", within("y")}},
                   kingdom == 0 ? Value() : Value(kingdom));
  // Panels that are still open would cover the map, so they are all closed.
  VornDRemoveAllPanelFromManager();
}

void chatSDKManager_OpenRechargeCallBack(const Table&) {
  constexpr int kGiftsOrSpecials = 2;
  VornDShowRechargeGiftViewV3(gRechargeEntranceEnumV3::ROAD56, {{"pageType", kGiftsOrSpecials}});
}

// Follows the player from tab to tab in the native chat. Only the kingdom and the alliance become
// the game's saved channel; a change to mail, for example, updates `currentChatType` and leaves
// the saved channel alone, while the message still names the kingdom.
void chatSDKManager_OnChatTypeChanged(const Table& args) {
  const Value chatType = args["parameter"]["chatType"];
  if (chatType.isNothing()) return;
  if (chatType == gChatTypeUI::kingdom || isAlliance(chatType)) {
    chatMgr<chatDataMgr>().setGChatChannel(channelOf(chatType));
    chatMgr<chatDataMgr>().saveGChatChannel();
  }
  // Kept so that the native chat can later be reopened at the same tab, as after a request for a
  // player who does not exist.
  chatSDKManager::currentChatType = chatType.integer();
  VornDSendMessage("MESSAGE_CHAT_GO_TO_CHANNEL", {{"channel", channelOf(chatType)}});
}

void chatSDKManager_voiceRoom(const Table&) {
  VornDPlaySound();
  VoiceChatSDKManager& voice = VoiceChatSDKManager::getInstance();
  voice.openView();
  // `openView` shows the room if the player is in one and the list otherwise, so the state tells
  // which panel has to close before the chat reopens.
  reopenAfter(voice.voiceState == gVoiceState::inRoom ? "voiceChatRoomView" : "voiceChatListView",
              &chatSDKManager::OpenChat, {});
}

// Brings back the button that the player pressed in a native dialog, so that the function waiting
// for it can run.
void chatSDKManager_SDKDialogCallBack(const Table& args) {
  chatSDKManager::answerDialog(args["btnEvent"]);
}

// ---- sound

void chatSDKManager_PauseMusic(const Table&) { Audio::current().pauseMusic(); }
void chatSDKManager_ResumeMusic(const Table&) { Audio::current().resumeMusic(); }

// Silences music and effects alike by setting both volumes to 0, while pausing stops only the
// music.
void chatSDKManager_MuteMusic(const Table&) {
  Audio::current().setMusicVolume(0);
  Audio::current().setEffectsVolume(0);
}

// The volumes come from the player's settings and not from what they were before muting, so a
// setting changed in the meantime takes effect here.
void chatSDKManager_UnmuteMusic(const Table&) {
  Audio::current().setMusicVolume(VornDConfigGet("System:GameOptionsView:musicVolume~float"));
  Audio::current().setEffectsVolume(VornDConfigGet("System:GameOptionsView:soundVolume~float"));
}

// ---- war zones, which show players nearby; their controller answers the native chat itself

void askWarZones(const char* operation, const Args& args) {
  if (gametop::isLoggedIn()) askModule("lbsRankCtrl", operation, args);
}

void chatSDKManager_LBS_reqSetLocation(const Table& args) {
  // Tested here as well, because otherwise the event below would be logged even though no location
  // was sent.
  if (!gametop::isLoggedIn()) return;
  const Value at = args["parameter"];
  askWarZones("reqSetLocation", {at["locationCode"], at["lng"], at["lat"], args["requestId"]});
  userSDKManager::logEvent(TDonEvent::lbs_upload_pos, Table());
}

void chatSDKManager_LBS_reqGetWarZoneMap(const Table& args) {
  askWarZones("reqGetWarZoneMap", {args["parameter"]["locationCode"], args["requestId"]});
}

// Asks for a part of a ranking: `idx` and `count` say which, and `rankType` says which ranking of
// that zone.
void chatSDKManager_LBS_reqGetRank(const Table& args) {
  const Value asked = args["parameter"];
  askWarZones("reqGetRank", {asked["locationCode"], asked["rankType"], asked["idx"], asked["count"],
                             args["requestId"]});
}

void chatSDKManager_LBS_reqGetLbsMap(const Table& args) {
  askWarZones("reqGetLbsMap", {args["parameter"]["locationCode"], args["requestId"]});
}

// Opens the conversation with the player that the native side names. Does nothing if it names none.
void chatSDKManager_LBS_playerSendMessage(const Table& args) {
  const Value player = args["parameter"];
  if (player["playerId"].num() <= 0) return;
  VornDCreateChatView(Table{{"targetType", gMailType::CHAT},
                            {"target", player["playerId"]},
                            {"nickName", player["nickName"]},
                            {"allianceAbbr", player["allianceName"]}});
  // The player came from the war zones, so closing the conversation leads back there and not to
  // the ordinary chat.
  reopenAfter("mailChatView", &chatSDKManager::openLBS, {});
}

// The names are the native side's and must match them to the letter. An entry with a null function
// is a known name with nothing to run, so test the function as well as the entry before calling
// it.
constexpr chatSDKManager::Callback kCallbacks[] = {
    {"sendMessage", chatSDKManager_SendMessage_CallBack},
    {"getMessages", chatSDKManager_GetMessages_CallBak},
    {"sendHorn", chatSDKManager_SendHorn_CallBack},
    {"getHornCountAndPrice", chatSDKManager_GetHornCountAndPriceCallBack},
    {"openPlayerDetail", chatSDKManager_OpenPlayerDetailCallBack},
    {"joinAlliance", chatSDKManager_JoinAllianceCallBack},
    {"claimLuckyPack", chatSDKManager_ClaimLuckyPackCallBack},
    {"openPlayerLuck", chatSDKManager_OpenPlayerLuckCallBack},
    {"getPlayer", chatSDKManager_GetPlayerCallBack},
    {"getPopupItems", chatSDKManager_GetPopupItemsCallBack},
    {"onPopupItemClick", chatSDKManager_OnPopupItemCallBack},
    {"openCoordinate", chatSDKManager_OpenCoordinateCallBack},
    {"getUnReadInfo", chatSDKManager_GetUnReadInfoCallBack},
    {"sendRead", chatSDKManager_SendReadCallBack},
    {"getLuckyPackInfo", chatSDKManager_GetLuckyPackInfoCallBack},
    {"openRecharge", chatSDKManager_OpenRechargeCallBack},
    {"onChatTypeChanged", chatSDKManager_OnChatTypeChanged},
    {"pauseMusic", chatSDKManager_PauseMusic},
    {"resumeMusic", chatSDKManager_ResumeMusic},
    {"muteMusic", chatSDKManager_MuteMusic},
    {"unmuteMusic", chatSDKManager_UnmuteMusic},
    {"setMessageReaded", chatSDKManager_SetMessageReaded},
    {"dialogCallBack", chatSDKManager_SDKDialogCallBack},
    {"messageAction", chatSDKManager::chatSDKManager_MessageActionCallBack},
    {"share", chatSDKManager_Share},
    {"uploadLocation", chatSDKManager_LBS_reqSetLocation},
    {"getWarZonesNearBy", chatSDKManager_LBS_reqGetWarZoneMap},
    {"getWarZoneRank", chatSDKManager_LBS_reqGetRank},
    {"getGamePlayersInWarZone", chatSDKManager_LBS_reqGetLbsMap},
    {"chat2PlayerPrivately", chatSDKManager_LBS_playerSendMessage},
    {"audioRoomInviteAllianceMember", nullptr},
    {"audioRoomInvitationResponse", nullptr},
    {"autoTranslation", chatSDKManager_autoTranslationCallBack},
    {"voiceEnterButton", chatSDKManager_voiceRoom},
};

}  // namespace

// Searches the table from the top for an exact match, with case. The pointer leads into a constant
// table and stays valid for the whole run; an unknown name gives null.
const chatSDKManager::Callback* chatSDKManager::SDK2ClientCallBackListEnum(std::string_view name) {
  for (const Callback& callback : kCallbacks)
    if (callback.name == name) return &callback;
  return nullptr;
}
