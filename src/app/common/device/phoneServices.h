// Notifications of the phone and its clipboard.
#pragma once

#include <string_view>

#include "app/common/device/sdkHooks.h"

// A notification `fireData` seconds from now; the fields say the rest.
void VornDAddNotice(double fireData, std::string_view key, std::string_view message,
                    bool isCoverOld = false, bool isReaptUnitDay = false, int increment = 0);
void VornDCopyText(const Value& text);
// Steps of the guide tell their titles here; nobody collects them.
void GameGuideLog(std::string_view title);
