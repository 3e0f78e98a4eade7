// A screen for writing messages. It makes room for the emoticons below the input bar, and closes
// them and the keyboard when the player touches the messages.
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
  // Subclasses call this in their `ctor`.
  void initHost(const std::string& title);
  // Returns the visible input bar, or null if there is none.
  virtual chatBottomView* bottomView() const = 0;
  // Raises the messages and the bar by `y` above their normal places.
  virtual void offsetPage(double y) = 0;
  virtual double maskRise() const { return 0; }
  // Whether another screen of this class may stay open below this one. If not, it is closed,
  // because two lists of the same messages would take each other's cells.
  virtual bool mayOpenTwice() const { return false; }
  bool isOpenEmotion() const { return isOpenEmotion_; }
  // Closes whatever is open over the messages or below the bar. Returns false if nothing is open.
  virtual bool closeSheet();
  // Makes this the open chat until the screen closes. Later calls only update its data.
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

// A screen with one conversation: a list and its input bar.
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
