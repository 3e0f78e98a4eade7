/*
 * Opens the game's dialogs: a box is created by class name, filled with its data and then shown.
 * Plain prompts share one route, in which the content says what the box contains and showBox
 * applies how it opens. The other panels are filled through initData with a table or a positional
 * list, whose keys or order must match what the panel reads. Answers come back through the handler
 * that the caller passes in, not through the return value.
 */
#include "app/common/dialogs/msgBox.h"

#include "app/common/device/serverConfig.h"
#include "app/common/dialogs/commonBuyBox.h"
#include "app/common/language/i18n.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/gameFlow.h"
#include "app/constdef/panelDef.h"

namespace {

// Applies only the options about the window; those about the content must already be in `content`.
// An unset hideClickSound leaves the box's own setting alone, which differs from passing false.
Handle<commonPromptBox> showBox(std::string_view className, const MsgBoxContent& content,
                                const MsgBoxOptions& options) {
  Handle<commonPromptBox> box = createView<commonPromptBox>(className);
  box->initData(content);
  if (options.isTouchCloseSelf) box->setEnableTouchCloseSelf(true);
  if (options.hideClickSound) box->hideClickSound(*options.hideClickSound);
  box->show(options.parent);
  return box;
}

MsgBoxContent contentOf(const std::string& msg, const std::string& yes, const std::string& no,
                        MsgBoxHandler handle, const MsgBoxOptions& options) {
  MsgBoxContent content{msg, yes, no, std::move(handle), options.data, options.align};
  content.isShowNoMoreTip = options.isShowNoMoreTip;
  content.isRichText = options.isRichText;
  return content;
}

// Wraps a typed handler so that it can travel in a table; the first argument becomes the integer
// answer.
Function answerOf(const Fn<void(int)>& handle) {
  return [handle](const Args& args) {
    handle(args[0].integer());
    return Value();
  };
}

// Replaces each "%s" with the next value.
std::string formatted(std::string text, const std::vector<std::string>& values) {
  // Searching resumes behind each inserted value, so a "%s" inside a value isn't replaced. For
  // "a/%s/b/%s" with 1 and 2, the first hit is at 2, the search goes on from 3, and the next hit
  // at 6 gives "a/1/b/2". Surplus values are dropped and surplus placeholders stay.
  std::size_t at = 0;
  for (const std::string& value : values) {
    at = text.find("%s", at);
    if (at == text.npos) break;
    text.replace(at, 2, value);
    at += value.size();
  }
  return text;
}

}  // namespace

MsgBoxHandler onYes(Fn<void()> act) {
  return [act = std::move(act)](int answer) {
    if (answer == MSGBOX_CALLBACK_YES) act();
  };
}

Handle<commonPromptBox> VornDShowMsgBox(const std::string& showMsg, const std::string& yesBtnTitle,
                                        const std::string& noBtnTitle, MsgBoxHandler handle,
                                        const MsgBoxOptions& options) {
  return showBox("commonPromptBox",
                 contentOf(showMsg, yesBtnTitle, noBtnTitle, std::move(handle), options), options);
}

Handle<commonPromptBox> VornDShowMsgBoxTableParam(const Table& param) {
  // Works on a copy so that the caller's record doesn't gain the four keys added here; entries
  // such as data keep their names.
  Table content = param.copy();
  content.set("msg", param["showMsg"]);
  content.set("yes", param["yesBtnTitle"]);
  content.set("no", param["noBtnTitle"]);
  content.set("handle", param["callBackHandle"]);
  MsgBoxOptions options;
  options.isTouchCloseSelf = param["isTouchCloseSelf"].isTrue();
  Value silence = param["hideClickSound"];
  if (!silence.isNothing()) options.hideClickSound = silence.isTrue();
  // This reference holds the node while options carries a bare pointer to it.
  Ref<Node> parent = param["parent"].object<Node>();
  options.parent = parent.get();
  return showBox("commonPromptBox", commonPromptBox::contentOf(content), options);
}

Handle<commonPromptBox> VornDShowTopAlertMsgBox(const std::string& showMsg,
                                                const std::string& yesBtnTitle,
                                                const std::string& noBtnTitle, MsgBoxHandler handle,
                                                MsgBoxOptions options) {
  // Replaces any parent the caller gave; options is taken by value, so the caller's copy is
  // unaffected.
  options.parent = alertLayer();
  return VornDShowMsgBox(showMsg, yesBtnTitle, noBtnTitle, std::move(handle), options);
}

Handle<commonPromptBox> VornDShowHelpMsgTip(const std::string& showMsg,
                                            const HelpMsgOptions& other) {
  MsgBoxOptions options;
  options.data.title = other.title;
  options.align = other.align;
  options.isRichText = other.isRichText;
  return VornDShowMsgBox(showMsg, {}, {}, {}, options);
}

Handle<commonPromptBox> VornDShowFixWindow(const std::string& title,
                                           const std::vector<std::string>& msgtbl) {
  std::string message;
  // Comparing addresses finds the first paragraph even if a later one has the same text: {"a",
  // "a"} becomes "a", a blank line, "a". An empty list skips the loop, so front() is never
  // reached.
  for (const std::string& paragraph : msgtbl)
    message += (&paragraph == &msgtbl.front() ? "" : "\n\n") + paragraph;
  return VornDShowMsgBox(message, i18n("common_text_204"), {}, {}, {.data = {.title = title}});
}

Handle<commonPromptBox> VornDShowMsgAllianceBox(const std::string& showMsg,
                                                const std::string& yesBtnTitle,
                                                const std::string& noBtnTitle, MsgBoxHandler handle,
                                                const MsgBoxOptions& options) {
  // The default options at the end mean that parent, touch closing and click sound from `options`
  // don't apply here; the data, alignment and text settings do, through contentOf.
  return showBox("commonPromptAllianceBox",
                 contentOf(showMsg, yesBtnTitle, noBtnTitle, std::move(handle), options), {});
}

Handle<commonPromptBox> VornDShowPopNotificationBox(const std::string& showMsg,
                                                    const std::string& yesBtnTitle,
                                                    const std::string& noBtnTitle,
                                                    MsgBoxHandler handle, const MsgBoxData& data) {
  MsgBoxOptions options{.data = data};
  return showBox("commonPopNotification",
                 contentOf(showMsg, yesBtnTitle, noBtnTitle, std::move(handle), options), {});
}

Handle<basePanel> VornDShowAllianceBuildMsgBox(const std::string& showMsg, const Table& res,
                                               const Function& handle, const Table& extraParms) {
  Handle<basePanel> box = VornDCreatePanel("allianceMainBuildNoticeView");
  // The handle can be empty here, so a caller must test it before use.
  if (!box) return box;
  box->call("initExtraParms", {extraParms});
  box->initData({Table{{"msg", showMsg}, {"handle", handle}, {"res", res}}});
  box->show();
  return box;
}

Handle<basePanel> VornDShowSystemMsg(int style, const Table& table) {
  Handle<basePanel> box = VornDCreatePanel("commonSystemMsgBox");
  box->call("setViewType", {style});
  box->initData({table});
  box->show();
  box->node().setZ(2);
  return box;
}

Handle<basePanel> VornDInputBox(const std::string& title, const std::string& default_,
                                const std::string& detail, int maxCharLen,
                                Fn<void(const std::string&)> handl, bool noUseDefault) {
  Handle<basePanel> box = VornDCreatePanel("commonInputBox");
  Function handler = [handl](const Args& args) {
    handl(args[0].text());
    return Value();
  };
  // The panel receives these by position, so their order is part of the contract.
  box->initData({title, default_, detail, maxCharLen, handler, noUseDefault});
  box->show();
  return box;
}

Handle<basePanel> VornDShowBuyBox(const std::string& msg, double gold, const std::string& yesTitle,
                                  MsgBoxHandler handle, const BuyBoxOptions& options) {
  Handle<basePanel> box = VornDCreatePanel("commonBuyBox");
  commonBuyBox& question = *box.as<commonBuyBox>();
  // The handler is set on the object and not passed in the table below; the qualified name selects
  // the base class's setter.
  question.commonPromptBox::setHandle(std::move(handle));
  box->initData({Table{{"msg", msg},
                       {"gold", gold},
                       {"title", yesTitle},
                       {"parameter", options.parameter},
                       {"costTime", options.costTime},
                       {"msgEx", options.msgEx}}});
  // These adjust the box after initData has filled it and before it is shown; an unset canBuy
  // leaves the button as the box made it.
  if (options.canBuy) question.setBtnBuy(*options.canBuy);
  if (!options.handleTool.isNothing()) question.setUseToolStyle(options.handleTool);
  if (!options.msgEx.empty()) question.setMsgExText(options.msgEx);
  box->show();
  return box;
}

Handle<basePanel> VornDShowSpeedUpBox(const Table& queueData, const Fn<void(int)>& handle,
                                      const std::string& showMsg, const Table& argv) {
  Handle<basePanel> box = VornDCreatePanel("commonSpeedUpBox");
  box->initData({Table{
      {"msg", showMsg}, {"handle", answerOf(handle)}, {"data", queueData}, {"tableArgv", argv}}});
  box->show();
  return box;
}

void VornDShowWebView(const std::string& webUrl, const std::string& title,
                      const std::string& htmlString) {
  // The arguments go in at creation, where gameWebView::ctor turns them into the page, so no
  // initData call is needed.
  VornDCreatePanel("gameWebView", {}, {webUrl, title, htmlString})->show();
}

std::string VornDGetWebMaintainURL(KingdomId kid, const std::string& lang) {
  // The values fill the placeholders in this order: app id, kingdom, language.
  return formatted(gSvrConfig()["WebMaintainURL"].text(),
                   {gSvrConfig()["appId"].text(), kid.text(), lang});
}

Handle<basePanel> VornDShowPlayerOperatePanel(const std::string& name, const Table& data,
                                              const Table& other, const Function& handle) {
  Handle<basePanel> menu = VornDCreatePanel("chatPopupMenu");
  menu->initData({Table{{"name", name}, {"data", data}, {"other", other}}});
  menu->call("setHandle", {handle});
  menu->show();
  return menu;
}
