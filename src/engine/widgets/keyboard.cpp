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
  toggle_(&field);
  guarded([&] { field.keyboardToggled(true); });
}

void Keyboard::close() {
  Ref<TextField> field = field_.lock();
  if (!field) return;
  field_ = nullptr;
  toggle_(nullptr);
  guarded([&] { field->keyboardToggled(false); });
}

void Keyboard::type(std::string_view text) {
  if (Ref<TextField> field = field_.lock()) guarded([&] { field->insert(text); });
}

void Keyboard::press(EditingKey key) {
  if (Ref<TextField> field = field_.lock()) guarded([&] { field->press(key); });
}
