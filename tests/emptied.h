#pragma once

#include "engine/widgets/textField.h"

// Opens the keyboard of a text field, deletes its text as a player would, and returns the field.
inline TextField& emptied(Node& node) {
  auto& field = dynamic_cast<TextField&>(node);
  field.openKeyboard();
  while (!field.text().empty()) field.press(Keyboard::EditingKey::Erase);
  return field;
}
