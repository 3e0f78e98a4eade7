// Text labels, and measuring a text without a label. Both use the same layouts.
#pragma once

#include <string>
#include <string_view>

#include "engine/scene/node.h"

class Font;
class TextLayout;

enum class Align { Left = 0, Center = 1, Right = 2 };
enum class VerticalAlign { Top = 0, Center = 1, Bottom = 2 };

// The Unicode mark that labels put before their text, to give a direction to texts without letters.
enum class TextDirectionMark : signed char { Undefined = -1, None = 0, LRM = 1, RLM = 2, ALM = 3 };

struct TextStyle {
  std::string font;  // a file such as "fonts/NotoSerif.ttf"; empty: the default
  double size = 20;
  Align align = Align::Left;
  VerticalAlign verticalAlign = VerticalAlign::Top;
  Size area;              // a width or height of 0: as much as the text needs
  bool isMarkup = false;  // tags style the text
  double lineHeight = 1;  // factor for the height of each line
};

// The size of the text's lines in points, even when the style's area is wider.
Size measureText(std::string_view text, const TextStyle& style);

// A label has the size of its text area or, without one, of its text. After `setSize`, it keeps the
// size that it was given. The text is aligned within the label's size.
class Text : public Node {
 public:
  Text();
  explicit Text(std::string_view text, double fontSize = 20, std::string_view font = {});
  ~Text() override;
  const char* kind() const override { return "Text"; }

  std::string text() const;
  // The size is updated immediately.
  void setText(std::string_view text);
  double fontSize() const { return fontSize_; }
  void setFontSize(double size);
  std::string font() const;
  void setFont(std::string_view file);
  void setMarkup(bool isMarkup);
  bool isMarkup() const { return isMarkup_; }
  void setAlign(Align align);
  void setVerticalAlign(VerticalAlign align);
  Align align() const { return align_; }
  VerticalAlign verticalAlign() const { return verticalAlign_; }
  // Wraps the text at the width and cuts it off at the height; 0 means no limit.
  void setTextArea(Size area);
  Size textArea() const { return {areaWidth_, areaHeight_}; }
  void setLineHeight(double factor);
  TextStyle style() const;
  // Sets everything that the functions above set, except the text.
  void setStyle(const TextStyle& style);
  using Node::setSize;
  void setSize(Size size) override;
  // From now on, scales every text of the label down until it fits into the box: on one line, or on
  // several if the box is high enough. A width of 0 turns this off.
  void setFit(Size box);
  // Whether the size stays the same when the text changes; `setSize` turns this on.
  void setKeepsSize(bool keepsSize);
  bool keepsSize() const { return keepsSize_; }

  // The direction mark of this label; `Undefined` uses the common mark.
  void setDirectionMark(TextDirectionMark mark);
  // The mark that labels without one of their own use for texts set from now on.
  static void setCommonDirectionMark(TextDirectionMark mark);

  // The colour of the letters, apart from the node's own colour.
  void setTextColor(Color color) { textColor_ = color; }
  Color textColor() const { return textColor_; }
  void setOutline(Color color, double width);
  void setShadow(Color color, Point offset, double blur = 0);
  // A line through the whole text; a width of 0 removes it.
  void setStrike(Color color, double width);
  void clearEffects();

  // The text's own size, whatever size the node was given.
  Size contentSize() const;
  int lineCount() const;
  // The boxes and links of the markup: lists by type ("replace", "link"), then by name, of records
  // {metatype, name, custom, rect}; those of boxes also have param, scale, offsetcx and offsetcy.
  // Rects are in points from the label's lower left.
  Table metaInfo() const;
  // Adds a handler that is called with false before the text is laid out or placed again, and with
  // true afterwards.
  void onLayout(Fn<void(bool isDone)> handler);

  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override;
  void copyFrom(const Node& other) override;

 private:
  struct Effects;
  Effects& effects();
  void layOut(std::string_view text);
  void layOutAgain();
  void follow();
  void fit();
  void announce(bool isDone);
  // Returns the upper left corner of a line, from the label's lower left.
  Point linePlace(int line) const;

  TextLayout* layout_ = nullptr;
  Font* font_;
  Effects* effects_ = nullptr;  // null for most labels
  float fontSize_ = 20;
  float lineHeight_ = 1;
  float areaWidth_ = 0, areaHeight_ = 0;
  Color textColor_;
  Align align_ : 3 = Align::Left;
  VerticalAlign verticalAlign_ : 3 = VerticalAlign::Top;
  TextDirectionMark mark_ = TextDirectionMark::Undefined;
  bool isMarkup_ : 1 = false;
  bool keepsSize_ : 1 = false;
};
