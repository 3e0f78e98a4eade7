// The troops that fell in the war between kingdoms, and the reward for them.
#include <algorithm>
#include <cmath>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/activityDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/edition.h"
#include "app/facade/army/soldierItem.h"
#include "app/game/city/revival/lifeSprings.h"
#include "app/game/city/revival/reviveRows.h"
#include "app/state/base/constantRead.h"
#include "app/state/revival/lifeWaterCtrl.h"

namespace {

class lifeSpringsDeadArmyInfoView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("common_text_2506"));
    node().at("Text_1").setVisible(false);
    bindClick(node().at("Button_help"),
              [] { VornDShowHelpMsgTip(i18n("revive_des_01", shares())); });
  }

  void onMessageListener() override {
    VornDAddMessage(this, module<lifeWaterCtrl>().stateChanged,
                    [this](const Table&) { showFallen(); });
  }

  // If `data` is true, the caption says that the soldiers fell in the cloud peak war.
  void initData(const Args& data) override {
    isOfPeak_ = data[0].isTrue();
    showFallen();
  }

  void setExtraDes(const std::string& text) {
    Text& extra = node().at<Text>("Text_1");
    extra.setMarkup(true);
    extra.setText(text);
    extra.setVisible(true);
  }

  // Lets the guide to the springs continue.
  void onExitPanel() override {
    touchBaseView::onExitPanel();
    if (module<lifeWaterCtrl>().getResurrectionState() == gLifeWaterActivityState::OPEN &&
        VornDSearchPanelFromManagerByName("lifeSpringsView"))
      VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE",
                       {{"guideModule", gGuideModule::NEW_REVIVE_TREE}});
  }

 private:
  void showFallen() {
    const double total = module<lifeWaterCtrl>().getTotalArmy();
    const bool hasLost = total > 0;
    Text& caption = node().at<Text>("Text_totalDead");
    node().at("Image_empty").setVisible(!hasLost);
    list_->setVisible(hasLost);
    for (const char* part : {"Button_help", "Text_tip", "Text_totalDeadValue"})
      node().at(part).setVisible(hasLost);
    if (!hasLost) {
      caption.setText(i18n("common_text_2504"));
      return caption.setY(-17);
    }
    caption.setText(isOfPeak_ ? i18n("Teamfight_text_276")
                              : i18n("common_text_2509", {{"total", ""}}));
    caption.setY(0);
    setChildText(node(), "Text_totalDeadValue", thousandsText(total));
    VornDToCenter(&node().at("Node_Info"), 1, VornDFIsRA(), true);
    const Table helped = module<lifeWaterCtrl>().getAllianceHelpData();
    fillReviveRows(*list_, fallenRecords(module<lifeWaterCtrl>()), gzym() ? 61 : 55, 0,
                   "lifeSpringsDeadArmyInfoSingle",
                   [&](resurgenceDeadArmyInfoSingle& row, const Table& record) {
                     row.initDataForLifeSpring(record, true, helped[record["id"].text()].num());
                   });
    setChildText(node(), "Text_tip", i18n("revive_text_10", shares()));
  }

  static Table shares() { return {{"percent", revivePercent()}, {"help", aidLimit()}}; }

  bool isOfPeak_ = false;
  Child<ScrollView> list_{this, "Top_ScrollView_army"};
};
VIEW_CLASS(lifeSpringsDeadArmyInfoView, .height = 960);
VIEW_OPERATION(lifeSpringsDeadArmyInfoView, setExtraDes);
VIEW_SAMPLE(lifeSpringsDeadArmyInfoView, [] { return Args{}; });

class lifeSpringsLogView : public touchBaseView {
 public:
  void ctor(const Args&) override {
    showTitle(*this, i18n("item_name_811004"));
    setChildText(node(), "Text_des",
                 i18n("common_text_4450", {{"item", i18n("item_name_811004")}, {"num", ""}}));
    node().at("Panel_single").setVisible(false);
    bindClick(*receive_, [this] { claim(); });
    bindClick(node().at("Button_help"), [] {
      VornDShowMsgBox(i18n("revival_text_01", {{"num", most()}}), i18n("common_text_204"));
    });
    fill();
    count_ = std::min(deathRewards(true), most());
    setChildText(node(), "Text_count", thousandsText(count_));
    showButton();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_SPRINGS_REWARD_RECEIVE", [this](const Table& reply) {
      const Value item = reply["data"]["item"];
      VornDPopGainItem(item["id"], item["count"].num());
      showButton();
    });
  }

 private:
  static double most() { return constantRead::getValueByKey("DEATHLIMIT").num(); }

  void fill() {
    std::vector<Table::Entry> kinds;
    for (const Table::Entry& kind : module<lifeWaterCtrl>().getTotalScore())
      if (kind.value["deadNum"].num() > 0) kinds.push_back(kind);
    const double pitch = gzym() ? 60 : 53;
    const double height = std::max(list_->height(), kinds.size() * pitch);
    list_->setInnerSize({list_->width(), height});
    list_->jumpToTop();
    double y = height;
    for (const auto& [id, kind] : kinds) {
      y -= pitch;
      Node* row = list_->inner().add(node().at("Panel_single").clone());
      row->setVisible(true);
      row->setAnchor(VornDFAPForRight(0, 0));
      row->setPosition(VornDFPosXForRight(0, list_->width()), y);
      const int army = std::stoi(id.text());
      createView<soldierItem>(&row->at("CCS_soldierItem"))
          ->initData(army, module<armyCtrl>().getArmySpecialInfo(army));
      setChildText(*row, "Text_deadNum", thousandsText(kind["deadNum"]));
      setChildText(*row, "Text_pointNum", thousandsText(std::floor(kind["score"].num())));
    }
  }

  void showButton() {
    const bool isClaimed = module<lifeWaterCtrl>().getIsReceive();
    receive_->setTitle(i18n(isClaimed ? "common_text_1892" : "common_text_1146"));
    receive_->setBright(count_ > 0 && !isClaimed);
  }

  void claim() {
    if (count_ < 1) {
      VornDShowMsgTip(i18n("revival_text_03"));
    } else if (module<lifeWaterCtrl>().getIsReceive()) {
      VornDShowMsgTip(i18n("common_text_1892"));
    } else {
      module<lifeWaterCtrl>().changeDeadScore();
    }
  }

  Child<ScrollView> list_{this, "ScrollView_log"};
  Child<Button> receive_{this, "Button_Receive"};
  double count_ = 0;
};
VIEW_CLASS(lifeSpringsLogView, .height = 960);
VIEW_SAMPLE(lifeSpringsLogView, [] { return Args{}; });

}  // namespace
