/*
 * Passes a notice on to VornDShowMsgTip, with its defaults for icon, target and options.
 */
#include "app/common/dialogs/msgNotice.h"

#include "app/common/dialogs/tips.h"

void msgNotice::notice(const std::string& text) { VornDShowMsgTip(text); }
