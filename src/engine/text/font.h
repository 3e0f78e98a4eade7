// The font files, and which of them draws which character.
//
// Lengths are in units of 1/65536 of the font size, whatever the file: a word is shaped once for
// all sizes.
#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/geometry.h"

struct hb_face_t;
struct hb_font_t;

constexpr int kEm = 65536;

struct FontFile {
  std::string path;
  int place;   // index in the file, which may hold several fonts
  int number;  // the file's number among the open files
  std::string_view bytes;
  hb_face_t* face;
  hb_font_t* shaper;
  double ascent, depth;  // above and below the baseline, as shares of the size
  double enlargement;    // factor for letters that look smaller than others of their size
  int spaceWidth;

  bool has(char32_t character) const;
  static FontFile& byNumber(int number);
};

// What a label's font name refers to: a style, and the files that together provide its characters.
class Font {
 public:
  // Finds a font by a name such as "fonts/NotoSerif.ttf". For one that isn't available, such as a
  // font made of pictures or a device's own, returns the default font in a matching style.
  static Font& named(std::string_view name);
  static Font& standard();

  const std::string& name() const { return name_; }
  // The only size of a font made of pictures; 0 for any other font.
  double fixedSize() const { return fixedSize_; }
  // The colour of the letters in a font made of pictures. The label's colour tints it.
  Color color() const { return color_; }
  double ascent() const { return first_->ascent; }
  double depth() const { return first_->depth; }
  int spaceWidth() const { return first_->spaceWidth; }
  Font& bolder();
  // Returns the first file that has the character, or the font's first file, which draws a box,
  // when none has. Emoji, and any character with `isEmoji`, come from the system's emoji font if it
  // has them.
  FontFile& fileFor(char32_t character, bool isEmoji = false);
  // Forgets which system fonts were chosen for which characters, since another language prefers
  // different ones.
  static void chooseAnew();

 private:
  static std::vector<std::unique_ptr<Font>>& all();
  explicit Font(std::string_view name);
  std::string name_;
  FontFile* first_ = nullptr;
  FontFile* arabic_ = nullptr;
  std::vector<FontFile*> others_;  // system fonts, in the order of first use
  std::vector<char32_t> missing_;
  Font* bolder_ = nullptr;
  double fixedSize_ = 0;
  Color color_;
  bool isBold_ = false;
};

// The language of the texts, such as "ja": some characters look different in each.
void setTextLanguage(std::string_view code);
const std::string& textLanguage();
