#pragma once

#include "engine/widgets/textField.h"

// A field with its keyboard open; the player has deleted what was there.
inline TextField& emptied(Node& node) {
  auto& field = dynamic_cast<TextField&>(node);
  field.openKeyboard();
  while (!field.text().empty()) field.press(Keyboard::EditingKey::Erase);
  return field;
}
