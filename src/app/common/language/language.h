// The language of the client: what the player chose, else that of the device. Both editions know
// the same twenty, and Farsi when it is chosen.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/text.h"

// Whose fonts labels prefer. The client draws all of them with those that it brings along.
enum class TextFontType : signed char { Undefined = -1, System = 0, Default = 1, Custom = 2 };
inline TextFontType gGlobalTextFontType = TextFontType::Undefined;

inline std::string language;  // the same code as GameLanguageCopy

struct GameLanguage {
  std::string_view code;
  std::string_view name;  // in the language itself
};
// Those that a player can choose.
std::vector<GameLanguage> gameLanguages();

// Stands for the device's language among the player's choices.
inline constexpr std::string_view kDeviceLanguage = "default";
// What the player chose last: a code, or kDeviceLanguage.
std::string chosenLanguage();
// Puts the player's choice in force for all texts that are read from now on, and keeps it.
void chooseLanguage(std::string_view code);

// Chooses by the current settings, and gives the code ("en", "zh-CN").
std::string VornDGetDefaultLanguage();
std::string VornDGetCrrunLanguage();

// Puts the chosen language in force: texts, direction of labels, pictures, SDK. The texts are read
// from their files anew unless `isNeedRefresh` is set.
void VornDSetDefaultLanguage(bool isNeedNotUpdate = false, bool isNeedRefresh = false);
// Loads the texts of a language by the suffix of its table ("arab", "zh_cn").
void VornDSetGameLanguage(std::string_view suffix, bool isNeedNotUpdate = false,
                          bool isNeedRefresh = false);
void VornDSetGlobalTextDirectionMark(TextDirectionMark mark);
void VornDSetGlobalTextFontType(TextFontType fontType);
