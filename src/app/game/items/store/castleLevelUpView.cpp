/*
 * Offers a gift when the castle rises a level, and runs the panel that sells it. A listener added
 * at login compares the castle's level with the last one seen and queues the panel if there is a
 * gift. The panel's initData looks up the current gift, stores its id and level for the other
 * methods, fills in the view and starts the pop-in; it runs again whenever the gifts change. The
 * buy button leads to readyBuy, and the message of a successful purchase closes the panel.
 */
#include "app/game/items/store/castleLevelUpView.h"

#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/language/valueTexts.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/g_fgMgr.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/services/atLogin.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/city/buildDef.h"
#include "app/constdef/player/rechargeDef.h"
#include "app/facade/account/gmCommands.h"
#include "app/facade/city/buildLevel.h"
#include "app/facade/items/giftContents.h"
#include "app/facade/payment/rechargeAnalytics.h"
#include "app/facade/payment/rechargePrices.h"
#include "app/facade/payment/storePrices.h"
#include "app/facade/purchases/purchaseFlow.h"
#include "app/state/base/tellLoss.h"
#include "app/state/city/cityBase.h"
#include "app/state/shop/privilegeGiftCtrl.h"
#include "app/state/shop/privilegeGiftRead.h"
#include "app/state/shop/rechargeRead.h"
#include "engine/layout/timeline.h"
#include "engine/scene/action.h"
#include "engine/widgets/scrollView.h"

VIEW_CLASS(castleLevelUpView);

namespace {

constexpr double kBackdrop = 127.5;
constexpr double kPopIn = 0.5;
constexpr int kColumns = 4;
constexpr double kHour = 3600;
enum Discount { Percent = 1, Icon = 2 };

// The castle's level at the last check. A higher level triggers the offer.
struct KnownCastle : PlayerModule {
  // Starts at the level the castle has when the module is created, so that level itself triggers
  // no offer.
  int level = gGetCastleLv();
};

const FeatureEntry<AtLogin> offer({[](Context&) {
  // Static, so that the owner outlives this function and is the same object at each login.
  static const Ref<Object> owner = make<Object>();
  // Creates the module now, while the castle still has its old level. If the handler below were
  // the first to ask for it, level would already be the new one and the first upgrade would bring
  // no offer.
  module<KnownCastle>();
  VornDAddMessage(owner.get(), "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [](const Table&) {
    int& known = module<KnownCastle>().level;
    const int level = gGetCastleLv();
    // Stores the new level in the same step, so each rise counts once: going from 16 to 17
    // continues, and the next message at 17 stops here. A lower level is stored too, without an
    // offer.
    if (std::exchange(known, level) >= level) return;
    if (!module<privilegeGiftCtrl>().getUpgradeLvAndRid()) return;
    // An offer may already be waiting for another screen to close. When the offer opens, it shows
    // the gift for the castle's level at that time.
    const auto isOffer = [](const fgPopWin& other) { return other.name == "castleLevelUpView"; };
    if (g_fgMgr::hasTabByCondition(isOffer)) return;
    g_fgMgr::add({.name = "castleLevelUpView", .createFunc = [] {
                    auto gift = VornDCreatePanel("castleLevelUpView").as<castleLevelUpView>();
                    gift->initFromCenter(gRechargeEntranceEnumV3::ROAD31);
                    return gift->show() ? gift : Handle<basePanel>();
                  }});
  });
}});

// Changes the player's castle and returns no arguments, because the panel finds its gift through
// the castle's state.
Args atCastleLevel(int level) {
  playerCity().findMeant(BUILDID::CASTLE, {}, {})->lv(level);
  return {};
}

}  // namespace

VIEW_SAMPLE(castleLevelUpView, [] { return atCastleLevel(17); });
VIEW_PHASE(castleLevelUpView, icon, [] { return atCastleLevel(20); });

void castleLevelUpView::ctor(const Args&) {
  // Sets bwSingleH, which is 0 until then and which placeAwards needs for the height of a row, so
  // it has to run before initData. ctor is an ordinary method and not a C++ constructor, so this
  // call reaches a derived class's override.
  initCfg();
  // The default entrance; initFromCenter can replace it after creation.
  fromCenter = gRechargeEntranceEnumV3::ROAD31;
  isAddToPopManager = true;
  button_ = extendedChild<View>(*this, "CCS_rechargeButton_buy");
  // Nothing of the centre shows until initData scales it up to 1.
  center_panel->setScale(0);
  showTitle(*this, i18n("common_text_530"));
  // Mirrors the picture in right-to-left languages, so that its castle isn't on the badge's side.
  img_castle->setFlipped(VornDFIsRA(), false);
  text_atonce->setText(i18n("common_text_4061"));
  bindClick(button_->node().at("Button_buy"), own([this] { readyBuy(); }));
  initUi();
  quietly(module<privilegeGiftCtrl>().sendInitMsg());
  // Uses the gift known at this point. If the gifts change later, the message handler calls
  // initData again.
  initData();
}

void castleLevelUpView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_MAINCITY_CASTLE_GIFT_MSG", [this](const Table& m) {
    // Without success the panel stays open, so the player can try again.
    if (m["success"] == true) closePanel();
  });
  VornDAddMessage(this, "MESSAGE_SERVER_CASTLE_GIFT_CHANGED", [this](const Table&) { initData(); });
  // The castle has been upgraded again, and the next level's gift opens by itself.
  VornDAddMessage(this, "MESSAGE_SERVER_MAINCITYVIEW_BUILDINFO_QUEUE_END", [this](const Table&) {
    // Other buildings send this message too, so the panel stays open while the castle still has
    // the level of the gift on show.
    if (gGetCastleLv() != castleLv) closePanel();
  });
}

void castleLevelUpView::initUi() {
  setBackGround(kBackdrop);
  VornDMultiLineFitWithoutAutoFit(*text_atonce, {.width = 72, .tempHeight = 42});
  playTimeline(node(), className());
}

void castleLevelUpView::initData() {
  const auto gift = module<privilegeGiftCtrl>().getUpgradeLvAndRid();
  if (!gift) return closePanel();
  // Both fields have to be set before initView, which takes the level text from one and everything
  // about the gift from the other.
  castleLv = gift->castleLv;
  curGiftID = gift->giftId;
  initView();
  // initView has already set the price; it is set once more when the pop-in ends after half a
  // second, at full scale.
  center_panel->run(
      sequence({scaleTo(kPopIn, 1).eased(curve::easeOutBack), own([this] { setPriceDisplay(); })}));
}

void castleLevelUpView::initView() {
  const Value gift = privilegeGiftRead::getRechargeGiftByID(curGiftID);
  const std::string banner = rechargeRead::getPrivilegeGiftBanner(curGiftID).value_or("");
  // Without a banner of its own, the gift keeps the picture that is already there.
  if (!banner.empty()) img_castle->setFrame(banner);
  // isWarLv selects the wording, and lv is the number to print in place of castleLv.
  const ShownLevel level = VornDGetBuildWarLv(castleLv);
  setChildText(node(), "Text_level",
               i18n(level.isWarLv ? "common_text_3994" : "common_text_3988", {{"lv", level.lv}}));
  text_gold->setText(thousandsText(gift["gold"]));
  layoutNodeAtOnce();
  // totalSpeed is in seconds and is rounded down to whole hours: 9000 / 3600 = 2.5 is shown as 2.
  setChildText(
      node(), "Text_holds",
      i18n("common_text_3989", {{"resource", VornDConvertNumberWithUnit(gift["totalResource"])},
                                {"hour", std::floor(gift["totalSpeed"].num() / kHour)}}));
  showDiscount(gift["discount"].table());

  initAwards(privilegeGiftRead::getAwards(curGiftID));
  setPriceDisplay();
}

// The first entry is the kind and the second its value: a percentage, rounded down, so {1, 37.8}
// shows 37, or the key of a promotion icon. Any other kind returns before a badge is touched, and
// both stay as they were.
void castleLevelUpView::showDiscount(const Table& discount) {
  const int kind = discount[1].integer();
  if (kind != Percent && kind != Icon) return;
  Node &percent = node().at("Node_percent"), &icon = node().at("Node_icon");
  percent.setVisible(kind == Percent);
  icon.setVisible(kind == Icon);
  if (kind == Percent)
    return setChildText(percent, "Text_percent",
                        leftToRight(VornDAddPercentSign(std::floor(discount[2].num()))));
  // initData can run more than once; without this a second icon would lie on top of the first.
  icon.removeAllChildren();
  icon.addChild(make<Sprite>(rechargeRead::getPromoIcon(discount[2])["icon"].text()));
}

void castleLevelUpView::layoutNodeAtOnce() {
  VornDToCenter(&node().at("Node_atonce"), 5, VornDFIsRA(), true);
}

void castleLevelUpView::initAwards(const Table& rewards) {
  constexpr double kFirst = 60, kPitch = 120;
  // Right to left, the pitch is negative, so the columns run leftwards from the first one.
  placeAwards(rewards, VornDFPosXForRight(kFirst, scroll->width()), VornDFIsRA() ? -kPitch : kPitch,
              75);
}

void castleLevelUpView::placeAwards(const Table& rewards, double first, double pitch,
                                    double aboveRow) {
  // Removes the awards of an earlier initData, which would otherwise stay under the new ones.
  scroll->holder().removeAllChildren();
  // Two entries make one award, and the rows are rounded up: 10 entries are 5 awards, and (5 + 3)
  // / 4 = 2 rows.
  const int count = rewards.size() / 2, rows = (count + kColumns - 1) / kColumns;
  // Never lower than the visible area, so that a single row sits at the top and not at the bottom.
  scroll->setInnerSize({scroll->width(), std::max(scroll->height(), rows * bwSingleH)});
  for (int i = 0; i < count; ++i) {
    Handle<rewardEventItem> award = getSingleAward();
    // The table counts from 1: award 0 is entries 1 and 2, award 1 is entries 3 and 4.
    award->setItemInfo(rewards[i * 2 + 1], rewards[i * 2 + 2]);
    award->setScroll(scroll.get());
    // y counts from the bottom. With rows of 125 and an inner height of 250, the fifth award (i =
    // 4) is in column 0 of the second row, at 250 - 2 * 125 + 75 = 75.
    award.node()->setPosition(
        first + i % kColumns * pitch,
        scroll->innerSize().height - (i / kColumns + 1) * bwSingleH + aboveRow);
    scroll->addChild(award.node(), 5);
  }
}

void castleLevelUpView::setPriceDisplay() {
  const Value gift = privilegeGiftRead::getRechargeGiftByID(curGiftID);
  // These gifts take their price from other fields than the rest, and show it as it stands in the
  // table. The last two values passed to the button say whether the gift is free and whether it is
  // of this kind.
  if (VornDIsSparPrivilegeGift(curGiftID)) {
    button_->call("setPrice", {gift["originalPrice"].text(), gift["price"].text(),
                               gift["price"].num() == 0, true});
  } else {
    const double price = gift["price2"].num();
    const std::string text = paymentManager::judgePrice(curGiftID, price).text;
    // The list price is worked out from the price text and the ratio of the two table prices: 20
    // against 5 gives 4. A free gift gets no list price, which also avoids dividing by zero.
    const std::string listText = price > 0
                                     ? paymentManager::calculateDiscount(
                                           curGiftID, text, gift["originalPrice2"].num() / price)
                                     : std::string();
    button_->call("setPrice", {listText, text, price == 0, false});
  }
  button_->call("setVoucherVisible", {false});
}

void castleLevelUpView::readyBuy() {
  VornDDugRecharge(curGiftID);
  paymentManager::normalGiftBuyClassify(curGiftID);
  // fromCenter tells the log which entrance led to this request.
  paymentManager::recordRechargeActionV3(paymentManager::kRechargeLog,
                                         gRechargeActionEnumV3::RequestRecharge, fromCenter,
                                         gRechargeSubCategoryEnumV3::undefine,
                                         {{"productid", curGiftID},
                                          {"pushid", 0},
                                          {"label", gRechargeSubLabelEnumV3::default_},
                                          {"position", VornDGetRechargeLogPositon(0, 0)}});
}
