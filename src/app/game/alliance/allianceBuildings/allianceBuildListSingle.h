// A kind of building in the alliance's list: a header with its name and how many stand, which
// unfolds to the buildings. Their cells stand in the list's own content, and only near the view.
#pragma once

#include "app/common/panels/baseView.h"
#include "engine/text/text.h"
#include "engine/widgets/scrollView.h"
#include "engine/widgets/windowedList.h"

class allianceBuildListSingle : public baseView {
 public:
  void setScroll(ScrollView& scroll);
  // Runs when the player has opened or closed the row, and when it has got another height.
  void setClickCallBack(Fn<void(int category, bool isTapped)> callBack) {
    changed_ = std::move(callBack);
  }
  void initData(int category);
  void setState(bool isOpen);
  bool getLaunched() const { return isOpen_; }
  double getSingleH() const;
  // Places the cells anew after the row was moved.
  void updateScrollSingle();
  // Removes the cells, which the row doesn't hold.
  void clear();
  void onMessageListener() override;

 protected:
  static constexpr Color kAlarm{255, 120, 100};  // on dark ground

  void construct() override;
  void ctor(const Args& params) override;
  virtual void initCfg() {}
  virtual void showCount(const std::string& count, bool isAlarm);

  double itemSingleHeight = 360;  // a line of cells
  double singleSpace = 0;         // below the row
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
