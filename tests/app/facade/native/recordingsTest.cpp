/*
 * Checks the audio recording bridge in both directions. Answers that the phone sends to a named
 * callback must arrive, parsed, at the handlers given to setAudioTarget, and requests from the
 * game must reach the phone in the form of its platform. The fake phone takes prepared answers and
 * records its calls, so a test sets answers first and reads the calls afterwards.
 */
#include <gtest/gtest.h>

#include "app/facade/native/recordings.h"
#include "fakeNative.h"

namespace {

TEST(Recordings, ThePhonesAnswersReachTheirTarget) {
  struct Case {
    const char *callback, *answer, *heard;
  } cases[] = {
      {"captureProgress", R"({"decibel":-1,"timeInterval":2.5})", "capture -1 2.5"},
      {"stopCapture", "", "stop <>"},
      {"stopCapture", "17", "stop <17>"},
      {"uploadRec", R"({"finished":true,"localIdentifier":"17","remoteIdentifier":"r"})",
       "upload 1 17 r"},
      {"downloadRec", R"({"finished":false,"localIdentifier":"17"})", "download 0 17 "},
      {"downloadRec", "no answer", "download 0  "},
      {"playOrStopRecProgress", R"({"decibel":40,"timeInterval":1})", "play 40 1"},
  };
  std::string heard;
  auto progress = [&](const char* what) {
    return [&heard, what](double decibel, double time) {
      heard = std::string(what) + Value(decibel).text() + " " + Value(time).text();
    };
  };
  // std::to_string turns the bool into 1 or 0. Fields that the answer lacks stay empty, so an
  // unreadable answer is heard as "download 0" and two spaces.
  auto transfer = [&](const char* what) {
    return [&heard, what](const userSDKManager::RecTransfer& rec) {
      heard = what + std::to_string(rec.finished) + " " + rec.localIdentifier + " " +
              rec.remoteIdentifier;
    };
  };
  // The first round has no target yet: the callbacks must still be found, but nothing may be
  // heard.
  for (bool isSet : {false, true}) {
    if (isSet)
      userSDKManager::setAudioTarget(
          {.captureProgress = progress("capture "),
           .stopCapture = [&](const std::string& id) { heard = "stop <" + id + ">"; },
           .uploadRec = transfer("upload "),
           .downloadRec = transfer("download "),
           .playOrStopRecProgress = progress("play ")});
    for (const Case& c : cases) {
      heard.clear();
      std::string name = std::string("userSDKManager_") + c.callback + "CallBack";
      EXPECT_TRUE(callFromNative(name, c.answer)) << name;
      EXPECT_EQ(heard, isSet ? c.heard : "") << name;
    }
  }
  // The handlers refer to the local `heard`, so they must be gone before this test returns.
  userSDKManager::setAudioTarget({});
}

TEST(Recordings, EachPlatformIsAskedInItsWay) {
  EXPECT_EQ(userSDKManager::getDuration("17"), 0);
  EXPECT_FALSE(userSDKManager::isSupportReplay());
  for (const char* platform : {"android", "ios"}) {
    FakeNative phone(platform);
    EXPECT_EQ(userSDKManager::getDuration("17"), 0);
    for (const char* method : {"isSupportReplay", "isRecording"})
      phone.answers.set(std::string("UserSDKManager.") + method, true);
    phone.answers.set("UserSDKManager.getduration", 12);
    EXPECT_EQ(userSDKManager::getDuration("17"), 12);
    EXPECT_TRUE(userSDKManager::isSupportReplay());
    // Both phones would answer true, yet on Android the result is false.
    EXPECT_EQ(userSDKManager::isRecording(), phone.platform() == "ios");
    userSDKManager::uploadRec("17");
    const FakeNative::Call& upload = phone.calls.back();
    EXPECT_EQ(upload.name, "UserSDKManager.uploadRec");
    const bool isAndroid = phone.platform() == "android";
    // Android takes its arguments by position, counted from 1, and iOS by name.
    EXPECT_EQ(isAndroid ? upload.arguments[1] : upload.arguments["recID"], "17");
    // calls[0] is the getDuration made before its answer was set; it takes a string and returns an
    // int.
    if (isAndroid) EXPECT_EQ(phone.calls[0].signature, "(Ljava/lang/String;)I");
  }
}

TEST(Recordings, AFilmOfTheScreenIsReportedFirst) {
  FakeNative phone("android");
  userSDKManager::startRecording();
  ASSERT_EQ(phone.calls.size(), 2u);
  EXPECT_EQ(phone.calls[0].name, "UserSDKManager.logEvent");
  EXPECT_EQ(phone.calls[0].arguments[1], "screen_recording_log");
  EXPECT_EQ(phone.calls[1].name, "UserSDKManager.startRecording");
}

}  // namespace
