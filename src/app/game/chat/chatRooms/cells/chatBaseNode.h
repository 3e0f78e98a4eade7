// What every part of a chat message is: a cell that is made once and then shows one message after
// another.
#pragma once

#include "app/state/chat/chatRecords.h"
#include "engine/scene/view.h"

class ScrollView;

class chatBaseNode : public View, public ChatRow {
 public:
  // Shows any record of the cell's kind; nothing of the one before may be left.
  virtual void init(ChatRecord record) {}
  virtual void reset() {}
  // The list in which the cell lies; what is scrolled out of it can't be tapped.
  virtual void setScroll(ScrollView* scroll);
  ScrollView* scroll() const;

  // Points, as of the last `init`.
  double width = 0, height = 0;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  // What `init` ends with.
  void setCellSize(Size size);
  // For developers: where the cell begins and ends.
  void showOutline(bool isShown, Color color);

 private:
  Weak<Node> scroll_;
};
