/*
 * Opens the download address from the server configuration, directly or after the player confirms
 * in a box. goToDownload does the opening on each path, and goByButton logs an event first. A box
 * that can't be closed goes through the system message box, the other through the ordinary one.
 */
#include "app/common/dialogs/forcedUpdate.h"

#include "app/common/device/coreHooks.h"
#include "app/common/device/sdkHooks.h"
#include "app/common/device/serverConfig.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/rules/gameDefines.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/panelDef.h"
#include "engine/system/native.h"

namespace {

void goToDownload() {
  std::string address = VornDGetDownLoadURL();
  // Without an address nothing opens, and the Android client must not exit with no page to show
  // for it.
  if (address.empty()) return;
  Native::current().openAddress(address);
  if (Native::current().platform() == "android") coreHooks().exitClient();
}

void goByButton() {
  sdkHooks().logEvent(TDonEvent::onClick_force_download, {});
  goToDownload();
}

}  // namespace

std::string VornDGetDownLoadURL() { return gSvrConfig()["appURL"].text(); }

void VornDUpdateDownload(bool showBox, bool canClose) {
  if (!showBox) return goByButton();
  if (!canClose) {
    VornDShowSystemMsg(1, {{"handle_yes",
                            [](const Args& pressed) -> Value {
                              // Nothing or an object counts as a plain press and is logged;
                              // MSGBOX_CALLBACK_YES opens the page without the event, and other
                              // values do nothing.
                              if (pressed[0].isNothing() || pressed[0].isObject()) {
                                goByButton();
                              } else if (pressed[0] == MSGBOX_CALLBACK_YES) {
                                goToDownload();
                              }
                              return {};
                            }},
                           {"handle_no", [](const Args&) -> Value {
                              sdkHooks().openFeedback("forceDownload");
                              return {};
                            }}});
    return;
  }
  VornDShowMsgBox(i18n("common_text_1437", {{"des", i18n("common_text_699")}}),
                  i18n("common_text_900"), i18n("common_text_185"),
                  [](int result) {
                    if (result == MSGBOX_CALLBACK_YES) goToDownload();
                  },
                  {.align = Align::Center});
}
