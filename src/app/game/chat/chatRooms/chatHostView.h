// A screen in which the player writes: it makes room for the emoticons below the input bar, and
// closes them and the keyboard at a touch of the messages.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/chat/chatRooms/commonChatBg.h"
#include "app/game/chat/chatRooms/input/chatBottomView.h"
#include "app/game/chat/chatRooms/input/chatEmotionPageView.h"
#include "app/game/chat/chatRooms/list/chatScrollView.h"

class chatHostView : public basePanel, public ChatDelegate {
 public:
  void openEmotionUI() override;
  void hideEmotionUI() override;
  void showKeyboardMask() override;
  void hideKeyboardMask(double delayTime = 0) override;
  void placeMask() override;
  double emotionOffsetX() const override;
  void onCloseByReturnBtn() override;

 protected:
  static constexpr double kMoveTime = 0.25;
  // For the constructor.
  void initHost(const std::string& title);
  // The bar that shows now; null when none does.
  virtual chatBottomView* bottomView() const = 0;
  // Raises messages and bar above their places.
  virtual void offsetPage(double y) = 0;
  virtual double maskRise() const { return 0; }
  bool isOpenEmotion() const { return isOpenEmotion_; }
  // What lies over the talk, or below its bar; false when nothing is open there.
  virtual bool closeSheet();
  // The chat becomes the open one, until the screen closes; later calls tell what has changed.
  void enterChannel(const Table& info);
  void leaveChannel();

 private:
  void maskTouched(const Touch& touch);
  void moveAll(double y);

  Handle<commonChatBg> background_;
  Handle<chatEmotionPageView> picker_;
  Child<Node> mask_{this, "Size_Btn_Check_Not_EmotionArea"};
  Point backgroundPlace_, pickerPlace_, maskPlace_;
  double maskHeight_ = 0;
  Table channelInfo_;
  bool isOpenEmotion_ = false, isOpenKeyBoard_ = false;
};

// One conversation: a list with its bar.
class chatSingleView : public chatHostView {
 protected:
  void initSingle(const std::string& title, int chatChannel, const char* viewType, int inputType,
                  int maxLength);
  chatBottomView* bottomView() const override { return bottom_.get(); }
  void offsetPage(double y) override;
  double maskRise() const override { return 90; }
  void leaveSingle();

  Handle<chatScrollView> list_;
  Handle<chatBottomView> bottom_;
};
