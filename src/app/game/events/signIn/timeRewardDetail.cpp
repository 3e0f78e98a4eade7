// The reward that a ship brings to the dock, and the countdown to the ship's arrival.
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/services/sound.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/state/activities/timeRewardCtrl.h"
#include "app/state/base/soundFileRead.h"
#include "app/state/city/queueCtrl.h"
#include "app/state/overall/publicRead.h"
#include "engine/widgets/button.h"

namespace {

// The countdown above the dock. The city adds and removes this view.
class timeTip : public View {
 public:
  void ctor(const Args&) override {
    constexpr double kLongWay = 75;
    queue_ = module<queueCtrl>().queryQueue(gQueueTypeDef::time_reward);
    node().setVisible(bool(queue_));
    // Without a queue the view stays hidden and starts no timer, so the timer's callback can rely
    // on queue_ being filled.
    if (!queue_) return;
    const double left = queue_->getRemainTime();
    showTime(left);
    // If the time is already up, the text is set once, but no timer starts and no message is sent.
    if (left <= 0) return;
    // The ship gets status 1 with more than 75 seconds left at the start, and status 2 from 25
    // seconds on. With 60 seconds left, nothing is sent until the countdown reaches 25.
    if (left > kLongWay) moveShip(1);
    timer_ = node().every(1, [this](double) { openTimeUp(); });
  }

 private:
  void showTime(double seconds) {
    const double whole = std::trunc(seconds);
    // Sets the label once per whole second: 12.9 and 12.1 both give 12, so the second call returns
    // early. The exchange stores the new value in the same step.
    if (std::exchange(shown_, whole) == whole) return;
    setChildText(node(), "Text_time", VornDConvertSecondToString(seconds));
  }
  static void moveShip(int status) {
    VornDSendMessage("MESSAGE_MAINCITYVIEW_SHIP_MOVE", {{"status", status}});
  }

  void openTimeUp() {
    constexpr double kNear = 25;
    const double left = queue_->getRemainTime();
    if (left <= 0) return endTimeUp();
    // Sent again on each tick from here to the end, so the receiver must accept repeats.
    if (left <= kNear) moveShip(2);
    showTime(left);
  }

  void endTimeUp() {
    // The timer is cancelled before the message, because the city may remove this view while
    // handling it. The handle below keeps the view until the function ends.
    node().cancel(std::exchange(timer_, 0));
    Handle<timeTip> alive(this);
    VornDSendMessage("MESSAGE_MAINCITYVIEW_DELETE_MATOU_TIP");
    moveShip(2);
  }

  std::optional<Queue> queue_;
  TimerId timer_ = 0;
  // Starts at -1 so that a first time of 0 or more differs from it and is shown.
  double shown_ = -1;  // seconds
};
VIEW_CLASS(timeTip);

class timeRewardDetail : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("time_reward_title"));
    Button& claim = node().at<Button>("Button_getReward");
    claim.setTitle(i18n("common_text_854"));
    // Asks for the reward and closes at once, without waiting for an answer.
    claim.onClick([this] {
      VornDPlaySound(soundFileRead::getNormalSound(1));
      module<timeRewardCtrl>().receiveReward();
      closePanel();
    });
  }

  // `param`: {itemID, num}.
  void initData(const Args& param) override {
    // The name, description and pictures are all looked up by this id; the parameter itself adds
    // just the count.
    const Value id = param[0]["itemID"];
    setChildText(
        node(), "Text_name",
        i18n("common_text_938", {{"name", publicRead::getName(id)}, {"num", param[0]["num"]}}));
    setChildText(node(), "Text_detail", publicRead::getDes(id));
    node().at("Image_item").showFrame(publicRead::getIcon(id));
    node().at("Image_item_bk").showFrame(publicRead::getBg(id));
  }
};
VIEW_CLASS(timeRewardDetail);
VIEW_SAMPLE(timeRewardDetail, [] { return Args{module<timeRewardCtrl>().getReward()}; });

}  // namespace
