#include "app/facade/costs/purchaseFlows.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/panelDef.h"
#include "app/state/player/settingCtrl.h"

// A panel that may not open never answers: the flow goes on as if the player had declined.

Tab tabBuildCreateResBuy(double resToGold, const Table& resTable, int resBuyType) {
  return {
      {"s1",
       [=](Context& c) {
         auto panel = VornDCreatePanel("buildCreateResBuy");
         panel->initData({Table{{"resToGold", resToGold}, {"retCostRes", resTable}}, resBuyType});
         panel->call("setBuyResCallBack", {Value([flow = Weak<Context>(&c)](const Args&) {
                       if (Ref<Context> waiting = flow.lock()) waiting->output({true});
                     })});
         c.call(panel->tabShow(), "s2");
       }},
      {"s3", [](Context& c) { c.call(g_t::skipFrames(1), "s4"); }}};
}

Tab tabBuyBuilderEx(double costTime) {
  return {{"s1", [](Context& c) { c.call(g_t::delay(0.1), "s2"); }},
          {"s3",
           [=](Context& c) {
             auto panel = VornDCreatePanel("zym_buildQueueSourceView");
             panel->initData({costTime});
             const FlowEnd end = c.ending();
             panel->call("setHandle", {Value([end](const Args& args) {
                           end({args[0].num(-1) == MSGBOX_CALLBACK_YES});
                         })});
             if (!panel->show()) end({false});
           }},
          {"event", g_t::empty_event}};
}

namespace {

void askForPassword(const FlowEnd& end) {
  auto panel = VornDCreatePanel("gameSecondPasswordConfirmView");
  panel->call("setCallBack", {Value([end](const Args& args) { end({args[0]}); })});
  if (!panel->show()) end({Value()});
}

void offerPassword(const FlowEnd& end) {
  auto answered = [end](int result) {
    if (result != MSGBOX_CALLBACK_YES) return end({Value()});
    VornDCreatePanel("gameSecondPasswordView")->show();
    end({Value(), true});
  };
  Handle<commonPromptBox> box =
      VornDShowMsgBox(i18n("securitycode_text_01"), i18n("common_text_477"),
                      i18n("securitycode_btn_09"), answered, {.isTouchCloseSelf = true});
  if (!box->isOnStage()) end({Value()});
}

}  // namespace

Tab tabSecondPwdConfirm() {
  return {{"s1",
           [](Context& c) {
             bool hasPassword = module<settingCtrl>().checkHaveSecondaryPassword();
             (hasPassword ? askForPassword : offerPassword)(c.ending());
           }},
          {"event", g_t::empty_event}};
}
