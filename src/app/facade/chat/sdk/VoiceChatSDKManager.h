// Rooms in which players talk, which the phone's voice SDK carries: where the player is, how he
// speaks, and what the SDK tells. The music is silent while he is in one.
#pragma once

#include <optional>
#include <string>

#include "app/constdef/chat/chatDef.h"
#include "app/constdef/ids.h"
#include "engine/base/value.h"

class VoiceChatSDKManager {
 public:
  static VoiceChatSDKManager& getInstance();

  int voiceState = gVoiceState::offLine;
  int speakStyle = gSpeakStyle::hold;
  bool isBeMuted = false;
  std::optional<std::string> chatRoomId, sdkUID;  // the room, and the player's id in it
  bool vociePermission = false;                   // to use the microphone, as last known
  bool isInVoiceRoom = false;                     // whether the music is silent for it

  // The room, or the list of rooms.
  void openView();
  // Into the alliance's chat, once in ten minutes.
  static void share(const Value& roomId, const Value& roomName);
  void commonExitRoom();
  void changeSpeakStyle(const Value& style);
  void changeIsMute(bool flag);

  bool getPermissionState();
  void req4Permission();
  bool getInitState() const;  // whether the SDK is ready

  void joinChannel(const Value& channel);
  void leaveChannel(const Value& channel = {});  // by default the player's present room
  void mute(PlayerId uid);
  void unmute(PlayerId uid);
  void start2Speak();
  void end2Speak();
  void openSpeakerphone();
  void closeSpeakerphone();
  void enableAudio();
  void disableAudio();

  void muteMusic();
  void unmuteMusic();
  void resetData();

 private:
  friend struct VoiceChatCallback;
  VoiceChatSDKManager() { resetData(); }
  void hasJoined(const Value& roomId, PlayerId uid);
  void hasLeft();
  void hasFailed(const Value& code);

  std::optional<std::string> _willJoinChannel;  // the room that the player asked for last
};
