// A text laid out in lines. Layouts are shared: the same text in the same format is the same
// layout.
//
// x runs from the left end of each line, y downwards from the top of the first: where the lines
// stand in their label is the label's business.
#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "engine/text/markup.h"
#include "engine/text/text.h"
#include "engine/text/word.h"

// All that decides how a text is laid out.
struct TextFormat {
  Font* font;
  float size;
  float width = 0;   // wraps there; 0: nowhere
  float height = 0;  // lines mostly below are left out; 0: none
  float lineHeight = 1;
  TextDirectionMark mark = TextDirectionMark::None;
  bool isMarkup = false;
  friend bool operator==(const TextFormat&, const TextFormat&) = default;
};

// That of labels without a direction mark of their own.
TextFormat formatOf(const TextStyle& style);

// A word or a part of it, a space, or a box.
struct TextRun {
  Word* word;  // null for spaces and boxes
  std::int32_t box;
  std::uint32_t firstGlyph, glyphCount;
  float x, width;
  std::uint16_t style;  // in the markup
};

struct TextLine {
  std::uint32_t firstRun, runCount;
  float width;
  float top, height;
  float baseline;
};

// Where a cursor stands.
struct TextPlace {
  int line;
  float x;
};

class TextPicture;

class TextLayout {
 public:
  static constexpr int kNoBox = -1;

  // The layout as it was made lately, or anew. Hold it with retain() and release().
  static TextLayout* of(std::string_view text, const TextFormat& format);
  static void forgetAll();

  // As it was given, with its tags.
  std::string_view text() const {
    return {reinterpret_cast<const char*>(lines() + lineCount_), length_};
  }
  const TextFormat& format() const { return format_; }
  float width() const { return width_; }
  float height() const { return height_; }
  const TextRun* runs() const { return reinterpret_cast<const TextRun*>(this + 1); }
  const TextLine* lines() const { return reinterpret_cast<const TextLine*>(runs() + runCount_); }
  int runCount() const { return int(runCount_); }
  int lineCount() const { return int(lineCount_); }
  const Markup* markup() const { return markup_.get(); }
  // Behind the first so many bytes of a text without markup: after the last letter, in its
  // direction.
  TextPlace placeBehind(std::size_t length) const;

  // How it was drawn last; kept here by TextPicture.
  mutable std::unique_ptr<TextPicture> picture;

  void retain() { ++refs_; }
  void release() {
    if (--refs_ == 0) free();
  }

 private:
  friend class Typesetter;
  TextLayout(const TextFormat& format);
  ~TextLayout();
  void free();

  TextFormat format_;
  std::unique_ptr<Markup> markup_;
  std::uint32_t runCount_ = 0, lineCount_ = 0, length_ = 0;
  std::int32_t refs_ = 0;
  float width_ = 0, height_ = 0;
};
