// Ready-made phrases to send during a battle. Each player reads them in their own language.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/game/chat/chatRooms/input/chatDelegate.h"
#include "engine/widgets/scrollView.h"

class chatSelectBottomView : public baseView {
 public:
  void init(ChatDelegate* delegate) { delegate_ = delegate; }
  // Creates the rows on the first call; later calls only scroll back to the first row.
  void initData();
  // Raises the panel by `offsetY` from its original place.
  void onOffsetUI(double offsetY, double duration = 0.25);
  double panelHeight() const { return panel_->height(); }

 protected:
  void ctor(const Args& params) override;

 private:
  void choose(int phrase);

  Child<Node> panel_{this, "scrollBg"};
  Child<ScrollView> scroll_{this, "scroll"};
  Child<Node> template_{this, "singleItem"};
  ChatDelegate* delegate_ = nullptr;
  Point place_;
  bool hasRows_ = false;
};
