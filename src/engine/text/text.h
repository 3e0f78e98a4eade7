// Texts on the stage, and their measures without one: both go the same way from text to glyphs.
#pragma once

#include <string>
#include <string_view>

#include "engine/scene/node.h"

class Font;
class TextLayout;

enum class Align { Left = 0, Center = 1, Right = 2 };
enum class VerticalAlign { Top = 0, Center = 1, Bottom = 2 };

// A mark that labels put before their text: it gives texts without letters a direction.
enum class TextDirectionMark : signed char { Undefined = -1, None = 0, LRM = 1, RLM = 2, ALM = 3 };

struct TextStyle {
  std::string font;  // a file such as "fonts/NotoSerif.ttf"; empty: the default
  double size = 20;
  Align align = Align::Left;
  VerticalAlign verticalAlign = VerticalAlign::Top;
  Size area;              // 0: as wide or high as the text
  bool isMarkup = false;  // tags style the text
  double lineHeight = 1;  // a factor
};

// The size of the text's lines in points, also when the style's area is wider.
Size measureText(std::string_view text, const TextStyle& style);

// The size of a label is its text area where it has one, else that of its text; once given another
// size it keeps that. The text is aligned within the label's size.
class Text : public Node {
 public:
  Text();
  explicit Text(std::string_view text, double fontSize = 20, std::string_view font = {});
  ~Text() override;
  const char* kind() const override { return "Text"; }

  std::string text() const;
  // The size is that of the new text at once.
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
  // Wraps at the width and cuts at the height; 0 is as long as the text.
  void setTextArea(Size area);
  Size textArea() const { return {areaWidth_, areaHeight_}; }
  void setLineHeight(double factor);
  TextStyle style() const;
  // All of the above in one go.
  void setStyle(const TextStyle& style);
  using Node::setSize;
  void setSize(Size size) override;
  // From now on the text is scaled down until it fits into the box, whatever it becomes: on one
  // line, or on several where the box is high enough. A width of 0 ends it.
  void setFit(Size box);
  // Whether the size stays when the text changes; set by giving a size.
  void setKeepsSize(bool keepsSize);
  bool keepsSize() const { return keepsSize_; }

  // The label's own mark; Undefined: that of all labels.
  void setDirectionMark(TextDirectionMark mark);
  // For the texts set from now on.
  static void setCommonDirectionMark(TextDirectionMark mark);

  // The colour of the letters, apart from the node's own colour.
  void setTextColor(Color color) { textColor_ = color; }
  Color textColor() const { return textColor_; }
  void setOutline(Color color, double width);
  void setShadow(Color color, Point offset, double blur = 0);
  // A line through the text, as wide as it; a width of 0 takes it away.
  void setStrike(Color color, double width);
  void clearEffects();

  // The text's own size, whatever size the node was given.
  Size contentSize() const;
  int lineCount() const;
  // What the markup reserved and linked: lists by type ("replace", "link"), then by name, of
  // records {metatype, name, custom, param, rect, scale, offsetcx, offsetcy}; rects in points from
  // the lower left.
  Table metaInfo() const;
  // Each handler is called with false before the text is laid out or placed anew, with true when it
  // stands.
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
  // From the lower left to the left end of the first line's top.
  Point linePlace(int line) const;

  TextLayout* layout_ = nullptr;
  Font* font_;
  Effects* effects_ = nullptr;  // what few labels have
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
