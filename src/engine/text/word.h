// Words turned into glyphs: each is shaped once and shared by all texts and sizes.
#pragma once

#include <cstdint>
#include <string_view>

#include "engine/text/font.h"

struct Glyph {
  std::uint16_t id;
  std::uint8_t file;  // FontFile::number
  // The text can be cut before this glyph, in reading order, without changing the glyphs on either
  // side.
  bool isSafeToCut;
  std::uint32_t source;  // the first byte of the text that it draws
  std::int32_t advance;  // kEm is the font size, as for all lengths here
  std::int32_t dx, dy;
};

class Word {
 public:
  // Returns the word as it was shaped recently, or shapes it. The text must run in one direction
  // and contain no space.
  static Word* shape(Font& font, std::string_view text, bool isRightToLeft);
  static void forgetAll();

  // The glyphs from left to right, even if the word runs from right to left.
  const Glyph* begin() const { return reinterpret_cast<const Glyph*>(this + 1); }
  const Glyph* end() const { return begin() + count_; }
  int count() const { return int(count_); }
  double width() const { return width_; }
  bool isRightToLeft() const { return isRightToLeft_; }
  std::string_view text() const { return {reinterpret_cast<const char*>(end()), length_}; }
  Font& font() const { return *font_; }

  void retain() { ++refs_; }
  void release() {
    if (--refs_ == 0) ::operator delete(this);
  }

 private:
  static Word* make(Font& font, std::string_view text, bool isRightToLeft);

  Font* font_;
  std::uint32_t count_;
  std::uint32_t length_;
  double width_;  // a long word can be wider than an int can hold
  std::int32_t refs_;
  bool isRightToLeft_;
};
