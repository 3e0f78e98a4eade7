// A category in the list of the alliance's buildings: a header with a name and a count, which
// unfolds to show the buildings. Their cells are children of the scroll view's content, not of this
// row, and exist only while they are close to the visible area.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/windowedList.h"

class allianceBuildListSingle : public baseView {
 public:
  void setScroll(ScrollView& scroll);
  // `callBack` runs when the player has opened or closed the row, and when the row's height has
  // changed.
  void setClickCallBack(Fn<void(int category, bool isTapped)> callBack) {
    changed_ = std::move(callBack);
  }
  void initData(int category);
  void setState(bool isOpen);
  bool getLaunched() const { return isOpen_; }
  double getSingleH() const;
  // Places the cells again after the row has moved.
  void updateScrollSingle();
  // Removes the cells, which aren't children of the row.
  void clear();
  void onMessageListener() override;

 protected:
  static constexpr Color kAlarm{255, 120, 100};  // for text on a dark background

  void construct() override;
  void ctor(const Args& params) override;
  virtual void initCfg() {}
  virtual void showCount(const std::string& count, bool isAlarm);

  double itemSingleHeight = 360;  // the height of a line of cells
  double singleSpace = 0;         // the space below the row
  double openRotation = 0, closeRotation = -90;
  int flagDepth = 2;
  Child<Text> name_{this, "Text_name"};
  Child<Text> count_{this, "Text_count"};

 private:
  void refresh();
  void refreshCount();
  double panelHeight() const;
  void layOut();

  Child<Node> header_{this, "Panel_touch"};
  Child<Node> panel_{this, "Panel_build"};
  int category_ = 0;
  bool isOpen_ = false;
  Table entries_;
  Ref<WindowedList> cells_;
  Fn<void(int, bool)> changed_;
};
