/*
 * Forwards requests for voice messages and screen recordings to the SDK, and hands the SDK's
 * answers to the client. Voice answers arrive through named callbacks, are read from JSON where
 * they have several fields, and go to the one AudioTarget that is set at that time. The start of a
 * screen recording is announced with a message instead. On the desktop, downloading and playing
 * are imitated.
 */
#include "app/facade/native/recordings.h"

#include "app/common/device/deviceInfo.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/services/sound.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKManager.h"
#include "engine/base/scheduler.h"
#include "engine/system/json.h"
#include "engine/system/native.h"

namespace {

// Created at first use and never destroyed, so callbacks can reach it at any time of the run.
userSDKManager::AudioTarget& audioTarget() {
  static auto* target = new userSDKManager::AudioTarget;
  return *target;
}

// The values follow the order of the fields in RecTransfer.
userSDKManager::RecTransfer readTransfer(const Value& answer) {
  Value fields = json::parse(answer.text());
  return {fields["finished"].isTrue(), fields["localIdentifier"].text(),
          fields["remoteIdentifier"].text()};
}

// Serves both recording and playing, whose progress answers have the same two fields.
void tellProgress(const Fn<void(double, double)>& hears, const Value& answer) {
  Value fields = json::parse(answer.text());
  hears(fields["decibel"].num(), fields["timeInterval"].num());
}

const NativeCallback callbacks[] = {
    {"userSDKManager_captureProgressCallBack",
     [](const Value& answer) { tellProgress(audioTarget().captureProgress, answer); }},
    {"userSDKManager_stopCaptureCallBack",
     [](const Value& localId) { audioTarget().stopCapture(localId.text()); }},
    {"userSDKManager_uploadRecCallBack",
     [](const Value& answer) { audioTarget().uploadRec(readTransfer(answer)); }},
    {"userSDKManager_downloadRecCallBack",
     [](const Value& answer) { audioTarget().downloadRec(readTransfer(answer)); }},
    {"userSDKManager_playOrStopRecProgressCallBack",
     [](const Value& answer) { tellProgress(audioTarget().playOrStopRecProgress, answer); }},
    {"userSDKManager_startRecordCallBack",
     [](const Value&) { VornDSendMessage("MESSAGE_MAIN_RECORD_SCREEN"); }},
};

}  // namespace

// Replaces the whole target; callbacks that the new one doesn't set are not kept from the old one.
void userSDKManager::setAudioTarget(AudioTarget target) { audioTarget() = std::move(target); }

void userSDKManager::capture() { tellSdk("capture"); }
void userSDKManager::stopCapture() { tellSdk("stopCapture"); }
void userSDKManager::cancelCapture() { tellSdk("cancelCapture"); }

void userSDKManager::uploadRec(const std::string& localId) {
  tellSdk("uploadRec", {{"recID", localId}});
}

// The desktop has no recordings to download. It reports success, and plays the same murmur for each
// voice message.
void userSDKManager::downloadRec(const std::string& remoteId) {
  // The cast discards the result of tellSdk, as this function returns nothing.
  if (!isDesktop()) return void(tellSdk("downloadRec", {{"recID", remoteId}}));
  // The remote id also serves as the local one. It is captured by value, because the caller's
  // string may be gone when the function runs.
  Scheduler::main().after(0, [remoteId] { audioTarget().downloadRec({true, remoteId, remoteId}); });
}

void userSDKManager::playOrStop(const std::string& localId) {
  if (!isDesktop()) return void(tellSdk("playOrStop", {{"recID", localId}}));
  VornDPlaySound("sound_murmur");
}

void userSDKManager::stopPlay() { tellSdk("stopPlay"); }

int userSDKManager::getDuration(const std::string& localId) {
  // The 0 is the answer if the call fails, and also tells askSdk to expect a number.
  return askSdk("getduration", 0, {{"localRecIdentifier", localId}}).integer();
}

bool userSDKManager::isSupportReplay() { return askSdk("isSupportReplay", false).isTrue(); }
// Only iOS is asked; elsewhere the check stops before the native call.
bool userSDKManager::isRecording() { return isios() && askSdk("isRecording", false).isTrue(); }

void userSDKManager::startRecording() {
  // Logged before the SDK is asked, so the log counts attempts, not recordings that have really
  // begun.
  logEvent(TDonEvent::screen_recording_log, Table{{"type", 1}});
  tellSdk("startRecording");
}

void userSDKManager::stopRecording() { tellSdk("stopRecording"); }
void userSDKManager::discardRecording() { tellSdk("discardRecording"); }
void userSDKManager::displayRecordingContent() { tellSdk("displayRecordingContent"); }
