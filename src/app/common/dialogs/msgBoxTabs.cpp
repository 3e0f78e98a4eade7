/*
 * Turns message boxes into steps of a flow by tying a box's callbacks to the context that runs the
 * step. ask opens the box and makes sure that the step can end even if the box doesn't open.
 * tabMsgBox ends with the answer as its output, while tabMsgBoxEventMode passes answers upward and
 * ends on closing. tabMsgBoxFailWithFeedback runs the latter as a substep and reacts to its
 * messages.
 */
#include "app/common/dialogs/msgBoxTabs.h"

#include <memory>

#include "app/common/device/sdkHooks.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/language/i18n.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "app/constdef/analyticsDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/wholeDefine.h"

namespace {

constexpr const char* kAnswer = "EVENT_MSG_BOX";

struct Question {
  std::string msg, yes, no;
  bool hasNoMoreTip;
  Table extraParms;
};

// Shows the question in a message box. If the box isn't allowed to open, calls `closed` at once.
void ask(Context& c, const Question& question, MsgBoxHandler answered, Fn<void()> closed) {
  Handle<commonPromptBox> box =
      VornDShowMsgBox(question.msg, question.yes, question.no, std::move(answered),
                      {.isShowNoMoreTip = question.hasNoMoreTip});
  // Stored before the stage check, so getPanel has the box even when it wasn't allowed to open.
  c.v.set("panel", Value(box.get()));
  box->setExtraParms(question.extraParms);
  // A box that never opened would never close, and the step would wait for its close handler
  // forever.
  if (!box->isOnStage()) return closed();
  box->setPanelCloseHandler(std::move(closed));
}

Value panelOf(Context& c) { return c.v["panel"]; }

}  // namespace

Tab tabMsgBox(const std::string& showMsg, const std::string& yesBtnTitle,
              const std::string& noBtnTitle, bool noMoreTip, const Table& extraParms) {
  Question question{showMsg, yesBtnTitle, noBtnTitle, noMoreTip, extraParms};
  return {{"s1",
           [question](Context& c) {
             const FlowEnd end = c.ending();
             // Shared by both callbacks, so that closing reports the option as the latest answer
             // left it, or false if none came.
             auto isSpared = std::make_shared<bool>(false);
             ask(
                 c, question,
                 [end, isSpared](int result, commonPromptBox& box) {
                   *isSpared = box.getIsNoMoreTipOptionChecked();
                   // An answer other than yes or no only records the option; the step runs on
                   // until the box closes.
                   if (result == MSGBOX_CALLBACK_YES)
                     end({true, *isSpared, gMsgBoxCloseType::comfirm});
                   if (result == MSGBOX_CALLBACK_NO)
                     end({false, *isSpared, gMsgBoxCloseType::cancel});
                 },
                 [end, isSpared] {
                   end({false, *isSpared, gMsgBoxCloseType::close});
                 });
           }},
          {"event", g_t::empty_event},
          {"getPanel", &panelOf}};
}

Tab tabMsgBoxEventMode(const std::string& showMsg, const std::string& yesBtnTitle,
                       const std::string& noBtnTitle, bool noMoreTip, const Table& extraParms) {
  Question question{showMsg, yesBtnTitle, noBtnTitle, noMoreTip, extraParms};
  return {{"s1",
           [question](Context& c) {
             ask(
                 c, question,
                 [flow = Weak<Context>(&c)](int result) {
                   // The box may outlive the step; the weak reference then fails to lock and the
                   // answer is dropped.
                   if (Ref<Context> running = flow.lock())
                     running->upwardNotify(Table{{"name", kAnswer}, {"btn_type", result}});
                 },
                 [end = c.ending()] { end(); });
           }},
          {"event", g_t::empty_event},
          {"getPanel", &panelOf}};
}

Tab tabMsgBoxFailWithFeedback(const std::string& msg, const std::string& yesTitle,
                              const std::string& feedback) {
  return {{"s1",
           [=](Context& c) {
             c.call(tabMsgBoxEventMode(msg, yesTitle, i18n("common_text_1029")), "s2");
           }},
          {"s2_event", [feedback](Context&, const Value& message) {
             // Other messages return false; either button's answer returns true, but only the
             // second opens the feedback page.
             if (!(message["name"] == kAnswer)) return false;
             if (message["btn_type"] == MSGBOX_CALLBACK_NO) {
               sdkHooks().openFeedback(feedback);
               sdkHooks().logEvent(TDonEvent::click_feedback, {});
             }
             return true;
           }}};
}
