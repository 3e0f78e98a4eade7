/*
 * Settles which language the client uses and applies it. VornDGetDefaultLanguage works out the
 * code and leaves it in GameLanguageCopy; VornDSetDefaultLanguage reads it there, so it must run
 * second. It finds the language's row in kLanguages, loads its texts and the English fallback into
 * `i18n`, sets the direction mark, number signs, font type and SDK, and ends by rereading the
 * layouts if something they depend on has changed. Loaded texts are kept by language code for the
 * rest of the run.
 */
#include "app/common/language/language.h"

#include <algorithm>

#include "app/common/device/sdkHooks.h"
#include "app/common/device/settings.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/strings/numberSigns.h"
#include "app/constdef/edition.h"
#include "engine/base/log.h"
#include "engine/layout/layout.h"
#include "engine/pictures/pictureRules.h"
#include "engine/pictures/spriteFrames.h"
#include "engine/system/files.h"
#include "engine/system/json.h"
#include "engine/system/native.h"
#include "engine/system/readAgain.h"
#include "engine/text/font.h"

namespace {

constexpr const char* kChosenKey = "System:GameLanguageView:language~string";
constexpr const char* kFallback = "en";

// Adds to the public code and name what the client needs to apply the language. A row that stops
// early keeps the defaults for the remaining fields.
struct Language : GameLanguage {
  std::string_view suffix;  // a second name for the language, such as "arab" for "ar"
  int sdkNumber;
  bool keepsTable = true;  // whether a loaded table may be reused
  NumberSigns signs = {};
};

constexpr NumberSigns kPointBetweenThousands{".", ","};
constexpr NumberSigns kBlankBetweenThousands{"\u00A0", ","};

constexpr Language kLanguages[] = {
    {{"tr", "Türkçe"}, "tr", 9, true, {".", ",", 4, "%", ""}},
    {{"en", "English"}, "en", 1},
    {{"ar", "العربية"}, "arab", 0},
    {{"fr", "Français"}, "fr", 4, true, {"\u202F", ",", 4, "", "\u00A0%"}},
    {{"ru", "Русский"}, "ru", 5, false, kBlankBetweenThousands},
    {{"es", "Español"}, "es", 3, true, {".", ",", 5}},
    {{"de", "Deutsch"}, "de", 2, true, kPointBetweenThousands},
    {{"nl", "Nederlands"}, "nl", 16, true, kPointBetweenThousands},
    {{"pt", "Português"}, "pt", 7, false, kPointBetweenThousands},
    {{"zh-CN", "简体中文"}, "zh_cn", 19},
    {{"zh-TW", "繁體中文"}, "zh_tw", 20},
    {{"id", "Bahasa Indonesia"}, "id", 13, true, kPointBetweenThousands},
    {{"it", "Italiano"}, "it", 6, false, kPointBetweenThousands},
    {{"ja", "日本語"}, "ja", 11, false},
    {{"ko", "한국어"}, "ko", 10, false},
    {{"pl", "Polski"}, "pl", 14, true, {"\u00A0", ",", 5}},
    {{"ro", "Română"}, "ro", 15, true, kPointBetweenThousands},
    {{"vi", "Tiếng Việt"}, "vi", 17, true, kPointBetweenThousands},
    {{"th", "ไทย"}, "th", 12},
    {{"sv", "Svenska"}, "sv", 18, true, {"\u00A0", ",", 4, "", "\u00A0%"}},
    {{"fa", "فارسی"}, "fa", 8},  // used only if the player chooses Farsi
};

const Language* findLanguage(std::string_view code) {
  auto found = std::find_if(std::begin(kLanguages), std::end(kLanguages),
                            [code](const Language& l) { return l.code == code; });
  return found == std::end(kLanguages) ? nullptr : found;
}

bool isSupported(std::string_view code) { return code != "fa" && findLanguage(code); }

// The code of the device's language in the client's spelling. `Native` keeps it for the rest of the
// run.
std::string deviceLanguage() {
  Native& native = Native::current();
  std::string code = native.language();
  // The table knows Chinese only as zh-CN and zh-TW, so the shorter and regional codes are mapped
  // to these.
  if (code == "zh") native.setLanguage("zh-CN");
  if (code == "zh-HK" || code == "zh-MO") native.setLanguage("zh-TW");
  code = native.language();
  constexpr const char* blanks = " \t\n\v\f\r";
  std::size_t from = std::min(code.find_first_not_of(blanks), code.size());
  // For a code of blanks only, `from` is the length and the count wraps round to a huge number;
  // the result is empty, and English is used.
  code = code.substr(from, code.find_last_not_of(blanks) + 1 - from);
  return code.empty() ? kFallback : code;
}

// All languages have the same files, so those of Arabic show which ones English lacks.
void reportMissingEnglish() {
  for (const files::Entry& file : files::list("texts/ar")) {
    const std::string english = "texts/" + std::string(kFallback) + "/" + file.name;
    if (file.name.ends_with(".json") && !files::exists(english))
      logError(english + ": no such file; its texts show their keys");
  }
}

// Merges all files in the language's folder into one table.
Table readTexts(std::string_view code) {
  std::string folder = "texts/" + std::string(code) + "/";
  if (code == kFallback) reportMissingEnglish();
  Table texts;
  for (const files::Entry& file : files::list(folder)) {
    if (file.name.starts_with('.') || !file.name.ends_with(".json")) continue;
    Table more = json::readFile(folder + file.name);
    for (auto [key, text] : more) {
      // Files are merged in the order of the listing, and the last text for a key wins. A repeated
      // text that is the same isn't reported.
      if (texts.has(key) && !(texts[key] == text)) {
        logWarning(folder + file.name + ": " + key.text() + " has another text in another file");
      }
      texts.set(key, text);
    }
  }
  return texts;
}

// The texts of a language; with `mayBeKept` those that were read before, if there are any.
Table textsOf(std::string_view code, bool mayBeKept) {
  static auto* tables = new Table;
  Table texts = (*tables)[code].table();
  // An empty table counts as not read, so a language without texts is looked for in its folder
  // again at the next call.
  if (mayBeKept && !texts.isEmpty()) return texts;
  texts = readTexts(code);
  tables->set(code, texts);
  return texts;
}

// The texts that `i18n` currently uses.
Table& currentTexts() {
  static auto* texts = new Table;
  return *texts;
}

// Rereads the layouts if the language, its texts or the edition have changed, since their texts and
// positions depend on these.
void refreshLayouts() {
  static auto* shownTexts = new Table;
  static auto* shownAs = new std::string;
  std::string as = GameLanguageCopy + " " + VornDProjType();
  // `as` joins language and edition, so a change of either is enough to go on, even if the texts
  // are equal.
  if (*shownTexts == currentTexts() && *shownAs == as) return;
  *shownTexts = currentTexts();
  *shownAs = as;
  showSlatePictures(gzym());
  setLayoutRules({
      .isMirrored = &VornDFIsRA,
      .text = [](std::string_view key) { return i18n(key); },
      .prefix = [] { return gzym() ? VornDConverToZYMName("") : std::string(); },
  });
  // Comes after the new rules, since the layouts get their mirroring, texts and prefix through
  // them.
  rereadLayouts();
}

// Runs with both flags false, so the files are read instead of the kept tables.
const ReadAgain changedTexts("texts/", [](const auto&) { VornDSetDefaultLanguage(); });

}  // namespace

// Copies only the code and name of each row; the other fields are cut off. Farsi is included.
std::vector<GameLanguage> gameLanguages() { return {std::begin(kLanguages), std::end(kLanguages)}; }

std::string chosenLanguage() {
  std::string chosen = VornDConfigGet(kChosenKey).text();
  if (!chosen.empty()) return chosen;
  // If nothing is stored yet, the device choice is saved, so this getter can write to the
  // settings.
  VornDConfigSet(kChosenKey, kDeviceLanguage);
  return std::string(kDeviceLanguage);
}

void chooseLanguage(std::string_view code) {
  VornDConfigSet(kChosenKey, code);
  VornDGetDefaultLanguage();
  VornDSetDefaultLanguage(false, true);
}

// Later steps win: first the device's language, or English if it isn't supported, then the
// player's choice, then the development setting for Chinese. Without that setting, a device in
// Farsi gives "en", but a player who chose "fa" gets "fa".
std::string VornDGetDefaultLanguage() {
  GameLanguageCopy = deviceLanguage();
  const std::string chosen = chosenLanguage();
  if (chosen != kDeviceLanguage) {
    GameLanguageCopy = chosen;
  } else if (!isSupported(GameLanguageCopy)) {
    GameLanguageCopy = kFallback;
  }
  if (VornDConfigGet("System:GameDevelopLangCN~bool").isTrue()) GameLanguageCopy = "zh-CN";
  return language = GameLanguageCopy;
}

std::string VornDGetCrrunLanguage() { return language; }

void VornDSetDefaultLanguage(bool isNeedNotUpdate, bool isNeedRefresh) {
  setTextLanguage(GameLanguageCopy);
  SpriteFrames::get().setOverrides(GameLanguageCopy == "ar");
  if (const Language* chosen = findLanguage(GameLanguageCopy)) {
    bool isArabic = chosen->code == "ar";
    VornDSetGlobalTextDirectionMark(isArabic ? TextDirectionMark::ALM : TextDirectionMark::None);
    bool isKept = chosen->keepsTable;
    // For a language whose keepsTable is false, such as "ru", its own texts and the English ones
    // are read from their files even if kept ones were asked for.
    VornDSetGameLanguage(chosen->suffix, isKept && isNeedNotUpdate, isKept && isNeedRefresh);
    numberSigns = chosen->signs;
    sdkHooks().setLanguage(chosen->sdkNumber);
  }
  VornDSetGlobalTextFontType(gzym() ? TextFontType::Default : TextFontType::System);
  // Must come after the texts are loaded, because it compares them with those that the layouts
  // show.
  refreshLayouts();
}

void VornDSetGameLanguage(std::string_view suffix, bool, bool isNeedRefresh) {
  i18n.reset();
  auto found = std::find_if(std::begin(kLanguages), std::end(kLanguages),
                            [suffix](const Language& l) { return l.suffix == suffix; });
  // "arab" leads to the folder texts/ar; a suffix that no row has is taken as the folder's name
  // itself.
  std::string_view code = found == std::end(kLanguages) ? suffix : found->code;
  Table texts = textsOf(code, isNeedRefresh);
  if (texts.isEmpty())
    logNote("multiLanguage errorMessage = no texts in texts/" + std::string(code));
  currentTexts() = texts;
  i18n.setOriginalData(texts);
  // For English one table serves both purposes, which saves reading it twice.
  i18n.setFallbackData(code == kFallback ? texts : textsOf(kFallback, isNeedRefresh));
}

void VornDSetGlobalTextDirectionMark(TextDirectionMark mark) { Text::setCommonDirectionMark(mark); }

void VornDSetGlobalTextFontType(TextFontType fontType) { gGlobalTextFontType = fontType; }
