/*
 * Shows one quest and keeps its buttons and progress in step with the task that taskCtrl holds.
 * initData stores the quest, then draws its text, picture and rewards, which stay as they are
 * until the next initData. showTask draws the part that changes, and both messages lead back to
 * it. The quest's id finds the descriptions in taskDetailRead, while its dynamicId finds the
 * running task.
 */
#include "app/game/alliance/mobilization/eventCommonTaskSingle.h"

#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/edition.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/state/activities/taskCtrl.h"

VIEW_CLASS(eventCommonTaskSingle, .isPart = true);
VIEW_SAMPLE(eventCommonTaskSingle, [] { return Args{Table{{"id", 501}, {"dynamicId", 90001}}}; });

namespace {

constexpr double kRewardPitch = 84;

}  // namespace

void eventCommonTaskSingle::ctor(const Args&) {
  node().setTouchEnabled(false);  // lets touches scroll the list
  // The taps read quest_ when they happen, so a cell that is filled again acts on its new quest.
  bindCellTap(*claim_, [this] { module<taskCtrl>().reqGetTaskReward(quest_["dynamicId"]); });
  bindCellTap(*go_, [this] { taskDetailRead::doTaskJump(quest_["id"]); });
}

void eventCommonTaskSingle::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_COMMON_ACTIVITY_TASK_REWARD_UPDATE", [this](const Table& message) {
    // This message names one task, so cells of other quests skip the redraw. The one below redraws
    // whatever it carries.
    if (message["dynamicId"].num() == quest_["dynamicId"].num()) showTask();
  });
  VornDAddMessage(this, "MESSAGE_COMMON_ACTIVITY_TASK_REWARD_GETBACK",
                  [this](const Table&) { showTask(); });
}

void eventCommonTaskSingle::initData(const Args& quest) {
  quest_ = quest[0].table();
  const Value id = quest_["id"];
  setChildText(node(), "Text_des",
               gzym() ? taskDetailRead::getTaskDesDetailHtmlStr(id, "#000000", "#be5028")
                      : taskDetailRead::getTaskDesDetailHtmlStr(id));
  node().at("Image_task").showFrame(taskDetailRead::getTaskPic(id));
  showRewards();
  showTask();
}

void eventCommonTaskSingle::showTask() {
  const auto task = module<taskCtrl>().getTaskCellByDynamicId(quest_["dynamicId"]);
  // A quest without a task counts as status 0. Its bar is hidden, and the return below leaves the
  // old progress text untouched behind it.
  const int status = task ? task->getTaskStatus() : 0;
  claim_->setVisible(status == gTaskStatus::COMPLETE);
  done_->setVisible(status >= gTaskStatus::REWARD);
  go_->setVisible(status < gTaskStatus::COMPLETE && taskDetailRead::canTaskJump(quest_["id"]));
  node().at("Image_bar").setVisible(task.has_value());
  if (!task) return;
  // The rate scales only the text. With rate 1000, 5000 of 20000 reads "5/20", while the bar uses
  // the raw numbers and stands at 25.
  const double rate = taskDetailRead::getTaskDesRate(quest_["id"]).value_or(1);
  const double target = task->getTargetNum(), current = task->getCurrentNum();
  setChildText(node(), "Text_progress",
               thousandsText(current / rate) + "/" + thousandsText(target / rate));
  node().at<LoadingBar>("LoadingBar_progress").setPercent(target > 0 ? current * 100 / target : 0);
}

void eventCommonTaskSingle::showRewards() {
  Node& row = node().at("Node_reward");
  // The nodes and their handles are cleared together: the size of rewards_ gives the next item's
  // place, so leftovers would shift the new row.
  row.removeAllChildren();
  rewards_.clear();
  for (const Value& reward : taskDetailRead::getTaskReward(quest_["id"]).values()) {
    auto item = createView<rewardEventItem>();
    item->initData(reward.table());
    // Read before the item is added, so the items stand at 0, 84 and 168, or at 0, -84 and -168 in
    // right-to-left layouts.
    const double x = kRewardPitch * double(rewards_.size());
    item->node().setX(VornDFIsRA() ? -x : x);
    row.addChild(item.node());
    rewards_.push_back(item);
  }
}
