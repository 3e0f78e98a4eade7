// Edit boxes in place of a layout's text fields, and their events.
#pragma once

#include <string>

#include "engine/widgets/textField.h"

struct EditBoxParams {
  Color fontColor = {0, 0, 0};
  Fn<void(EditEvent)> func = {};
  InputMode inputMode = InputMode::Any;
};
// Replaces the text field with an edit box.
Ref<TextField> VornDChangeToEditBox(TextField* sourceTfd, const EditBoxParams& params = {});
// Sets the placeholder to the largest font size, at most `fontSize`, at which `str` is narrower
// than `maxWidth`.
void VornDSetPlaceHolderFontSize(TextField& label, double maxWidth, const std::string& str,
                                 double fontSize);

// Calls `callback` for each event of the edit box; on Android one frame later, after the keyboard
// has dealt with the event.
void VornDRegisterScriptEditBoxHandler(TextField& editBox,
                                       Fn<void(EditEvent event, TextField& editBox)> callback);

// Whether the latest touch began while the keyboard was open. A touch beside the text field closes
// the keyboard and shouldn't also select or close something.
bool endsWriting();
