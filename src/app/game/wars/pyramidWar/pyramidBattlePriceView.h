// The rewards for a fighter's own points: after a victory, after a defeat, and for a whole
// post-season.
#pragma once

#include "app/common/panels/touchBaseView.h"
#include "engine/text/text.h"
#include "engine/widgets/button.h"
#include "engine/widgets/scrollView.h"

// A band of points with its reward.
class PyramidBattlePriceSingle : public View {
 public:
  struct Look {
    double height, cellY, width;
    // If there are many cells: the size of a cell, and the position of the first cell.
    double crowdedCell, crowdedLeft;
  };
  struct Band {
    double min = 0, max = 0;
    Table itemList;  // [{id, num}]
  };
  void initData(const Band& band, const Look& look);
  void setBgVisible() { node().at("Panel_6").setVisible(false); }
};

class pyramidBattlePriceView : public touchBaseView {
 public:
  void ctor(const Args& params) override;

 protected:
  struct TabLook {
    const char *tip, *tipRest;  // colours
    PyramidBattlePriceSingle::Look row;
  };
  virtual TabLook look() const;
  virtual void markTab(Button& button, bool isChosen);
  virtual void fitTitles();
  Button& tab(const char* name) { return header_->at<Button>(name); }

 private:
  void switchTab(std::string_view key);
  using touchBaseView::initData;
  void initData();
  void initView(const std::vector<PyramidBattlePriceSingle::Band>& bands);

  int type_ = 0;  // gPersonalRewardType
  Node* header_ = nullptr;
  Child<Text> tip_{this, "Text_tip"};
  Child<Button> points_{this, "Button_PostSeason"};
  Child<Node> template_{this, "Image_copy"};
  Child<ScrollView> list_{this, "Top_Size_ScrollView_price"};
};
