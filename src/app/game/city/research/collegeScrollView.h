// The tree of a category of the college's research. Each category has a layout of its own, with the
// lines between its technologies (tools/drawTechTrees.py).
#pragma once

#include "app/game/city/research/researchTree.h"

class collegeScrollView : public researchTree {
 public:
  void initData(const Args& data) override;  // the category
  void setScrollContentSize(Size size);

  void ctor(const Args& params) override;

 protected:
  Handle<researchTreeSingle> makeSingle() override;

 private:
  void keepAtTop(double heightBefore);
  void wireLines();
};
