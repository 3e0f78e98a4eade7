/*
 * Builds flows for the tab machine that lead the player through a panel and output the result to
 * the caller. Some flows call the panel's own tab and go on in a later step once it has ended. The
 * others give `c.ending()` to the panel's callbacks and wait in an empty event until one of them
 * answers.
 */
#include "app/facade/costs/purchaseFlows.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/costs/buildQueueSourceView.h"
#include "app/facade/costs/costChecks.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/player/lordInfoCtrl.h"
#include "app/state/player/settingCtrl.h"

// If a flow's panel isn't allowed to open, no answer would ever come. The flow then goes on as if
// the player had declined.

Tab tabBuildCreateResBuy(double resToGold, const Table& resTable, int resBuyType) {
  return {
      {"s1",
       [=](Context& c) {
         auto panel = VornDCreatePanel("buildCreateResBuy");
         panel->initData({Table{{"resToGold", resToGold}, {"retCostRes", resTable}}, resBuyType});
         // The panel holds the flow only weakly, so a callback that comes after the flow has gone
         // does nothing. True is output only from here: closing the panel without buying outputs
         // nothing.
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
             auto panel = VornDCreatePanel("zym_buildQueueSourceView").as<buildQueueSourceView>();
             panel->initData({costTime});
             // The answer comes after this step has returned, so the handler keeps its own copy of
             // `end` instead of using the context.
             const FlowEnd end = c.ending();
             panel->setHandle([end](const Args& args) {
               end({args[0].num(-1) == MSGBOX_CALLBACK_YES});
               return Value();
             });
             if (!panel->show()) end({false});
           }},
          {"event", g_t::empty_event}};
}

namespace {

// The first argument of the panel's callback is passed on unchanged. An empty value stands for no
// password.
void askForPassword(const FlowEnd& end) {
  auto panel = VornDCreatePanel("gameSecondPasswordConfirmView");
  panel->call("setCallBack", {Value([end](const Args& args) { end({args[0]}); })});
  if (!panel->show()) end({Value()});
}

// No password is output on either answer, as none exists yet. After a yes, the second value true
// tells the caller that the view for setting one has been opened; the flow doesn't wait for that
// view.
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

// Both branches put the password, or an empty value, first in the output, so a caller must test
// that before going on.
Tab tabSecondPwdConfirm() {
  return {{"s1",
           [](Context& c) {
             bool hasPassword = module<settingCtrl>().checkHaveSecondaryPassword();
             (hasPassword ? askForPassword : offerPassword)(c.ending());
           }},
          {"event", g_t::empty_event}};
}

// Outputs only if there is enough gold. Otherwise `VornDEnoughGold` has already told the player
// what is missing, and the caller gets no output.
Tab tabBuyGoldIfNotEnough(double needGold) {
  return {{"s1", [needGold](Context& c) {
             if (VornDEnoughGold(needGold)) c.output({true, 0});
           }}};
}

Tab tabBuyPhysicalIfNotEnough(double needCount) {
  return {{"s1",
           [](Context& c) {
             Backpack bag = module<backpackCtrl>().getBackpack(gBackpackDef::PROPS);
             // A single one of these items in the bag is enough to open `physicalBuyView`. Without
             // any, the exchange view opens instead and is told what to exchange for.
             constexpr int kStaminaItems[] = {300401, 300402, 300403};
             bool hasItems = std::ranges::any_of(
                 kStaminaItems, [&](int item) { return bag.getItemCount(item) > 0; });
             auto panel = VornDCreatePanel(hasItems ? "physicalBuyView" : "physicalExchangeView");
             if (!hasItems) panel->initData({gPhysicalExchangeType::buyPhysical});
             c.call(panel->tabShow(), "s2");
           }},
          {"s3", [needCount](Context& c) {
             // Stamina is read again after the panel has closed, so the result reflects what the
             // player has now, whatever he did there.
             c.output({module<lordInfoCtrl>().getBaseInfo().physical() >= needCount});
           }}};
}

Tab tabExchangeStone(int runeTime) {
  return {{"s1",
           [runeTime](Context& c) {
             // Success is the server's message, not the closing of the panel. It is registered
             // before the panel opens, so an early answer isn't missed, and it stops the flow
             // after the output.
             c.registerMsg("MESSAGE_SERVER_FORGE_RUNE_EXCHANGE_USE", [](Context& c, const Table&) {
               c.output({true});
               c.thenStop();
             });
             auto panel = VornDCreatePanel("stoneExchangeAndForging");
             const FlowEnd end = c.ending();
             panel->call("initView", {runeTime == 1});
             // Closing the panel ends the flow with false, so a player who leaves without an
             // exchange doesn't keep the caller waiting.
             panel->call("setCloseCallBack", {Value([end](const Args&) { end({false}); })});
             if (!panel->show()) end({false});
           }},
          {"event", g_t::empty_event}};
}
