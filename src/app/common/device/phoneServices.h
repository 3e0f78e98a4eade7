// The phone's notifications and clipboard.
#pragma once

#include <string_view>

#include "app/common/device/sdkHooks.h"

// Schedules a notification `fireData` seconds from now. `Notification` in sdkHooks.h explains the
// other parameters.
void VornDAddNotice(double fireData, std::string_view key, std::string_view message,
                    bool isCoverOld = false, bool isReaptUnitDay = false, int increment = 0);
void VornDCopyText(const Value& text);
// Called with the title of each step of the guide; does nothing.
void GameGuideLog(std::string_view title);
