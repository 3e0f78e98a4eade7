/*
 * Keeps the state of the voice chat and stands between the game and the native SDK. Calls go out
 * through tellNative and askNative; the SDK reports back through one callback, and it is such an
 * event, not the call, that puts voiceState to inRoom. joinChannel notes the channel and stops the
 * music, then hasJoined completes the entry; leaveChannel only asks, and hasLeft clears the state
 * once onLeaveChannel arrives. An error is treated as having left. Views and other listeners learn
 * of changes by messages.
 */
#include "app/facade/chat/sdk/VoiceChatSDKManager.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/soundMgr.h"
#include "app/constdef/chat/chatDef.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/progress/dayAndNight.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/chat/chatCtrl.h"
#include "app/state/overall/gametop.h"
#include "engine/system/json.h"
#include "engine/system/native.h"

namespace {

constexpr NativeClass kVoice{"VoiceChatSDKManager", "VoiceChatSDKManager"};
constexpr const char* kLastShare = "Game:voiceChatRoomView:sharelimit~integer";
constexpr int kMinutesBetweenShares = 10;

void tellStyle() { VornDSendMessage("MESSAGE_VOICECHAT_SPEAKSTYLE_REFRESH"); }

[[maybe_unused]] const bool isSet = [] {
  // Set while the program loads, so that code that knows only the hooks can leave the channel. The
  // manager is fetched when the hook is called, not here.
  sdkHooks().leaveVoiceChannel = [] { VoiceChatSDKManager::getInstance().leaveChannel(); };
  return true;
}();

}  // namespace

// The only callback of the SDK. It reports events as {method, arg0, arg1}.
struct VoiceChatCallback {
  static void hear(const Value& text) {
    const Value told = json::parse(text.text()), method = told["method"], arg0 = told["arg0"];
    VoiceChatSDKManager& manager = VoiceChatSDKManager::getInstance();
    if (method == "onJoinChannelSuccess" || method == "onRejoinChannelSuccess")
      return manager.hasJoined(arg0, told["arg1"]);
    if (method == "onLeaveChannel") {
      // hasLeft doesn't touch the music, so whoever calls it has to restore the music as well.
      manager.unmuteMusic();
      return manager.hasLeft();
    }
    // arg0 is itself JSON text within the JSON of the event, hence the second parse.
    if (method == "onActiveSpeaker")
      return VornDSendMessage("MESSAGE_VOICECHAT_ONSOMEONESPEAK",
                              {{"speakData", json::parse(arg0.text())}});
    // Other texts are ignored and leave the last known permission as it is.
    if (method == "request4Permission" && (arg0 == "true" || arg0 == "false")) {
      manager.vociePermission = arg0 == "true";
      if (!manager.vociePermission) VornDShowMsgTip(i18n("chat_text_55"));
    }
    if (method == "onError") manager.hasFailed(arg0);
  }
};
static const NativeCallback callback("VoiceChatSDKManager_Common_Callback",
                                     &VoiceChatCallback::hear);

VoiceChatSDKManager& VoiceChatSDKManager::getInstance() {
  static VoiceChatSDKManager instance;
  return instance;
}

void VoiceChatSDKManager::resetData() {
  _willJoinChannel.reset();
  chatRoomId.reset();
  sdkUID.reset();
  isBeMuted = false;
  speakStyle = gSpeakStyle::hold;
  // Never inRoom after a reset; whether the SDK is ready decides between the other two states.
  voiceState = getInitState() ? gVoiceState::onLine : gVoiceState::offLine;
}

// Asks the SDK again if it was offline, as it may have become ready meanwhile.
void VoiceChatSDKManager::openView() {
  if (voiceState == gVoiceState::offLine && getInitState()) voiceState = gVoiceState::onLine;
  if (voiceState == gVoiceState::offLine) {
    VornDShowMsgTip(i18n("chat_text_56"));
    return;
  }
  VornDCreatePanel(voiceState == gVoiceState::inRoom ? "voiceChatRoomView" : "voiceChatListView")
      ->show();
}

void VoiceChatSDKManager::share(const Value& roomId, const Value& roomName) {
  const double now = serviceFunctions::systemTime();
  // With times in seconds the wait is 600: after a share at 1000, one at 1599 is refused and one
  // at 1600 goes through.
  if (now - VornDConfigGet(kLastShare, {.byUID = true}).num() < kMinutesBetweenShares * 60) {
    VornDShowMsgTip(i18n("chat_text_61", {{"min", kMinutesBetweenShares}}));
    return;
  }
  module<chatCtrl>()
      .share(gChatChannel::ALLIANCE, gChatShareType::VOICE_CHAT_ROOM,
             {{"roomId", roomId}, {"roomName", roomName}})
      .then([now](const Answer& answer) {
        // Only a share that succeeded starts the wait, which counts from the moment it was
        // requested.
        if (answer.isDone()) VornDConfigSet(kLastShare, now, {.byUID = true});
      });
}

void VoiceChatSDKManager::commonExitRoom() {
  // Does nothing outside a room. voiceState isn't changed here but by the events of the SDK.
  if (voiceState == gVoiceState::inRoom && chatRoomId)
    askModule("voiceRoomCtrl", "exitRoom", {*chatRoomId});
}

void VoiceChatSDKManager::changeSpeakStyle(const Value& style) {
  speakStyle = style.integer(speakStyle);
  tellStyle();
}

void VoiceChatSDKManager::changeIsMute(bool flag) {
  isBeMuted = flag;
  // Unmuting returns to `hold`, not to the style from before.
  speakStyle = flag ? gSpeakStyle::mute : gSpeakStyle::hold;
  tellStyle();
  VornDSendMessage("MESSAGE_VOICECHAT_ISMUTE_REFRESH");
}

// ---- the native side

bool VoiceChatSDKManager::getPermissionState() {
  vociePermission = askNative(kVoice, "getIsPermissionAllow", vociePermission).isTrue();
  return vociePermission;
}
void VoiceChatSDKManager::req4Permission() { tellNative(kVoice, "request4Permission"); }
bool VoiceChatSDKManager::getInitState() const {
  return askNative(kVoice, "getIsInitSuccess", false).isTrue();
}

void VoiceChatSDKManager::joinChannel(const Value& channel) {
  // Noted before the call because hasFailed needs it to give up the room. It stays set after a
  // successful join, so a later error also exits the room.
  _willJoinChannel = channel.text();
  muteMusic();
  const bool isAsked = tellNative(
      kVoice, "joinChannel",
      {{"channel", channel.text()}, {"uid", std::to_string(module<gametop>().getPlayerID())}});
  // If the call didn't reach the SDK, no event will bring the music back. For a player already in
  // a room it stays off.
  if (!isAsked && voiceState != gVoiceState::inRoom) unmuteMusic();
}

void VoiceChatSDKManager::leaveChannel(const Value& channel) {
  VornDSendMessage("MESSAGE_VOICECHAT_PRELEAVECHANNEL");
  // Without a channel the joined room is meant; if there is none either, only the message above
  // has been sent.
  if (channel.isNothing() && !chatRoomId) return;
  tellNative(kVoice, "leaveChannel",
             {{"channel", channel.isNothing() ? *chatRoomId : channel.text()}});
}

void VoiceChatSDKManager::mute(PlayerId uid) { tellNative(kVoice, "mute", {{"uid", uid.text()}}); }
void VoiceChatSDKManager::unmute(PlayerId uid) {
  tellNative(kVoice, "unmute", {{"uid", uid.text()}});
}
void VoiceChatSDKManager::start2Speak() { tellNative(kVoice, "openMic"); }
void VoiceChatSDKManager::end2Speak() { tellNative(kVoice, "closeMic"); }
void VoiceChatSDKManager::openSpeakerphone() { tellNative(kVoice, "openSpeakerphone"); }
void VoiceChatSDKManager::closeSpeakerphone() { tellNative(kVoice, "closeSpeakerphone"); }
void VoiceChatSDKManager::enableAudio() { tellNative(kVoice, "enableAudio"); }
void VoiceChatSDKManager::disableAudio() { tellNative(kVoice, "disableAudio"); }

// ---- events of the SDK

void VoiceChatSDKManager::hasJoined(const Value& roomId, PlayerId uid) {
  // The fields are set before the messages, so that whoever hears them reads the new state. A
  // rejoin also comes through here, possibly without a new joinChannel, so the music is stopped
  // again below.
  chatRoomId = roomId.text();
  sdkUID = uid.text();
  voiceState = gVoiceState::inRoom;
  VornDSendMessage("MESSAGE_VOICECHAT_ONJOINCHANNELSUCCESS");
  tellStyle();
  askModule("voiceRoomCtrl", "updateSDKUID", {*sdkUID});
  muteMusic();
  VornDCreateUinquePanel("voiceChatRoomView")->show();
}

void VoiceChatSDKManager::hasLeft() {
  // Reset first, so that listeners already find the room gone.
  resetData();
  VornDSendMessage("MESSAGE_VOICECHAT_ONLEAVECHANNEL");
  tellStyle();
}

void VoiceChatSDKManager::hasFailed(const Value& code) {
  constexpr bool kIsPlainText = true;
  VornDShowMsgTip(i18n("common_text_1123") + ", errorCode=" + code.text(), {}, nullptr, {},
                  kIsPlainText);
  VornDSendMessage("MESSAGE_VOICECHAT_SERVER_NORMALERRCALLBACK");
  unmuteMusic();
  // Must precede hasLeft, whose reset clears _willJoinChannel.
  if (_willJoinChannel) askModule("voiceRoomCtrl", "exitRoom", {*_willJoinChannel});
  hasLeft();
}

// ---- the music

void VoiceChatSDKManager::muteMusic() {
  VornDStopMusic();
  isInVoiceRoom = true;
}

void VoiceChatSDKManager::unmuteMusic() {
  // Resets the sound only once after muteMusic: if onLeaveChannel follows an error, the second
  // call just resets the background music.
  if (std::exchange(isInVoiceRoom, false)) VornDResetSoundMgr();
  VornDResetBackGroundMusic();
}
