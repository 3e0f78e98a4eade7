// The second edition draws the cards as signs that hang from each other. Leaders have a title
// instead of the first edition's sparks, and on cards without a title the lines move up.
#include "app/common/language/i18n.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/facade/players/allianceMemberSingle.h"

namespace {

constexpr double kPowerWidth = 105;
constexpr double kNameY = 109, kLineY = 84, kLastSeenY = 44;  // on cards without a title

class zym_allianceMemberSingle : public allianceMemberSingle {
 public:
  void ctor(const Args& params) override {
    allianceMemberSingle::ctor(params);
    titledNameY_ = name_->y();
    titledLineY_ = line_->y();
    titledLastSeenY_ = lastTime_->y();
  }
  void setPanelTouchPosY(double above) override { touchArea_->setY(panelPlace_.y + above); }
  void setLinkHide(bool isShown) override { hooks_->setVisible(isShown); }
  void setLinkFigure(bool isShown) override { figure_->setVisible(isShown); }

 protected:
  void initCfg() override {
    flags_ = {.gray = "zym_lianmeng_cymz5.png",
              .noAlliance = "zym_lianmeng_cymz4.png",
              .own = "zym_lianmeng_cymz_zj.png",
              .officer = "zym_lianmeng_cymz3.png"};
  }

  void refresh() override {
    allianceMemberSingle::refresh();
    adjustPower();
    setLinkHide(!isLeader());
    setLinkFigure(officerName_->isVisible());
    if (isLeader()) {
      officerName_->setVisible(true);
      officerName_->setText(i18n("common_text_526"));
    }
    setStyle(officerName_->isVisible());
  }

  // Players without an alliance are never shown as away.
  void showAway(bool isAway) override {
    isAway = isAway && isMember();
    allianceMemberSingle::showAway(isAway);
    powerIcon_->setVisible(!isAway);
    awayIcon_->setVisible(isAway);
  }

  void addLeaderEffect(bool) override {}

 private:
  void adjustPower() { powerIcon_->setScale(VornDAutoScaleLabel(power_.get(), kPowerWidth)); }

  void setStyle(bool hasTitle) {
    titleBackground_->setVisible(hasTitle);
    name_->setY(hasTitle ? titledNameY_ : kNameY);
    line_->setY(hasTitle ? titledLineY_ : kLineY);
    for (Node* lastSeen : {&*online_, static_cast<Node*>(&*lastTime_)})
      lastSeen->setY(hasTitle ? titledLastSeenY_ : kLastSeenY);
  }

  Child<Node> powerIcon_{this, "Image_1"};
  Child<Node> awayIcon_{this, "Image_state"};
  Child<Node> titleBackground_{this, "zym_lianmeng_cyk5_9"};
  Child<Node> line_{this, "zym_lianmeng_cyk4_8"};
  Child<Node> hooks_{this, "zym_lianmeng_guagou_7"};
  Child<Node> figure_{this, "Node_offer"};
  double titledNameY_ = 0, titledLineY_ = 0, titledLastSeenY_ = 0;
};
VIEW_OVERLAY(allianceMemberSingle);

}  // namespace
