// The holes for war gems, one row per colour. The origin is the upper left corner.
#pragma once

#include "app/common/panels/baseView.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/game/items/warGem/wargemInlaySingle.h"

struct HolePlace;

class wargemInlayView : public baseView {
 public:
  // Scrolls the row, counted from 0, to the top.
  void jumpToPageIndex(int page);
  // Returns the hole that the guide points to; null until it has been created.
  wargemInlaySingle* guideHole() const { return guideHole_.get(); }
  void onMessageListener() override;

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override;
  void ctor(const Args& params) override;

 private:
  void fitScreen();
  void repeatWall();
  void showWarLevel();
  void fill();
  void refill();
  void updateScroll();
  Ref<Node> createRow(const HolePlace& place);
  void showHallLink(Node& row, const HolePlace& place);

  Child<Node> template_{this, "Panel_Single_Copy"};
  Child<ScrollView> scroll_{this, "ScrollView_New"};
  Child<Node> wait_{this, "Panel_wait"};
  Handle<ctGridScroll> list_;
  Table panel_;       // the gems in the holes, as last read
  int warLevel_ = 0;  // the war level as last shown; higher levels open more holes
  Handle<wargemInlaySingle> guideHole_;
  bool isListMade_ = false;
};
