// The keyboard, real or on the screen, and the field that it writes into.
#pragma once

#include <string_view>

#include "engine/base/fn.h"
#include "engine/base/object.h"

class TextField;

class Keyboard {
 public:
  static Keyboard& get();

  TextField* field() const;  // null while closed
  bool isOpen() const { return field() != nullptr; }
  void open(TextField& field);
  void close();

  // Called by the window.
  void type(std::string_view text);
  // Sets a word that is being written but not yet chosen, as in Chinese. Typed text replaces it.
  void compose(std::string_view word);
  bool isComposing() const;
  // A phone erases a letter of several characters, such as an emoji, with one `EraseCharacter` for
  // each character.
  enum class EditingKey { Erase, EraseCharacter, Delete, Left, Right, Home, End, Enter };
  void press(EditingKey key);

  // Sets the function that shows the platform's keyboard for a field, or hides it when given null.
  // The keyboard may still type while it closes.
  void onToggle(Fn<void(TextField* field)> handler) { toggle_ = std::move(handler); }

 private:
  Weak<TextField> field_;
  Fn<void(TextField*)> toggle_;
};
