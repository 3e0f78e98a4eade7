#include "app/game/events/signIn/dailyLoginView.h"

#include <algorithm>

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/rewardPopUps.h"
#include "app/common/dialogs/tips.h"
#include "app/common/effects/drawingNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/constdef/city/cityBuildConstDef.h"
#include "app/constdef/city/guideDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/progress/popUpPrompts.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/city/cityBase.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "app/state/shop/rechargeltCtrl.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(dailyDetailView, .isPart = true);
VIEW_CLASS(dailyLoginView);
VIEW_OPERATION(dailyLoginView, getGuideButton);
VIEW_SAMPLE(dailyLoginView, [] { return Args{}; });

namespace {

bool isUnclaimed() {
  return module<loginRewardCtrl>().getLoginRewardData()["isReceive"] == EnumReceive::notReceive;
}

// Whether the screen should open by itself. It hides the city, which a new player wants to see
// first.
bool isDue() {
  constexpr int kSettled = 3;  // castle level
  return isUnclaimed() && playerCity().getCastleLv() >= kSettled;
}

const FeatureEntry<PopUpWindow> window({.panel = "dailyLoginView", .isDue = &isDue});

Table firstRechargeReward() {
  return rechargeltCtrl::getRechargeDayFirstReward()[1]["award"].table();
}

}  // namespace

// ---- the list

void dailyDetailView::ctor(const Args&) {
  isReceive_ = EnumReceive::hadReceive;
  node().at("Button_get").setVisible(false);
}

void dailyDetailView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_DAILYLOGIN_RECEIVEREWARD_SUCCESS",
                  [this](const Table&) { claimed(true); });
  VornDAddMessage(this, "MESSAGE_CLIENT_RECHARGECENTER_DAYFIRST_GET_REWARDS",
                  [this](const Table&) { claimed(false); });
  VornDAddMessage(this, "MESSAGE_CLIENT_RECHARGECENTER_RECHARGEFIRST",
                  [this](const Table&) { refreshData(); });
}

void dailyDetailView::adapted(double offset) {
  ScrollView& list = node().at<ScrollView>("Top_Size_ScrollView_Reward");
  const double height = node().height(), fromTop = height - list.y();
  const double share = list.height() / height;
  const double newHeight = height + offset;
  node().setAnchor(0.5, 1);
  node().setPosition(node().width() / 2, newHeight);
  node().setSize(Size{node().width(), newHeight});
  list.setSize(Size{list.width(), newHeight * share});
  list.setY(newHeight - fromTop);
}

void dailyDetailView::refreshData() {
  const Table record = module<loginRewardCtrl>().getLoginRewardData();
  if (!record.isEmpty()) isReceive_ = record["isReceive"].integer();
  initRewards();
}

// Fills the rows. The first row is always today's, and the last one is for the day's first
// purchase.
void dailyDetailView::initRewards() {
  constexpr double kRow = 158;
  std::vector<Table> rewards;
  for (const Value& day : loginreward::rows().values()) rewards.push_back(day["reward"].table());
  rewards.push_back(firstRechargeReward());
  ScrollView& list = node().at<ScrollView>("Top_Size_ScrollView_Reward");
  list.setInnerSize(Size{list.width(), std::max(list.height(), kRow * double(rewards.size()))});
  Node& content = node().at("Top_Node_reward_content");
  content.setY(list.innerSize().height - 1);

  const rechargeActivityCtrl& recharge = module<rechargeActivityCtrl>();
  for (std::size_t i = 0; i < rewards.size(); ++i) {
    if (i == rewards_.size()) {
      Ref<Node> row = node().at("CCS_dailyRewardItem_copy").clone();
      row->setPosition(0, 4 - double(i) * singleH());
      content.addChild(row, 100);
      rewards_.push_back(createView<dailyRewardItem>(row));
    }
    dailyRewardItem& row = *rewards_[i];
    const bool isRecharge = i + 1 == rewards.size();
    row.setDailyRewardType(isRecharge ? EnumDailyItemItemType::dailyFirstRecharge
                                      : EnumDailyItemItemType::dailyAward);
    row.initData(rewards[i], int(i) + 1);
    if (isRecharge && recharge.getIsDayFirstRecharge()) {
      row.setFirstRechargeGiftUnavailable();
      continue;
    }
    const bool isClaimed = isRecharge ? recharge.getIsDayFirstRechargeHasBeenClaimed()
                                      : isReceive_ == EnumReceive::hadReceive;
    row.setItemImgBGNormal();
    if (!isClaimed && (isRecharge || i == 0)) row.showSelected();
    if (!isClaimed || (!isRecharge && i > 0)) continue;
    row.setItemImgBGGray();
    row.showGotVisible(true);
  }
}

void dailyDetailView::claimed(bool isTold) {
  VornDMailGainItems(
      VornDIntArr2Table(isTold ? loginreward::rows()[1]["reward"].table() : firstRechargeReward()));
  if (isTold) {
    isReceive_ = EnumReceive::hadReceive;
    VornDShowMsgTip(i18n("common_text_524"));
  }
  refreshData();
  VornDSendMessage("MESSAGE_MAINCITYVIEW_REMOVE_BUILD_EFFECT",
                   {{"buildIndex", cityBuildConstDef::OtherBuildDef::HuoChuang}});
  VornDSendMessage("MESSAGE_ONRECEIVE_REWARD_BACK");
}

// ---- the screen

void dailyLoginView::ctor(const Args&) {
  isHideCurrentSceneView = true;
  isAddToPopManager = true;
  showTitle(*this, i18n("daily_sign_title"));
  node()
      .at("Top_Image_bk")
      .showFrame(VornDCheckPNG("banner/banner_dailysign.png", gDefaultPNG::ACTIVITY_BG));
  ScrollView& area = node().at<ScrollView>("Top_Size_ScrollView_dailyLogin");
  // Fits the content to the area, which may be shorter than in the layout.
  area.setInnerSize({area.width(), area.height()});
  list_ = VornDCreatePanel("dailyDetailView").as<dailyDetailView>();
  list_->adapted(area.height() - list_->node().height());
  list_->refreshData();
  area.addChild(list_.node());
  bindClick(node().at("Top_Button_help"),
            [] { VornDShowHelpMsgTip(i18n("Daily_Welfare_text_1")); });
}

void dailyLoginView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_DAILYLOGIN_NOTIFY_DAILYREWARD",
                  [this](const Table&) { list_->refreshData(); });
}

void dailyLoginView::onEnterPanel() {
  basePanel::onEnterPanel();
  checkGuide();
}

void dailyLoginView::checkGuide() {
  VornDSendMessage("MESSAGE_GUIDE_CHECK_MODULE", {{"guideModule", gGuideModule::LOGIN_REWARD}});
}
