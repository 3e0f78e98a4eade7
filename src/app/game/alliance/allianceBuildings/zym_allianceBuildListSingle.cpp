/*
 * Restyles the building row for the second edition, with its own sizes and angles, and the count
 * in brackets beside the name.
 */
#include "app/common/language/mirroring.h"
#include "app/game/alliance/allianceBuildings/allianceBuildListSingle.h"

namespace {

constexpr double kGap = 8;  // between the name and the count

}  // namespace

class zym_allianceBuildListSingle : public allianceBuildListSingle {
 protected:
  void initCfg() override {
    itemSingleHeight = 250;
    singleSpace = 20;
    openRotation = -90;
    closeRotation = 180;
    flagDepth = 0;
    // Kept so that showCount can go back to this colour after an alarm.
    color_ = count_->textColor();
  }

  void showCount(const std::string& count, bool isAlarm) override {
    count_->setText("(" + count + ")");
    count_->setTextColor(isAlarm ? kAlarm : color_);
    // The name may be scaled, so its drawn width is the width times the scale.
    const double width = name_->width() * name_->scaleX();
    count_->setX(name_->x() + (VornDFIsRA() ? -1 : 1) * (width + kGap));
  }

 private:
  Color color_;
};

VIEW_OVERLAY(allianceBuildListSingle);
