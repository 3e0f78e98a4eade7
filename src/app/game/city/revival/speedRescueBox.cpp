// The hospital's healing, and a way to finish it sooner: with items if the player has any,
// otherwise for gold.
#include <cmath>

#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/common/widgets/timeTabs.h"
#include "app/constdef/city/queueTypeDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/priceColors.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/items/backpackCtrl.h"

namespace {

constexpr int kQueue = gQueueTypeDef::hostpital_queue;
constexpr double kGap = 4, kBeforeTime = 0.1;

// Shows one healing queue and closes itself when that queue is gone. init sets up the whole box,
// updateQueue refreshes what depends on the time left, and both lead to end, which reports to the
// handler and closes the box.
class speedRescueBox : public touchBaseView {
 public:
  // The handler is called with MSGBOX_CALLBACK_SPEEDUP when the healing is over.
  void setHandle(Function handle) { callBackHandle_ = std::move(handle); }

  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, "");
    bar_ = extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_timer");
    bindClick(*use_, [this] {
      if (queue_) openPanel("commonSpeedUpByItemBox", {queue_->qtype()});
    });
    bindClick(*upNow_, [this] { speedUp(); });
    init();
  }

  void onMessageListener() override {
    // The same message answers for other kinds of queues too, hence the test of `qtype`.
    VornDAddMessage(this, "MESSAGE_ITEM_SPEED_UP_BACK", [this](const Table& reply) {
      if (reply["qtype"].integer() != kQueue) return;
      // init may find the healing finished and close this box. The handle keeps the object for the
      // line after it, which still uses `this`.
      Handle<speedRescueBox> alive(this);
      init();
      VornDCloseLoading(this);
    });
  }

  Tab tabMain() override {
    return {{"s1", [](Context& c) { c.call(g_t::delay(kBeforeTime), "s2"); }},
            {"s3",
             [this](Context& c) {
               if (!queue_) return;
               // The countdown gets the finish time once, when the state starts. Each tick reads
               // the queue anew, and it is updateQueue that ends the box when no time is left.
               c.call(VornDTabCountDown_NoLabel(queue_->getFinishTime(),
                                                [this](double) { updateQueue(); }),
                      "s4");
             }},
            {"event", g_t::empty_event}};
  }

 private:
  // Runs from ctor and after each use of an item, because that may shorten the queue, finish it,
  // or use up the last item.
  void init() {
    queue_ = module<queueCtrl>().queryQueue(kQueue);
    const bool hasItems =
        module<backpackCtrl>().getSpeedUpItemList(gAbbrSpeedUpType::CURE).size() > 0;
    // Just one of the two buttons is visible: items come first, and gold is offered when there are
    // none.
    use_->setVisible(hasItems);
    upNow_->setVisible(!hasItems);
    Text& des = node().at<Text>("textDes");
    des.setMarkup(true);
    const double count = module<armyCtrl>().getCuringArmyCount().value_or(0);
    des.setText(i18n_html("common_text_1532_s", {{"num", VornDConvertNumberWithUnit(count)}},
                          {{"num", inColor("#006400")}}));
    if (!queue_) return end();
    setChildText(node(), "textTitle", i18n("common_text_768"));
    setChildText(node(), "textUpNow", i18n("common_text_402"));
    updateQueue();
    // Starts the countdown again, since the running one still aims at the finish time from before
    // the item was used. From ctor there may be no context yet; the state is then reached through
    // s1.
    if (c()) {
      c()->abort("s3");
      c()->start("s3");
    }
  }

  void updateQueue() {
    // Reads the queue again instead of relying on the copy from the last tick, which may have
    // finished or been shortened since.
    queue_ = module<queueCtrl>().queryQueue(kQueue);
    const double left = queue_ ? queue_->getRemainTime() : 0;
    if (left <= 0) return end();
    // Takes the whole time and the time that has passed: with 5400 seconds in all and 1800 left,
    // the bar gets 5400 and 3600.
    bar_->setProgressDate({queue_->totaltime(), queue_->totaltime() - left});
    bar_->setProgressText("");
    setChildText(node(), "textTimer", VornDConvertSecondToString(left));
    // Rounded down once, so that the price shown and the check that colours it use the same
    // number.
    const double gold = std::floor(serviceFunctions::timeConvertToGold(left, true));
    Text& price = node().at<Text>("textGoldNow");
    price.setText(thousandsText(gold));
    price.setTextColor(VornDEnoughGold(gold, true) ? kGoldEnough : kGoldShort);
    // The price shrinks as time passes, so its row is centred again at each update.
    VornDToCenter(&node().at("Node_gold"), kGap, VornDFIsRA());
  }

  void speedUp() {
    // A button that isn't bright still takes taps, but answers with the time left to wait instead
    // of asking for gold.
    if (!upNow_->isBright()) {
      const double left = module<armyCtrl>().getHostpitalPyramidWarCDQueueTime();
      return void(
          VornDShowMsgTip(i18n("common_text_3251", {{"time", VornDConvertSecondToString(left)}})));
    }
    if (!queue_) return;
    panelBox_ = Weak<View>(VornDShowSpeedUpBox(queue_->table, own([this](int answer) {
                                                 // Forgets the question before end runs, or end would
                                                 // try to close the box that is just giving its
                                                 // answer.
                                                 panelBox_ = {};
                                                 if (answer == MSGBOX_CALLBACK_SPEEDUP) end();
                                               }),
                                               i18n("common_text_765"))
                               .get());
  }

  // Closes the box when the healing is over, or when there is none.
  void end() {
    // Several paths lead here: a tick, an item, the answer about gold. Only the first gets
    // through, so the handler is called at most once.
    if (std::exchange(hasEnded_, true)) return;
    // The member is emptied before the box is closed, and the handler below is taken out in the
    // same way before its call. Code that runs during either call then finds nothing left to do.
    if (panelBox_) static_cast<basePanel*>(std::exchange(panelBox_, {}).get())->closePanel();
    if (Function handle = std::exchange(callBackHandle_, {}))
      handle({Value(MSGBOX_CALLBACK_SPEEDUP)});
    closePanel();
  }

  Child<Button> use_{this, "btnUse"}, upNow_{this, "btnUpNow"};
  Handle<commonProgressBar> bar_;
  std::optional<Queue> queue_;
  Function callBackHandle_;
  Weak<View> panelBox_;  // the question before gold is spent
  bool hasEnded_ = false;
};
VIEW_CLASS(speedRescueBox);
VIEW_OPERATION(speedRescueBox, setHandle);
VIEW_SAMPLE(speedRescueBox, [] {
  // Without a running queue init would end the box at once, so the sample starts one of 5400
  // seconds.
  askModule("queues", "start", {kQueue, 5400, Table{{"army", Table{{"404", 12345}}}}});
  return Args{};
});

}  // namespace
