// Prompts for the second password and for VIP levels, the panel with the player's team in a trial,
// and the bar that shows notices.
#pragma once

#include <string>

#include "app/common/dialogs/commonPromptBox.h"

// Runs the operation with the second password once the player has entered it. A player without one
// may set it up, or continue without: `password` is then nothing.
void VornDCheckSecondaryPasswordOperate(Fn<void(const Value& password)> callFunc);
// Shows a message with a button that leads to the VIP centre.
Handle<commonPromptBox> VornDShowVipLvNotEnough(const std::string& content,
                                                const MsgBoxData& data = {});
void VornDCreateTrialMyTeamView();
// Passes a notice to the bar that scrolls across the screen.
void VornDCreateMarquee(const Table& data);
