// Functions of the publisher's SDK that the core calls. The module that bridges to the SDK sets
// them at start-up; an empty hook returns nothing.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"
#include "engine/system/absent.h"

struct Notification {
  std::string fireData;  // whole seconds from now
  std::string_view key;  // the kind of notice
  std::string_view message;
  bool isCoverOld = false;      // replaces an older notice of that kind
  bool isReaptUnitDay = false;  // repeats every day
  int increment = 0;            // distinguishes notices of the same kind
};

#define HOOK(name, ...) \
  Hook<__VA_ARGS__> name { "sdkHooks." #name }

struct SdkHooks {
  HOOK(setLanguage, void(int number));
  // Whether this build is for Vietnam, where players pay from a balance and not in a store.
  HOOK(isVietnamVersion, bool());
  HOOK(deviceId, std::string());
  // The player's account on the platform; "" before the login there.
  HOOK(accountId, std::string());
  HOOK(getChannel, std::string());
  HOOK(buildNumber, double());      // the installed app's build number; 0 when it is unknown
  HOOK(appVersion, std::string());  // the installed app's version; always "1.0.0" on iOS
  HOOK(getDeviceOSVersion, std::string());
  HOOK(getPackageName, std::string());
  HOOK(addNotification, void(const Notification&));
  HOOK(isBeta, bool());
  // Reports an analytics event, named in the namespace TDonEvent.
  HOOK(logEvent, void(std::string_view event, const Table& data));
  // Opens the help and feedback page; `source` says where the player came from.
  HOOK(openFeedback, void(std::string_view source));
  // Called at logout: clears what the SDK and the native chat hold of the player.
  HOOK(releasePlayerData, void());
  HOOK(leaveVoiceChannel, void());
  // Asks the phone for permission to show notifications.
  HOOK(allowNotifications, void());
  // Opens the platform's screen for switching accounts or, with `isNew`, for creating one.
  HOOK(showAccountView, void(bool isNew));
  // The address of a picture that a player uploaded.
  HOOK(getAvatarURL, std::string(const std::string& avatar));
  // The delay to use for a notification, moved if it falls into quiet hours.
  HOOK(checkNoticeTime, double(double seconds));
  // Marks a purchase as under way, so that no second one begins.
  HOOK(purchaseBegins, void());
  // Whether the player switched the developer mode on.
  HOOK(isGameDevelop, bool());
  // Shows an address, or a page of HTML, in the web view for tests.
  HOOK(loadUrlForTest, void(const std::string& address));
  HOOK(loadHtmlForTest, void(const std::string& html));
  // Opens the system's dialog for rating the client.
  HOOK(scoreInAppStore, void());
  HOOK(reportAvatar, void(const std::string& avatarUrl));
  // Asks a question over the native chat screen; `answered` receives a MSGBOX_CALLBACK_* value.
  HOOK(showChatDialog, void(const Table& question, Fn<void(int)> answered));
  // Sends an uncaught error to the crash reporter.
  HOOK(reportError, void(const std::string& message, const std::string& report));
  // Whether phones show uncaught errors too: in test builds, and for players who were asked to
  // help.
  HOOK(showsErrors, bool());
};

#undef HOOK

SdkHooks& sdkHooks();

// Values from the native side that stay the same during a run, by the name of the function that
// asks for them.
Table& sdkConstSaveTable();
