#include "app/common/widgets/lists/nextPageNotice.h"

#include "app/common/language/i18n.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(nextPageNotice);

namespace {

constexpr double kPull = 50;  // how far the list must be dragged past its end

}  // namespace

void nextPageNotice::watch(ScrollView& list, Fn<void()> ask, bool keepsPull) {
  list.watch(this, [this, &list, keepsPull, ask = std::move(ask)](ScrollEvent event) {
    if (!node().isVisible()) return;
    if (event == ScrollEvent::Scrolling && !isArmed_ && list.innerPosition().y > kPull) {
      isArmed_ = true;
      label().setText(i18n("common_text_084"));
    }
    // The list came to rest without a request: the next page arrived while it sprang back, or the
    // player pushed it back.
    if (event == ScrollEvent::Stopped && isArmed_ && !keepsPull) return show();
    if (event != ScrollEvent::BounceBottom || !isArmed_) return;
    hide();
    ask();
  });
}

void nextPageNotice::show() {
  isArmed_ = false;
  node().setVisible(true);
  label().setText(i18n("common_text_089"));
}
