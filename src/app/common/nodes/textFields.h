// Text fields made from those of a layout, and what happens to them.
#pragma once

#include <string>

#include "engine/widgets/textField.h"

struct EditBoxParams {
  Color fontColor = {0, 0, 0};
  Fn<void(EditEvent)> func = {};
  InputMode inputMode = InputMode::Any;
};
// Puts an edit box in the place of the text field.
Ref<TextField> VornDChangeToEditBox(TextField* sourceTfd, const EditBoxParams& params = {});
// The largest size, up to `fontSize`, at which the text is narrower than that.
void VornDSetPlaceHolderFontSize(TextField& label, double maxWidth, const std::string& str,
                                 double fontSize);

// Hears what happens to the box; on Android a frame later, when its keyboard is done.
void VornDRegisterScriptEditBoxHandler(TextField& editBox,
                                       Fn<void(EditEvent event, TextField& editBox)> callback);

// Whether the latest touch began while a field was written in. Beside the field it puts the
// keyboard away, and who only wants that mustn't choose or close something.
bool endsWriting();
