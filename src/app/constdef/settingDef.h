// The player's settings: their keys and valid values.
#pragma once

class Value;

namespace gSettingKeyType {
inline constexpr int QueueShowSwitch = 1;
inline constexpr int HideAllianceGiftMailNickname = 2;
inline constexpr int ShareEquipmentToAllianceChat = 3;
inline constexpr int HideAllianceGiftPlayerName = 4;
inline constexpr int HideRuneEffect = 5;
}  // namespace gSettingKeyType

// Whether that key is one of the player's settings.
bool gCanSettingKeyType(int key);
// Whether the value may be stored under that key.
bool gSettingValueCheck(int key, const Value& value);
