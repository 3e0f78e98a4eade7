// A row of dots, one of which is lit to show the current page.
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
  void initData(const Args& data) override;  // ScrollIndicatorData as a record
  void initData(const ScrollIndicatorData& data);
  void setCurLight(int page);  // from 1

 private:
  // The templates for a dot and for the light.
  Child<Node> dot_{this, "Image_bg"};
  Child<Node> light_{this, "Image_light"};
  std::vector<Ref<Node>> dots_;
};

Handle<basePanel> VornDGreateScrollIndicator(int count, double intervalWidth, int begin = 1);
