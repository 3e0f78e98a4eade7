// The strip above the list of technologies: those that officers can begin to research, or the one
// under research.
#pragma once

#include "app/common/panels/basePanel.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "engine/widgets/scrollView.h"

class allianceScienceRecommend : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void refreshView() { initScrollView(); }

 private:
  void initScrollView();
  void makeLayout();

  bool isExpand = false;
  Ref<eventTable> eTable;
  Handle<commonLayout> scrollLayout;
  Child<ScrollView> rows_{this, "ScrollView_1"};
  Child<Node> expand_{this, "Button_Expand"}, arrow_{this, "Image_Arrow"};
};
