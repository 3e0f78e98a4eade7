#include "app/game/items/vip/vipCenterViewV2.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/sound.h"
#include "app/common/strings/numberText.h"
#include "app/common/tables/pairsOf.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/army/infoRows.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/giftOffers.h"
#include "app/state/items/buffCtrl.h"
#include "app/state/items/buffDesRead.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"

VIEW_CLASS(vipCenterViewV2);
VIEW_OPERATION(vipCenterViewV2, setDefaultShowVipLevel);
VIEW_SAMPLE(vipCenterViewV2, [] { return Args(); });

namespace {

std::string levelName(int lv) { return i18n("vip_name_vip", {{"lv", lv}}); }

}  // namespace

void vipCenterViewV2::ctor(const Args&) {
  showTitle(*this, i18n("vip_center"));
  points_ = extendedChild<commonProgressBar>(*this, "CCS_commonProgressBar_points");
  time_ = createView<timerLabel>(node().find("Text_time"));
  buyTime_ = extendedChild<commonGoldSmallBtn>(*this, "CCS_commonGoldSmallBtn_time");
  buyGift_ = extendedChild<commonGoldSmallBtn>(*this, "CCS_commonGoldSmallBtn_gift");
  node().at("Button_points").onClick([this] { raise(); });
  previous_->onClick([this] { setDefaultShowVipLevel(lv_ - 1); });
  next_->onClick([this] { setDefaultShowVipLevel(lv_ + 1); });
  buyTime_->onBuy([] {
    if (VornDEnoughGold(vipLocalData::kGoldOfDay)) module<vipCtrl>().reqBuyActiveDay();
  });
  buyGift_->onBuy([this] { VornDBuyVipExclusiveGift(lv_); });
  time_->setTimeEndListener([this] { showTime(); });
  setDefaultShowVipLevel(0);
}

void vipCenterViewV2::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_LORDVALUE_VIP", [this](const Table&) { refresh(); });
  VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) { showPrices(); });
}

void vipCenterViewV2::setDefaultShowVipLevel(int lv) {
  lv_ = std::clamp(lv > 0 ? lv : module<vipCtrl>().getCurrentVipLv(), VIP_MIN_LV, VIP_MAX_LV);
  refresh();
}

void vipCenterViewV2::raise() {
  VornDPlaySound();
  openPanel("resourceBuyView", {gIDDef::VIP_POINT});
}

void vipCenterViewV2::refresh() {
  showOwn();
  showTime();
  showLevel();
  showGift();
  showPrices();
}

void vipCenterViewV2::showOwn() {
  auto& vip = module<vipCtrl>();
  int lv = vip.getCurrentVipLv();
  double points = vip.getCurrentVipPoint();
  badge_->setFrame(vipLocalData::getVipChatSprite(lv));
  level_->setText(levelName(lv));
  double next = lv < VIP_MAX_LV ? vipLocalData::pointsOfLevel(lv + 1) : points;
  points_->setProgressDate({next, points});
  points_->setProgressText(thousandsText(points) + "/" + thousandsText(next));
}

void vipCenterViewV2::showTime() {
  auto& vip = module<vipCtrl>();
  double left = vip.activeSeconds();
  bool isActive = left > 0;
  time_->setTimeLast([](const std::string& clock, double) {
    return i18n("vip_time_left", {{"time", clock}});
  });
  if (isActive) {
    time_->beginTime(left);
  } else {
    time_->endTime();
    time_->setString(i18n("vip_time_over"));
  }
  buyTime_->setTitle(i18n(isActive ? "vip_add_day" : "vip_button_activate"));
  std::string bonuses;
  for (const Table::Entry& e : module<buffCtrl>().getBuffsOfVipTime()) {
    const auto [name, value] = buffDesRead::getTitleAndValue(Value(e.key), e.value);
    bonuses += (bonuses.empty() ? "" : "\n") + name + " " + value;
  }
  bonuses_->setText(bonuses);
  constexpr int kMissed = 120;
  bonuses_->setOpacity(isActive ? 255 : kMissed);
}

void vipCenterViewV2::showLevel() {
  shown_->setText(i18n("vip_privileges", {{"level", levelName(lv_)}}));
  previous_->setEnabled(lv_ > VIP_MIN_LV);
  next_->setEnabled(lv_ < VIP_MAX_LV);
  rows_->removeAllChildren();
  addInfoRow(*rows_, i18n("vip_marches"), "+" + std::to_string(vipLocalData::getMarchCount(lv_)));
  addInfoRow(*rows_, i18n("vip_formations"),
             std::to_string(vipLocalData::getArmyCompileCount(lv_)));
  addInfoRow(*rows_, i18n("free_time_tips_01"), durationText(vipLocalData::getFreeTime(lv_)));
  addInfoRow(*rows_, i18n("vip_second_builder"),
             i18n(vipLocalData::hasSecondBuilder(lv_) ? "vip_yes" : "vip_no"));
}

void vipCenterViewV2::showGift() {
  auto& vip = module<vipCtrl>();
  giftTitle_->setText(i18n("vip_gift", {{"level", levelName(lv_)}}));
  Table things;
  for (const auto& [id, count] : pairsOf(vipLocalData::getExclusiveGift(lv_)))
    things.push(Table{{"itemID", id}, {"num", count}});
  gift_->removeAllChildren();
  VorndSetRewardScrollView(things, *gift_);

  bool isOpen = vip.isCurrentVipLvEnoughToClaimExclusiveGift(lv_);
  bool isTaken = vip.isVipExclusiveGiftHadBeenClaimed(lv_);
  giftState_->setVisible(isTaken || !isOpen);
  giftState_->setText(
      i18n(isTaken ? "vip_gift_taken" : "vip_gift_later", {{"level", levelName(lv_)}}));
  buyGift_->node().setVisible(isOpen && !isTaken);
  buyGift_->setTitle(i18n("common_text_282"));
}

void vipCenterViewV2::showPrices() {
  const auto& vip = module<vipCtrl>();
  const auto gift = vipLocalData::getExclusiveGiftPrice(lv_, vip.getPlayerVersion(),
                                                        vip.getExclusiveCashGiftVersion(lv_));
  buyTime_->setGold(vipLocalData::kGoldOfDay);
  buyGift_->setGold(gift.realPrice);
}
