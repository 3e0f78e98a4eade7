// The message box: a text, up to two buttons, and whatever else its callers ask for.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "app/common/panels/touchBaseView.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

class CheckBox;
class commonPromptBox;

// The view whose function this is, if it was given by `own`.
template <class F>
std::optional<Weak<View>> ownerOf(const F& function) {
  if constexpr (requires { function.owner; }) return function.owner;
  return {};
}

// Hears the player's answer: a MSGBOX_CALLBACK_* value, and the box for those who ask it more.
class MsgBoxHandler : public Fn<void(int result, commonPromptBox& box)> {
 public:
  using Base = Fn<void(int, commonPromptBox&)>;
  MsgBoxHandler() = default;
  template <class F>
  requires std::is_invocable_v<F&, int, commonPromptBox&> MsgBoxHandler(F f)
      : Base(f), asker(ownerOf(f)) {}
  template <class F>
  requires(std::is_invocable_v<F&, int> && !std::is_invocable_v<F&, int, commonPromptBox&>)
      MsgBoxHandler(F f)
      : Base([f](int result, commonPromptBox&) mutable { f(result); }), asker(ownerOf(f)) {}

  // Without the view that asked, no answer changes anything: then the box closes.
  bool isHeard() const { return !asker || (*asker && (*asker)->isOnStage()); }

  std::optional<Weak<View>> asker;
};

// Pictures of a button's states.
struct MsgBoxButtonStyle {
  std::string normal, pressed, cancel;
};

struct MsgBoxData {
  std::string title = {};
  std::optional<Align> align = {};
  MsgBoxButtonStyle yesStyle = {}, noStyle = {};
  double delayTouch = 0;
  bool canNotClose = false;     // the player can't leave without an answer
  bool canNotBtnClose = false;  // an answer leaves the box open; whoever hears it closes it
  int basePanelPowerValue = 1;
  std::optional<std::string> otherBtn = {};  // the title of a third button
};

struct MsgBoxContent {
  std::string msg;
  std::string yes = {}, no = {};  // without a title there is no button
  MsgBoxHandler handle = {};
  MsgBoxData data = {};
  std::optional<Align> align = {};
  bool isShowNoMoreTip = false;
  bool isRichText = false;
};

class commonPromptBox : public touchBaseView {
 public:
  void initData(const Args& data) override;  // the content as a record
  void initData(const MsgBoxContent& content);
  static MsgBoxContent contentOf(const Table& record);
  void setHandle(MsgBoxHandler handle) { handle_ = std::move(handle); }

  // The option to be spared this box from now on.
  bool getIsNoMoreTipOptionChecked() const;
  void setNoMoreTipSelected(bool isSelected);
  void setNoMoreTipText(const std::string& text);
  void setNomoreTipNodePosX(double x);

  // A line of markup that can be tapped.
  void setHyperLink(const std::string& text, Fn<void()> callback);
  // Keeps a price in the message current: {key, …parameters}, whose `num` falls from `gold` with
  // what is left of the time.
  struct Timing {
    double gold, curTime, totalTime;
  };
  void setTimerText(const std::string& key, const Table& params, const Timing& timing);
  void setTextWarmming(const std::string& text, bool isRichText = false);
  void setLabelUsingHtml(const std::string& text);
  void setBtnYesImg(std::string_view frame);
  void setNoBtnLabelSize();  // fits the second button's title into it
  // Runs when the box has closed, for whatever reason; after an answer was heard.
  void setPanelCloseHandler(Fn<void()> handler) { closeHandler_ = std::move(handler); }
  void setExtraParms(const Table& params) { node().fields().merge(params); }
  void hideClickSound(bool isHidden) { isSilent_ = isHidden; }
  // How high the box may become before its message scrolls.
  void setMaxHeight(double height);

  void onMessageListener() override;
  void onCloseByReturnBtn() override;
  void onExitPanel() override;

  Child<Text> labelTitle{this, "Text_title"};
  Child<Text> labelMsg{this, "Text_msg"};
  Child<ScrollView> scrollMsg{this, "ScrollView_msg"};
  Child<Button> btnYes{this, "Button_yes"};
  Child<Button> btnNo{this, "Button_no"};
  Child<Node> touchPanel{this, "Panel_box"};

 protected:
  void ctor(const Args& params) override;
  void closeByPlayer() override;
  // Places everything under each other, and makes the box as high as that.
  void arrange();
  // What stands between the buttons and the message, from below; hidden nodes take no room.
  virtual std::vector<Node*> lines();

 private:
  void bindButton(Button& button, const std::string& title, const MsgBoxButtonStyle& style,
                  int result);
  void answer(int result);
  double arrangeButtons(double bottom);
  double arrangeLine(Node& line, double bottom);

  Child<Text> labelWarning_{this, "Text_warming"};
  Child<Text> labelLink_{this, "Text_link"};
  Child<Node> noMoreTip_{this, "Node_noMoreTip"};
  Child<CheckBox> checkBox_{this, "CheckBox_noMoreTip"};
  Child<Text> labelNoMoreTip_{this, "Text_noMoreTip"};
  Child<Button> btnOther_{this, "Button_other"};
  Child<Button> btnClose_{this, "Button_close"};
  MsgBoxHandler handle_;
  Fn<void()> closeHandler_;
  double maxHeight_ = 760;
  bool canNotClose_ = false;
  bool canNotBtnClose_ = false;
  bool isSilent_ = false;
  bool isAnswered_ = false;
};
