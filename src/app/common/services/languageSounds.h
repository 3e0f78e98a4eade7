// Speech in the player's language, and codes of the language.
#pragma once

#include <string>
#include <string_view>

struct TalkSound {
  bool exists = false;
  std::string name;      // in the form that VornDPlayLongSound expects
  std::string language;  // the language that was tried last
};
// What a character says in the player's language, or else in English.
TalkSound VornDGetTalkSfxPath(std::string_view name);
// The folder of long sounds: "en", "tr" or "ar".
const char* VornDGetLongSoundPath();
// The language's three-letter code, for external services.
std::string_view getISO639_2LanguageCode();
