// Message boxes for flows: the next step follows when the player has answered.
#pragma once

#include <string>

#include "app/common/tabMachine/tab.h"

// Outputs whether the first button was pressed, whether the option to be spared the box was
// checked, and a gMsgBoxCloseType. Its operation `getPanel` gives the box.
Tab tabMsgBox(const std::string& showMsg, const std::string& yesBtnTitle = {},
              const std::string& noBtnTitle = {}, bool noMoreTip = false,
              const Table& extraParms = {});
// Tells each answer upward as {name = "EVENT_MSG_BOX", btn_type = a MSGBOX_CALLBACK_* value}, and
// ends when the box has closed. `getPanel` as above.
Tab tabMsgBoxEventMode(const std::string& showMsg, const std::string& yesBtnTitle = {},
                       const std::string& noBtnTitle = {}, bool noMoreTip = false,
                       const Table& extraParms = {});
// Tells of a failure; the second button leads to the feedback page, told that word of where the
// player comes from. Ends when the box has closed.
Tab tabMsgBoxFailWithFeedback(const std::string& msg, const std::string& yesTitle,
                              const std::string& feedback);
