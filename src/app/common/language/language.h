// The client's language: the one that the player chose, otherwise that of the device. Both editions
// support the same twenty languages, and Farsi if the player chooses it.
#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/text/text.h"

// Which fonts labels prefer. The client draws all of these types with its own fonts.
enum class TextFontType : signed char { Undefined = -1, System = 0, Default = 1, Custom = 2 };
inline TextFontType gGlobalTextFontType = TextFontType::Undefined;

inline std::string language;  // the language's code, as in GameLanguageCopy

struct GameLanguage {
  std::string_view code;
  std::string_view name;  // written in the language itself
};
// The languages that a player can choose.
std::vector<GameLanguage> gameLanguages();

// The choice to use the device's language.
inline constexpr std::string_view kDeviceLanguage = "default";
// What the player chose last: a code, or kDeviceLanguage.
std::string chosenLanguage();
// Saves the player's choice and applies it to all texts that are read from now on.
void chooseLanguage(std::string_view code);

// Determines the language from the current settings and returns its code ("en", "zh-CN").
std::string VornDGetDefaultLanguage();
std::string VornDGetCrrunLanguage();

// Applies the chosen language to texts, label direction, pictures and SDK. Reads the texts from
// their files again unless `isNeedRefresh` is set, despite its name. `isNeedNotUpdate` has no
// effect.
void VornDSetDefaultLanguage(bool isNeedNotUpdate = false, bool isNeedRefresh = false);
// Loads the texts of a language. `suffix` is its second name, such as "arab" for "ar".
void VornDSetGameLanguage(std::string_view suffix, bool isNeedNotUpdate = false,
                          bool isNeedRefresh = false);
void VornDSetGlobalTextDirectionMark(TextDirectionMark mark);
void VornDSetGlobalTextFontType(TextFontType fontType);
