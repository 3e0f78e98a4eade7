// Voice chat rooms, provided by the phone's voice SDK: the room that the player is in, how they
// speak, and the SDK's events. There is no music while the player is in a room.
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
  bool vociePermission = false;                   // last known permission to use the microphone
  bool isInVoiceRoom = false;                     // whether the music is muted for a voice room

  // Opens the player's room, or the list of rooms.
  void openView();
  // Shares a room in the alliance chat, at most once every ten minutes.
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
