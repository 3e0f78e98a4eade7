#include "app/game/events/dailyQuests/dailyAwardItemDetail.h"

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/state/activities/meritRead.h"
#include "app/state/activities/newDailyQuestCtrl.h"
#include "engine/widgets/loadingBar.h"

VIEW_CLASS(dailyAwardItemDetail);
VIEW_SAMPLE(dailyAwardItemDetail, [] { return Args{meritRead::getDailyQuests().front()}; });

void dailyAwardItemDetail::ctor(const Args&) {}

void dailyAwardItemDetail::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS",
                  [this](const Table&) { initData({questId_}); });
}

void dailyAwardItemDetail::initData(const Args& questId) {
  const Value id = questId_ = questId[0];
  const std::optional<DailyQuestConfig> quest = meritRead::getDailyQuestConfig(id);
  if (!quest) return;
  const Value entry = module<newDailyQuestCtrl>().getDailyQuestMap().byId(id);
  const double done = entry.num(), most = quest->dailyTime(), points = quest->dailyPoint();
  auto share = [](double part, double whole) {
    return i18n("common_text_155", {{"member", part}, {"total", whole}});
  };
  const std::string name = taskDetailRead::getTaskName(id);
  showTitle(*this, name);
  setChildText(node(), "text_desc", taskDetailRead::getTaskDesDetail(id));
  setChildText(node(), "text_sub_title", i18n("common_text_2693", {{"task", name}}));
  setChildText(node(), "text_num_title", captionText(i18n("common_text_2601")));
  setChildText(node(), "text_num_value", share(done, most));
  setChildText(node(), "text_score_title", captionText(i18n("common_text_2699")));
  setChildText(node(), "text_score_value", share(points * done, points * most));
  for (const char* row : {"text_num_", "text_score_"})
    VornDAlignNodeArray(
        {&node().at(std::string(row) + "title"), &node().at(std::string(row) + "value")},
        VornDFIsRA(), {3});
  updateProgress(done, most);
  node().at("img_icon").showFrame(taskDetailRead::getTaskPic(id));
  setGoVisible(!entry.isNothing() && taskDetailRead::canTaskJump(id) && done < most);
  bindClick(*go_, [this, id] {
    logGo();
    VornDRemoveAllPanelFromManager();
    taskDetailRead::doTaskJump(id);
  });
}

void dailyAwardItemDetail::updateProgress(double done, double most) {
  setChildText(node(), "Text_nun_complete",
               i18n("common_text_155", {{"member", done}, {"total", most}}));
  LoadingBar& bar = node().at<LoadingBar>("loadingBar_progress");
  bar.setPercent(most > 0 ? done / most * 100 : 0);
  bar.showFrame(done >= most ? "common_progressbar03.png" : "common_progressbar02.png");
}

void dailyAwardItemDetail::setGoVisible(bool isVisible) {
  go_->setVisible(isVisible);
  node().at("Image_4").setVisible(isVisible);
}
