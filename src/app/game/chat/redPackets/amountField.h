// A field for a whole number between two limits. Numbers beyond them are corrected when the player
// has finished typing.
#pragma once

#include "engine/scene/view.h"
#include "engine/widgets/textField.h"

// Created on the text field: createView<amountField>(&node().at("editbox_gold")).
class amountField : public View {
 public:
  // `hintKey` is a text with {min} and {max}; `changed` runs after the number has been checked.
  void init(int least, int most, const char* hintKey, Fn<void()> changed);
  // Enforces the upper limit even while the player is typing.
  void setCapsAtOnce() { capsAtOnce_ = true; }
  bool isEmpty() const { return field().text().empty(); }
  int value() const;
  // Brings the number within its limits, shows it in the field, and returns it.
  int check();

 private:
  TextField& field() const { return static_cast<TextField&>(node()); }
  void edited(EditEvent event);

  int least_ = 0, most_ = 0;
  bool capsAtOnce_ = false;
  Fn<void()> changed_;
};
