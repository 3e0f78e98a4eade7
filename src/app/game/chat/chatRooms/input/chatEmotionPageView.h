// The emoticons to choose from: tabs for their groups, and the emoticons of the chosen one.
#pragma once

#include <vector>

#include "app/common/panels/baseView.h"
#include "app/game/chat/chatRooms/input/chatDelegate.h"
#include "app/state/chat/chatDesRead.h"
#include "engine/widgets/scrollView.h"

class chatEmotionPageView : public baseView {
 public:
  void init(ChatDelegate* delegate);
  // Emoticons that are already visible keep their previous delegate.
  void setChatDelegate(ChatDelegate* delegate) { chatDelegate_ = delegate; }

 private:
  struct Tab {
    EmoticonGroup group;
    Node *node, *backdrop, *button;
  };
  void initEmotionList();
  void select(int tab);
  void initEmotionData(int packageid);

  Child<ScrollView> tabStrip_{this, "scroll_list"};
  Child<Node> template_{this, "Node_tab"};
  Child<ScrollView> area_{this, "scroll_list_emotion"};
  ChatDelegate* chatDelegate_ = nullptr;
  std::vector<Tab> tbListItems_;
  int curListItem_ = -1;
};
