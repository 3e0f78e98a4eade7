// The training screen's buttons, and the training in progress.
#include <algorithm>
#include <vector>

#include "app/common/device/settings.h"
#include "app/common/dialogs/loading.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/msgNotice.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/timeText.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/messages/gameTimerManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/widgets/commonProgressBar.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/city/guideTaskDef.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/armyDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/guide/mildGuideManager.h"
#include "app/game/army/troops/dailyGold.h"
#include "app/game/army/troops/promotionCosts.h"
#include "app/game/army/troops/soldiersCampView.h"
#include "app/state/base/playerBonus.h"
#include "app/state/city/armyCtrl.h"
#include "app/state/city/armyDesRead.h"
#include "app/state/city/armyltCtrl.h"
#include "app/state/city/buildDescribeRead.h"
#include "app/state/items/backpackCtrl.h"

namespace {

constexpr int kSingleTrainItems[] = {406201, 406202, 406203, 406204, 406205};

}  // namespace

void soldiersCampView::bindButtons() {
  const auto bind = [this](const char* name, void (soldiersCampView::*act)()) {
    bindClick(node().at(name), [this, act] { (this->*act)(); });
  };
  bind("Button_train", &soldiersCampView::btnTrainClickCallBack);
  bind("Button_trainNow", &soldiersCampView::btnTrainNowClickCallBack);
  bind("Button_speedUp", &soldiersCampView::speedUp);
  bind("Button_Cancel", &soldiersCampView::cancelQueue);
  bindClick(node().at("Button_left"), [this] { btnChangeListCallBack(-1); });
  bindClick(node().at("Button_right"), [this] { btnChangeListCallBack(1); });
  bindClick(*tool_, [] { openPanel("trainArmyLimitView", {gItemType::SINGLE_TRAIN_ADD_COUNT}); });
  bindClick(node().at("Button_speedUpTool"), [this] {
    auto box = VornDCreatePanel("commonSpeedUpByItemBox");
    box->initData({trianQueue_->qtype()});
    box->call("setHandle", {Value(own([this](const Args&) { removeSelf(); }))});
    box->show();
  });
  if (Node* info = node().find("Button_info")) bindClick(*info, [this] { openInfo(); });
  if (Node* fire = node().find("Button_fire"))
    bindClick(*fire, [this] {
      openPanel("dissolveSoldiersView", {Table{{"num", countAtHome()}, {"id", armyId()}}});
    });
}

void soldiersCampView::openInfo() {
  openPanel("soldiersInfoTipView",
            {armyId(), countAtHome(), tableCurSoldier, tableSoldierList.list});
}

void soldiersCampView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ARMY_DISMISSAL", [this](const Table& message) {
    refreshCells({message["data"]["data"]["armyid"].integer()});
  });
  VornDAddMessages(this, {"MESSAGE_RESOURCE_UPDATE", "MESSAGE_SERVER_LUCKY_BLESS_INFO_CHANGED"},
                   [this](const Table&) { updateTrainNode(); });
  followBonuses(*this, [this] { refreshAllCells(); });  // research may make soldiers special
  VornDAddMessage(this, "MESSAGE_ARMY_TRAIN_IMM_BACK", [this](const Table& m) { trainNow(m); });
  // The lucky day changes the price, so the displayed price must change with it.
  VornDAddMessage(this, "MESSAGE_SERVER_LUCKY_DAY_UPDATE", [this](const Table&) {
    updateLuckyDay();
    updateTrainNode();
  });
  VornDAddMessage(this, "MESSAGE_ARMY_TOOL_UPDATE", [this](const Table& m) {
    if (!m.has("soldiers"))
      updateView();  // `followCounts` handles changes in the number of soldiers
  });
  VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK",
                  [this](const Table&) { updateToolTrainInfo(); });
  VornDAddMessage(this, "MESSAGE_MAINCITY_CLOSE_PROMOTION", [this](const Table&) { removeSelf(); });
  VornDAddMessage(this, "MESSAGE_ARMY_CANCEL_TRAIN", [this](const Table& m) {
    if (m["bid"].num() == tableCurSoldier.bid()) refshView();
  });
  // The building's upgrade may have unlocked more kinds.
  VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [this](const Table& m) {
    if (m["bid"].num() == tableCurSoldier.bid()) refreshAllCells();
  });
  // Training may begin late, when the player has already reopened this screen.
  VornDAddMessage(this, "MESSAGE_QUEUE_NOTIFY_ADD_QUEUE", [this](const Table&) {
    if (train_->isVisible()) findTraining();
  });
}

// ---- training

bool soldiersCampView::isBuildingBusy() {
  if (!buildEntity) return false;
  const std::string_view state = buildEntity->getState();
  return state == "building" || state == "upgrading" || state == "demolishing";
}

void soldiersCampView::btnTrainClickCallBack() {
  if (slider_->isTooLow()) return;
  if (isBuildingBusy()) return msgNotice::notice(i18n("common_text_1132"));
  if (!canTrain_) return msgNotice::notice(i18n("soldier_text_1"));
  if (!btnTrain_->isBright()) {
    VornDShowMsgTip(i18n("common_text_3232"));
  } else if (tableCurSoldier.needElite()) {
    tellElitePointsShort();
  } else if (tableCurSoldier.needRes()) {
    VornDIsGameGuide() ? resBuyCallBack() : showResBuyView();
  } else {
    trainArmySent(OPERATE_MODE::NORMAL);
  }
}

void soldiersCampView::resBuyCallBack() { trainArmySent(OPERATE_MODE::GOLD_REPLACE); }

void soldiersCampView::showResBuyView() {
  buyMissingResources(costs_,
                      isTrapMode() ? RESBUYVIEW_TYPE::TRAIN_TRAP : RESBUYVIEW_TYPE::TRAIN_ARMY,
                      *slider_, own([this] { resBuyCallBack(); }));
}

void soldiersCampView::btnTrainNowClickCallBack() {
  if (slider_->isTooLow()) return;
  if (isBuildingBusy()) return msgNotice::notice(i18n("common_text_1132"));
  if (!canTrain_) return msgNotice::notice(i18n("soldier_text_1"));
  spendGoldAtOnce(
      *this, {"Game:soldiersCampView:saveTime~integer", i18n("common_text_3166"), instantTitle()},
      own([this] { return trainGold_; }), own([this] {
        VornDShowLoading(btnTrainNow_.get());
        trainArmySent(OPERATE_MODE::IMMEDIATELY);
      }));
}

void soldiersCampView::trainArmySent(int mode) {
  const std::string place = std::to_string(tableCurSoldier.bid());
  trainSoldiersLog_[place].table().set("trainArmyId", armyId());
  curIndexes_.set(place, selected_ + 1);
  VornDConfigSet("Game:SoldiersCampView:trainSoldiersLog~table", trainSoldiersLog_,
                 {.byUID = true});
  VornDConfigSet("Game:SoldiersCampView:curIndex~table", curIndexes_, {.byUID = true});
  sentArmyId_ = armyId();
  module<armyCtrl>().trainArmyReq(tableCurSoldier.bid(), armyId(), tableCurSoldier.armyCount(),
                                  mode);
  if (mode != OPERATE_MODE::IMMEDIATELY) removeSelf();
}

void soldiersCampView::trainNow(const Table& message) {
  if (message["bid"].num() != tableCurSoldier.bid()) return;
  VornDCloseLoading(btnTrainNow_.get());
  refreshCells({sentArmyId_, armyId()});  // the wheel may have been turned meanwhile
}

// ---- the training that runs

void soldiersCampView::findTraining() {
  if (auto qtype = buildDescribeRead::getQueueType(tableCurSoldier.bid()))
    trianQueue_ = module<queueCtrl>().queryQueue(*qtype);
  isTraining(trianQueue_.has_value());
  if (trianQueue_) initTraining();
}

void soldiersCampView::isTraining(bool isRunning) {
  train_->setVisible(!isRunning);
  trainQueue_->setVisible(isRunning);
  if (!isRunning) return;
  constexpr double kItemX = -181, kGoldX = -459, kAloneX = -320, kY = 59;
  const bool hasItems = module<backpackCtrl>().getSpeedUpItemList(trianQueue_->qtype()).size() > 0;
  const double sign = VornDFIsRA() ? -1 : 1;
  Node &items = node().at("Button_speedUpTool"), &gold = node().at("Button_speedUp");
  items.setVisible(hasItems);
  items.setPosition(sign * kItemX, kY);
  gold.setPosition(sign * (hasItems ? kGoldX : kAloneX), kY);
}

void soldiersCampView::initTraining() {
  showTrainedArmy(*trianQueue_);
  timer_ = node().every(1, [this](double) { openTimeUp(); });
  openTimeUp();
}

void soldiersCampView::showTrainedArmy(const Queue& queue) {
  const Value id = queue.data()["armyid"];
  const bool isSpecial = module<armyCtrl>().getArmySpecialInfo(id).has_value();
  setChildText(*trainQueue_, "Text_name", armyDesRead::getName(id, isSpecial));
  Node& level = trainQueue_->at("Sprite_lv");
  level.setVisible(true);
  level.showFrame(armyDesRead::getLvImg(id));
}

void soldiersCampView::openTimeUp() {
  const double left = std::max(0.0, trianQueue_->getRemainTime()), total = trianQueue_->totaltime();
  speedUpGold_ = serviceFunctions::timeConvertToGold(left, true);
  if (speedUpPanel_) speedUpPanel_->setGoldLabel(speedUpGold_);
  setChildText(node(), "Text_speedUpTime", VornDConvertSecondToString(left));
  setChildText(node(), "Text_speedUpGold", thousandsText(speedUpGold_));
  Node& bar = node().at("CCS_commonProgressBar_speedUp");
  auto* progress = bar.view<commonProgressBar>();
  if (!progress)
    progress = extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_speedUp").get();
  progress->setProgressDate({total, total - left});
  progress->setProgressText("");
  queueTicked();
  if (left <= 0) removeSelf();
}

// Closes the boxes that ask whether to speed up or cancel the training.
void soldiersCampView::closeQuestions() {
  for (basePanel* question : {static_cast<basePanel*>(speedUpPanel_.get()), cancelBox_.get()})
    if (question && question->isOnStage()) question->closePanel();
}

void soldiersCampView::speedUp() {
  auto box = VornDShowBuyBox(
      i18n("common_text_3166"), speedUpGold_, instantTitle(), own([this](int answer) {
        if (answer != MSGBOX_CALLBACK_YES || !VornDEnoughGold(speedUpGold_)) return;
        module<queueCtrl>().speedUpQueueReq(trianQueue_->qtype(), SPEEDUP_TYPE::GOLD);
        removeSelf();
      }));
  speedUpPanel_ = Weak<commonBuyBox>(box.as<commonBuyBox>().get());
}

void soldiersCampView::cancelQueue() {
  auto box = VornDShowMsgBox(
      i18n("common_text_737"), i18n("common_text_054"), i18n("common_text_185"), onYes(own([this] {
        if (auto qtype = buildDescribeRead::getQueueType(tableCurSoldier.bid()))
          module<queueCtrl>().cancelQueueReq(*qtype);
      })));
  cancelBox_ = Weak<basePanel>(box.get());
}

// Shows the choice of troops again after the training was cancelled.
void soldiersCampView::refshView() {
  closeQuestions();
  node().cancel(std::exchange(timer_, 0));
  isTraining(false);
  updateView();
}

// ---- items with which more can be trained at once

void soldiersCampView::updateToolTrainInfo() {
  const int bid = tableCurSoldier.bid();
  if (bid == BUILDID::ELITE_PALACE || bid == BUILDID::FORTRESS) return tool_->setVisible(false);
  if (const Table info = module<armyCtrl>().getSingleAddInfo(); info["itemCount"].isNumber()) {
    toolInfo_->setVisible(info["itemCount"].num() > 0);
    const auto show = [&](const char* label, const char* key, const char* value) {
      setChildText(node(), label,
                   i18n_html(key, {{value, info[value]}},
                             {{value, Table{{"color", "#58FF16"}}},
                              {"__default", Table{{"color", "#D1C39D"}}}}));
    };
    show("Text_toolLeftTimes", "common_text_3528", "itemCount");
    show("Text_toolAddValue", "common_text_3529", "addCount");
    VornDToCenter(toolInfo_.get(), 10, VornDFIsRA(), true);
  }
  tool_->setVisible(std::ranges::any_of(
      kSingleTrainItems, [](int item) { return module<backpackCtrl>().getItemCount(item) > 0; }));
}

// ---- the wheel

void soldiersCampView::btnChangeListCallBack(int step) {
  scrollTo(wheel_->getCurSelectedIndex() + step);
}

void soldiersCampView::scrollTo(int index) {
  const int last = int(wheel_->getItems().size()) - 1;
  if (last >= 0) wheel_->scrollTo(std::clamp(index, 0, last));
}

// ---- the guide, and closing the screen

Node* soldiersCampView::gameGuide_getTarget(std::string_view itemName, const Table& parameters) {
  if (itemName != "Button_train") return nullptr;
  if (const Value count = parameters["soldierCount"]; count.isNumber()) {
    const double most = getMaxCampCount();
    slider_->initData({.maxValue = most,
                       .minValue = 1,
                       .curValue = std::min(count.num(), most),
                       .editBoxData = {.color = editBoxColor()}});
  }
  return btnTrain_.get();
}

void soldiersCampView::removeSelf() {
  if (!isOnStage()) return;
  if (timer_) node().cancel(std::exchange(timer_, 0));
  closePanel();
}

void soldiersCampView::onExitPanel() {
  // Keeps the city hidden if another open screen covers it.
  const bool isCovered = std::ranges::any_of(VornDPanelManager(), [this](const basePanel* other) {
    return other != this && other->isHideCurrentSceneView;
  });
  if (needHiddleMainScene_ && isCovered)
    VornDHideCurrentSceneViewAndMainUI({{"isHideCurrentSceneView", true}, {"isHideMainUI", true}});
  VornDManagerRemoveTimerByTarget("soldierVoice");
}
