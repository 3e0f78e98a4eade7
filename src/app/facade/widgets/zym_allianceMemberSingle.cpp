// The second edition: the power fits its place, and leaders bear their title in place of sparks.
#include "app/common/i18n.h"
#include "app/common/labelFit.h"
#include "app/facade/widgets/allianceMemberSingle.h"

namespace {

constexpr double kPowerWidth = 105;

class zym_allianceMemberSingle : public allianceMemberSingle {
 protected:
  void initCfg() override {
    flags_ = {.gray = "zym_lianmeng_cymz5.png",
              .noAlliance = "zym_lianmeng_cymz4.png",
              .own = "zym_lianmeng_cymz_zj.png",
              .officer = "zym_lianmeng_cymz3.png"};
  }
  void addLeaderEffect(bool) override {}
  void refreshStyle(bool isLeader) override {
    VornDAutoScaleLabel(power_.get(), kPowerWidth);
    if (!isLeader) return;
    officerName_->setVisible(true);
    officerName_->setText(i18n("common_text_526"));
  }
};
VIEW_OVERLAY(allianceMemberSingle);

}  // namespace
