// The newest notice of a channel, with its writer's head, below the channel's name. A button leads
// to all notices of the channel.
#pragma once

#include "app/game/chat/chatRooms/strip/chatMainUIViewBox.h"

class chatMainUIViewBoxForNotice : public chatMainUIViewBox {
 public:
  // {chatChannel, contentView: the page of the channel, a node}
  void initWithData(const Table& data) override;
  void onMessageListener() override;

 protected:
  // `params` may already contain the data.
  void ctor(const Args& params) override;
  void showDefaultTip() override {}
  void updateContent_Head(const ChatRecord& record) override;

 private:
  void switchTop(bool hasNotice);
  void initTop();

  Weak<Node> contentView_;
  Child<Node> head_{this, "Node_head"};
  Child<Image> headImage_{this, "Image_head"};
  Child<Text> title_{this, "text_top_info"};
  Child<Image> titleIcon_{this, "icon_top"};
};
