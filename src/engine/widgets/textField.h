// One or more lines of text written by the player. A tap opens the keyboard, a touch elsewhere
// closes it. Setting the text by code raises no event except `SizeChanged`.
#pragma once

#include <string>

#include "engine/pictures/sprite.h"
#include "engine/text/text.h"
#include "engine/widgets/keyboard.h"

enum class EditEvent { Began, Changed, Ended, Return, SizeChanged };
// `Any` allows several lines; Return begins a new one.
enum class InputMode { Any, Email, Numeric, Phone, Url, Decimal, SingleLine };
enum class InputFlag { Password, Sensitive, CapitalWords, CapitalSentences, CapitalLetters, None };

class TextField : public Image {
 public:
  TextField();
  const char* kind() const override { return "TextField"; }

  std::string text() const { return text_; }
  // The text, including a word that is still being composed. That word becomes a part of `text`
  // once it is chosen, or when the field is left.
  std::string written() const;
  void setText(std::string_view text);
  // In characters; 0 means no limit.
  void setMaxLength(int characters) { maxLength_ = characters; }
  int maxLength() const { return maxLength_; }
  void setInputMode(InputMode mode);
  void setInputFlag(InputFlag flag);
  // Lets the field grow upwards with its lines, between these heights in points.
  void setGrowth(double least, double most);

  void setPlaceholder(std::string_view text);
  std::string placeholder() const { return placeholder_; }
  void setPlaceholderColor(Color color);
  void setPlaceholderSize(double size);
  void setTextColor(Color color);
  Color textColor() const { return textColor_; }
  void setFontSize(double size);
  double fontSize() const { return fontSize_; }
  void setFont(std::string_view file);
  std::string font() const { return font_; }
  void setAlign(Align align);
  void setVerticalAlign(VerticalAlign align);
  Align align() const { return align_; }
  VerticalAlign verticalAlign() const { return verticalAlign_; }

  void onEdit(Fn<void(EditEvent)> handler) { handler_ = std::move(handler); }
  void openKeyboard();
  void closeKeyboard();
  bool isEditing() const { return Keyboard::get().field() == this; }

  // Called by the keyboard.
  void insert(std::string_view text);
  void compose(std::string_view word);
  bool isComposing() const { return !composed_.empty(); }
  void press(Keyboard::EditingKey key);
  void keyboardToggled(bool isOpen);

  using Node::setSize;
  void setSize(Size size) override;
  void touched(const Touch& touch) override;

 protected:
  ~TextField() override;
  Ref<Node> blank() const override { return make<TextField>(); }
  void copyFrom(const Node& other) override;
  void onExit() override;

 private:
  // The nodes that make up the field, created on first use. A copy of the field gets copies of
  // them.
  struct Parts {
    Node* window;  // cuts the text off at the field's edges
    Text* label;
    Node* cursor;
  };
  Parts parts();
  TextStyle style(bool isPlaceholder) const;
  // Returns what the input mode accepts of a typed letter.
  std::string taken(std::string_view letter) const;
  std::string shownText() const;
  void erase(std::size_t from, std::size_t to);
  void changed();
  void show();
  void placeCursor(Parts& parts);
  // Returns the place in the text nearest to a point of the label.
  std::size_t placeAt(Point inLabel);

  std::string text_, placeholder_, font_;
  std::string composed_;    // a word still being composed, shown at the cursor
  std::size_t cursor_ = 0;  // in bytes
  Fn<void(EditEvent)> handler_;
  double fontSize_ = 24, placeholderSize_ = 0;
  double leastHeight_ = 0, mostHeight_ = 0;
  Color textColor_, placeholderColor_{166, 166, 166};
  int maxLength_ = 0;
  int outside_ = 0;  // the listener that closes the keyboard
  TimerId blinking_ = 0;
  Align align_ = Align::Left;
  VerticalAlign verticalAlign_ = VerticalAlign::Center;
  InputMode mode_ = InputMode::SingleLine;
  InputFlag flag_ = InputFlag::None;
};

// A text field that is created with its size and frame.
class EditBox : public TextField {
 public:
  EditBox() = default;
  EditBox(Size size, std::string_view frame) {
    setSize(size);
    setFrame(frame);
  }
  const char* kind() const override { return "EditBox"; }

 protected:
  Ref<Node> blank() const override { return make<EditBox>(); }
};
