#include "app/common/services/languageSounds.h"

#include "app/common/device/sdkHooks.h"
#include "app/common/language/language.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/sound.h"
#include "app/constdef/edition.h"
#include "engine/system/files.h"

TalkSound VornDGetTalkSfxPath(std::string_view name) {
  TalkSound sound;
  for (std::string language : {VornDGetDefaultLanguage(), std::string("en")}) {
    sound.language = language;
    sound.name = "Talk/" + language + "/" + std::string(name);
    sound.exists = files::exists(getAudioFileNameByPlatform(sound.name, "LongSound"));
    if (sound.exists) break;
  }
  return sound;
}

const char* VornDGetLongSoundPath() {
  if (gzym()) return "en";
  return GameLanguageCopy == "tr" ? "tr" : GameLanguageCopy == "ar" ? "ar" : "en";
}

std::string_view getISO639_2LanguageCode() {
  struct {
    std::string_view language, code;
  } static constexpr codes[] = {{"en", "eng"}, {"tr", "tur"}, {"ar", "arb"},    {"de", "deu"},
                                {"es", "spa"}, {"fr", "fra"}, {"id", "ind"},    {"it", "ita"},
                                {"ja", "jpn"}, {"ko", "kor"}, {"nl", "nld"},    {"pl", "pol"},
                                {"pt", "por"}, {"ro", "ron"}, {"ru", "rus"},    {"sv", "swe"},
                                {"vi", "vie"}, {"th", "tha"}, {"zh-CN", "zho"}, {"zh-TW", "fox"}};
  if (sdkHooks().isVietnamVersion()) return "vie";
  for (const auto& known : codes)
    if (known.language == GameLanguageCopy) return known.code;
  return "eng";
}
