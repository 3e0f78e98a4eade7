// What the core asks of the publisher's SDK. The module that bridges to it fills these in at
// start-up; an empty one gives nothing.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"
#include "engine/system/absent.h"

struct Notification {
  std::string fireData;  // whole seconds from now
  std::string_view key;  // the kind of notice
  std::string_view message;
  bool isCoverOld = false;      // takes the place of an older notice of that kind
  bool isReaptUnitDay = false;  // comes again each day
  int increment = 0;            // tells several notices of that kind apart
};

#define HOOK(name, ...) \
  Hook<__VA_ARGS__> name { "sdkHooks." #name }

struct SdkHooks {
  HOOK(setLanguage, void(int number));
  // The regional edition, which has no long sounds.
  HOOK(isVietnamVersion, bool());
  HOOK(deviceId, std::string());
  // The platform's account, "" before its login; without a platform nobody asks for one.
  HOOK(accountId, std::string());
  HOOK(getChannel, std::string());
  HOOK(buildNumber, double());  // of the app on the phone; 0 when nobody tells it
  HOOK(getDeviceOSVersion, std::string());
  HOOK(getPackageName, std::string());
  HOOK(addNotification, void(const Notification&));
  HOOK(isBeta, bool());
  // An analytics event (TDonEvent).
  HOOK(logEvent, void(std::string_view event, const Table& data));
  // The help and feedback page; `source` tells from where.
  HOOK(openFeedback, void(std::string_view source));
  // At a logout: frees what the native side, its chat and the custom pictures keep of the player.
  HOOK(releasePlayerData, void());
  HOOK(leaveVoiceChannel, void());
  // Asks the phone to let the client show notices.
  HOOK(allowNotifications, void());
  // The platform's account screens: another one, or a new one.
  HOOK(showAccountView, void(bool isNew));
  // The address of a picture that a player uploaded.
  HOOK(getAvatarURL, std::string(const std::string& avatar));
  // The delay to use instead of one that falls into quiet hours.
  HOOK(checkNoticeTime, double(double seconds));
  // Marks a purchase as under way, so that no second one begins.
  HOOK(purchaseBegins, void());
  // Whether the player switched the developer mode on.
  HOOK(isGameDevelop, bool());
  // Shows an address, or a page of HTML, in the web view for tests.
  HOOK(loadUrlForTest, void(const std::string& address));
  HOOK(loadHtmlForTest, void(const std::string& html));
  // The system's own dialog for rating the client.
  HOOK(scoreInAppStore, void());
  HOOK(reportAvatar, void(const std::string& avatarUrl));
  // A question over the native chat screen; `answered` hears a MSGBOX_CALLBACK_* value.
  HOOK(showChatDialog, void(const Table& question, Fn<void(int)> answered));
  // An error that nobody caught, for the crash reporter.
  HOOK(reportError, void(const std::string& message, const std::string& report));
  // Whether phones show such errors too: test builds, and players asked to help.
  HOOK(showsErrors, bool());
};

#undef HOOK

SdkHooks& sdkHooks();

// What the native side was asked once in this run, by the name of the question.
Table& sdkConstSaveTable();
