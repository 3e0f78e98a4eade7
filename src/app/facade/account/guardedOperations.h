// Prompts on the way to an operation: the second password, VIP levels, the trial's team, the
// notice bar.
#pragma once

#include <string>

#include "app/common/dialogs/commonPromptBox.h"

// Runs the operation with the second password, once the player has given it. Who has none may set
// one up, or go on with nothing.
void VornDCheckSecondaryPasswordOperate(Fn<void(const Value& password)> callFunc);
// Leads to the VIP centre.
Handle<commonPromptBox> VornDShowVipLvNotEnough(const std::string& content,
                                                const MsgBoxData& data = {});
void VornDCreateTrialMyTeamView();
// Hands a notice to the bar that scrolls over the screen.
void VornDCreateMarquee(const Table& data);
