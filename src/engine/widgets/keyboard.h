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

  // What the window tells.
  void type(std::string_view text);
  // A word that is being written and not yet chosen, as in Chinese; what is typed replaces it.
  void compose(std::string_view word);
  bool isComposing() const;
  // A phone erases a letter of several characters, such as an emoji, by one EraseCharacter each.
  enum class EditingKey { Erase, EraseCharacter, Delete, Left, Right, Home, End, Enter };
  void press(EditingKey key);

  // How the platform shows and hides its keyboard, which may still type as it goes.
  void onToggle(Fn<void(TextField* field)> handler) { toggle_ = std::move(handler); }

 private:
  Weak<TextField> field_;
  Fn<void(TextField*)> toggle_;
};
