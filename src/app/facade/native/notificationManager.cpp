/*
 * Schedules and removes the phone's notices through a native class that differs by platform. A
 * notice is known by a number, the id of its kind plus an increment, and adding and removing must
 * compute it alike. Static initialization installs the hooks through which the rest of the client
 * gets here. The ids added in this run are kept for the removal of all notices on Android.
 */
#include "app/facade/native/notificationManager.h"

#include <algorithm>
#include <vector>

#include "app/common/device/deviceInfo.h"
#include "app/common/device/sdkHooks.h"
#include "app/facade/native/notificationDefine.h"
#include "app/facade/native/sdkCall.h"
#include "app/facade/native/userSDKDevice.h"
#include "engine/system/clock.h"
#include "engine/system/json.h"

namespace {

constexpr NativeClass kNotices{"JavaUtils", "NotificationHelper"};
constexpr int kNightBegins = 23, kNightEnds = 8;  // hours in the player's local time

// The ids of all notices added in this run, with repetitions.
std::vector<int> notificationKeys;

// Android takes the id as a number, iOS as a text key, just as addNotification passes them.
void removeId(int id) {
  if (isandroid()) tellNative(kNotices, "removeNotify", {{"id", id}});
  if (isios()) tellNative(kNotices, "removeNotificationByClient", {{"key", std::to_string(id)}});
}

[[maybe_unused]] const bool isSet = [] {
  sdkHooks().addNotification = &notificationManager::addNotification;
  sdkHooks().checkNoticeTime = &notificationManager::checkTime;
  sdkHooks().allowNotifications = &userSDKManager::setSDKNoticeEnable;
  return true;
}();

}  // namespace

void notificationManager::registerNotification() {
  if (isios()) tellNative(kNotices, "registerNotificationByClient");
}

void notificationManager::addNotification(const Notification& n) {
  const std::optional<int> kind = getNotificationByDefine(n.key);
  // A key without a defined kind is ignored.
  if (!kind) return;
  const int id = *kind + n.increment;
  // The old notice must go before the new one is added, since both have the same id.
  if (n.isCoverOld) removeId(id);
  notificationKeys.push_back(id);
  if (isandroid())
    tellNative(kNotices, "addNotify",
               {{"title", "test title"},
                {"message", n.message},
                {"fireData", n.fireData},
                {"id", id},
                {"extra", 0}});
  if (isios())
    tellNative(kNotices, "addNotificationByClient",
               {{"firedate", n.fireData},
                {"key", std::to_string(id)},
                {"message", n.message},
                {"isReaptUnitDay", n.isReaptUnitDay}});
}

void notificationManager::removeNotification(std::string_view key, int increment) {
  if (std::optional<int> kind = getNotificationByDefine(key)) removeId(*kind + increment);
}

void notificationManager::removeAllNotification() {
  if (isios()) tellNative(kNotices, "removeAllNotificationByClient");
  if (!isandroid()) return;
  // If this call succeeds, the list is emptied and the removal below uses the ids of the kinds. If
  // it fails, the ids of this run are used, when there are any.
  if (tellNative(kNotices, "removeAllServerAndClientNotify")) notificationKeys.clear();
  // Notices of earlier runs can only be removed by the ids of their kinds.
  const std::vector<int> ids =
      notificationKeys.empty() ? getNotificationKeys() : std::exchange(notificationKeys, {});
  tellNative(kNotices, "removeAllNotify", {{"ids", json::write(Table::listOf(ids))}});
}

// Due at 23:30, a notice moves to 08:00 of the next day; due at 02:30, to 08:00 of the same day.
// From 08:00 up to 22:59 the delay stays as it is.
double notificationManager::checkTime(double seconds) {
  CalendarDate date = deviceDate(deviceTime() + seconds);
  if (date.hour >= kNightEnds && date.hour < kNightBegins) return seconds;
  if (date.hour >= kNightBegins) ++date.day;
  date.hour = kNightEnds;
  date.min = date.sec = 0;
  return timeOfDate(date) - deviceTime();
}
