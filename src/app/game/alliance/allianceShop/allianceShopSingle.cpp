/*
 * Fills a row of the shop and leads from it to the purchase box. setItemData stores the good, its
 * currency and its price, on which updatePoint and updateStock then work; the message about
 * changed points repeats these two. They leave totalPoint and item_ behind for buy, which checks
 * them and hands them on. Honour as currency marks the store, where stock and affordability are
 * shown; any other currency means stocking.
 */
#include "app/game/alliance/allianceShop/allianceShopSingle.h"

#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/strings/numberText.h"
#include "app/constdef/alliance/allianceDef.h"
#include "app/constdef/edition.h"
#include "app/constdef/gameIDDef.h"
#include "app/facade/costs/priceColors.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/game/alliance/allianceShop/alliancePoints.h"
#include "app/state/alliance/memberMgr.h"
#include "app/state/allianceWorks/allianceltCtrl.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(allianceShopSingle, .isPart = true);

namespace {

constexpr Color kPlain{255, 255, 255};
constexpr double kStoreHeight = 161, kStockingHeight = 148;

}  // namespace

void allianceShopSingle::ctor(const Args&) {
  bindCellTap(*buy_, own([this] { buy(); }));
  bindCellTap(node().at("Button_limit"),
              own([this] { openPanel("allianceShopTipBox", {good_.timeinfo()}); }));
}

void allianceShopSingle::onMessageListener() {
  // Each purchase changes the points, and with them the stock and what the player can afford.
  VornDAddMessage(this, "MESSAGE_ALLIANCE_SCIENCE_POINT_UPDATE", [this](const Table&) {
    // The message can arrive before setItemData has given the row a good.
    if (good_.table.isEmpty()) return;
    updatePoint();
    updateStock();
  });
}

// Needs curType and pay to be set already. It also renews totalPoint, which buy compares with the
// price.
void allianceShopSingle::updatePoint() {
  totalPoint = alliancePoints(curType);
  const bool isStore = curType == gIDDef::ALLIANCE_HONOR;
  // Only the store's price is coloured by what the player can afford. Exactly enough counts as
  // enough: 3000 points for a price of 3000.
  price_->setTextColor(!isStore ? kPlain : pay <= totalPoint ? kGoldEnough : kGoldShort);
}

void allianceShopSingle::updateStock() {
  const bool isStore = curType == gIDDef::ALLIANCE_HONOR;
  // A good without a count is treated as having one left, so it can be bought; only a count of 0
  // shows it as sold out.
  const double stock = good_.itemCount().value_or(1);
  num_->setVisible(isStore);
  num_->setText(i18n("alliance_new_04", {{"num", thousandsText(stock)}}));
  buy_->setVisible(!isStore || stock > 0);
  soldOut_->setVisible(isStore && stock == 0);
  item_ = {{"itemID", good_.itemID()}, {"pay", pay}, {"timeinfo", good_.table["timeinfo"]}};
  // Left out when stocking, since the purchase box takes a missing count as no limit by stock.
  if (isStore) item_.set("itemCount", stock);
}

void allianceShopSingle::setItemData(const StoreGood& good, int type) {
  // These three come first because updatePoint and updateStock read them.
  good_ = good;
  curType = type;
  pay = allianceltCtrl::getPrice(good.itemID(), type);
  updatePoint();
  updateStock();
  const bool isStore = type == gIDDef::ALLIANCE_HONOR;

  cellChild<rewardEventItem>(node(), "CCS_rewardEventItem_item")
      ->initData({{"itemID", good.itemID()}, {"count", 1}});
  Text& name = node().at<Text>("Text_name");
  name.setText(publicRead::getName(good.itemID()));
  // Runs after setText, since the text must be known before it can be fitted into the label's
  // height.
  VornDMultiLineFitWithoutAutoFit(name, {.isIsotropic = true, .maxHeight = name.height()});
  price_->setText(thousandsText(pay));
  node().at("Image_point").showFrame(isStore ? "Alliance_honor.png" : "Alliance_points.png");
  setHeight(isStore ? kStoreHeight : kStockingHeight);

  // The button opens a box about the time limit, so it appears only for goods that have one.
  for (const char* tag : {"Sprite_limit", "Button_limit"})
    node().at(tag).setVisible(good.timeinfo().has_value());
}

// The background keeps the same margin above and below: if it starts at 5, a height of 161 leaves
// it 161 - 2 * 5 = 151. Node_top moves along with the upper edge.
void allianceShopSingle::setHeight(double height) {
  node().setSize(node().width(), height);
  node().at("Node_top").setY(height);
  Node& ground = node().at("Image_bg");
  ground.setSize(ground.width(), height - 2 * ground.y());
}

void allianceShopSingle::buy() {
  const bool isStore = curType == gIDDef::ALLIANCE_HONOR;
  const int rank = module<memberMgr>().getOwnMember().minfo().rank();
  // Only stocking requires the rank. It is tested before the points, so a member below R4 is told
  // about the rank and is not sent to earn points.
  if (!isStore && rank < gAllianceRank::R4)
    return void(VornDShowMsgTip(i18n("common_text_661"), {}, buy_.get()));
  if (totalPoint < pay) return offerScience(isStore ? "notice_0085" : "common_text_273");
  // The box receives the points known now and renews them itself while it is open.
  openPanel("allianceShopSingleBuy",
            {Table{{"itemData", item_}, {"totalPoint", totalPoint}}, curType});
}

// Offers to open the alliance's science, where both kinds of points are earned.
void allianceShopSingle::offerScience(const char* text) {
  MsgBoxData look;
  if (gzym()) look.yesStyle.normal = "zym_common_btn_green_small.png";
  VornDShowMsgBox(i18n(text), i18n("common_text_1684"), {},
                  onYes([] { openPanel("allianceScienceView"); }), {.data = look});
}
