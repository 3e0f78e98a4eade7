// A titled box for a part of a screen. Its owner adds the content.
#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/baseView.h"
#include "engine/layout/layout.h"
#include "engine/pictures/sprite.h"
#include "engine/text/text.h"

class commonOptimizationBox : public baseView {
 public:
  void CustomSize(double height, const std::string& title) {
    double width = node().width();
    node().setSize(width, height);
    background_->setSize({width, height});
    background_->setPosition(width / 2, height / 2);
    bar_->setY(height - kBarHeight / 2);
    title_->setText(title);
    VornDAutoScaleLabel(title_.get(), width - 60);
  }

 protected:
  Ref<Node> makeNode(const ViewTarget& target) override {
    return target.node ? target.node : loadLayout(className());
  }
  // Takes height and title; if they are missing, the owner sets both later.
  void ctor(const Args& params) override {
    if (!params.empty()) CustomSize(params[0].num(), params[1].text());
  }

 private:
  static constexpr double kBarHeight = 46;
  Child<Image> background_{this, "Image_bg"};
  Child<Node> bar_{this, "Image_bar"};
  Child<Text> title_{this, "Text_title"};
};

VIEW_CLASS(commonOptimizationBox);
VIEW_OPERATION(commonOptimizationBox, CustomSize);
VIEW_SAMPLE(commonOptimizationBox, [] { return Args{200, i18n("common_text_notice")}; });
