/*
 * Turns a pull at the end of a list into a request for its next page. Dragging beyond kPull arms
 * the notice, and the bounce after letting go fires it once. A successful answer is left to the
 * owner, who must call answered to stop the wheel.
 */
#include "app/game/alliance/mobilization/pageNotice.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "engine/scene/action.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(pageNotice);

namespace {

constexpr double kPull = 55, kWheel = 25, kHeight = 13;
constexpr const char *kPullMore = "common_text_089", *kLetGo = "common_text_084",
                     *kNoMore = "common_text_085";

}  // namespace

void pageNotice::ctor(const Args&) {
  wheel_ = make<Sprite>("Common/loading1.png");
  if (wheel_->width() > 0) wheel_->setScale(kWheel / wheel_->width());
  wheel_->setVisible(false);
  // The wheel is the label's sibling, so the node needs a parent by now, and say can place it by
  // the label's own coordinates.
  node().parent()->addChild(wheel_, 1);
  node().setY(kHeight);
  invite();
}

void pageNotice::invite() { say(kPullMore); }

void pageNotice::say(const char* key) {
  label().setText(i18n(key));
  // Depends on the text's width, so it is worked out anew for each text: a label of 100 puts the
  // wheel 75 from its x.
  const double beside = label().width() / 2 + kWheel;
  wheel_->setPosition(label().x() + (VornDFIsRA() ? beside : -beside),
                      label().y() + label().height() / 2);
}

void pageNotice::turnWheel(bool isTurning) {
  wheel_->stopActions();
  wheel_->setVisible(isTurning);
  if (isTurning) wheel_->run(repeatForever(rotateBy(1, 360)));
}

void pageNotice::watch(ScrollView& list, Fn<Request()> ask) {
  list.watch(this, [this, &list, ask = std::move(ask)](ScrollEvent event) {
    if (event == ScrollEvent::Scrolling && !isArmed_ && list.isDragged() &&
        list.innerPosition().y > kPull) {
      isArmed_ = true;
      say(kLetGo);
    }
    if (!isArmed_ || event != ScrollEvent::BounceBottom) return;
    isArmed_ = false;
    say(hasMore_ ? kPullMore : kNoMore);
    // After the last page, pulling only shows that there is no more.
    if (!hasMore_) return;
    turnWheel(true);
    ask().then(own([this](const Answer& answer) {
      // A failed request stops the wheel but keeps hasMore_ true.
      if (!answer.isDone()) answered(true);  // pulling the list requests the page again
    }));
  });
}

void pageNotice::answered(bool hasMore) {
  hasMore_ = hasMore;
  turnWheel(false);
  say(hasMore ? kPullMore : kNoMore);
}
