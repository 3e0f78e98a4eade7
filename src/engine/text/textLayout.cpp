#include "engine/text/textLayout.h"

#include <unicode/ubidi.h>
#include <unicode/utf16.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <new>
#include <optional>
#include <vector>

#include "engine/base/recentCache.h"
#include "engine/base/utf8.h"
#include "engine/text/lineBreaks.h"
#include "engine/text/textPicture.h"

namespace {

// Sums of the same widths in a different order differ by less than this.
constexpr double kTolerance = 0.01;
constexpr int kTabSpaces = 4;
// Marks a place within a word where a line may end. Only visible, as a hyphen, if a line does end
// there.
constexpr std::string_view kSoftHyphen = "\u00AD";

RecentCache<TextLayout, 1024>& layouts() {
  static auto* cache = new RecentCache<TextLayout, 1024>;
  return *cache;
}

bool isSpace(char c) { return c == ' ' || c == '\t'; }
bool isLineEnd(char c) { return c == '\n' || c == '\r'; }

// Whether `c` may be the first byte of a character that runs from right to left, or makes others do
// so.
bool mayRunLeft(char c) {
  unsigned char b = static_cast<unsigned char>(c);
  return b >= 0xD6 && (b <= 0xE0 || b == 0xE2 || b == 0xEF || b == 0xF0);
}

std::uint64_t seedOf(const TextFormat& f) {
  std::uint64_t seed = reinterpret_cast<std::uintptr_t>(f.font);
  seed = seed * 31 + std::bit_cast<std::uint32_t>(f.size);
  seed = seed * 31 + std::bit_cast<std::uint32_t>(f.width);
  seed = seed * 31 + std::bit_cast<std::uint32_t>(f.height);
  seed = seed * 31 + std::bit_cast<std::uint32_t>(f.lineHeight);
  return seed * 31 + std::uint64_t(f.mark) * 2 + f.isMarkup;
}

}  // namespace

// Lays out one text at a time; keeps its work space for the next.
class Typesetter {
 public:
  TextLayout* run(std::string_view source, const TextFormat& format) {
    begin(source, format);
    if (format.isMarkup) markup_ = Markup::parse(source, *format.font);
    if (markup_) text_ = markup_->text;
    if (!setPlainLine()) setParagraphs();
    return pack(source);
  }

  TextPlace placeBehind(std::string_view text, const TextFormat& format, std::size_t length) {
    begin(text, format);
    cursor_ = length;
    setParagraphs();
    cursor_.reset();
    dropRuns();
    return place_;
  }

 private:
  void begin(std::string_view text, const TextFormat& format) {
    format_ = &format;
    text_ = text;
    runs_.clear();
    lines_.clear();
    top_ = width_ = 0;
    isFull_ = false;
  }

  struct Piece {
    Word* word = nullptr;  // the piece keeps a reference to the word
    std::uint32_t begin = 0, end = 0;
    std::uint32_t wordBegin = 0;  // the word may begin before the piece
    std::uint32_t firstGlyph = 0, glyphCount = 0;
    double width = 0;
    int box = TextLayout::kNoBox;
    std::uint16_t style = 0;
    std::int8_t level = 0;  // the direction: odd is from right to left
    bool isSpace = false;
  };

  // ---- most labels: one line from left to right, in one style

  bool setPlainLine() {
    if (markup_ || runsLeftByMark()) return false;
    Font& font = *format_->font;
    const double scale = double(format_->size) / kEm;
    double x = 0;
    std::size_t at = 0, end = text_.size();
    while (at < end) {
      if (isSpace(text_[at])) {
        x += font.spaceWidth() * scale * (text_[at] == '\t' ? kTabSpaces : 1);
        ++at;
        continue;
      }
      std::size_t begin = at;
      for (; at < end && !isSpace(text_[at]); ++at)
        if (isLineEnd(text_[at]) || mayRunLeft(text_[at])) return giveUpPlainLine();
      Word* word = Word::shape(font, text_.substr(begin, at - begin), false);
      word->retain();
      double width = word->width() * scale;
      runs_.push_back(
          {word, TextLayout::kNoBox, 0, std::uint32_t(word->count()), float(x), float(width), 0});
      x += width;
    }
    if (format_->width > 0 && x > format_->width + kTolerance) return giveUpPlainLine();
    addLine(0, x, naturalHeight(font, format_->size));
    return true;
  }

  bool runsLeftByMark() const {
    return format_->mark == TextDirectionMark::RLM || format_->mark == TextDirectionMark::ALM;
  }

  bool giveUpPlainLine() {
    dropRuns();
    return false;
  }

  void dropRuns() {
    for (const TextRun& run : runs_) run.word->release();
    runs_.clear();
  }

  // ---- lines

  struct LineHeight {
    double above, below;
    double total() const { return above + below; }
    void include(LineHeight other) {
      above = std::max(above, other.above);
      below = std::max(below, other.below);
    }
  };

  LineHeight naturalHeight(const Font& font, double size) const {
    double above = font.ascent() * size, below = font.depth() * size;
    double extra = (above + below) * (double(format_->lineHeight) - 1) / 2;
    return {above + extra, below + extra};
  }

  void addLine(std::size_t firstRun, double width, LineHeight height) {
    // A line that is mostly below the area isn't shown, unless it is the first.
    if (format_->height > 0 && !lines_.empty() &&
        top_ + height.total() / 2 > format_->height + kTolerance) {
      isFull_ = true;
      for (std::size_t i = firstRun; i < runs_.size(); ++i)
        if (runs_[i].word) runs_[i].word->release();
      runs_.resize(firstRun);
      return;
    }
    lines_.push_back({std::uint32_t(firstRun), std::uint32_t(runs_.size() - firstRun), float(width),
                      float(top_), float(height.total()), float(top_ + height.above)});
    top_ += height.total();
    width_ = std::max(width_, width);
  }

  // ---- all other labels

  void setParagraphs() {
    std::size_t begin = 0;
    while (!isFull_) {
      std::size_t end = begin;
      while (end < text_.size() && !isLineEnd(text_[end])) ++end;
      setParagraph(begin, end);
      if (end >= text_.size()) break;
      begin = end + (text_.substr(end, 2) == "\r\n" ? 2 : 1);
    }
  }

  void setParagraph(std::size_t begin, std::size_t end) {
    pieces_.clear();
    paragraph_ = begin;
    findLevels(begin, end);
    for (std::size_t at = begin; at < end;) at = addPiece(at, end);
    double width = 0;
    for (const Piece& piece : pieces_) width += piece.width;
    if (format_->width > 0 && width > format_->width + kTolerance)
      wrap(begin, end);
    else
      setLine(0, pieces_.size(), false);
    for (const Piece& piece : pieces_)
      if (piece.word) piece.word->release();
  }

  // Finds the embedding level of each byte from `begin` to `end`. Leaves `levels_` empty when
  // everything runs from left to right.
  void findLevels(std::size_t begin, std::size_t end) {
    levels_.clear();
    baseLevel_ = 0;
    std::string_view text = text_.substr(begin, end - begin);
    if (!runsLeftByMark() && std::none_of(text.begin(), text.end(), mayRunLeft)) return;
    units_.clear();
    if (format_->mark == TextDirectionMark::LRM) units_ += u'\u200E';
    if (format_->mark == TextDirectionMark::RLM) units_ += u'\u200F';
    if (format_->mark == TextDirectionMark::ALM) units_ += u'\u061C';
    if (runsLeftByMark() && runsRightByItself(text)) units_.clear();
    std::size_t unit = units_.size();
    for (std::size_t at = 0; at < text.size();) addUnits(withoutTurn(utf8::next(text, at)));
    UErrorCode error = U_ZERO_ERROR;
    ubidi_setPara(bidi_, units_.data(), int32_t(units_.size()), UBIDI_DEFAULT_LTR, nullptr, &error);
    const UBiDiLevel* levels = ubidi_getLevels(bidi_, &error);
    if (U_FAILURE(error)) return;
    baseLevel_ = ubidi_getParaLevel(bidi_);
    if (ubidi_getDirection(bidi_) == UBIDI_LTR) return;
    levels_.resize(text.size());
    for (std::size_t at = 0; at < text.size();) {
      const std::size_t from = at;
      const char32_t c = utf8::next(text, at);
      std::fill(levels_.begin() + long(from), levels_.begin() + long(at), levels[unit]);
      unit += U16_LENGTH(c);
    }
    levelsBegin_ = begin;
  }

  // Replaces a character that would reverse the direction of the text after it. The client's own
  // texts have none, but a name chosen by a player may, and would mirror everything after it.
  static char32_t withoutTurn(char32_t c) {
    constexpr char32_t kNothing = 0x200B, kToRight = 0x202A, kToLeft = 0x202B;
    constexpr char32_t kAllToRight = 0x202D, kAllToLeft = 0x202E;
    constexpr char32_t kIsolateToLeft = 0x2067, kIsolate = 0x2068;
    if (c == kToLeft || c == kAllToLeft) return kNothing;
    if (c == kAllToRight) return kToRight;  // enough to keep numbers in order
    return c == kIsolateToLeft ? kIsolate : c;
  }

  void addUnits(char32_t c) {
    if (U16_LENGTH(c) == 2) units_ += U16_LEAD(c);
    units_ += U16_LENGTH(c) == 2 ? U16_TRAIL(c) : char16_t(c);
  }

  // Whether the text runs from left to right whatever the label's direction mark says: a name, a
  // sentence or a signed number without any right-to-left character. Under a right-to-left
  // mark, the full stop at the end of such a text would be shown before it.
  static bool runsRightByItself(std::string_view text) {
    std::optional<UCharDirection> first;  // the direction of the first letter or digit
    UCharDirection before = U_OTHER_NEUTRAL;
    bool isSigned = false;
    int count = 0;
    for (std::size_t at = 0; at < text.size(); ++count) {
      const UCharDirection direction = u_charDirection(UChar32(utf8::next(text, at)));
      switch (direction) {
        case U_RIGHT_TO_LEFT:
        case U_RIGHT_TO_LEFT_ARABIC:
          return false;
        case U_LEFT_TO_RIGHT:
        case U_EUROPEAN_NUMBER:
        case U_ARABIC_NUMBER:
          if (first) break;
          first = direction;
          isSigned = count == 1 && before == U_EUROPEAN_NUMBER_SEPARATOR;
          break;
        default:
          break;
      }
      before = direction;
    }
    return first && (first == U_LEFT_TO_RIGHT || isSigned);
  }

  std::int8_t levelAt(std::size_t at) const {
    return levels_.empty() ? std::int8_t(0) : std::int8_t(levels_[at - levelsBegin_]);
  }

  const MarkupStyle* styleOf(std::uint16_t style) const {
    return markup_ ? &markup_->styles[style] : nullptr;
  }
  Font& fontOf(std::uint16_t style) const {
    const MarkupStyle* s = styleOf(style);
    return s && s->font ? *s->font : *format_->font;
  }
  double sizeOf(std::uint16_t style) const {
    const MarkupStyle* s = styleOf(style);
    return s && s->size > 0 ? s->size : format_->size;
  }

  // Adds the piece that begins at `at` and returns the place after it.
  std::size_t addPiece(std::size_t at, std::size_t end) {
    Piece piece;
    piece.begin = std::uint32_t(at);
    piece.level = levelAt(at);
    if (markup_) {
      auto run =
          std::upper_bound(markup_->runs.begin(), markup_->runs.end(), at,
                           [](std::size_t place, const Markup::Run& r) { return place < r.end; });
      piece.style = run->style;
      end = std::min<std::size_t>(end, run->end);
      piece.box = boxFrom(at);
      if (piece.box != TextLayout::kNoBox && boxAt(piece.box).begin > at) {
        end = std::min<std::size_t>(end, boxAt(piece.box).begin);
        piece.box = TextLayout::kNoBox;
      }
    }
    Font& font = fontOf(piece.style);
    const double scale = sizeOf(piece.style) / kEm;
    if (isSpace(text_[at])) {
      piece.isSpace = true;
      for (; at < end && isSpace(text_[at]) && levelAt(at) == piece.level; ++at)
        piece.width += font.spaceWidth() * scale * (text_[at] == '\t' ? kTabSpaces : 1);
    } else if (piece.box != TextLayout::kNoBox) {
      piece.width = boxAt(piece.box).width;
      at += Markup::kBox.size();
    } else {
      while (at < end && !isSpace(text_[at]) && levelAt(at) == piece.level) ++at;
      piece.end = std::uint32_t(at);
      shape(piece);
    }
    piece.end = std::uint32_t(at);
    pieces_.push_back(piece);
    return at;
  }

  const MarkupBox& boxAt(int number) const { return markup_->boxes[std::size_t(number)]; }

  // Returns the first box at that place or after it.
  int boxFrom(std::size_t place) const {
    const std::vector<MarkupBox>& boxes = markup_->boxes;
    auto box = std::lower_bound(boxes.begin(), boxes.end(), place,
                                [](const MarkupBox& b, std::size_t at) { return b.begin < at; });
    return box == boxes.end() ? TextLayout::kNoBox : int(box - boxes.begin());
  }

  // ---- wrapping

  void wrap(std::size_t begin, std::size_t end) {
    findBreaks(text_.substr(begin, end - begin), breaks_);
    std::size_t first = 0;
    while (first < pieces_.size() && !isFull_) {
      std::size_t last = endOfLine(first, begin);
      setLine(first, last, true);
      first = last;
    }
  }

  // Returns the piece after the line that begins with `first`; splits a piece in two if it has to.
  std::size_t endOfLine(std::size_t first, std::size_t paragraph) {
    const double limit = format_->width + kTolerance;
    double x = 0;
    std::size_t i = first;
    // Spaces may hang over the end.
    while (i < pieces_.size() && (pieces_[i].isSpace || x + pieces_[i].width <= limit))
      x += pieces_[i++].width;
    if (i == pieces_.size()) return i;

    std::size_t lineBegin = pieces_[first].begin;
    std::size_t fits = endOfFit(pieces_[i], limit - x);
    std::size_t cut = fits;
    while (cut > lineBegin &&
           !(breaks_[cut - paragraph] && hasRoomForHyphen(pieces_[i], cut, limit - x)))
      --cut;
    if (cut == lineBegin)
      cut +=
          breakWithinPhrase(text_.substr(lineBegin, pieces_[i].end - lineBegin), fits - lineBegin);
    // A word longer than the line is cut anywhere.
    if (cut == lineBegin) cut = cutThatFits(pieces_[i], fits, limit - x);
    if (cut == lineBegin) cut = endOfCharacter(pieces_[i]);
    while (i > first && pieces_[i].begin >= cut) --i;
    // A space isn't visible, so it doesn't matter on which line it is.
    if (pieces_[i].end <= cut || !pieces_[i].word) return i + 1;
    if (pieces_[i].begin < cut) splitPiece(i++, cut);
    return i;
  }

  // Returns the last place up to `cut` at which the piece fits the width if it ends there:
  // separated letters can be wider than joined ones.
  std::size_t cutThatFits(const Piece& piece, std::size_t cut, double width) const {
    if (!piece.word) return cut;
    while (cut > piece.begin && widthUpTo(piece, cut) > width) {
      std::size_t before = piece.begin;
      eachCluster(piece, [&](std::size_t end, std::int32_t) {
        if (end < cut) before = end;
        return end < cut;
      });
      cut = before;
    }
    return cut;
  }

  bool hasRoomForHyphen(const Piece& piece, std::size_t cut, double width) const {
    return !piece.word || cut <= piece.begin || !text_.substr(0, cut).ends_with(kSoftHyphen) ||
           widthUpTo(piece, cut) <= width;
  }

  // The width of the piece up to `end`, if the line ended there.
  double widthUpTo(const Piece& piece, std::size_t end) const {
    return shapeOf(piece, end)->width() * sizeOf(piece.style) / kEm;
  }

  Word* shapeOf(const Piece& piece, std::size_t end) const {
    std::string text(text_.substr(piece.begin, end - piece.begin));
    if (text.ends_with(kSoftHyphen)) text.replace(text.size() - kSoftHyphen.size(), text.npos, "-");
    return Word::shape(fontOf(piece.style), text, piece.level & 1);
  }

  // Returns the furthest place up to which the piece is no wider than `width`.
  std::size_t endOfFit(const Piece& piece, double width) const {
    std::size_t fits = piece.begin;
    if (!piece.word) return fits;
    const double scale = sizeOf(piece.style) / kEm;
    double x = 0;
    eachCluster(piece, [&](std::size_t end, std::int32_t advance) {
      x += advance * scale;
      if (x > width) return false;
      fits = end;
      return true;
    });
    return fits;
  }

  std::size_t endOfCharacter(const Piece& piece) const {
    std::size_t found = piece.end;
    if (!piece.word) return found;
    eachCluster(piece, [&](std::size_t end, std::int32_t) {
      found = end;
      return false;
    });
    return found;
  }

  // Calls `each` with the end and the width of every group of letters that belong together, in
  // reading order, until it returns false.
  template <class Each>
  void eachCluster(const Piece& piece, Each&& each) const {
    const Glyph* glyphs = piece.word->begin() + piece.firstGlyph;
    const int count = int(piece.glyphCount), step = piece.word->isRightToLeft() ? -1 : 1;
    int i = step > 0 ? 0 : count - 1;
    while (i >= 0 && i < count) {
      std::uint32_t source = glyphs[i].source;
      std::int32_t advance = 0;
      for (; i >= 0 && i < count && glyphs[i].source == source; i += step)
        advance += glyphs[i].advance;
      std::size_t end = i >= 0 && i < count ? piece.wordBegin + glyphs[i].source : piece.end;
      if (!each(end, advance)) return;
    }
  }

  // Splits a piece at `cut`. Both parts keep their glyphs if the cut doesn't change them; otherwise
  // they are shaped again.
  void splitPiece(std::size_t place, std::size_t cut) {
    Piece left = pieces_[place], right = left;
    left.end = right.begin = std::uint32_t(cut);
    const Glyph* glyphs = left.word->begin() + left.firstGlyph;
    auto isAfterCut = [&](const Glyph& g) { return left.wordBegin + g.source >= cut; };
    std::uint32_t after =
        std::uint32_t(std::count_if(glyphs, glyphs + left.glyphCount, isAfterCut));
    std::uint32_t before = left.glyphCount - after;
    bool runsLeft = left.word->isRightToLeft();
    const bool isHyphened = text_.substr(0, cut).ends_with(kSoftHyphen);
    if (after > 0 && before > 0 && !isHyphened &&
        glyphs[runsLeft ? after - 1 : before].isSafeToCut) {
      (runsLeft ? left : right).firstGlyph += runsLeft ? after : before;
      left.glyphCount = before;
      right.glyphCount = after;
      left.word->retain();
      right.word->retain();
      measure(left);
      measure(right);
    } else {
      shape(left);
      shape(right);
    }
    pieces_[place].word->release();
    pieces_[place] = left;
    pieces_.insert(pieces_.begin() + long(place) + 1, right);
  }

  void shape(Piece& piece) {
    piece.word = shapeOf(piece, piece.end);
    piece.word->retain();
    piece.wordBegin = piece.begin;
    piece.firstGlyph = 0;
    piece.glyphCount = std::uint32_t(piece.word->count());
    piece.width = piece.word->width() * sizeOf(piece.style) / kEm;
  }

  void measure(Piece& piece) {
    double width = 0;
    const Glyph* glyphs = piece.word->begin() + piece.firstGlyph;
    for (std::uint32_t i = 0; i < piece.glyphCount; ++i) width += glyphs[i].advance;
    piece.width = width * sizeOf(piece.style) / kEm;
  }

  // ---- one line

  void setLine(std::size_t first, std::size_t last, bool isWrapped) {
    // Spaces at the end of a wrapped line hang over it.
    while (isWrapped && last > first && pieces_[last - 1].isSpace) --last;
    order_.clear();
    for (std::size_t i = first; i < last; ++i) order_.push_back(&pieces_[i]);
    reorder();
    std::size_t firstRun = runs_.size();
    LineHeight height = naturalHeight(*format_->font, format_->size);
    if (markup_ && first < last) height = {0, 0};
    double x = 0;
    for (const Piece* piece : order_) {
      if (piece->word || markup_) {
        runs_.push_back({piece->word, piece->box, piece->firstGlyph, piece->glyphCount, float(x),
                         float(piece->width), piece->style});
        if (piece->word) piece->word->retain();
      }
      if (markup_) height.include(heightOf(*piece));
      x += piece->width;
    }
    if (cursor_) placeCursor(first < pieces_.size() ? pieces_[first].begin : paragraph_, x);
    addLine(firstRun, x, height);
  }

  // Finds the cursor's place if the cursor is in the line being set.
  void placeCursor(std::size_t lineBegin, double width) {
    if (lineBegin > *cursor_) return;
    const int line = int(lines_.size());
    double x = 0;
    for (const Piece* piece : order_) {
      if (piece->begin < *cursor_ && *cursor_ <= piece->end) {
        const double before = widthBeforeCursor(*piece);
        place_ = {line, float(x + (piece->level & 1 ? piece->width - before : before))};
        cursor_.reset();
        return;
      }
      x += piece->width;
    }
    // The cursor is before the first letter, or after a space that hangs over the end. In the
    // latter case the next line may give a better place.
    const bool isAtBegin = *cursor_ == lineBegin, runsLeft = baseLevel_ & 1;
    place_ = {line, isAtBegin == runsLeft ? float(width) : 0};
  }

  double widthBeforeCursor(const Piece& piece) const {
    if (!piece.word)
      return piece.width * double(*cursor_ - piece.begin) / double(piece.end - piece.begin);
    double width = 0;
    eachCluster(piece, [&](std::size_t end, std::int32_t advance) {
      width += advance * sizeOf(piece.style) / kEm;
      return end < *cursor_;
    });
    return width;
  }

  LineHeight heightOf(const Piece& piece) const {
    if (piece.box != TextLayout::kNoBox) {
      const MarkupBox& box = boxAt(piece.box);
      return {box.height - box.offsetY, box.offsetY};
    }
    LineHeight height = naturalHeight(fontOf(piece.style), sizeOf(piece.style));
    double missing = markup_->styles[piece.style].height - height.total();
    if (missing > 0) height = {height.above + missing / 2, height.below + missing / 2};
    return height;
  }

  // Changes the order from reading order to left to right, by reversing the stretches of each
  // level, the highest first.
  void reorder() {
    if (levels_.empty()) return;
    int highest = 0, lowestOdd = 127;
    for (const Piece* piece : order_) {
      highest = std::max<int>(highest, piece->level);
      if (piece->level & 1) lowestOdd = std::min<int>(lowestOdd, piece->level);
    }
    for (int level = highest; level >= lowestOdd; --level) {
      for (auto i = order_.begin(); i != order_.end();) {
        if ((*i)->level < level) {
          ++i;
          continue;
        }
        auto end = i;
        while (end != order_.end() && (*end)->level >= level) ++end;
        std::reverse(i, end);
        i = end;
      }
    }
  }

  // ---- the result

  TextLayout* pack(std::string_view source) {
    std::size_t runBytes = runs_.size() * sizeof(TextRun);
    std::size_t lineBytes = lines_.size() * sizeof(TextLine);
    void* memory = ::operator new(sizeof(TextLayout) + runBytes + lineBytes + source.size());
    auto* layout = new (memory) TextLayout(*format_);
    layout->markup_ = std::move(markup_);
    layout->runCount_ = std::uint32_t(runs_.size());
    layout->lineCount_ = std::uint32_t(lines_.size());
    layout->length_ = std::uint32_t(source.size());
    layout->width_ = float(width_);
    layout->height_ = float(top_);
    char* behind = reinterpret_cast<char*>(layout + 1);
    if (runBytes) std::memcpy(behind, runs_.data(), runBytes);
    std::memcpy(behind + runBytes, lines_.data(), lineBytes);
    if (!source.empty()) std::memcpy(behind + runBytes + lineBytes, source.data(), source.size());
    return layout;
  }

  const TextFormat* format_ = nullptr;
  std::unique_ptr<Markup> markup_;
  std::string_view text_;  // the text without its tags
  std::vector<TextRun> runs_;
  std::vector<TextLine> lines_;
  double top_ = 0, width_ = 0;
  bool isFull_ = false;                // no further line fits the area
  std::optional<std::size_t> cursor_;  // the byte whose place is wanted
  TextPlace place_{};

  std::size_t paragraph_ = 0;  // where the current paragraph begins in the text
  std::vector<Piece> pieces_;  // the pieces of the current paragraph, in reading order
  std::vector<const Piece*> order_;
  std::vector<char> breaks_;
  UBiDi* const bidi_ = ubidi_open();
  std::u16string units_;  // the current paragraph
  std::vector<UBiDiLevel> levels_;
  std::size_t levelsBegin_ = 0;
  int baseLevel_ = 0;
};

namespace {

Typesetter& typesetter() {
  static auto* typesetter = new Typesetter;
  return *typesetter;
}

}  // namespace

TextLayout* TextLayout::of(std::string_view text, const TextFormat& format) {
  std::uint64_t hash = textHash(text, seedOf(format));
  TextLayout* layout = layouts().find(
      hash, [&](const TextLayout& l) { return l.text() == text && l.format_ == format; });
  if (layout) return layout;
  layout = typesetter().run(text, format);
  layouts().put(hash, layout);
  return layout;
}

TextPlace TextLayout::placeBehind(std::size_t length) const {
  return typesetter().placeBehind(text(), format_, length);
}

void TextLayout::forgetAll() { layouts().clear(); }

TextLayout::TextLayout(const TextFormat& format) : format_(format) {}

TextLayout::~TextLayout() {
  for (int i = 0; i < runCount(); ++i)
    if (runs()[i].word) runs()[i].word->release();
}

void TextLayout::free() {
  this->~TextLayout();
  ::operator delete(this);
}
