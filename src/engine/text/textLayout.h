// A text laid out in lines. Layouts are shared: the same text in the same format is the same
// layout.
//
// x is measured from the left end of each line, y downwards from the top of the first. The label
// decides where its lines are placed.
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
  float width = 0;   // lines wrap at this width; 0: no wrapping
  float height = 0;  // lines that lie mostly below this height are left out; 0: no limit
  float lineHeight = 1;
  TextDirectionMark mark = TextDirectionMark::None;
  bool isMarkup = false;
  friend bool operator==(const TextFormat&, const TextFormat&) = default;
};

// The format of a style, for labels without a direction mark of their own.
TextFormat formatOf(const TextStyle& style);

// A word or a part of it, a space, or a box.
struct TextRun {
  Word* word;  // null for spaces and boxes
  std::int32_t box;
  std::uint32_t firstGlyph, glyphCount;
  float x, width;
  std::uint16_t style;  // index in the markup's styles
};

struct TextLine {
  std::uint32_t firstRun, runCount;
  float width;
  float top, height;
  float baseline;
};

// The place of a cursor.
struct TextPlace {
  int line;
  float x;
};

class TextPicture;

class TextLayout {
 public:
  static constexpr int kNoBox = -1;

  // Returns a recent layout of the same text and format, or a new one. Use retain() and release()
  // to keep it.
  static TextLayout* of(std::string_view text, const TextFormat& format);
  static void forgetAll();

  // The text as it was given, including its tags.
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
  // Returns the place of a cursor after the first `length` bytes of a text without markup: behind
  // the last letter, in its direction.
  TextPlace placeBehind(std::size_t length) const;

  // How the text was drawn last; kept here by TextPicture.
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
