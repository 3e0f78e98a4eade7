/*
 * Passes text and keys to the one field that is open, which it refers to weakly. Each call locks
 * the field first, so that it survives its own handlers.
 */
#include "engine/widgets/keyboard.h"

#include "engine/base/error.h"
#include "engine/widgets/textField.h"

Keyboard& Keyboard::get() {
  static auto* keyboard = new Keyboard;
  return *keyboard;
}

TextField* Keyboard::field() const { return field_.get(); }

void Keyboard::open(TextField& field) {
  if (field_ == &field) return;
  close();
  field_ = &field;
  // `field_` is already set, so text typed during this call reaches the new field.
  toggle_(&field);
  guarded([&] { field.keyboardToggled(true); });
}

void Keyboard::close() {
  Ref<TextField> field = field_.lock();
  if (!field) return;
  // `field_` is still set here, so that the last word arrives.
  toggle_(nullptr);
  // `toggle_` may deliver a last word, whose handler may close the keyboard.
  if (field_ != field.get()) return;
  field_ = nullptr;
  guarded([&] { field->keyboardToggled(false); });
}

void Keyboard::type(std::string_view text) {
  // Removes the unfinished word, which the text replaces.
  compose({});
  if (Ref<TextField> field = field_.lock()) guarded([&] { field->insert(text); });
}

void Keyboard::compose(std::string_view word) {
  if (Ref<TextField> field = field_.lock()) guarded([&] { field->compose(word); });
}

bool Keyboard::isComposing() const { return field_ && field_->isComposing(); }

void Keyboard::press(EditingKey key) {
  if (Ref<TextField> field = field_.lock()) guarded([&] { field->press(key); });
}
