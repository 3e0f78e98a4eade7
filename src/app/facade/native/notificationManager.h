// Notices that the phone shows at a later time, also when the game isn't running. `VornDAddNotice`
// (common/device/phoneServices.h) is what the rest of the client calls.
#pragma once

#include <string_view>

struct Notification;

namespace notificationManager {

void registerNotification();  // iOS wants to know that the app shows any
void addNotification(const Notification& notification);
// `increment` tells several of one kind apart, as when they were added.
void removeNotification(std::string_view key, int increment = 0);
void removeAllNotification();

// The delay, in seconds, for a notice: one that would come at night waits until the morning.
double checkTime(double seconds);

}  // namespace notificationManager
