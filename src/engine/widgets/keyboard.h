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
  enum class EditingKey { Erase, Delete, Left, Right, Home, End, Enter };
  void press(EditingKey key);

  // How the platform shows and hides its keyboard.
  void onToggle(Fn<void(TextField* field)> handler) { toggle_ = std::move(handler); }

 private:
  Weak<TextField> field_;
  Fn<void(TextField*)> toggle_;
};
