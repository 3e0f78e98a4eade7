// Lists what the members did with the tasks of the mobilization, the latest first. The board
// (allianceTaskView) shows this list in place of the tasks.
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/widgets/lists/pagedList.h"
#include "app/game/alliance/mobilization/allianceTaskLogItem.h"
#include "app/game/alliance/mobilization/pageNotice.h"
#include "app/state/contests/playerMobilizationCtrl.h"

// Keeps a copy of the controller's log for the list and asks for further rows through the notice
// at the list's foot. Arriving rows come back as messages, which make showRows read the whole log
// again.
class allianceTaskLogScrollView : public basePanel {
 public:
  void ctor(const Args& params) override;
  void onMessageListener() override;
  void initData(const Args&) override { init(); }
  void init() {
    showRows();
    notice_->invite();
  }

 private:
  void showRows();

  // The rows on display. The list's callback reads them by index, so they have to be replaced
  // before lines_ is told the new count.
  Table rows_;
  Handle<pagedList> lines_;
  Handle<pageNotice> notice_;
  Child<ScrollView> list_{this, "ScrollView_Log"};
};

VIEW_CLASS(allianceTaskLogScrollView, .isPart = true);
VIEW_SAMPLE(allianceTaskLogScrollView, [] { return Args{}; });

namespace {

constexpr double kNearTop = 100, kToTop = 0.3;

}  // namespace

void allianceTaskLogScrollView::ctor(const Args&) {
  VornDAdjustFitHeightArray({&*list_, &node().at("Image_baseBg")});
  VornDAdjustFitPosArray({&node().at("text_title"), &node().at("Button_closeLog")});
  // The page does not close itself; it announces the wish, and the receiver of the message hides
  // it.
  bindClick(node().at("Button_closeLog"), [] { VornDSendMessage("MESSAGE_ALLIANCE_HIDE_LOGS"); });
  lines_ = createView<pagedList>(list_.get());
  lines_->init(
      {.row = {allianceTaskLogItem::kWidth, allianceTaskLogItem::kHeight},
       .head = 10,
       .foot = pageNotice::kRoom},
      [](int) { return createView<allianceTaskLogItem>().node(); },
      [this](int index, Node& line) {
        line.as<allianceTaskLogItem>().init({{"logData", rows_[index + 1]}});
      });
  notice_ = createView<pageNotice>(node().find("Text_notice"));
  notice_->watch(*list_,
                 [this] { return module<playerMobilizationCtrl>().reqOperateLog(rows_.size()); });
}

void allianceTaskLogScrollView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ALLIANCE_UPDATE_TASK_LOG", [this](const Table&) {
    notice_->answered(true);
    showRows();
  });
  VornDAddMessage(this, "MESSAGE_ALLIANCE_NOMORE_TASK_LOG",
                  [this](const Table&) { notice_->answered(false); });
  // Nobody asked for this entry, so unlike the two messages above it does not count as an answer
  // for the notice.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_NEW_TASK_LOG", [this](const Table&) { showRows(); });
}

void allianceTaskLogScrollView::showRows() {
  // Measured before the rows change. A reader near the top is taken to the newest entry at the
  // end, while one who has scrolled 100 or more down is left in place.
  const bool isNearTop = list_->offset().y < kNearTop;
  rows_ = module<playerMobilizationCtrl>().getOperateLog();
  lines_->show(rows_.size());
  node().at("textTip").setVisible(rows_.isEmpty());
  if (isNearTop) list_->scrollToTop(kToTop);
}
