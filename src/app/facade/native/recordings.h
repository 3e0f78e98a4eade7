// Voice messages and films of the screen, which the publisher's SDK records, keeps and sends. The
// client knows them by their ids: a local one on the phone, a remote one once it was uploaded.
#pragma once

#include <string>

#include "engine/base/fn.h"

namespace userSDKManager {

// ---- voice messages

struct RecTransfer {
  bool finished = false;
  std::string localIdentifier, remoteIdentifier;
};

// Who hears of voice messages, in whatever order the phone tells.
struct AudioTarget {
  // The decibels are -1 when the recording has stopped.
  Fn<void(double decibel, double timeInterval)> captureProgress = {};
  Fn<void(const std::string& localId)> stopCapture = {};  // "" when nothing was recorded
  Fn<void(const RecTransfer&)> uploadRec = {}, downloadRec = {};
  Fn<void(double decibel, double timeInterval)> playOrStopRecProgress = {};
};
// The new target takes the place of the former one.
void setAudioTarget(AudioTarget target);

void capture();
void stopCapture();
void cancelCapture();
void uploadRec(const std::string& localId);
void downloadRec(const std::string& remoteId);
void playOrStop(const std::string& localId);
void stopPlay();
int getDuration(const std::string& localId);  // 0 when nobody can tell

// ---- films of the screen; MESSAGE_MAIN_RECORD_SCREEN tells that one has begun

bool isSupportReplay();
bool isRecording();  // always false on Android
void startRecording();
void stopRecording();
void discardRecording();
void displayRecordingContent();

}  // namespace userSDKManager
