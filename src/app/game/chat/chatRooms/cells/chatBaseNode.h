// The base of all parts of a chat message: a cell that is created once and then reused for other
// messages.
#pragma once

#include <vector>

#include "app/state/chat/chatRecords.h"
#include "engine/scene/view.h"

class ScrollView;

class chatBaseNode : public View, public ChatRow {
 public:
  // Shows any record of the cell's kind. Nothing of the previous one may remain.
  virtual void init(ChatRecord record) {}
  virtual void reset() {}
  // The list that contains the cell. Parts of the cell that are scrolled out of view can't be
  // tapped.
  virtual void setScroll(ScrollView* scroll);
  ScrollView* scroll() const;

  // The cell's size in points, set by `init`.
  double width = 0, height = 0;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  // Sets the size of the cell and of its node, for use in `init`.
  void setCellSize(Size size);
  // Shows the outlines of the cell and of these parts of it, for developers.
  void showOutline(bool isShown, Color color, const std::vector<Rect>& parts = {});

 private:
  Weak<Node> scroll_;
};
