/*
 * Shapes words into placed glyphs with HarfBuzz and keeps recent results. shape() looks in the
 * cache first; if the word is not there, make() splits the text into stretches by font file,
 * shapes them one by one and packs glyphs and text into one block behind the Word. The working
 * buffers are static and have no lock, so calls must not overlap.
 */
#include "engine/text/word.h"

#include <hb.h>

#include <cstring>
#include <new>
#include <vector>

#include "engine/base/recentCache.h"
#include "engine/base/utf8.h"

namespace {

RecentCache<Word, 2048>& words() {
  static auto* cache = new RecentCache<Word, 2048>;
  return *cache;
}

// Follows a character that is to be shown as a coloured picture.
constexpr std::string_view kAsEmoji = "\uFE0F";

// Whether the character is a mark or a joiner, which the font of the character before it draws.
bool belongsToFormer(char32_t c) {
  switch (hb_unicode_general_category(hb_unicode_funcs_get_default(), c)) {
    case HB_UNICODE_GENERAL_CATEGORY_NON_SPACING_MARK:
    case HB_UNICODE_GENERAL_CATEGORY_ENCLOSING_MARK:
    case HB_UNICODE_GENERAL_CATEGORY_SPACING_MARK:
    case HB_UNICODE_GENERAL_CATEGORY_FORMAT:
    case HB_UNICODE_GENERAL_CATEGORY_CONTROL:
      return true;
    default:
      return false;
  }
}

// The first character with a script of its own decides: in "3-я" the digit and the hyphen are
// passed over and the result is Cyrillic. Digits alone give the common script.
hb_script_t scriptOf(std::string_view text) {
  for (std::size_t at = 0; at < text.size();) {
    char32_t c = utf8::next(text, at);
    if (c < 0x80) {
      if ((c | 0x20) >= 'a' && (c | 0x20) <= 'z') return HB_SCRIPT_LATIN;
      continue;
    }
    hb_script_t script = hb_unicode_script(hb_unicode_funcs_get_default(), c);
    if (script != HB_SCRIPT_COMMON && script != HB_SCRIPT_INHERITED && script != HB_SCRIPT_UNKNOWN)
      return script;
  }
  return HB_SCRIPT_COMMON;
}

// A part of the word that is drawn by one font file.
struct Stretch {
  FontFile* file;
  unsigned begin, end;
};

void split(Font& font, std::string_view text, std::vector<Stretch>& stretches) {
  stretches.clear();
  for (std::size_t at = 0; at < text.size();) {
    unsigned begin = unsigned(at);
    char32_t c = utf8::next(text, at);
    // A mark stays in the stretch of its base, since HarfBuzz can only fit an accent to a letter
    // that is shaped together with it.
    if (!stretches.empty() && c >= 0x80 && belongsToFormer(c)) {
      stretches.back().end = unsigned(at);
      continue;
    }
    FontFile* file = &font.fileFor(c, text.substr(at).starts_with(kAsEmoji));
    if (stretches.empty() || stretches.back().file != file)
      stretches.push_back({file, begin, unsigned(at)});
    else
      stretches.back().end = unsigned(at);
  }
}

void append(const Stretch& stretch, std::string_view text, bool isRightToLeft,
            std::vector<Glyph>& glyphs) {
  static hb_buffer_t* const buffer = hb_buffer_create();
  hb_buffer_clear_contents(buffer);
  hb_buffer_set_flags(buffer, HB_BUFFER_FLAG_REMOVE_DEFAULT_IGNORABLES);
  // HarfBuzz gets the whole text and the stretch's range, so that it sees the neighbouring letters
  // and the clusters are byte offsets in the whole text.
  hb_buffer_add_utf8(buffer, text.data(), int(text.size()), stretch.begin,
                     int(stretch.end - stretch.begin));
  hb_buffer_set_direction(buffer, isRightToLeft ? HB_DIRECTION_RTL : HB_DIRECTION_LTR);
  hb_buffer_set_script(buffer, scriptOf(text.substr(stretch.begin, stretch.end - stretch.begin)));
  hb_buffer_set_language(buffer, hb_language_from_string(textLanguage().c_str(), -1));
  hb_shape(stretch.file->shaper, buffer, nullptr, 0);
  unsigned count = 0;
  const hb_glyph_info_t* infos = hb_buffer_get_glyph_infos(buffer, &count);
  const hb_glyph_position_t* places = hb_buffer_get_glyph_positions(buffer, &count);
  for (unsigned i = 0; i < count; ++i) {
    bool isSafe = !(hb_glyph_info_get_glyph_flags(&infos[i]) & HB_GLYPH_FLAG_UNSAFE_TO_BREAK);
    // After shaping, codepoint holds a glyph index, which has a meaning only together with the
    // number of its file.
    glyphs.push_back({std::uint16_t(infos[i].codepoint), std::uint8_t(stretch.file->number), isSafe,
                      infos[i].cluster, places[i].x_advance, places[i].x_offset,
                      places[i].y_offset});
  }
}

}  // namespace

Word* Word::shape(Font& font, std::string_view text, bool isRightToLeft) {
  std::uint64_t hash = textHash(text, reinterpret_cast<std::uintptr_t>(&font) + isRightToLeft);
  Word* word = words().find(hash, [&](const Word& w) {
    return w.text() == text && w.font_ == &font && w.isRightToLeft_ == isRightToLeft;
  });
  if (word) return word;
  word = make(font, text, isRightToLeft);
  words().put(hash, word);
  return word;
}

Word* Word::make(Font& font, std::string_view text, bool isRightToLeft) {
  static std::vector<Stretch> stretches;
  static std::vector<Glyph> glyphs;
  split(font, text, stretches);
  glyphs.clear();
  // HarfBuzz returns glyphs from left to right even for right-to-left text, so there the last
  // stretch has to come first.
  if (isRightToLeft)
    for (auto s = stretches.rbegin(); s != stretches.rend(); ++s) append(*s, text, true, glyphs);
  else
    for (const Stretch& s : stretches) append(s, text, false, glyphs);

  std::size_t glyphBytes = glyphs.size() * sizeof(Glyph);
  // The glyphs follow the Word directly and the text follows them: with 3 glyphs, it begins 3 *
  // sizeof(Glyph) bytes behind the Word.
  void* memory = ::operator new(sizeof(Word) + glyphBytes + text.size());
  Word* word = new (memory) Word;
  word->font_ = &font;
  word->count_ = std::uint32_t(glyphs.size());
  word->length_ = std::uint32_t(text.size());
  word->refs_ = 0;
  word->isRightToLeft_ = isRightToLeft;
  word->width_ = 0;
  for (const Glyph& glyph : glyphs) word->width_ += glyph.advance;
  char* behind = reinterpret_cast<char*>(word + 1);
  // An empty vector or view may hold a null pointer, which memcpy must not be given even for zero
  // bytes.
  if (glyphBytes) std::memcpy(behind, glyphs.data(), glyphBytes);
  if (!text.empty()) std::memcpy(behind + glyphBytes, text.data(), text.size());
  return word;
}

// Words are matched by the address of their font, so they have to be forgotten before a Font goes
// away; a new one at that address would find the old glyphs.
void Word::forgetAll() { words().clear(); }
