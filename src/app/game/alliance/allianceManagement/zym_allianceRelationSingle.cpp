// The second edition: the button that ends a relation is an icon, and long names shrink.
#include "app/game/alliance/allianceManagement/allianceRelationSingle.h"

namespace {

constexpr Size kIcon{47, 47}, kButton{148, 56};

class zym_allianceRelationSingle : public allianceRelationSingle {
 protected:
  void updateBtn(Action action) override {
    allianceRelationSingle::updateBtn(action);
    if (action == Remove) {
      constexpr const char* kFrame = "zym_lianmeng_icon_yy002.png";
      button_->setImages(kFrame, kFrame, kFrame);
      button_->setTitle("");
      return button_->setSize(kIcon);
    }
    const char* frame =
        action == Accept ? "zym_common_btn_green_small.png" : "zym_common_btn_brown_small.png";
    button_->setImages(frame, frame, "zym_common_btn_gray_small.png");
    button_->setSize(kButton);
  }
};
VIEW_OVERLAY(allianceRelationSingle);

}  // namespace
