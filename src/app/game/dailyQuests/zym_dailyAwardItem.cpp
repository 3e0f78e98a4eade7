// The second edition: the progress stands in the common bar.
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/game/dailyQuests/dailyAwardItem.h"

namespace {

constexpr double kBesideBar = 78;

// Changes only the way progress is drawn; the record and the rest of the behaviour come from
// dailyAwardItem.
class zym_dailyAwardItem : public dailyAwardItem {
 public:
  void ctor(const Args& params) override {
    dailyAwardItem::ctor(params);
    // The label shares its line with the bar, so long translations shrink to 78 units.
    VornDAutoScaleLabel(&node().at("Text_Complete"), kBesideBar);
    bar_ = extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_bar");
    bar_->setHideParticlePercentList({0, 1});
  }

 protected:
  // The limit goes first and the count second. Needs bar_, which ctor() binds.
  void updateProgress() override { bar_->setProgressDate({record_.limitTime(), record_.count()}); }

 private:
  Handle<commonProgressBar> bar_;
};
VIEW_OVERLAY(dailyAwardItem);

}  // namespace
