// The input bar below a chat. It decides whether a message may be sent; its screen, the delegate,
// sends it.
#pragma once

#include <array>
#include <optional>
#include <string>
#include <vector>

#include "app/common/panels/baseView.h"
#include "app/constdef/chat/chatDef.h"
#include "app/game/chat/chatRooms/input/chatDelegate.h"
#include "app/game/chat/chatRooms/input/chatVoiceRow.h"
#include "engine/widgets/textField.h"

class chatBottomView : public baseView {
 public:
  // ---- settings made by the screen
  void setChatDelegate(ChatDelegate* delegate) { chatDelegate_ = delegate; }
  void setChatChannel(int chatChannel) { chatChannel_ = chatChannel; }
  void setChatInputType(int type);  // chatConst::ChatInputType
  // "chatView" in the channels, "allianceChatView" on a board.
  void setViewType(const std::string& viewType);
  const std::string& getViewType() const { return viewType_; }
  void setMaxCharCount(int count);
  void setTargetType(int mailType) { targetType_ = mailType; }
  void setChatRoomId(const Value& crid) { crid_ = crid; }

  double getBottomViewHeight() const { return textBg_->height(); }
  double growth() const;  // how much higher the field is than with a single line
  // Shows either the keypad button or the emoticon button.
  void switchBtn(bool showKeypad);
  void showKeyPad();
  void hideKeyPad();
  void closeIME() { hideKeyPad(); }
  void sendAudio(const Value& clip);
  // Gives back a text that the server has refused or never received. If the field isn't empty, the
  // returned text appears once the present one has been sent.
  void giveBack(const std::string& text);

  // ---- for the row that records a voice message
  bool isKeyboardShow() const { return isKeyboardShow_; }
  bool isEmotionBtnShow() const { return isEmotionBtnShow_; }
  const Value& chatRoomId() const { return crid_; }

  void onMessageListener() override;
  void onExitOther() override;

 protected:
  void ctor(const Args& params) override;
  // Hooks for the look of an edition.
  virtual void initUi() {}
  virtual void initCfg() {}
  double inputWidthOffset = 0, inputHeightoffset = 0, editBoxHeightOffset = 0, fieldOffsetWidth = 0;
  std::string inputBgImage;
  double kNoticeMarginLeft = 16, kNoticeMarginRight = 16;

 private:
  void makeTextField();
  void bindButtons();
  void layOut(int type);
  void setNotice(bool isKNotice);

  void watchText();
  void refreshSendButton();
  bool isBarred() const;
  bool isKicked() const;
  void send();
  void clearText();
  void sendNotice();
  void sendNoticeText(bool isForGold);
  void toggleNotice();
  void openEmoticons();
  void openKeypad();
  void edited(EditEvent event);
  void fieldGrew();

  Child<Image> textBg_{this, "textBg"};
  Child<Node> normalFrame_{this, "spritebg"};
  Child<Node> noticeFrame_{this, "spritebg_notice"};
  Child<Node> clip_{this, "panel_clip"};
  Child<Button> send_{this, "Button_Send"};
  Child<Button> emotion_{this, "Button_Emotion"};
  Child<Button> keypad_{this, "Button_Keypad"};
  Child<Button> horn_{this, "btn_k_notice"};
  Child<Button> audio_{this, "Button_audio"};
  Child<Button> quick_{this, "btn_quick_send"};
  Child<Button> theme_{this, "Button_theme"};
  std::array<Node*, 4> grounds_{};  // the backgrounds that grow with the field
  std::array<double, 4> groundHeights_{};
  TextField* field_ = nullptr;
  double fieldHeight_ = 0;
  chatVoiceRow voice_{*this};

  ChatDelegate* chatDelegate_ = nullptr;
  int chatChannel_ = 0;
  int maxCharCount_ = gChatMaxLength::normalChatLength;
  int chatInputType_ = 0;
  std::string viewType_, seenText_;
  std::vector<std::string> givenBack_;  // texts that the field shows next
  int targetType_ = 0;                  // gMailType
  Value crid_;
  bool isDirty_ = false;
  bool isKNotice_ = false;
  bool isEmotionBtnShow_ = true;
  bool isKeyboardShow_ = false;
  bool hasJustSent_ = false;
};
