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

// The view that owns the function, if it was wrapped by `own`.
template <class F>
std::optional<Weak<View>> ownerOf(const F& function) {
  if constexpr (requires { function.owner; }) return function.owner;
  return {};
}

// Receives the player's answer as a MSGBOX_CALLBACK_* value and, if the function takes a second
// parameter, the box.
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

  // False when the view that asked no longer exists: an answer then has no effect, and the box
  // closes.
  bool isHeard() const { return !asker || (*asker && (*asker)->isOnStage()); }

  std::optional<Weak<View>> asker;
};

// The pictures of a button; `cancel` is shown while the button is disabled.
struct MsgBoxButtonStyle {
  std::string normal, pressed, cancel;
};

struct MsgBoxData {
  std::string title = {};
  std::optional<Align> align = {};
  MsgBoxButtonStyle yesStyle = {}, noStyle = {};
  double delayTouch = 0;
  bool canNotClose = false;     // the box can't be closed without an answer
  bool canNotBtnClose = false;  // an answer leaves the box open; the handler closes it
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

  // Whether the player has ticked the option not to see this message again.
  bool getIsNoMoreTipOptionChecked() const;
  void setNoMoreTipSelected(bool isSelected);
  void setNoMoreTipText(const std::string& text);
  void setNomoreTipNodePosX(double x);

  // Adds a line of markup that can be tapped.
  void setHyperLink(const std::string& text, Fn<void()> callback);
  // Shows the text `key` as the message, with a price that is updated every second: the parameter
  // `num` is `gold` times the fraction of `totalTime` that is left.
  struct Timing {
    double gold, curTime, totalTime;
  };
  void setTimerText(const std::string& key, const Table& params, const Timing& timing);
  void setTextWarmming(const std::string& text, bool isRichText = false);
  void setLabelUsingHtml(const std::string& text);
  void setBtnYesImg(std::string_view frame);
  void setNoBtnLabelSize();  // scales the second button's title to fit
  // Called when the box has closed for any reason, after the handler of the answer.
  void setPanelCloseHandler(Fn<void()> handler) { closeHandler_ = std::move(handler); }
  void setExtraParms(const Table& params) { node().fields().merge(params); }
  void hideClickSound(bool isHidden) { isSilent_ = isHidden; }
  // Limits the height of the box; a longer message scrolls.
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
  // Places all parts below each other and fits the height of the box to them.
  void arrange();
  // The nodes between the buttons and the message, from bottom to top; hidden ones take up no
  // space.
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
