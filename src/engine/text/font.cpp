/*
 * Finds a font file that can show a given character, and keeps opened files for the rest of the
 * run. A `Font` stands for one name and settles on a main file when it is made; `fileFor` then
 * tries the emoji font for emoji, that main file, the Arabic font and finally the system's fonts,
 * which Fontconfig searches. `open` reads files with HarfBuzz and hands out shared `FontFile`
 * objects, so fonts of different names can use the same one. Changing the text language drops the
 * system fonts chosen so far, because the search depends on it.
 */
#include "engine/text/font.h"

#include <fontconfig/fontconfig.h>
#include <hb-ot.h>
#include <unicode/uchar.h>

#include <algorithm>
#include <memory>
#include <set>

#include "engine/base/log.h"
#include "engine/system/files.h"
#include "engine/text/textLayout.h"
#include "engine/text/word.h"

namespace {

constexpr const char* kStandard = "fonts/NotoSerif.ttf";
constexpr const char* kStandardBold = "fonts/NotoSerif-Bold.ttf";
constexpr const char* kArabic = "fonts/NotoNaskhArabic.ttf";
constexpr const char* kArabicBold = "fonts/NotoNaskhArabic-Bold.ttf";
// Arabic letters are small: at the size of Latin ones they are hard to read.
constexpr double kArabicEnlargement = 1.12;

// Fonts made of pictures have one size and colours of their own.
struct PictureFont {
  // As `stem` returns it: "fonts/usualfont.fnt" is looked up as "usualfont".
  std::string_view name;
  double size;
  Color color;
};
constexpr PictureFont kPictureFonts[] = {
    {"defaultBMFont", 20, {}},
    {"pve_fnt_title", 36, {255, 232, 150}},
    {"zym_font_zhanli", 36, {255, 214, 96}},
    {"zym_font_wupin", 30, {}},
    {"usualfont", 60, {}},
};
constexpr double kPictureFontSize = 30;  // the size of picture fonts that the list above lacks

constexpr char32_t kFirstEmoji = 0x231A;  // characters before it are shown as letters

// The list may only grow: `FontFile::byNumber` takes a number as a position in it. It holds
// pointers, so a `FontFile` stays where it is when the list is moved. It isn't destroyed at exit,
// so other static objects can still use it then.
std::vector<std::unique_ptr<FontFile>>& openFiles() {
  static auto* files = new std::vector<std::unique_ptr<FontFile>>;
  return *files;
}

// Reads four bytes, the highest first, as font files store them: 0, 1, 0, 0 gives 65536. The
// caller must have checked that all four exist.
std::uint32_t number(std::string_view bytes, std::size_t at) {
  std::uint32_t value = 0;
  for (std::size_t i = at; i < at + 4; ++i) value = value << 8 | std::uint8_t(bytes[i]);
  return value;
}

// Whether all tables of a font lie within its file. A truncated file would still open, but draw
// nothing.
bool isWhole(std::string_view bytes, int place) {
  constexpr std::size_t header = 12, entry = 16;
  std::size_t at = 0;
  if (bytes.starts_with("ttcf")) {  // the file holds several fonts
    // The offsets of the fonts follow the header, four bytes each: that of font 2 is at byte 12 +
    // 2 * 4 = 20.
    const std::size_t offset = header + std::size_t(place) * 4;
    if (bytes.size() < offset + 4) return false;
    at = number(bytes, offset);
  }
  if (bytes.size() < at + header) return false;
  // The count has only two bytes, so the two read along with it are shifted out: 0x000C0080 gives
  // 12 tables, whose entries end 12 + 12 * 16 = 204 bytes after `at`.
  const std::size_t tables = number(bytes, at + 4) >> 16;
  if (bytes.size() < at + header + tables * entry) return false;
  // An entry has its table's offset at byte 8 and the length at byte 12. They are added as
  // `std::size_t`, since a 32-bit sum could wrap round to a small number and pass.
  for (std::size_t t = at + header; t < at + header + tables * entry; t += entry)
    if (std::size_t(number(bytes, t + 8)) + number(bytes, t + 12) > bytes.size()) return false;
  return true;
}

// Returns the font file at a path, which is opened only once; null when it isn't a font.
FontFile* open(const std::string& path, int place = 0) {
  for (const auto& file : openFiles())
    if (file->path == path && file->place == place) return file.get();
  hb_blob_t* blob = hb_blob_create_from_file_or_fail(path.c_str());
  if (!blob) return nullptr;
  unsigned length = 0;
  const char* bytes = hb_blob_get_data(blob, &length);
  hb_face_t* face = hb_face_create(blob, unsigned(place));
  // HarfBuzz returns a face even for bytes that aren't a font; such a face has no glyphs.
  if (hb_face_get_glyph_count(face) == 0 || !isWhole({bytes, length}, place)) {
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    return nullptr;
  }
  auto file = std::make_unique<FontFile>();
  file->path = path;
  file->place = place;
  // The position that the file gets below, so nothing may be added to the list in between.
  file->number = int(openFiles().size());
  // Only a view: the blob isn't released on success, because these bytes belong to it.
  file->bytes = {bytes, length};
  file->face = face;
  file->shaper = hb_font_create(face);
  file->enlargement = path.find("Arabic") == path.npos ? 1 : kArabicEnlargement;
  // The scale includes the enlargement, but the measures below are divided by `kEm` alone. So an
  // ascent of 1 em becomes about 1.12 in an Arabic font.
  const int scale = int(kEm * file->enlargement);
  hb_font_set_scale(file->shaper, scale, scale);
  hb_font_extents_t extents;
  hb_font_get_h_extents(file->shaper, &extents);
  file->ascent = double(extents.ascender) / kEm;
  // HarfBuzz gives the descender as negative below the baseline; the depth is positive there.
  file->depth = -double(extents.descender) / kEm;
  hb_codepoint_t space = 0;
  hb_font_get_nominal_glyph(file->shaper, ' ', &space);
  file->spaceWidth = hb_font_get_glyph_h_advance(file->shaper, space);
  openFiles().push_back(std::move(file));
  return openFiles().back().get();
}

// Returns null for a missing or broken font, which is logged once.
FontFile* openResource(std::string_view name) {
  static auto* failed = new std::set<std::string, std::less<>>;
  // A font that failed once isn't tried again in this run, so callers may ask for it repeatedly at
  // little cost.
  if (failed->contains(name)) return nullptr;
  std::string path = files::fullPath(name);
  if (FontFile* file = path.empty() ? nullptr : open(path)) return file;
  failed->emplace(name);
  logError("the font " + std::string(name) + (path.empty() ? " is missing" : " can't be read") +
           ": another one stands in");
  return nullptr;
}

// The font for Chinese characters, which are written differently from region to region.
const char* chineseLetters() {
  const std::string& language = textLanguage();
  return language == "ja"      ? "Noto Serif CJK JP"
         : language == "ko"    ? "Noto Serif CJK KR"
         : language == "zh-TW" ? "Noto Serif CJK TC"
                               : "Noto Serif CJK SC";
}

// Returns the best matching system font that has the character, or null.
FontFile* openSystemFont(char32_t character, bool isBold) {
  const char* const families[] = {"Noto Serif", chineseLetters(), "Noto Serif Thai"};
  FcPattern* wish = FcPatternCreate();
  FcCharSet* characters = FcCharSetCreate();
  FcCharSetAddChar(characters, character);
  FcPatternAddCharSet(wish, FC_CHARSET, characters);
  for (const char* family : families)
    FcPatternAddString(wish, FC_FAMILY, reinterpret_cast<const FcChar8*>(family));
  FcPatternAddString(wish, FC_LANG, reinterpret_cast<const FcChar8*>(textLanguage().c_str()));
  FcPatternAddInteger(wish, FC_WEIGHT, isBold ? FC_WEIGHT_BOLD : FC_WEIGHT_REGULAR);
  FcPatternAddBool(wish, FC_OUTLINE, FcTrue);
  FcConfigSubstitute(nullptr, wish, FcMatchPattern);
  FcDefaultSubstitute(wish);
  FcResult result;
  FcPattern* match = FcFontMatch(nullptr, wish, &result);
  FontFile* found = nullptr;
  FcChar8* path = nullptr;
  int place = 0;
  if (match && FcPatternGetString(match, FC_FILE, 0, &path) == FcResultMatch) {
    FcPatternGetInteger(match, FC_INDEX, 0, &place);
    // `path` belongs to `match`, so the file has to be opened before `match` is destroyed.
    found = open(reinterpret_cast<const char*>(path), place);
    // Fontconfig returns the closest font even if that lacks the character.
    if (found && !found->has(character)) found = nullptr;
  }
  if (match) FcPatternDestroy(match);
  FcCharSetDestroy(characters);
  FcPatternDestroy(wish);
  return found;
}

// Returns the system's font of coloured emoji, or null if it has none.
FontFile* emojiFont() {
  // The search runs once, at the first call. A null result is kept too, so the warning appears
  // only once.
  static FontFile* const font = []() -> FontFile* {
    FcPattern* wish = FcPatternCreate();
    FcPatternAddString(wish, FC_FAMILY, reinterpret_cast<const FcChar8*>("Noto Color Emoji"));
    FcPatternAddBool(wish, FC_COLOR, FcTrue);
    FcConfigSubstitute(nullptr, wish, FcMatchPattern);
    FcDefaultSubstitute(wish);
    FcResult result;
    FcPattern* match = FcFontMatch(nullptr, wish, &result);
    FcBool isColored = FcFalse;
    FcChar8* path = nullptr;
    FontFile* found = nullptr;
    if (match && FcPatternGetBool(match, FC_COLOR, 0, &isColored) == FcResultMatch && isColored &&
        FcPatternGetString(match, FC_FILE, 0, &path) == FcResultMatch)
      found = open(reinterpret_cast<const char*>(path));
    if (match) FcPatternDestroy(match);
    FcPatternDestroy(wish);
    if (!found) logWarning("there is no font with coloured emoji");
    return found;
  }();
  return font;
}

// Returns a font's name without folder and extension: "fonts/NotoSerif-Bold.ttf" and
// "NotoSerif-Bold" are the same font.
std::string_view stem(std::string_view name) {
  std::size_t slash = name.find_last_of('/');
  if (slash != std::string_view::npos) name.remove_prefix(slash + 1);
  return name.substr(0, name.find_last_of('.'));
}

std::string& languageCode() {
  static auto* code = new std::string("en");
  return *code;
}

}  // namespace

bool FontFile::has(char32_t character) const {
  hb_codepoint_t glyph;
  return hb_font_get_nominal_glyph(shaper, character, &glyph);
}

FontFile& FontFile::byNumber(int number) { return *openFiles()[std::size_t(number)]; }

// Picture fonts aren't opened themselves: they take the standard bold letters with a fixed size.
// "fonts/pve_fnt_title.fnt" gets size 36 and its colour from the list, an unlisted one size 30.
Font::Font(std::string_view name) : name_(name) {
  bool isPicture = name.ends_with(".fnt");
  isBold_ = isPicture || name.find("Bold") != name.npos || name.find("bold") != name.npos;
  if (isPicture) {
    fixedSize_ = kPictureFontSize;
    for (const PictureFont& font : kPictureFonts) {
      if (font.name != stem(name)) continue;
      fixedSize_ = font.size;
      color_ = font.color;
    }
  } else if (!name.empty()) {
    std::string file(name);
    // "NotoSerif-Bold" isn't a file, so "fonts/NotoSerif-Bold.ttf" is tried.
    if (!files::exists(file)) file = "fonts/" + std::string(stem(name)) + ".ttf";
    // A name without an extension may mean a system font; only other names are reported as missing.
    if (files::exists(file) || name.find('.') != name.npos) first_ = openResource(file);
  }
  if (!first_) first_ = openResource(isBold_ ? kStandardBold : kStandard);
  if (!first_) first_ = openResource(kStandard);
  if (!first_) first_ = openSystemFont('A', isBold_);
  if (first_) return;
  // Last resort, a font without glyphs: `fileFor` uses `first_` without checking for null.
  openFiles().emplace_back(new FontFile{
      "", 0, int(openFiles().size()), {}, hb_face_get_empty(), hb_font_get_empty(), 1, 0, 1, 0});
  first_ = openFiles().back().get();
}

std::vector<std::unique_ptr<Font>>& Font::all() {
  static auto* fonts = new std::vector<std::unique_ptr<Font>>;
  return *fonts;
}

// Names are compared as written, so "NotoSerif" and "fonts/NotoSerif.ttf" become two fonts, though
// they can share a `FontFile`.
Font& Font::named(std::string_view name) {
  for (const auto& font : all())
    if (font->name_ == name) return *font;
  all().push_back(std::unique_ptr<Font>(new Font(name)));
  return *all().back();
}

// Only the results of system searches depend on the language; `first_` and `arabic_` stay. The
// files themselves remain open.
void Font::chooseAnew() {
  for (const auto& font : all()) {
    font->others_.clear();
    font->missing_.clear();
  }
}

Font& Font::standard() {
  static Font& font = named("");
  return font;
}

// Whatever the font, its bolder one is the standard bold, not a bold cut of the same family.
Font& Font::bolder() {
  if (isBold_) return *this;
  if (!bolder_) bolder_ = &named(kStandardBold);
  return *bolder_;
}

FontFile& Font::fileFor(char32_t character, bool isEmoji) {
  // `isEmoji` can also ask for a coloured picture of an earlier character, such as U+00A9. If the
  // emoji font lacks the character, the search goes on as for a letter.
  isEmoji |=
      character >= kFirstEmoji && u_hasBinaryProperty(UChar32(character), UCHAR_EMOJI_PRESENTATION);
  if (FontFile* emoji = isEmoji ? emojiFont() : nullptr; emoji && emoji->has(character))
    return *emoji;
  if (first_->has(character)) return *first_;
  if (!arabic_) arabic_ = openResource(isBold_ ? kArabicBold : kArabic);
  if (arabic_ && arabic_->has(character)) return *arabic_;
  for (FontFile* file : others_)
    if (file->has(character)) return *file;
  // Spares a slow system search each time a character that no font has is shown again.
  if (std::find(missing_.begin(), missing_.end(), character) != missing_.end()) return *first_;
  if (FontFile* file = openSystemFont(character, isBold_)) {
    // Can't add a file twice: if one in the list had the character, the loop above would have
    // returned it.
    others_.push_back(file);
    return *file;
  }
  missing_.push_back(character);
  return *first_;
}

void setTextLanguage(std::string_view code) {
  if (code == languageCode()) return;
  // The new code must be in place before fonts are chosen again, as `chineseLetters` and
  // `openSystemFont` read it.
  languageCode() = code;
  Font::chooseAnew();
  TextLayout::forgetAll();
  Word::forgetAll();
}

const std::string& textLanguage() { return languageCode(); }
