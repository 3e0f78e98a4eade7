// Opens message boxes and similar dialogs.
//
//   VornDShowMsgBox(i18n("common_text_4452"), i18n("common_text_204"), i18n("common_text_185"),
//                   onYes(own([this] { leave(); })));
#pragma once

#include "app/common/dialogs/commonPromptBox.h"
#include "app/constdef/ids.h"

// A handler that calls `act` for the answer "yes" and ignores all others.
MsgBoxHandler onYes(Fn<void()> act);
template <class F>
MsgBoxHandler onYes(Owned<F> act) {
  MsgBoxHandler handler = onYes(Fn<void()>(act));
  handler.asker = act.owner;
  return handler;
}

struct MsgBoxOptions {
  MsgBoxData data = {};
  std::optional<Align> align = {};
  bool isShowNoMoreTip = false;
  bool isRichText = false;
  bool isTouchCloseSelf = false;
  std::optional<bool> hideClickSound = {};
  Node* parent = nullptr;  // by default the layer of panels
};

Handle<commonPromptBox> VornDShowMsgBox(const std::string& showMsg,
                                        const std::string& yesBtnTitle = {},
                                        const std::string& noBtnTitle = {},
                                        MsgBoxHandler callBackHandle = {},
                                        const MsgBoxOptions& options = {});
// Like `VornDShowMsgBox`, with the arguments in a record: showMsg, yesBtnTitle, noBtnTitle,
// callBackHandle, data, …
Handle<commonPromptBox> VornDShowMsgBoxTableParam(const Table& param);
// Like `VornDShowMsgBox`, but above all panels.
Handle<commonPromptBox> VornDShowTopAlertMsgBox(const std::string& showMsg,
                                                const std::string& yesBtnTitle = {},
                                                const std::string& noBtnTitle = {},
                                                MsgBoxHandler callBackHandle = {},
                                                MsgBoxOptions options = {});

struct HelpMsgOptions {
  std::optional<Align> align = {};
  std::string title = {};
  bool isRichText = false;
};
Handle<commonPromptBox> VornDShowHelpMsgTip(const std::string& showMsg,
                                            const HelpMsgOptions& other = {});
// Shows paragraphs under a title.
Handle<commonPromptBox> VornDShowFixWindow(const std::string& title,
                                           const std::vector<std::string>& msgtbl);
Handle<commonPromptBox> VornDShowMsgAllianceBox(const std::string& showMsg,
                                                const std::string& yesBtnTitle = {},
                                                const std::string& noBtnTitle = {},
                                                MsgBoxHandler callBackHandle = {},
                                                const MsgBoxOptions& options = {});
Handle<commonPromptBox> VornDShowPopNotificationBox(const std::string& showMsg,
                                                    const std::string& yesBtnTitle = {},
                                                    const std::string& noBtnTitle = {},
                                                    MsgBoxHandler callBackHandle = {},
                                                    const MsgBoxData& data = {});
// Shows what an alliance building costs; `res` is the list of costs.
Handle<basePanel> VornDShowAllianceBuildMsgBox(const std::string& showMsg, const Table& res,
                                               const Function& callBackHandle,
                                               const Table& extraParms = {});
// Style 1 asks for a forced update; `table` is then {handle_yes, handle_no}.
Handle<basePanel> VornDShowSystemMsg(int style, const Table& table);
// Asks for a text, which the handler receives.
Handle<basePanel> VornDInputBox(const std::string& title, const std::string& default_ = {},
                                const std::string& detail = {}, int maxCharLen = 0,
                                Fn<void(const std::string&)> handl = {}, bool noUseDefault = false);

struct BuyBoxOptions {
  std::optional<bool> canBuy = {};
  Value parameter = {};
  Value handleTool = {};
  double costTime = 0;
  std::string msgEx = {};
};
Handle<basePanel> VornDShowBuyBox(const std::string& msg, double gold, const std::string& yesTitle,
                                  MsgBoxHandler handle, const BuyBoxOptions& options = {});
// Offers to speed up a queue, given by its record. `handle` receives MSGBOX_CALLBACK_SPEEDUP if the
// player does so.
Handle<basePanel> VornDShowSpeedUpBox(const Table& queueData, const Fn<void(int result)>& handle,
                                      const std::string& showMsg = {}, const Table& argv = {});
void VornDShowWebView(const std::string& webUrl, const std::string& title = {},
                      const std::string& htmlString = {});
std::string VornDGetWebMaintainURL(KingdomId kid, const std::string& lang);
// Opens the menu of actions for another player; `handle` receives the choice.
Handle<basePanel> VornDShowPlayerOperatePanel(const std::string& name, const Table& data,
                                              const Table& other, const Function& handle);
