// Message boxes for flows: the next step follows when the player has answered.
#pragma once

#include <string>

#include "app/common/tabMachine/tab.h"

// Outputs whether the first button was pressed, whether the option not to show the box again was
// checked, and a gMsgBoxCloseType. The operation `getPanel` returns the box.
Tab tabMsgBox(const std::string& showMsg, const std::string& yesBtnTitle = {},
              const std::string& noBtnTitle = {}, bool noMoreTip = false,
              const Table& extraParms = {});
// Reports each answer to the flow above as {name = "EVENT_MSG_BOX", btn_type = a MSGBOX_CALLBACK_*
// value}, and ends when the box has closed. The operation `getPanel` returns the box.
Tab tabMsgBoxEventMode(const std::string& showMsg, const std::string& yesBtnTitle = {},
                       const std::string& noBtnTitle = {}, bool noMoreTip = false,
                       const Table& extraParms = {});
// Reports a failure to the player. The second button opens the feedback page; `feedback` tells that
// page where the player came from. Ends when the box has closed.
Tab tabMsgBoxFailWithFeedback(const std::string& msg, const std::string& yesTitle,
                              const std::string& feedback);
