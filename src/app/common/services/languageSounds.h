// Spoken sounds by language, and the language's code elsewhere.
#pragma once

#include <string>
#include <string_view>

struct TalkSound {
  bool exists = false;
  std::string name;      // as VornDPlayLongSound takes it
  std::string language;  // in which it was looked for last
};
// What a character says in the player's language, or else in English.
TalkSound VornDGetTalkSfxPath(std::string_view name);
// The folder of long sounds: "en", "tr" or "ar".
const char* VornDGetLongSoundPath();
// Three letters, for others' services.
std::string_view getISO639_2LanguageCode();
