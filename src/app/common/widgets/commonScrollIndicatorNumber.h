// A row of dots, one of them lit: which page of how many.
#pragma once

#include <vector>

#include "app/common/panels/basePanel.h"

struct ScrollIndicatorData {
  int count = 0;
  double intervalWidth = 20;
  int begin = 1;
};

class commonScrollIndicatorNumber : public basePanel {
 public:
  void initData(const Args& data) override;  // the same as a record
  void initData(const ScrollIndicatorData& data);
  void setCurLight(int page);  // from 1

 private:
  // The templates: the dot and its light.
  Child<Node> dot_{this, "Image_bg"};
  Child<Node> light_{this, "Image_light"};
  std::vector<Ref<Node>> dots_;
};

Handle<basePanel> VornDGreateScrollIndicator(int count, double intervalWidth, int begin = 1);
