// The phone's notifications and clipboard.
#pragma once

#include <string_view>

#include "app/common/device/sdkHooks.h"

// Schedules a notification `fireData` seconds from now or, if that is at night, for the morning.
// `Notification` in sdkHooks.h explains the other parameters.
void VornDAddNotice(double fireData, std::string_view key, std::string_view message,
                    bool isCoverOld = false, bool isReaptUnitDay = false, int increment = 0);
void VornDCopyText(const Value& text);
// Does nothing.
void GameGuideLog(std::string_view title);
