/*
 * Fills one list cell with one alliance gift and lets the player claim it. The constructor wires
 * the taps and the countdown once; initData can then run again for another gift, so it resets
 * whatever the last gift left behind. It stores the gift and its kind, sets the shared texts and
 * passes on to the claimed or the unclaimed look. An unclaimed gift that is still valid counts
 * down, and the end of the countdown switches the cell to its expired look.
 */
#include "app/game/alliance/allianceHome/allianceGiftSingle.h"

#include "app/common/language/i18nHtml.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/htmlEscape.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/statusDef.h"
#include "app/constdef/world/mapDef.h"
#include "app/state/shop/rechargeExtraltCtrl.h"
#include "app/state/shop/rechargeRead.h"
#include "app/state/world/worldMapDefine.h"

VIEW_CLASS(allianceGiftSingle);
// The sample is the first normal gift: game lists count from one, while Args count from zero.
VIEW_SAMPLE(allianceGiftSingle, [] {
  return Args{module<allianceGiftCtrl>().getItemListByType(gAllianceGiftType::NORMAL)[1]};
});

void allianceGiftSingle::ctor(const Args&) {
  node().setTouchEnabled(false);  // lets touches scroll the list
  // The id is read at the tap, not here, so a cell that has been refilled claims the gift it shows
  // now.
  bindCellTap(*claim_, [this] { module<allianceGiftCtrl>().reqGiveReward(gift_.id()); },
              {.alwaysSounds = true});
  bindCellTap(node().at("Button_tip"), [this] {
    Handle<basePanel> contents = VornDCreateUinquePanel("itemDetailView");
    contents->initData({kind_.dropGroup()});
    contents->show();
  });
  countdown_ = VornDCreateTimerLabel(*time_);
  countdown_->setTimeLast([](const std::string& time, double) {
    return i18n("Alliance_gift_005", {{"time", time}});
  });
  countdown_->setTimeEndListener([this] { showExpired(true); });
}

void allianceGiftSingle::initData(const Args& gift) {
  gift_ = gift[0];
  kind_ = allianceGiftRead::getGiftData(gift_.dropId());
  picture_->setFrame(kind_.icon());
  name_->setText(giftName());
  VornDAutoScaleLabel(name_.get(), sender_->width());
  sender_->setText(senderText());
  bool isClaimed = gift_.status() == AllianceGift::kClaimed;
  claimed_->setVisible(isClaimed);
  unclaimed_->setVisible(!isClaimed);
  // Stops the countdown of the previous gift before the branch, or a claimed gift could keep it
  // running.
  countdown_->endTime();
  isClaimed ? showClaimed() : showUnclaimed();
}

void allianceGiftSingle::showClaimed() {
  exp_->setText("+" + Value(gift_.exp()).text());
  point_->setText("+" + Value(gift_.point()).text());
  // The reward cell is created for the first claimed gift and reused afterwards. Only the first of
  // the goods is shown; with no goods the cell is hidden, so an earlier reward does not stay
  // visible.
  if (!item_) {
    item_ = createView<rewardEventItem>();
    node().at("Node_item").addChild(item_.node());
  }
  item_->node().setVisible(gift_.goodsList().size() > 0);
  if (gift_.goodsList().size() == 0) return;
  Goods first = gift_.goodsList()[1];
  item_->initData({{"itemID", first.id()}, {"num", first.count()}});
}

void allianceGiftSingle::showUnclaimed() {
  // A gift whose limit equals the current time is not yet expired. With limit 5000, time 5000
  // still shows the button and 5001 does not.
  showExpired(gift_.limitTime() < serviceFunctions::systemTime());
  // showExpired has just set this visibility, which serves here as the "still valid" flag.
  if (time_->isVisible())
    countdown_->beginTimeNode(
        [end = gift_.limitTime()] { return end - serviceFunctions::systemTime(); });
}

void allianceGiftSingle::showExpired(bool isExpired) {
  time_->setVisible(!isExpired);
  claim_->setVisible(!isExpired);
  expired_->setVisible(isExpired);
}

// ---- texts

std::string allianceGiftSingle::giftName() const {
  AllianceGift::Source source = gift_.sourceInfo();
  if (source.source() != gAllianceGiftSource::MAPOBJ) return i18n(kind_.name());
  return i18n(kind_.name(), {{"lv", source.params()["lv"]}});
}

std::string allianceGiftSingle::senderText() const {
  AllianceGift::Source source = gift_.sourceInfo();
  AllianceGift::Sender sender = gift_.playerBaseInfo();
  Table params = source.params();
  bool isAnonymous = sender.isAnonymous() == gStatus::YES;
  // A nickname is escaped because it goes into an HTML line.
  std::string who = isAnonymous ? i18n("alliance_gift_member") : VornDHtmlEscape(sender.nickName());
  auto line = [&](std::string_view key, const std::string& what) {
    return i18n_html(
        key, {{"nickname", who}, {"name", what}},
        {{"name", Table{{"color", "#006400"}}}, {"__default", Table{{"color", "#55371f"}}}});
  };
  if (source.source() == gAllianceGiftSource::PACKAGE) {
    std::string package = rechargeRead::getGiftName(params["rid"]);
    // Falls back to the name sent with the gift if the package id has no name.
    if (package.empty()) package = rechargeExtraltCtrl::getRightLanguage(params["giftName"]);
    return line("Alliance_gift_011", VornDHtmlEscape(package));
  }
  // Other sources get an empty line.
  if (source.source() != gAllianceGiftSource::MAPOBJ) return {};
  if (params["mapType"].num() == gMapObjTypeDef::mapTypeWildCattleRider)
    return line("Alliance_gift_013", i18n("bullrider_text_01", {{"lv", params["lv"]}}));
  return line("Alliance_gift_013",
              VornDHtmlEscape(i18n(worldMapDefine::getWorldBossName(params["bossType"]))));
}
