// Texts on the stage, and their measures without one: both go the same way from text to glyphs.
#pragma once

#include <string>
#include <string_view>

#include "engine/node.h"

enum class Align { Left = 0, Center = 1, Right = 2 };
enum class VerticalAlign { Top = 0, Center = 1, Bottom = 2 };

struct TextStyle {
  std::string font;  // a file such as "fonts/NotoSerif.ttf"; empty: the default
  double size = 20;
  Align align = Align::Left;
  VerticalAlign verticalAlign = VerticalAlign::Top;
  Size area;              // 0: as wide or high as the text
  bool isMarkup = false;  // tags style the text
  double lineHeight = 1;  // a factor
};

// The size a label of that text and style has.
Size measureText(std::string_view text, const TextStyle& style);

class Text : public Node {
 public:
  Text();
  explicit Text(std::string_view text, double fontSize = 20, std::string_view font = {});
  ~Text() override;
  const char* kind() const override { return "Text"; }

  std::string text() const;
  // The size is that of the new text at once.
  void setText(std::string_view text);
  double fontSize() const;
  void setFontSize(double size);
  std::string font() const;
  void setFont(std::string_view file);
  void setMarkup(bool isMarkup);
  bool isMarkup() const;
  void setAlign(Align align);
  void setVerticalAlign(VerticalAlign align);
  Align align() const;
  VerticalAlign verticalAlign() const;
  // Wraps at the width and cuts at the height; 0 is as long as the text.
  void setTextArea(Size area);
  Size textArea() const;
  void setLineHeight(double factor);
  const TextStyle& style() const;

  // The colour of the letters, apart from the node's own colour.
  void setTextColor(Color color);
  Color textColor() const;
  void setOutline(Color color, double width);
  void setShadow(Color color, Point offset, double blur = 0);
  void clearEffects();

  // The text's own size, whatever size the node was given.
  Size contentSize() const;
  int lineCount() const;
  // What the markup reserved and linked: records {metatype, name, custom, param, rect, scale,
  // offsetcx, offsetcy}, in points from the lower left.
  Table metaInfo() const;

  void draw(Canvas& canvas) override;

 protected:
  Ref<Node> blank() const override;
  void copyFrom(const Node& other) override;

 private:
  struct Content;
  Content* content_;
};
