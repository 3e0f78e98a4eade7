#include "engine/text/font.h"

#include <fontconfig/fontconfig.h>
#include <hb-ot.h>

#include <algorithm>
#include <memory>
#include <set>

#include "engine/base/log.h"
#include "engine/system/files.h"
#include "engine/text/word.h"

namespace {

constexpr const char* kStandard = "fonts/NotoSerif.ttf";
constexpr const char* kStandardBold = "fonts/NotoSerif-Bold.ttf";
constexpr const char* kArabic = "fonts/NotoNaskhArabic.ttf";
constexpr const char* kArabicBold = "fonts/NotoNaskhArabic-Bold.ttf";
// Arabic letters are low: at the size of the Latin ones they are hard to read.
constexpr double kArabicEnlargement = 1.12;

// Fonts made of pictures have one size and colours of their own.
struct PictureFont {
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
constexpr double kPictureFontSize = 30;  // of the others

std::vector<std::unique_ptr<FontFile>>& openFiles() {
  static auto* files = new std::vector<std::unique_ptr<FontFile>>;
  return *files;
}

// The file of that path, opened once; null when it is no font.
FontFile* open(const std::string& path, int place = 0) {
  for (const auto& file : openFiles())
    if (file->path == path && file->place == place) return file.get();
  hb_blob_t* blob = hb_blob_create_from_file_or_fail(path.c_str());
  if (!blob) return nullptr;
  hb_face_t* face = hb_face_create(blob, unsigned(place));
  if (hb_face_get_glyph_count(face) == 0) {
    hb_face_destroy(face);
    hb_blob_destroy(blob);
    return nullptr;
  }
  auto file = std::make_unique<FontFile>();
  file->path = path;
  file->place = place;
  file->number = int(openFiles().size());
  unsigned length = 0;
  const char* bytes = hb_blob_get_data(blob, &length);
  file->bytes = {bytes, length};
  file->face = face;
  file->shaper = hb_font_create(face);
  file->enlargement = path.find("Arabic") == path.npos ? 1 : kArabicEnlargement;
  const int scale = int(kEm * file->enlargement);
  hb_font_set_scale(file->shaper, scale, scale);
  hb_font_extents_t extents;
  hb_font_get_h_extents(file->shaper, &extents);
  file->ascent = double(extents.ascender) / kEm;
  file->depth = -double(extents.descender) / kEm;
  hb_codepoint_t space = 0;
  hb_font_get_nominal_glyph(file->shaper, ' ', &space);
  file->spaceWidth = hb_font_get_glyph_h_advance(file->shaper, space);
  openFiles().push_back(std::move(file));
  return openFiles().back().get();
}

// Null for a font that is missing or broken, which is told once.
FontFile* openResource(std::string_view name) {
  static auto* failed = new std::set<std::string, std::less<>>;
  if (failed->contains(name)) return nullptr;
  std::string path = files::fullPath(name);
  if (FontFile* file = path.empty() ? nullptr : open(path)) return file;
  failed->emplace(name);
  logError("the font " + std::string(name) + (path.empty() ? " is missing" : " can't be read") +
           ": another one stands in");
  return nullptr;
}

// The system's font that suits best and has the character, or null.
FontFile* openSystemFont(char32_t character, bool isBold) {
  static const char* const kFamilies[] = {"Noto Serif", "Noto Serif CJK SC", "Noto Serif Thai"};
  FcPattern* wish = FcPatternCreate();
  FcCharSet* characters = FcCharSetCreate();
  FcCharSetAddChar(characters, character);
  FcPatternAddCharSet(wish, FC_CHARSET, characters);
  for (const char* family : kFamilies)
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
    found = open(reinterpret_cast<const char*>(path), place);
    if (found && !found->has(character)) found = nullptr;
  }
  if (match) FcPatternDestroy(match);
  FcCharSetDestroy(characters);
  FcPatternDestroy(wish);
  return found;
}

// "fonts/NotoSerif-Bold.ttf" and "NotoSerif-Bold" are the same font.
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
    if (!files::exists(file)) file = "fonts/" + std::string(stem(name)) + ".ttf";
    // A name without an ending may be that of a device's font.
    if (files::exists(file) || name.find('.') != name.npos) first_ = openResource(file);
  }
  if (!first_) first_ = openResource(isBold_ ? kStandardBold : kStandard);
  if (!first_) first_ = openResource(kStandard);
  if (!first_) first_ = openSystemFont('A', isBold_);
  if (first_) return;
  openFiles().emplace_back(new FontFile{
      "", 0, int(openFiles().size()), {}, hb_face_get_empty(), hb_font_get_empty(), 1, 0, 1, 0});
  first_ = openFiles().back().get();
}

Font& Font::named(std::string_view name) {
  static auto* fonts = new std::vector<std::unique_ptr<Font>>;
  for (const auto& font : *fonts)
    if (font->name_ == name) return *font;
  fonts->push_back(std::unique_ptr<Font>(new Font(name)));
  return *fonts->back();
}

Font& Font::standard() {
  static Font& font = named("");
  return font;
}

Font& Font::bolder() {
  if (isBold_) return *this;
  if (!bolder_) bolder_ = &named(kStandardBold);
  return *bolder_;
}

FontFile& Font::fileFor(char32_t character) {
  if (first_->has(character)) return *first_;
  if (!arabic_) arabic_ = openResource(isBold_ ? kArabicBold : kArabic);
  if (arabic_ && arabic_->has(character)) return *arabic_;
  for (FontFile* file : others_)
    if (file->has(character)) return *file;
  if (std::find(missing_.begin(), missing_.end(), character) != missing_.end()) return *first_;
  if (FontFile* file = openSystemFont(character, isBold_)) {
    others_.push_back(file);
    return *file;
  }
  missing_.push_back(character);
  return *first_;
}

void setTextLanguage(std::string_view code) {
  if (code == languageCode()) return;
  languageCode() = code;
  Word::forgetAll();
}

const std::string& textLanguage() { return languageCode(); }
