// An emoticon that is sent by a tap.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/game/chat/chatRooms/input/chatDelegate.h"
#include "app/state/chat/chatDesRead.h"
#include "engine/widgets/button.h"

class chatEmotionSingleItem : public baseView {
 public:
  void initWithData(const Emoticon& data, ChatDelegate* delegate);
  void setChatDelegate(ChatDelegate* delegate) { chatDelegate_ = delegate; }
  void onMessageListener() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void updateEmoticon();
  void send();

  Child<Button> image_{this, "Img"};
  Emoticon data_;
  ChatDelegate* chatDelegate_ = nullptr;
};

// Emoticons in a grid that fills a page.
class chatEmotionSinglePage : public baseView {
 public:
  struct Page {
    int row, col;
    List<Emoticon> data;
    ChatDelegate* chatDelegate = nullptr;
  };
  // Fills the page. It must be emptied with `cleanData` before it can be filled again.
  void initWithData(const Page& page);
  void cleanData();

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;

 private:
  Child<Node> content_{this, "ContentPanel"};
  bool isDataInited_ = false;
};
