// Sells the resources that are missing for some work, or leads to where the player can get them.
#include <algorithm>
#include <cmath>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/rowAlignment.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/panels/touchBaseView.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/services/sound.h"
#include "app/constdef/city/operateDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/newBuildCreateResBuySingle.h"
#include "app/facade/costs/priceColors.h"
#include "app/state/base/shownPrice.h"
#include "app/state/items/playerGoods.h"
#include "engine/effects/skeleton.h"

namespace {

// The room for the whole row and the room counted for one cell; showMissing derives the scale of
// the row from them.
constexpr double kRowWidth = 540, kStep = 120;

// Gives the text key for the window's title. A type without a case of its own gets the general
// title, so a new RESBUYVIEW_TYPE works before it is added here.
const char* titleOf(int viewType) {
  switch (viewType) {
    case RESBUYVIEW_TYPE::UPGRADE:
      return "common_text_055";
    case RESBUYVIEW_TYPE::TRAIN_ARMY:
      return "common_text_061";
    case RESBUYVIEW_TYPE::HEAL_ARMY:
      return "common_text_065";
    case RESBUYVIEW_TYPE::STUDY_SCIENCE:
      return "common_text_062";
    case RESBUYVIEW_TYPE::EQUIP_BAPTIZE:
      return "common_text_1341";
    case RESBUYVIEW_TYPE::EQUIP_INTENSIFY:
      return "common_text_1340";
    case RESBUYVIEW_TYPE::EQUIP_REFINE:
      return "common_text_4269";
    case RESBUYVIEW_TYPE::UNLOCK_BUILD:
    case RESBUYVIEW_TYPE::UNLOCK_DECORATE:
      return "common_text_740";
    case RESBUYVIEW_TYPE::PROMOTION_ARMY:
      return "soldier_promotion_2";
    default:
      return "common_text_042";
  }
}

bool isKind(const Value& id, int kind) { return serviceFunctions::getIDType(id) == kind; }

}  // namespace

// Keeps the total need for each resource, not the shortage, and works out the shortage anew
// whenever the stock changes. The caller's price is used at first; after a stock message,
// refresh() drops what is covered, redraws the cells and sums up a new price. The window ends by
// paying in buy(), by going to an item's source in getMore(), when nothing is missing any more, or
// on a lucky day update.
class buildCreateResBuy : public touchBaseView {
 public:
  // Takes {resToGold, retCostRes = [{resid, rescount}]}, the price and what is missing, and a
  // RESBUYVIEW_TYPE.
  void initData(const Args& data) override {
    wanted_.clear();
    for (const Value& cost : data[0]["retCostRes"].table().values()) {
      // The count may come with either sign; only its size matters here.
      double missing = std::abs(cost["rescount"].num());
      // With 200 in stock and 50 missing, this stores 250. If the player then gains 30, missing()
      // gives 20 without any new data from the caller.
      wanted_.push_back({cost["resid"], playerGoods::count(cost["resid"]) + missing});
    }
    showTitle(*this, i18n(titleOf(data[1].integer())));
    description_->setText(i18n("resource_lack_01"));
    showMissing();
    showPrice(data[0]["resToGold"].num());
  }

  // Called when the player pays. The screen that opened this one then does its work for gold.
  void setBuyResCallBack(const Function& bought) { bought_ = bought; }
  void setForceClose(bool isForced) { isForceClose = isForced; }

  bool isForceClose = false;

  void onMessageListener() override {
    // Each of these messages can mean that the player owns more or less than before, so the
    // shortage and the price are both worked out again.
    for (MessageName change :
         {MessageName("MESSAGE_RESOURCE_UPDATE"), MessageName("MESSAGE_ITEM_UES_FROM_BAG_BACK"),
          MessageName("MESSAGE_MALL_SUCCESS"), MessageName("MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK")})
      VornDAddMessage(this, change, [this](const Table&) { refresh(); });
    // The price itself is unchanged here. Showing it again renews its colour, which depends on the
    // gold that the player has now.
    VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE",
                    [this](const Table&) { showPrice(price_); });
    // A lucky day changes the price of the work. The screen that opened this one shows the new
    // price.
    VornDAddMessage(this, "MESSAGE_SERVER_LUCKY_DAY_UPDATE",
                    [this](const Table&) { closePanel(); });
  }

 protected:
  void ctor(const Args&) override {
    now_->onClick([this] { buy(); });
    more_->onClick([this] { getMore(); });
    if (!gzym()) showGirl();
  }

 private:
  // Puts an animated figure in place of the still picture, which is hidden first so that the two
  // don't overlap. The position goes through the mirroring helper, and the figure is flipped as
  // well for right-to-left languages.
  void showGirl() {
    constexpr double kScale = 0.9, kX = 72, kWidth = 331, kY = 62;
    node().at("Image_girl").setVisible(false);
    Ref<Skeleton> girl = make<Skeleton>("spine/hero/hero_5502007.skel", 0.6);
    girl->setAnimation(0, "animation", true);
    girl->setPosition(VornDFPosXForRight(kX, kWidth), kY);
    if (VornDFIsRA()) girl->setFlipped(true, false);
    Node& place = node().at("Panel_1");
    place.setScale(kScale);
    place.addChild(girl);
  }

  struct Wanted {
    Value id;
    double stock = 0;  // total amount that the player needs
    // Zero or negative once the player owns enough; refresh() removes such entries before they are
    // drawn or priced.
    double missing() const { return stock - playerGoods::count(id); }
  };

  // Builds all cells anew from wanted_, so it can be called any number of times. The old cells
  // have to go first, or they would stay beneath the new ones.
  void showMissing() {
    cells_->removeAllChildren();
    NodeArray row;
    for (const Wanted& wanted : wanted_) {
      Handle<newBuildCreateResBuySingle> cell =
          gzym() ? createView<newBuildCreateResBuySingle>() : createView<buildCreateResBuySingle>();
      // The cell gets the amount still missing, whereas getMore() passes the total under the same
      // key "rescount".
      cell->initData({{"resid", wanted.id}, {"rescount", wanted.missing()}}, true);
      cell->node().setAnchor(0.5, 0.5);
      cells_->addChild(&cell->node());
      row.push_back(&cell->node());
    }
    VornDAlignNodeArrayOnCenterX(0, row, VornDFIsRA(), evenPaddings(row, kStep - 110));
    // Shrinks the row only when it is too wide: four cells need 480 and keep their size, five need
    // 600 and are scaled to 540 / 600 = 0.9. The inner maximum avoids a division by zero for an
    // empty row.
    cells_->setScale(std::min(1.0, kRowWidth / (kStep * std::max(1.0, double(row.size())))));
    // Apart from this window, only the badge exchange sells badges, and this client may lack it.
    more_->setVisible(ViewClass::find("badgeBourseView") || !isBadgesOnly());
  }

  // Keeps the number along with showing it, because buy() checks the gold against price_. Setting
  // the text directly would let the two drift apart.
  void showPrice(double gold) {
    price_ = gold;
    gold_->setText(Value(gold).text());
    if (gzym()) VornDSetGoldTextColor(gold_.get(), gold);
  }

  // Closes the window when the last shortage is gone; otherwise the cells are redrawn before the
  // price is replaced by the sum over the remaining entries.
  void refresh() {
    std::erase_if(wanted_, [](const Wanted& wanted) { return wanted.missing() <= 0; });
    if (wanted_.empty()) return closePanel();
    showMissing();
    double price = 0;
    for (const Wanted& wanted : wanted_)
      price += playerGoods::goldForMissing(wanted.id, wanted.stock);
    showPrice(price);
  }

  // Also true for an empty list.
  bool isBadgesOnly() const {
    return std::ranges::all_of(wanted_, [](const Wanted& wanted) { return isBadge(wanted.id); });
  }

  void buy() {
    VornDPlaySound();
    // VornDEnoughGold offers the player more gold by itself, so the window just stays open here
    // and the caller is not told.
    if (!VornDEnoughGold(price_)) return;
    // Never pay more than shown, even if another order has used up more resources.
    const ShownPrice shown(price_);
    // Has to run while the ShownPrice above is still in scope, since that is what holds the limit
    // during the caller's work. Without a callback the window only closes.
    if (bought_) bought_({});
    closePanel();
  }

  // Looks for one thing to lead the player to. City resources come before items: if food and an
  // item are both missing, the window for resources opens and the item waits.
  void getMore() {
    VornDPlaySound();
    Table needs;
    Value resource, item;
    for (const Wanted& wanted : wanted_) {
      needs.push(Table{{"resid", wanted.id}, {"rescount", wanted.stock}});
      if (isKind(wanted.id, gIDType::ITEM)) item = wanted.id;
      // Picks the city resource with the lowest id, whatever the order of the list. For items, the
      // last one in the list is taken.
      if (isKind(wanted.id, gIDType::CITYRES) &&
          (resource.isNothing() || wanted.id.num() < resource.num()))
        resource = wanted.id;
    }
    if (!resource.isNothing()) {
      // This window stays open beneath the new one and follows the purchases through its messages.
      // The full list of needs goes along, with totals as counts.
      openPanel("resourceBuyView", {resource, needs, true});
    } else if (!item.isNothing()) {
      showSource(item);
      closePanel();
    }
  }

  static bool isBadge(const Value& item) {
    return item == gBadgeItemID::COMMON_BADGE_ID || item == gBadgeItemID::ADVANCED_BADGE_ID;
  }
  // Opens the badge exchange at the side that fits the badge, or the bag at the item's place in
  // its shop. The view is set up by calls before it is shown.
  static void showSource(const Value& item) {
    auto panel = VornDCreatePanel(isBadge(item) ? "badgeBourseView" : "bagView");
    if (isBadge(item)) {
      panel->call(item == gBadgeItemID::COMMON_BADGE_ID ? "changeNormalSelect"
                                                        : "changeSeniorSelect");
    } else {
      panel->call("initShowBtn", {false});
      panel->call("shopViewJump", {item});
    }
    panel->show();
  }

  Child<Text> description_{this, "Text_des"};
  Child<Node> cells_{this, "Panel_res"};
  Child<Button> more_{this, "Button_GetMore"};
  Child<Button> now_{this, "Button_now"};
  Child<Text> gold_{this, "Text_value"};
  std::vector<Wanted> wanted_;
  // The gold price now on display, which is also the amount that buy() requires.
  double price_ = 0;
  Function bought_;
};

VIEW_CLASS(buildCreateResBuy);
VIEW_OPERATION(buildCreateResBuy, setBuyResCallBack);
VIEW_OPERATION(buildCreateResBuy, setForceClose);
VIEW_SAMPLE(buildCreateResBuy, [] {
  Table missing = Table::list({Table{{"resid", gIDDef::FOOD}, {"rescount", 250000}},
                               Table{{"resid", gIDDef::WOOD}, {"rescount", 1200000}},
                               Table{{"resid", 301101}, {"rescount", 3}}});
  return Args{Table{{"resToGold", 1350}, {"retCostRes", missing}}, RESBUYVIEW_TYPE::UPGRADE};
});
