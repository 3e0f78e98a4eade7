// The public chats, with a page for each channel. Only one page is visible at a time.
#pragma once

#include <vector>

#include "app/game/chat/chatRooms/chatContentView.h"
#include "app/game/chat/chatRooms/chatHostView.h"
#include "app/game/chat/chatRooms/chatJoinAlliance.h"
#include "app/game/chat/chatRooms/input/chatSelectBottomView.h"

class chatView : public chatHostView {
 public:
  // {chatChannel}; without it the chat opens on the channel of the main screen.
  void init(const Table& data);
  void initData(const Args& data) override { init(data[0].table()); }

  bool chatSendOneMessage(const ChatSending& what) override;
  void toogleSelectBottomUI() override;
  void hideSelectBottomUI() override;
  void openEmotionUI() override;
  void showKeyboardMask() override;

  void onMessageListener() override;
  void onEnterPanel() override;
  void onExitPanel() override { leaveChannel(); }

 protected:
  void ctor(const Args& params) override;
  chatBottomView* bottomView() const override;
  void offsetPage(double y) override;
  bool closeSheet() override;

 private:
  struct Channel {
    int chatChannel;
    const char* tab;  // a text key
    int inputType;
    Button* button = nullptr;
    Handle<chatContentView> page = {};
  };
  Channel* channel(int chatChannel);
  void makeTabs();
  void select(int chatChannel);
  void showPage(Channel& channel);
  void showPrompt(bool isShown);
  void showTheme();

  Child<Node> pages_{this, "Size_Node_pages"};
  std::vector<Channel> channels_;
  Handle<chatJoinAlliance> prompt_;
  Handle<chatSelectBottomView> phrases_;
  int current_ = 0;
  bool arePhrasesOpen_ = false;
};
