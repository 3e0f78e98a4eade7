/*
 * Passes the text unchanged to `VornDShowMsgTip`, adding nothing of its own.
 */
#include "app/common/msgNotice.h"

#include "app/common/tips.h"

void msgNotice::notice(const std::string& text) { VornDShowMsgTip(text); }
