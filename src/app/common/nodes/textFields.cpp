/*
 * Swaps layout text fields for new edit boxes, shrinks placeholders to fit, and passes on edit
 * events. A touch listener also records whether the keyboard was open, because it may have closed
 * by the time `endsWriting` is asked.
 */
#include "app/common/nodes/textFields.h"

#include "engine/scene/action.h"
#include "engine/scene/touch.h"
#include "engine/system/native.h"
#include "engine/text/text.h"

Ref<TextField> VornDChangeToEditBox(TextField* source, const EditBoxParams& params) {
  if (!source) return nullptr;
  Ref<TextField> box = make<TextField>();
  box->setFrame("common_transparent.png");
  box->setSize(source->size());
  box->setPosition(source->position());
  box->setAnchor(source->anchor());
  box->setName(source->nameKey());
  box->setTextColor(params.fontColor);
  if (source->maxLength() > 0) box->setMaxLength(source->maxLength());
  if (params.func) box->onEdit(params.func);
  box->setInputMode(params.inputMode);
  box->setText(source->text());
  // Parent and z must be read before the source is removed. Callers should go on with the returned
  // box, which has the source's name but is a different object.
  if (Node* parent = source->parent()) parent->addChild(box, source->z());
  source->removeFromParent();
  return box;
}

void VornDSetPlaceHolderFontSize(TextField& label, double maxWidth, const std::string& str,
                                 double fontSize) {
  auto widthAt = [&](double size) {
    TextStyle style;
    style.size = size;
    return measureText(str, style).width;
  };
  while (fontSize > 1 && widthAt(fontSize) >= maxWidth) --fontSize;
  // The size went down in steps of 1 and stopped at 1 or just below, even if the text is still too
  // wide.
  label.setPlaceholderSize(fontSize);
}

void VornDRegisterScriptEditBoxHandler(TextField& editBox,
                                       Fn<void(EditEvent, TextField&)> callback) {
  bool isLater = Native::current().platform() == "android";
  editBox.onEdit([box = &editBox, callback, isLater](EditEvent event) {
    if (!isLater) return callback(event, *box);
    // The action captures copies of `callback` and the pointer, so it doesn't depend on the
    // handler that started it.
    box->run(sequence({delay(0), [=] { callback(event, *box); }}));
  });
}

namespace {

constexpr int kBeforeAll = -12000;

bool wasWriting = false;
const int listener = TouchDispatcher::get().listen(kBeforeAll, [](const Touch&) {
  wasWriting = Keyboard::get().isOpen();
  return false;
});

}  // namespace

bool endsWriting() { return wasWriting; }
