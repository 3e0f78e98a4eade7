// Voice messages and screen recordings, which the publisher's SDK records, stores and sends. The
// client only knows their ids: a local one on the phone, and a remote one after the upload.
#pragma once

#include <string>

#include "engine/base/fn.h"

namespace userSDKManager {

// ---- voice messages

struct RecTransfer {
  bool finished = false;
  std::string localIdentifier, remoteIdentifier;
};

// The callbacks for voice messages, which may come in any order.
struct AudioTarget {
  // `decibel` is -1 once the recording has stopped.
  Fn<void(double decibel, double timeInterval)> captureProgress = {};
  Fn<void(const std::string& localId)> stopCapture = {};  // "" when nothing was recorded
  Fn<void(const RecTransfer&)> uploadRec = {}, downloadRec = {};
  Fn<void(double decibel, double timeInterval)> playOrStopRecProgress = {};
};
void setAudioTarget(AudioTarget target);

void capture();
void stopCapture();
void cancelCapture();
void uploadRec(const std::string& localId);
void downloadRec(const std::string& remoteId);
void playOrStop(const std::string& localId);
void stopPlay();
int getDuration(const std::string& localId);  // 0 if unknown

// ---- screen recordings; MESSAGE_MAIN_RECORD_SCREEN follows when a recording has begun

bool isSupportReplay();
bool isRecording();  // always false on Android
void startRecording();
void stopRecording();
void discardRecording();
void displayRecordingContent();

}  // namespace userSDKManager
