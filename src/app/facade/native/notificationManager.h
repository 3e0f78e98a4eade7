// Notices that the phone shows at a set time, even if the game isn't running. The rest of the
// client calls `VornDAddNotice` (common/device/phoneServices.h).
#pragma once

#include <string_view>

struct Notification;

namespace notificationManager {

void registerNotification();  // iOS needs this before the app shows any
void addNotification(const Notification& notification);
// `increment` is the number with which the notice was added; it distinguishes notices of the same
// kind.
void removeNotification(std::string_view key, int increment = 0);
void removeAllNotification();

// Returns the delay for a notice in seconds. One that would come at night is delayed until the
// morning.
double checkTime(double seconds);

}  // namespace notificationManager
