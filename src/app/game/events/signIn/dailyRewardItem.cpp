#include "app/game/events/signIn/dailyRewardItem.h"

#include <algorithm>

#include "app/common/dialogs/tips.h"
#include "app/common/effects/grayNodes.h"
#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/styledLabels.h"
#include "app/common/nodes/layoutTimelines.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/facade/payment/rechargeEntries.h"
#include "app/state/activities/loginRewardCtrl.h"
#include "app/state/shop/rechargeActivityCtrl.h"
#include "engine/scene/secondTap.h"

VIEW_CLASS(dailyRewardItem);

using namespace EnumReceiveType;

namespace {

struct Decoration {
  const char* picture;
  Point offset;
  double scale;
};
constexpr Decoration kDecorations[] = {{"4001.png", {12, -10}, 0.6}, {"5006.png", {10, -12}, 0.8}};

constexpr const char* kPictures[] = {"Image_item_1", "Image_item_2", "Image_item_bg"};

}  // namespace

dailyRewardItem::Cfg dailyRewardItem::cfg() const {
  return {{56, 45}, 96, "common_btn_green_third.png", "common_btn_blue_third.png"};
}

void dailyRewardItem::ctor(const Args&) {
  node().setVisible(true);
  for (const char* part :
       {"Image_got", "Node_num", "Text_schedule", "Text_total", "Particle_4", "qiandao_002_1"})
    node().at(part).setVisible(false);
  bindCellTap(*button_, [this] { getReward(); });
}

void dailyRewardItem::initData(const Table& reward, int day) {
  reward_ = reward;
  initRewardList();
  const bool isRecharge = dailyAwardType_ == EnumDailyItemItemType::dailyFirstRecharge;
  VornDSetLabelTitleDesc(node().at<Text>("Text_name"),
                         isRecharge ? "Daily_Recharge_name_1" : "daily_reward_name_13", "num", {});
  // Later days share the last decoration.
  const int look = isRecharge ? 2 : std::min(day, int(std::size(kDecorations)));
  const Decoration& decoration = kDecorations[look - 1];
  node().at("Image_item_1").showFrame("icon_recharge_gold_04.png");
  node().at("Image_item_bg").showFrame("bg_goods_unclaimed_" + std::to_string(look) + ".png");
  Node& picture = node().at("Image_item_2");
  picture.showFrame(decoration.picture);
  picture.setScale(decoration.scale);
  const Point place = decoration.offset + Point{53, 50};
  picture.setPosition(VornDFPosXForRight(place.x, node().width()), place.y);
}

void dailyRewardItem::initRewardList() {
  constexpr double kWidth = 96;
  const Cfg form = cfg();
  ScrollView& strip = node().at<ScrollView>("ScrollView_Items");
  const int count = reward_.size() / 2;
  strip.setInnerSize(Size{std::max(strip.width(), count * kWidth), strip.height()});
  const std::vector<Ref<Node>> cells = strip.inner().children();
  for (const Ref<Node>& cell : cells) cell->setVisible(false);
  for (int k = 0; k < count; ++k) {
    const bool isNew = k >= int(cells.size());
    Handle<rewardEventItem> item = isNew
                                       ? createView<rewardEventItem>()
                                       : Handle<rewardEventItem>(&cells[k]->as<rewardEventItem>());
    if (isNew) strip.inner().addChild(item.node());
    item->initData({{"itemID", reward_[2 * k + 1]}, {"num", reward_[2 * k + 2]}});
    item->setScroll(&strip);
    item->node().setPosition(
        {VornDFPosXForRight(form.firstCell.x + k * form.pitch, strip.innerSize().width),
         form.firstCell.y});
    item->node().setVisible(true);
  }
  VornDFIsRA() ? strip.jumpToRight() : strip.jumpToLeft();
}

// ---- states

void dailyRewardItem::setLook(int state, const char* textKey, bool isBright, const char* picture,
                              const char* dimPicture) {
  canReceiveType_ = state;
  button_->setVisible(true);
  button_->setTouchEnabled(true);
  button_->setBright(isBright);
  button_->setTitle(i18n(textKey));
  button_->setImages(picture, {}, dimPicture);
  node().at("Text_already_buy").setVisible(false);
}

void dailyRewardItem::setPicturesGray(bool isGray) {
  for (const char* part : kPictures) VornDSetNodeGray(&node().at(part), isGray);
}

void dailyRewardItem::setItemImgBGNormal() {
  setLook(notReceive, "common_text_2566", false);
  changeBtnColor(false);
  setPicturesGray(false);
  showGotVisible(false);
  for (const char* part : {"Particle_4", "qiandao_002_1"}) node().at(part).setVisible(false);
}

void dailyRewardItem::showSelected() {
  setLook(toBeReceiveToday, "common_text_1146", true, cfg().claim);
  changeBtnColor(false);
  for (const char* part : {"Particle_4", "qiandao_002_1"}) node().at(part).setVisible(true);
  // The row is filled repeatedly, so an earlier animation may still run.
  if (shine_) shine_->stop();
  shine_ = VornDCreatAnimation("dailyRewardItem", &node()).action;
}

void dailyRewardItem::setItemImgBGGray() {
  setLook(hadReceive, "common_text_1892", false);
  button_->setVisible(false);
  node().at("Text_already_buy").setVisible(true);
  setPicturesGray(true);
}

void dailyRewardItem::setFirstRechargeGiftUnavailable() {
  setItemImgBGNormal();
  setLook(firstRechargeGiftUnavailable, "common_text_678", true, cfg().go);
}

void dailyRewardItem::getReward() const {
  const bool isRecharge = dailyAwardType_ == EnumDailyItemItemType::dailyFirstRecharge;
  switch (canReceiveType_) {
    case toBeReceiveToday: {
      const Request claim = isRecharge
                                ? module<rechargeActivityCtrl>().getDialyFirstRechargeRewards()
                                : module<loginRewardCtrl>().receiveReward();
      claim.then([](const Answer& answer) {
        if (!answer.isDone()) VornDSendMessage("MESSAGE_DAILYLOGIN_NOTIFY_DAILYREWARD");
      });
      return;
    }
    case hadReceive:  // perhaps the first of two quick taps has claimed the reward
      if (!isSecondTap()) VornDShowMsgTip(i18n("common_text_3181"));
      return;
    case notReceive:
      if (!isRecharge) VornDShowMsgTip(i18n("common_text_2566"));
      return;
    default:
      return VornDShowRechargeGiftViewV3(gRechargeEntranceEnumV3::ROAD39, {{"pageType", 2}});
  }
}
