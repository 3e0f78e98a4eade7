// The kinds of notices that the phone shows while the game is closed, and the phone's ids for them.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

std::optional<int> getNotificationByDefine(std::string_view name);
std::vector<int> getNotificationKeys();  // the ids of all kinds
