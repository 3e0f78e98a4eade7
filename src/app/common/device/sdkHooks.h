// What the core asks of the publisher's SDK. The module that bridges to it fills these in at
// start-up; an empty one gives nothing.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

struct Notification {
  std::string fireData;  // whole seconds from now
  std::string_view key;  // the kind of notice
  std::string_view message;
  bool isCoverOld = false;      // takes the place of an older notice of that kind
  bool isReaptUnitDay = false;  // comes again each day
  int increment = 0;            // tells several notices of that kind apart
};

struct SdkHooks {
  Fn<void(int number)> setLanguage;
  // The regional edition, which has no long sounds.
  Fn<bool()> isVietnamVersion;
  Fn<std::string()> deviceId;
  // The platform's account, "" before its login; without a platform nobody asks for one.
  Fn<std::string()> accountId;
  Fn<std::string()> getChannel;
  Fn<double()> buildNumber;  // of the app on the phone; 0 when nobody tells it
  Fn<std::string()> getDeviceOSVersion;
  Fn<std::string()> getPackageName;
  Fn<void(const Notification&)> addNotification;
  Fn<bool()> isBeta;
  // An analytics event (TDonEvent).
  Fn<void(std::string_view event, const Table& data)> logEvent;
  // The help and feedback page; `source` tells from where.
  Fn<void(std::string_view source)> openFeedback;
  // At a logout: frees what the native side, its chat and the custom pictures keep of the player.
  Fn<void()> releasePlayerData;
  Fn<void()> leaveVoiceChannel;
  // Asks the phone to let the client show notices.
  Fn<void()> allowNotifications;
  // The platform's account screens: another one, or a new one.
  Fn<void(bool isNew)> showAccountView;
  // The address of a picture that a player uploaded.
  Fn<std::string(const std::string& avatar)> getAvatarURL;
  // The delay to use instead of one that falls into quiet hours.
  Fn<double(double seconds)> checkNoticeTime;
  // Marks a purchase as under way, so that no second one begins.
  Fn<void()> purchaseBegins;
  // Whether the player switched the developer mode on.
  Fn<bool()> isGameDevelop;
  // Shows an address, or a page of HTML, in the web view for tests.
  Fn<void(const std::string& address)> loadUrlForTest;
  Fn<void(const std::string& html)> loadHtmlForTest;
  // The system's own dialog for rating the client.
  Fn<void()> scoreInAppStore;
  Fn<void(const std::string& avatarUrl)> reportAvatar;
  // A question over the native chat screen; `answered` hears a MSGBOX_CALLBACK_* value.
  Fn<void(const Table& question, Fn<void(int)> answered)> showChatDialog;
  // An error that nobody caught, for the crash reporter.
  Fn<void(const std::string& message, const std::string& report)> reportError;
  // Whether phones show such errors too: test builds, and players asked to help.
  Fn<bool()> showsErrors;
};

SdkHooks& sdkHooks();

// What the native side was asked once in this run, by the name of the question.
Table& sdkConstSaveTable();
