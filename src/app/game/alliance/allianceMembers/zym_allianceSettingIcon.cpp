// The second edition: dark buttons for what concerns the member, light ones for their position in
// the alliance.
#include "app/game/alliance/allianceMembers/allianceSettingIcon.h"

namespace {

constexpr Size kButton{88, 88};
// The room for the title: on a plate, and without one.
constexpr Size kPlateRoom{114, 24}, kRowRoom{108, 46};
constexpr double kPlateY = -48, kRowY = -55;

class zym_allianceSettingIcon : public allianceSettingIcon {
 protected:
  void updateTypeUi() override {
    node().at("Image_1").setVisible(!uiType);
    title_->setFit(uiType ? kRowRoom : kPlateRoom);
    title_->setY(uiType ? kRowY : kPlateY);
    title_->setTextColor(uiType ? Color{255, 255, 255} : Color{0, 0, 0});
    const char* frame = uiType ? "zym_common_tyyk2_lianmeng.png" : "zym_common_tyyk1_lianmeng.png";
    button_->setImages(frame, frame, frame);
    button_->setSize(kButton);
  }
};
VIEW_OVERLAY(allianceSettingIcon);

}  // namespace
