// The page of a public channel: its messages, its input bar, and tips about unread messages.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/constdef/chat/chatConst.h"
#include "app/facade/chat/chatUnReadMgr.h"
#include "app/game/chat/chatRooms/chatNoticePages.h"
#include "app/game/chat/chatRooms/input/chatBottomView.h"
#include "app/game/chat/chatRooms/list/chatScrollView.h"

class chatContentView : public basePanel {
 public:
  void init(int chatChannel, ChatDelegate* chatDelegate);
  void initData(const Args& data) override {
    initInputView(chatConst::ChatInputType::Input_Text_Emo);
    init(data[0].integer(), nullptr);
  }
  bool isInit() const { return _isInit_; }
  void initInputView(int chatInputType) { bottom_->setChatInputType(chatInputType); }
  void initTop(int chatChannel);
  void setChatDelegate(ChatDelegate* delegate) { chatDelegate_ = delegate; }
  // Slides the channel's notices in over the page.
  void openSysContentView(bool needSound = false);
  bool closeSysContentView();  // returns false if the notices are closed already
  // Raises the list and the input bar, for example above the emoticons.
  void onOffsetUI(double offsetY, double duration = 0.25);
  void setOriScrollViewPos() { list_->setRestPlace(); }

  int chatChannel() const { return chatChannel_; }
  chatBottomView& bottom() const { return *bottom_; }
  chatScrollView& list() const { return *list_; }
  void onMessageListener() override;

 protected:
  void ctor(const Args& params) override;
  // Hooks for the look of an edition.
  virtual void initCfg();
  virtual void initUi() {}
  virtual void setTrumpetPosX() {}
  virtual void initNewMsgNode() {}
  double tipOffset = 0, rpOffset = 0;  // distances of the tips from the top of the screen
  double offsetH = 0;                  // added to the height of the list

 private:
  // A tip at the edge of the screen: a picture with a text and an icon.
  struct Tip {
    Node* node;
    Image* ground;
    Text* text;
    Node* icon;
  };
  Tip tip(const char* suffix);
  std::string titleOf(int chatChannel, bool isWrapped) const;
  void showTitleLine(bool isShown);

  void onScrollUpdateFirst();
  void updateUnReadTip();
  void updateUnReadTipWhenScroll();
  bool needShowUnReadNum(const chatUnReadMgr::UnRead& unRead) const;
  void goToUnRead();
  void updateRedPacketTip();
  void openRedPackets();
  void resizeTextTip(int count);
  void resizeRPTip();
  void bounceIcon();

  Handle<chatScrollView> list_;
  Handle<chatBottomView> bottom_;
  Handle<chatSysContentView> sysContentView_;
  Child<Text> title_{this, "text_top_info"};
  Child<Image> titleIcon_{this, "icon_top"};
  Tip unReadTip_{}, packetTip_{};
  ChatDelegate* chatDelegate_ = nullptr;
  int chatChannel_ = 0;
  bool _isInit_ = false;
  bool isUnReadTipBack_ = false;       // the server has reported the unread messages
  bool isUnReadTipInitFirst_ = false;  // whether to show the tip has been decided
  bool isChatTipClick_ = false;        // the tip was tapped and stays hidden
};
