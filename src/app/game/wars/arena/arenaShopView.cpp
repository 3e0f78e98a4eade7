// The shop for the arena's coins. Some of its goods are always there, others change.
#include <algorithm>
#include <cmath>
#include <vector>

#include "app/common/device/settings.h"
#include "app/common/dialogs/msgBox.h"
#include "app/common/dialogs/tips.h"
#include "app/common/language/i18n.h"
#include "app/common/language/i18nHtml.h"
#include "app/common/language/markupText.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/layoutCells.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/rowCentering.h"
#include "app/common/panels/basePanel.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/panels/panelTitle.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/numberText.h"
#include "app/common/tabMachine/context.h"
#include "app/common/tabMachine/g_t.h"
#include "app/common/widgets/HtmlRichText.h"
#include "app/common/widgets/commonSlider.h"
#include "app/constdef/panelDef.h"
#include "app/facade/costs/costChecks.h"
#include "app/facade/costs/priceColors.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/game/wars/arena/arenaRows.h"
#include "app/state/arena/arenaCtrl.h"
#include "app/state/arena/arenaRead.h"
#include "app/state/overall/publicRead.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"

namespace {

constexpr double kColumn = 311, kStaticPitch = 146, kRandomPitch = 126;
constexpr double kDesign = 1136, kTitleRoom = 107;
constexpr double kMostLower = 20, kHigherPerPoint = 10;
constexpr double kFadeSeconds = 0.5, kFadeWay = 20;
constexpr double kMostUnits = 9999;  // if neither the coins nor the goods set a limit
constexpr double kCurrencyScale = 0.3, kDialogScale = 0.4;
constexpr const char* kSeen = "Game:arenaShopView:redPoint~integer";
constexpr const char* kNoTip = "Game:arenaShopView:noTipToday~integer";

}  // namespace

// Draws everything from the state in arenaCtrl. Messages, purchases and refreshes don't change
// single cells but lead back to refreshAll or refreshLabel, which read the state again. Goods are
// paid for with arena coins, whereas requesting other goods costs gold or is free.
class arenaShopView : public basePanel {
 public:
  void ctor(const Args&) override {
    useController = true;
    showTitle(*this, i18n("Trial_new_text_03"));
    // Has to come before refreshAll, because refreshLabel writes an icon tag into this text.
    VornDChangeTextToHtml(*coins_);
    // left() subtracts from this number, so it is read before the first refreshAll.
    total_ = arenaRead::shopRefreshNum();
    noteSeen();
    // Run only once, since it moves nodes relative to where they are. A second run would move them
    // again.
    fitDevice();
    bindClick(*refresh_, [this] { refreshTapped(); });
    refreshAll();
  }

  void onMessageListener() override {
    VornDAddMessage(this, "MESSAGE_LORDINFO_UPDATE_BASE", [this](const Table&) { refreshLabel(); });
    VornDAddMessage(this, "MESSAGE_UI_ARENA_ZERO_REFRESH", [this](const Table&) { refreshAll(); });
    // The number of coins decides the color of each price, what a tap on a cell does and the most
    // that the dialog offers, so the label alone would not be enough.
    VornDAddMessage(this, "MESSAGE_UI_ARENA_NOTIFY_COIN", [this](const Table&) { refreshAll(); });
    VornDAddMessage(this, "MESSAGE_GLOBAL_ZERO_REFRESH",
                    [](const Table&) { module<arenaCtrl>().reqNewDay(); });
  }

  void onExitPanel() override {
    noteSeen();  // includes goods that arrived while the shop was open
    // Sent after the time is stored, so that a listener that reads kSeen finds the new value.
    VornDSendMessage("MESSAGE_UI_ARENA_SHOP");
  }

 private:
  // Remembers, separately for each user, when the shop was last seen.
  static void noteSeen() { VornDConfigSet(kSeen, serviceFunctions::systemTime(), {.byUID = true}); }

  // On short screens everything is scaled down. On tall screens the changing goods move down a
  // little.
  void fitDevice() {
    const double height = Stage::get().display().height;
    // The room for the title is left out of the scaling. At a height of 1000 the scale is (1000 -
    // 107) / (1136 - 107), about 0.87.
    if (height < kDesign)
      for (const char* group : {"Top_Node_3", "Top_Node", "Bottom_Node"})
        node().at(group).setScale((height - kTitleRoom) / (kDesign - kTitleRoom));
    if (height <= kDesign) return;
    // One unit lower for every 10 of extra height, up to 20: a height of 1236 gives 10, and from
    // 1336 on it stays at 20.
    const double lower = std::min(kMostLower, (height - kDesign) / kHigherPerPoint);
    for (const char* name : {"Node_randomList", "Text_refreshTimes", "Button_refresh"})
      node().at(name).setY(node().at(name).y() - lower);
    Node& ground = node().at("Image_random_bg");
    // The background grows by the same amount, so that it still reaches behind the nodes that
    // moved down.
    ground.setSize(ground.width(), ground.height() + lower);
  }

  void refreshAll() {
    refreshStaticGoods();
    refreshRandomList();
    refreshLabel();
    refreshDialog();
  }

  int left() const { return total_ - module<arenaCtrl>().getShopRefreshNum(); }
  // The price follows from the number of refreshes already used, so it can change with each one. 0
  // means free.
  double price() const {
    return arenaRead::getRefreshShopPrice(module<arenaCtrl>().getShopRefreshNum());
  }

  void refreshLabel() {
    const int id = arenaRead::scoreId();
    coins_->setText(publicRead::getName(id) + " " +
                    VornDWrapReplaceTag({{"param", "#" + publicRead::getIcon(id)},
                                         {"name", "图片2"},
                                         {"width", 30},
                                         {"height", 30},
                                         {"custom", "Sprite"},
                                         {"offsety", 9}}) +
                    " " + thousandsText(module<arenaCtrl>().getArenaCoin()));
    setChildText(node(), "Text_refreshTimes",
                 i18n("common_text_036", {{"name", i18n("Trial_new_text_52")}, {"num", left()}}));

    const double gold = price();
    // A free refresh shows its text as the button's title. Otherwise the title is empty and the
    // row with the gold icon and the price takes its place.
    const bool isFree = gold == 0;
    const char* look = isFree ? "zym_common_btn_claim_long.png" : "zym_common_btn_brown_long.png";
    refresh_->setImages(look, look, "zym_common_btn_gray_long.png");
    refresh_->setTitle(isFree ? i18n("common_text_049") : "");
    Node& row = node().at("Node_gold");
    row.setVisible(!isFree);
    // An earlier price may have left the button dim, so it is made bright again here.
    if (isFree) return refresh_->setBright(true);
    Text& label = node().at<Text>("Text_gold");
    label.setText(thousandsText(gold));
    // Centered after the text is set, because the width of the price has changed.
    VornDToCenter(&row, 5, VornDFIsRA());
    VornDSetGoldBtnColor(&label, node().find("Image_gold"), nullptr, gold, refresh_.get(),
                         left() <= 0);
  }

  // ---- goods

  struct GoodsList {
    const char *holder, *layout;
    double pitch;
    std::vector<Ref<Node>> cells = {};
  };

  // Joins the fixed list of goods with what the player has bought. The entries are copied first,
  // so that the counts are not written into the shared list.
  static List<arenaGoods> staticGoods() {
    Table shown;
    for (const arenaGoods& entry : arenaRead::staticGoods()) {
      arenaGoods goods = entry.table.copy();
      // Goods without a recorded purchase count as bought 0 times.
      goods.buyNum(module<arenaCtrl>().getGoodsBuyNum(goods.shopId()).value_or(0));
      goods.index(module<arenaCtrl>().getGoodsIndex(goods.shopId()));
      shown.push(goods);
    }
    return shown;
  }

  void refreshStaticGoods() { refreshList(static_, staticGoods()); }

  void refreshRandomList() { refreshList(random_, module<arenaCtrl>().getRandomGoods()); }

  // Places the goods in two columns. Cells are kept for later use.
  void refreshList(GoodsList& list, const List<arenaGoods>& goods) {
    // Hides all cells first, so that those left over from a longer list don't stay visible.
    for (const Ref<Node>& cell : list.cells) cell->setVisible(false);
    // Adds only the cells that are missing. With 4 cells and 6 goods, 2 are loaded.
    while (int(list.cells.size()) < goods.size()) {
      list.cells.push_back(loadLayout(list.layout));
      node().at(list.holder).addChild(list.cells.back());
    }
    for (int k = 1; k <= goods.size(); ++k) {
      Node& cell = *list.cells[std::size_t(k - 1)];
      cell.setVisible(true);
      const double x = k % 2 ? kColumn : 0;
      cell.setAnchor(VornDFAPForRight(0, 1));
      // Two goods share a row: 1 and 2 give 0, 3 and 4 give 1. The fifth is in row 2, which is at
      // -292 for the static goods and -252 for the random ones.
      cell.setPosition(VornDFIsRA() ? -x : x, -list.pitch * ((k + 1) / 2 - 1));
      refreshSingle(cell, goods[k], k, k == goods.size());
    }
  }

  void refreshSingle(Node& cell, const arenaGoods& goods, int k, bool isLast) {
    const Value item = goods.item()[1], currency = goods.value()[1];
    const double price = goods.value()[2].num();
    // One line for each pair, drawn by the second cell. The last cell has none, so with 4 goods
    // only the second draws a line.
    cell.at("Image_line").setVisible(k % 2 == 0 && !isLast);
    cellChild<rewardEventItem>(cell, "CCS_rewardEventItem")
        ->initData({{"itemID", item}, {"num", goods.item()[2]}});
    // A limit of 0 means unlimited. The difference is then 0 or less, which is why isSoldOut below
    // also tests the limit.
    const int left = goods.limit() - goods.buyNum();
    if (goods.type() != 2) showLimit(cell, goods.limit(), left);
    setChildText(cell, "Text_name", publicRead::getName(item));

    const bool canPay = price <= module<arenaCtrl>().getArenaCoin();
    const bool isSoldOut = left <= 0 && goods.limit() != 0;
    cell.at("Node_soldOut").setVisible(isSoldOut);
    setChildText(cell, "Text_soldOut", i18n("common_text_4288"));
    Node& buy = cell.at("Button_buy");
    buy.setVisible(!isSoldOut);
    Text& label = cell.at<Text>("Text_price");
    label.setText(thousandsText(price));
    showPriceEnough(label, canPay);
    Node& icon = cell.at("Sprite_currency");
    icon.showFrame(publicRead::getIcon(currency));
    icon.setScale(kCurrencyScale);
    VornDToCenter(&cell.at("Node_price"), 4, VornDFIsRA(), true);
    // Cells are used again for other goods, so each refresh binds the tap to the goods and the
    // affordability that the cell shows now.
    bindClick(buy, own([this, goods, canPay] {
                if (!canPay) return void(VornDShowMsgTip(i18n("Trial_new_text_53")));
                askHowMany(goods);
              }));
  }

  // The label is hidden for unlimited goods. The remaining number turns red once nothing is left.
  static void showLimit(Node& cell, int limit, int left) {
    Text& label = cell.at<Text>("Text_limit");
    label.setVisible(limit != 0);
    const Table dark{{"color", "#414141"}}, red{{"color", "#870000"}};
    label.setText(i18n_html("common_text_036", {{"name", i18n("Trial_new_text_51")}, {"num", left}},
                            {{"num", left <= 0 ? red : dark}, {"__default", dark}}));
  }

  // The most that can be bought now, by coins and by limit. With 250 coins and a price of 60 the
  // coins allow 4, but a limit of 5 with 3 already bought leaves 2. A price of 0 is never divided
  // by and gives kMostUnits.
  static double mostOf(const arenaGoods& goods) {
    const double price = goods.value()[2].num();
    const double most =
        price > 0 ? std::floor(module<arenaCtrl>().getArenaCoin() / price) : kMostUnits;
    return goods.limit() != 0 ? std::min(most, double(goods.limit() - goods.buyNum())) : most;
  }

  void askHowMany(const arenaGoods& goods) {
    Handle<basePanel> dialog = VornDCreatePanel("shopSingleBuy");
    dialog->call("initExchangeData",
                 {goods.item()[1], goods.value()[1], goods.value()[2], mostOf(goods), 1,
                  Table{{"scale", kDialogScale}, {"gap", 0}}});
    // Passes asked_ as it is when the player confirms, not the goods from the time of opening,
    // because refreshDialog may have updated them meanwhile.
    dialog->call("setExchangeHandler", {Function(own([this](const Args& count) {
                   if (Ref<Context> flow = c()) flow->call(tabBuyGood(asked_, count[0]), "buy");
                   return Value();
                 }))});
    dialog->show();
    // Held weakly, because the dialog can close on its own. refreshDialog tests it before use.
    dialog_ = Weak<basePanel>(dialog.get());
    asked_ = goods;
  }

  // Brings the open purchase dialog up to date: the answer to an earlier purchase may arrive while
  // the player is choosing how many to buy.
  void refreshDialog() {
    if (!dialog_ || !dialog_->isOnStage()) return;
    // Stays 0 if the goods are in neither list any more, which closes the dialog below.
    double most = 0;
    for (const List<arenaGoods>& list : {staticGoods(), module<arenaCtrl>().getRandomGoods()})
      for (const arenaGoods& goods : list) {
        // Compared by shopId, because the index may differ in the new list.
        if (goods.shopId() != asked_.shopId()) continue;
        asked_ = goods;  // the purchase is requested with the goods' position in the new list
        most = mostOf(goods);
      }
    // The dialog also closes when the coins or the limit no longer allow even one.
    if (most < 1) return dialog_->closePanel();
    commonSlider& slider = dialog_->node().at("CCS_commonSlider_slider").as<commonSlider>();
    SliderData bounds = slider.getSliderData();
    bounds.maxValue = most;
    // Carries over the number that the player has already chosen, so that only the upper bound
    // changes.
    bounds.curValue = slider.getSliderCurValue();
    slider.initData(bounds);
  }

  // The first step keeps its own copies of the goods and the count. The parameter refers to
  // asked_, which refreshDialog may replace while this flow is running.
  Tab tabBuyGood(const arenaGoods& goods, const Value& count) {
    return {
        {"s1",
         [=](Context& c) {
           c.call(tabRequest(arenaCtrl::reqBuyGood, goods.index(), goods.shopId(), count.integer()),
                  "s2", {"reply"});
         }},
        {"s3", [this](Context&) { refreshAll(); }}};
  }

  // ---- new goods for gold

  void refreshTapped() {
    // The order matters: with no refreshes left, neither a free one nor a question about the price
    // may follow.
    if (left() <= 0) return void(VornDShowMsgTip(i18n("Trial_new_text_54")));
    if (price() == 0) return startRefresh();
    if (arenaRead::isNoMoreTipToday(kNoTip)) return payRefresh();
    auto answered = [shop = Weak<arenaShopView>(this), asked = price()](int answer,
                                                                        commonPromptBox& box) {
      if (!shop || answer != MSGBOX_CALLBACK_YES) return;
      // The price may have changed while the question was open: it rises when an earlier refresh
      // goes through, and falls when a new day brings goods that the player hasn't seen.
      if (shop->price() < asked) return void(VornDShowMsgTip(i18n("ZYM_common_text_4949")));
      // Starts over instead of only asking again, so the number of refreshes left is checked once
      // more as well.
      if (shop->price() > asked) return shop->refreshTapped();
      if (box.getIsNoMoreTipOptionChecked()) arenaRead::setNoMoreTipConfig(kNoTip);
      shop->payRefresh();
    };
    Handle<commonPromptBox> box =
        VornDShowMsgBox(i18n("ZYM_common_text_4954"), i18n("common_text_204"), {}, answered,
                        {.isShowNoMoreTip = true, .isRichText = true});
    box->setNoMoreTipText(i18n("common_text_4452"));
  }

  void payRefresh() {
    // Checks the gold against the price as it is now. Free refreshes go straight to startRefresh.
    if (VornDEnoughGold(price())) startRefresh();
  }

  void startRefresh() {
    // The flow includes the fade, so a second refresh can't begin before the new goods are in
    // place. tabRefresh relies on this when it reads their position.
    if (Ref<Context> flow = c(); flow && !flow->hasSub("refresh"))
      flow->call(tabRefresh(), "refresh");
  }

  // Requests new goods, and moves them in from the right.
  Tab tabRefresh() {
    return {
        {"s1", [](Context& c) { c.call(tabRequest(arenaCtrl::reqRefreshGood), "s2", {"reply"}); }},
        {"s3",
         [this](Context& c) {
           // Fills the cells first, so that the fade already shows the new goods.
           refreshAll();
           Node& list = node().at("Node_randomList");
           // The present position is where the movement ends. At k = 0 the list is invisible and
           // 20 to the right of it, and at k = 0.5 it is half visible and 10 away.
           const double x = list.x();
           auto come = [&list, x](double k) {
             list.setOpacity(255 * k);
             list.setX(x + kFadeWay * (1 - k));
           };
           c.call(g_t::tween(come, 0, 1, kFadeSeconds), "s4");
         }},
        {"final", [this](Context&) { node().at("Node_randomList").setOpacity(255); }}};
  }

  int total_ = 0;  // refreshes per day
  // The two lists differ in holder, cell layout and row height, and refreshList handles both.
  GoodsList static_{"Node_staticList", "arenaStaticGoods", kStaticPitch};
  GoodsList random_{"Node_randomList", "arenaRandomGoods", kRandomPitch};
  Weak<basePanel> dialog_;  // asks how many of `asked_` to buy
  arenaGoods asked_;
  Child<Text> coins_{this, "Text_key"};
  Child<Button> refresh_{this, "Button_refresh"};
};

VIEW_CLASS(arenaShopView);
VIEW_SAMPLE(arenaShopView, [] { return Args{}; });
