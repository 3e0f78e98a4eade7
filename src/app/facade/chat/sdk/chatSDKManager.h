// The bridge to the phone's own chat screen. This client never opens that screen but shows its own
// instead, so `isSDKVersion` is always false. It still answers what the native side sends.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace chatSDKManager {

// The chat that the native screen showed last, a gChatTypeUI.
inline int currentChatType = 0;

// How a horn notice is paid for.
namespace hornOpType {
inline constexpr int Use_Tool = 1, Use_Gold = 2;
}  // namespace hornOpType

bool isSDKVersion();
bool IsSDKOpened();
// What the native chat shows of the player (chatSDKPlayer.cpp); {playerId = 0} before the login.
Table getLordInfo();

// ---- to the native side

// Calls a native method: {name, args, hasReturnValue}. The method takes one text, which may be in
// `args` as `parameter`.
Value Call2SDK(const Table& call);
void OpenChat(const Value& data = {});
void Dismiss(const Value& data = {});
void DismissLBS();
void cleanMessages(const Value& data = {});
void RemoveAll();  // closes and empties the native chat, before the next login
// Shows the dialog {showMsg, yesBtnTitle, noBtnTitle, customData, callBackHandle}. Calls
// `callBackHandle` with the pressed button, a MSGBOX_CALLBACK_*, and `customData`. A new dialog
// replaces the previous one.
void ShowSDKDialog(const Table& data);
void ShowMsgTip(const std::string& text);
void addTagMessage(const Table& data);
void QuitAlliance(const Table& data = {});
void cleanSystemNotice(const Table& data = {});
void setAutoTranslationInfo();
void setPlayer();
void openLBS(const Value& data = {});
void addEffects(int effectType = 1);  // gChatEffectType
void clearEffects();
void SendNotice(const Value& data);
void AddMessage(const Value& data);
void resetGameRefreshStatus();
bool isNeedRefreshGame();

// Answers to the native chat's questions, under the ids that came with them.
void setUnReadInfo(const Value& requestId, const Table& data);
void setLuckyPackInfo(const Value& requestId, const Table& data);
void setHornCountAndPrice(const Value& requestId, const Table& data);
void setPlayerInfo(const Value& requestId, const Table& playerInfo);
void setPopupItems(const Value& requestId, const Table& items);

// ---- calls from the native side: {name, isDelay, args}; a delayed call waits until the game
// returns to the foreground

void registCallBackFunc();
void chatSDKManager_SDK2ClientCallBack(const Value& text);
void onEnterForegroundEvent();
void answerDialog(const Value& btnEvent);

// A callback and its name (chatSDKCallbacks.cpp). `run` is called with {requestId, parameter}.
struct Callback {
  std::string_view name;
  void (*run)(const Table& args);
};
const Callback* SDK2ClientCallBackListEnum(std::string_view name);

// Opens what the link in a chat message points to (chatSDKMessageActions.cpp). `parameter` in
// `args` is the message.
void chatSDKManager_MessageActionCallBack(const Table& args);

}  // namespace chatSDKManager
