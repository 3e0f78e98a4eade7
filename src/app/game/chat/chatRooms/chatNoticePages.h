// What a channel has besides its messages: its notices, on a sheet that slides down over the
// channel, and its red packets.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/game/chat/chatRooms/list/chatScrollView.h"

class chatSysContentView : public basePanel {
 public:
  // The channel, a gChatChannel.
  void init(int chatChannel);
  void initData(const Args& data) override {
    init(data[0].integer());
    onShow();
  }
  void onShow();
  void onHide();
  bool isOpen() const { return isOpen_; }

 protected:
  void ctor(const Args& params) override;

 private:
  void slideTo(double y);
  Handle<chatScrollView> list_;
  double hiddenHeight_ = 0;
  bool isOpen_ = false;
};

class chatRedPacketView : public basePanel {
 public:
  void init(int chatChannel, int chatSet);
  void initData(const Args& data) override { init(data[0].integer(), data[1].integer()); }
  void onExitPanel() override;

 protected:
  void ctor(const Args& params) override;

 private:
  Handle<chatScrollView> list_;
  ChatPlace place_;
};
