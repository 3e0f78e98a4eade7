/*
 * Puts a question or a panel between the player and what they asked for. The operation that needs
 * the second password travels as a callback, through the confirming panel if a password exists and
 * otherwise through a box that offers to set one up. The VIP box leads on to its page from its
 * button, while notices go straight to marqueeCtrl.
 */
#include "app/facade/account/guardedOperations.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/constdef/panelDef.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/player/settingCtrl.h"
#include "app/state/player/vipCtrl.h"

void VornDCheckSecondaryPasswordOperate(Fn<void(const Value&)> callFunc) {
  if (module<settingCtrl>().checkHaveSecondaryPassword()) {
    Handle<basePanel> confirm = VornDCreatePanel("gameSecondPasswordConfirmView");
    confirm->call("setCallBack", {[callFunc](const Args& password) -> Value {
                    if (!password[0].isNothing()) callFunc(password[0]);  // nothing if cancelled
                    return {};
                  }});
    confirm->show();
    return;
  }
  // Closing the box without an answer doesn't run the operation.
  VornDShowMsgBox(i18n("securitycode_text_01"), i18n("common_text_477"),
                  i18n("securitycode_btn_09"),
                  [callFunc](int result) {
                    // Setting up a password doesn't run the operation: callFunc isn't passed on to
                    // that panel, so the player has to start the operation again afterwards.
                    if (result == MSGBOX_CALLBACK_YES)
                      VornDCreatePanel("gameSecondPasswordView")->show();
                    // Continuing without a password passes an empty value, so callFunc must be
                    // able to handle one.
                    if (result == MSGBOX_CALLBACK_NO) callFunc({});
                  },
                  {.isTouchCloseSelf = true});
}

Handle<commonPromptBox> VornDShowVipLvNotEnough(const std::string& content,
                                                const MsgBoxData& data) {
  return VornDShowMsgBox(content, i18n(module<vipCtrl>().getBtnTextAccordiToVipActived()), "",
                         [](int result) {
                           if (result != MSGBOX_CALLBACK_YES) return;
                           VornDPlaySound();
                           VornDCreatePanel("vipCenterViewV2")->show();
                         },
                         {.data = data});
}

void VornDCreateTrialMyTeamView() {
  // While the panel is open, a further call leaves it as it is and doesn't initialise it again.
  if (VornDSearchPanelFromManagerByName("newTrialMyTeamView")) return;
  Handle<basePanel> team = VornDCreatePanel("newTrialMyTeamView");
  team->initData({});
  team->show();
}

void VornDCreateMarquee(const Table& data) { askModule("marqueeCtrl", "dispatchNotice", {data}); }
