#include "app/common/nodes/layoutTimelines.h"
#include "app/game/city/research/collegeMainSingle.h"

namespace {

constexpr Color kClosed{154, 154, 154}, kOpen{255, 230, 150}, kWhite{255, 255, 255};

class zym_collegeMainSingle : public collegeMainSingle {
 public:
  void ctor(const Args& params) override {
    collegeMainSingle::ctor(params);
    VornDCreatAnimation("collegeMainSingle", &node());
    node().at("Image_Focus").setSwallowsTouches(false);
  }
  Node* guideTarget() override { return node().find("Image_Focus"); }

 protected:
  void colorName(bool isClosed) override {
    labelName_->setTextColor(isClosed ? kClosed : kOpen);
    btnStudy_->setColor(isClosed ? kClosed : kWhite);
  }
};
VIEW_OVERLAY(collegeMainSingle);

}  // namespace
