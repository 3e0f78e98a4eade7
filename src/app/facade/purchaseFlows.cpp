/*
 * Builds tabs that open a panel or a box, wait for the player and output his answer. The callbacks
 * hold the flow weakly, so an answer that comes after the flow is gone does nothing. The builder
 * and password flows are closed by end(), which outputs the answer before it stops the flow; the
 * resource flow instead runs the panel's own tab as one of its steps.
 */
#include "app/facade/purchaseFlows.h"

#include "app/common/gameDefines.h"
#include "app/common/i18n.h"
#include "app/common/msgBox.h"
#include "app/common/panelFactory.h"
#include "app/common/tabMachine/g_t.h"
#include "app/state/settingCtrl.h"

namespace {

// Ends the flow with that answer, if it still waits. A panel that may not open never answers: the
// flow goes on as if the player had declined.
void end(const Weak<Context>& flow, Args answer) {
  Ref<Context> c = flow.lock();
  if (!c || c->isStopped()) return;
  c->output(std::move(answer));
  c->stop();
}

}  // namespace

Tab tabBuildCreateResBuy(double resToGold, const Table& resTable, int resBuyType) {
  // The table lists neither s2 nor s4, because s1 and s3 give these names to the tabs that they
  // call.
  return {
      {"s1",
       [=](Context& c) {
         auto panel = VornDCreatePanel("buildCreateResBuy");
         panel->initData({Table{{"resToGold", resToGold}, {"retCostRes", resTable}}, resBuyType});
         panel->call("setBuyResCallBack", {Value([flow = Weak<Context>(&c)](const Args&) {
                       // Outputs true but does not stop the flow. If the panel never calls back,
                       // this table outputs nothing.
                       if (Ref<Context> waiting = flow.lock()) waiting->output({true});
                     })});
         c.call(panel->tabShow(), "s2");
       }},
      {"s3", [](Context& c) { c.call(g_t::skipFrames, "s4", {}, {1}); }}};
}

Tab tabBuyBuilderEx(double costTime) {
  return {{"s1", [](Context& c) { c.call(g_t::delay, "s2", {}, {0.1}); }},
          {"s3",
           [=](Context& c) {
             auto panel = VornDCreatePanel("zym_buildQueueSourceView");
             panel->initData({costTime});
             panel->call("setHandle", {Value([flow = Weak<Context>(&c)](const Args& args) {
                           end(flow, {args[0].num(-1) == MSGBOX_CALLBACK_YES});
                         })});
             if (!panel->show()) end(&c, {false});
           }},
          {"event", g_t::empty_event}};
}

namespace {

void askForPassword(const Weak<Context>& flow) {
  auto panel = VornDCreatePanel("gameSecondPasswordConfirmView");
  panel->call("setCallBack", {Value([flow](const Args& args) { end(flow, {args[0]}); })});
  if (!panel->show()) end(flow, {Value()});
}

void offerPassword(const Weak<Context>& flow) {
  // The first value takes the place of the password and is nothing here, as the player has none
  // yet. The added true tells the caller that he agreed and was led to gameSecondPasswordView.
  auto answered = [flow](int result) {
    if (result != MSGBOX_CALLBACK_YES) return end(flow, {Value()});
    VornDCreatePanel("gameSecondPasswordView")->show();
    end(flow, {Value(), true});
  };
  Handle<commonPromptBox> box =
      VornDShowMsgBox(i18n("securitycode_text_01"), i18n("common_text_477"),
                      i18n("securitycode_btn_09"), answered, {.isTouchCloseSelf = true});
  if (!box->isOnStage()) end(flow, {Value()});
}

}  // namespace

Tab tabSecondPwdConfirm() {
  return {{"s1",
           [](Context& c) {
             bool hasPassword = module<settingCtrl>().checkHaveSecondaryPassword();
             (hasPassword ? askForPassword : offerPassword)(&c);
           }},
          {"event", g_t::empty_event}};
}
