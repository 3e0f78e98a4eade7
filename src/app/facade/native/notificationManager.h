// Notices that the phone shows at a set time, even if the game isn't running. The rest of the
// client calls `VornDAddNotice` (common/device/phoneServices.h).
#pragma once

#include <string_view>

struct Notification;

namespace notificationManager {

void registerNotification();  // iOS needs this before the app can show notices
void addNotification(const Notification& notification);
// `increment` is the number with which the notice was added; it distinguishes notices of the same
// kind.
void removeNotification(std::string_view key, int increment = 0);
void removeAllNotification();

// Returns in how many seconds to show a notice that is due in `seconds`. A notice that is due at
// night is shown in the morning instead.
double checkTime(double seconds);

}  // namespace notificationManager
