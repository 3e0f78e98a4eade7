// A line of the conversation with a companion over coffee. Its text is typed out letter by letter,
// and a question has up to three answers.
#pragma once

#include <vector>

#include "app/common/panels/baseView.h"
#include "app/state/companions/beautyltCtrl.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"

class beautyDialogNode : public baseView {
 public:
  enum eDialogType { statement = 1, doubt = 2 };

  // Must be called before the line is added to the screen. `closeHandle` is called whenever the
  // line leaves the screen.
  void initData(const BeautyTalk& data, Fn<void()> closeHandle,
                Fn<void(const BeautyTalkOption&)> clickOptHandle = {});
  // Makes the line slide in from below.
  void needOpenAction();
  Button* getSecondBtn() const { return buttons_[1].get(); }

  void onEnterOther() override { initView(); }
  void onExitOther() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  enum eActionTag { acAutoClose = 1003 };
  void initView();
  void type();
  void firstTouchHandle();
  void secondTouchHandle();
  void whenShowAllText();
  void showAnswers();
  void needBtnsAction();
  void answer(std::size_t button);

  Child<Node> speaker_{this, "Node_text_name"}, skip_{this, "Node_skip"};
  Child<Node> mask_{this, "Size_Panel_touch_mask"}, buttonGroup_{this, "Node_btns"};
  Child<Text> content_{this, "Text_content"};
  Child<Button> buttons_[3] = {{this, "Button_1"}, {this, "Button_2"}, {this, "Button_3"}};

  BeautyTalk data_;
  std::vector<BeautyTalkOption> arrSortOpts_;
  Fn<void()> closeHandle_, maskHandle_;
  Fn<void(const BeautyTalkOption&)> clickOptHandle_;
  double delayPlay_ = 0.25;
  bool isOpening_ = false;
};
