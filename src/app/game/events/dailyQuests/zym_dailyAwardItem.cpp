// The second edition: the progress is shown in the common progress bar.
#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/game/events/dailyQuests/dailyAwardItem.h"

namespace {

// Shows a quest's progress in a shared bar widget instead of the base's own display. ctor must
// have run before updateProgress, which uses the bar_ that is fetched there.
class zym_dailyAwardItem : public dailyAwardItem {
 public:
  void ctor(const Args& params) override {
    dailyAwardItem::ctor(params);
    setChildText(node(), "Text_Complete", captionText(i18n("common_text_2601")));
    bar_ = extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_bar");
    bar_->setHideParticlePercentList({0, 1});
  }

 protected:
  // The limit goes first: 2 of 5 is passed as {5, 2}.
  void updateProgress() override { bar_->setProgressDate({record_.limitTime(), record_.count()}); }

 private:
  Handle<commonProgressBar> bar_;
};
VIEW_OVERLAY(dailyAwardItem);

}  // namespace
