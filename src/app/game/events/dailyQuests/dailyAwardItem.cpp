#include "app/game/events/dailyQuests/dailyAwardItem.h"

#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/mainSceneBase.h"
#include "app/common/panels/panelFactory.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/questDef.h"
#include "app/constdef/sceneViewDef.h"
#include "app/facade/guide/guideQuest.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/facade/progress/taskDetailRead.h"
#include "app/state/activities/everydayTaskRead.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/city/buildingEntity.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "engine/widgets/loadingBar.h"

VIEW_CLASS(dailyAwardItem);

namespace {

constexpr const char* kBuilding = "upradeBuilding";
constexpr int kCards = 31;  // id of the quest for the weekly and monthly cards

bool isOfCity(const Table& quest) {
  const int type = questltCtrl::getQuestType(quest["questID"]);
  return type == gQuestType::BUILD_BUILDING || type == gQuestType::UPGRADE_BUILDING ||
         type == gQuestType::RESOURCE_OUTPUT;
}

}  // namespace

void dailyAwardItem::ctor(const Args&) {
  node().at("icon_yes").setVisible(false);
  bindClick(*go_, [this] { go(); });
  bindCellTap(node().at("Button_tauch"),
              [this] { openPanel("dailyAwardItemDetail", {record_.everydayTaskID()}); });
}

void dailyAwardItem::initWithData(const DailyQuest& record) {
  record_ = record;
  const int index = everydayTaskRead::getIndexById(record_.everydayTaskID());
  record_.itemInfo(everydayTaskRead::getDailyRewardData(index));
  jump_ = everydayTaskRead::getJumpData(index);
  node().at("icon_item").showFrame(record_.itemInfo()["image"].text());
  setChildText(node(), "text_name", i18n(record_.itemInfo()["name"].text()));

  Text& points = node().at<Text>("Text_Score");
  points.setText(i18n("daily_text_4", {{"num", record_.point()}}));
  const bool isRA = VornDFIsRA();
  VornDAlignNodeArray({&points, &node().at("text_addScore")}, !isRA, {3});

  updateProgress();
  const bool isDone = record_.per() >= 1;
  node().at("icon_yes").setVisible(isDone);
  go_->setVisible(!isDone && canGo());
}

bool dailyAwardItem::canGo() const {
  if (!jump_ || (*jump_)["jumpType"] == "none") return false;
  if (!((*jump_)["jumpType"] == kBuilding)) return true;
  const std::optional<Table> quest = questCtrl::getPerformingGuideQuest();
  return quest && isOfCity(*quest);
}

void dailyAwardItem::updateProgress() {
  LoadingBar& bar = node().at<LoadingBar>("progress_bar_score");
  bar.setPercent(record_.per() * 100);
  bar.showFrame(record_.per() >= 1 ? "common_progressbar03.png" : "common_progressbar02.png");
  setChildText(
      node(), "text_percent",
      i18n("common_text_155", {{"member", record_.count()}, {"total", record_.limitTime()}}));
}

void dailyAwardItem::go() {
  if (record_.everydayTaskID() == kCards &&
      !module<rechargeActivityCtrl>().isWeekCardOrMonthCardActivityOpened()) {
    VornDSendMessage("MESSAGE_UI_DAILYAWARD_REFRESH_EVENTS");
    VornDShowMsgTip(i18n("daily_reward_name_19") + i18n("common_text_699"));
    return;
  }
  const Value qtype = (*jump_)["qtype"];
  const bool isOfAlliance =
      qtype == gNewPLayerTaskType::ALLIANCE_DONATE || qtype == gNewPLayerTaskType::GOTO_DAILYREWARD;
  if (isOfAlliance && allianceDesRead::getPlayerConquestWarMigration()) return;
  const Table way = *jump_;
  Handle<dailyAwardItem> alive(this);
  VornDSendMessage("MESSAGE_UI_DAILYAWARD_CLOSE_DAILYAWARDVIEW");
  jump(way);
}

void dailyAwardItem::jump(const Table& way) {
  if (way["jumpType"] == kBuilding) {
    const std::optional<Table> quest = questCtrl::getPerformingGuideQuest();
    if (quest && isOfCity(*quest)) return questltCtrl::jumpToFinishedById((*quest)["questID"]);
    VornDShowMsgTip(i18n("common_text_845"));
    return;
  }
  if (!way["qtype"].isNothing())
    return mildGuideManager::starMildByNewPlayerQuestID(
        way["qtype"].integer(),
        {{"bid", module<cityBuildMgr>().idleOf(way["bid"])}, {"condition", way["condition"]}});
  MainSceneBase* scene = MainSceneBase::running();
  sceneView* shown = scene ? scene->currentSceneShowView() : nullptr;
  if (!shown) return;
  if (shown->className() == "worldMapView") {
    VornDSendMessage(
        "MESSAGE_MAINSCEN_ONSHOW",
        {{"viewType", VIEW_TYPE_CITY}, {"otherData", Table{{"force", true}, {"jumpData", way}}}});
    if (way.has("bid")) return;  // `jumpData` already makes the city scroll to the building
  }
  taskDetailRead::doTaskJump({}, way);
}
