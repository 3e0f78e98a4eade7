// A field for a whole number between two limits. What is written beyond them is mended when the
// player has done writing.
#pragma once

#include "engine/scene/view.h"
#include "engine/widgets/textField.h"

// Made over the field: createView<amountField>(&node().at("editbox_gold")).
class amountField : public View {
 public:
  // `hintKey` is a text with {min} and {max}; `changed` runs when the number stands.
  void init(int least, int most, const char* hintKey, Fn<void()> changed);
  // Holds the number below its limit already while it is written.
  void setCapsAtOnce() { capsAtOnce_ = true; }
  bool isEmpty() const { return field().text().empty(); }
  int value() const;
  // The number within its limits, which the field then shows.
  int check();

 private:
  TextField& field() const { return static_cast<TextField&>(node()); }
  void edited(EditEvent event);

  int least_ = 0, most_ = 0;
  bool capsAtOnce_ = false;
  Fn<void()> changed_;
};
