/*
 * Shows the shop's goods under category tabs, in rows of two. The constructor sets up the drawing
 * groups and the tabs before it loads any goods, because the list code reads tabs_ at tab_.
 * Afterwards initData fetches goods and marks anew, while a tap or a jump goes through
 * updateCurBtn. Both paths end in updateListView, which filters, sorts and lays out the selected
 * list and writes the result back to goods_, where jumpToItem searches. Rows are kept in floors_
 * and reused from one refresh to the next.
 */
#include "app/game/items/bag/bagShopView.h"

#include <algorithm>
#include <tuple>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/clicks.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/nodes/screenFit.h"
#include "app/common/panels/panelFactory.h"
#include "app/common/services/sound.h"
#include "app/common/widgets/screenTimers.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/facade/native/userSDKManager.h"
#include "app/state/alliance/allianceDesRead.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/shop/dailyLimitShopItemMgr.h"
#include "app/state/shop/shopCtrl.h"

VIEW_CLASS(bagShopView, .isPart = true);
VIEW_OPERATION(bagShopView, jumpToTab);
VIEW_OPERATION(bagShopView, jumpToItem);
VIEW_SAMPLE(bagShopView, [] { return Args(); });

namespace {

constexpr double kWidth = 640, kFloorHeight = 170;
constexpr double kBesideList = 500;  // the height of all that is above and below the list
constexpr double kTabY = 28;

// The tabs in their order of display. `list` is the key into both goods_ and redPoints_, so it has
// to match the names that shopCtrl uses.
constexpr struct {
  const char *list, *title;
} kTabs[] = {{"hot", "common_text_783"},
             {"battle", "common_text_311"},
             {"resource", "common_text_123"},
             {"other", "common_text_312"}};

// Translates the names of the bag's tab buttons into the shop's lists. Two names lead to "battle".
// A name that isn't listed here leaves the shop as it is.
constexpr struct {
  const char *tab, *list;
} kTabsOfBag[] = {{"btnHot", "hot"},
                  {"btnWar", "battle"},
                  {"btnBuf", "battle"},
                  {"btnRes", "resource"},
                  {"btnOther", "other"}};

// The drawing order of a cell's parts. Each part is drawn for all goods before the next part.
constexpr int kGroups[] = {gBagViewGroupIdDefine::GROUPID_SHOP_FRAME_BG_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_FRAME_4_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_BTN_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_BTN_GOLD_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_BTN_ITEM_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_ITEM_BG_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_ITEM_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_CAN_BUY_BG_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_TEXT_CAN_BUY_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_OUT_FRAME_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_HOT_NODE,
                           gBagViewGroupIdDefine::GROUPID_SHOP_TEXT_NODE};

void joinGroup(Node& node, int group) {
  node.setGroupID(group);
  node.setGroupsChildren(true);
}

Ref<Node> groupHolder(int group) {
  auto holder = make<Node>();
  holder->setGroupID(group, true);
  return holder;
}

// Zero or less means sold out. The result counts only for goods with a limit, so rankOf checks
// `limit` before it uses this.
double leftToBuy(const ShopItem& good) {
  return good.limitNum() - module<dailyLimitShopItemMgr>().getBuyCount(good.shopItemID());
}

// Returns the sort key: pinned goods come first, then limited ones, then unlimited ones, and at the
// end those that are sold out. Within each group, goods are sorted by tag, then by descending id.
auto rankOf(const ShopItem& good) {
  // Smaller keys come first, hence the minus signs. For goods that aren't pinned, the key starts
  // with (0, -2) if some are left to buy, (0, -1) without a limit and (0, 0) if sold out. A good
  // with a `top` of 3 starts with -3 and precedes them all. A sold-out good loses its pin here, or
  // it would stay at the front.
  const bool isSoldOut = good.limit() != 0 && leftToBuy(good) <= 0;
  const int stock = good.limit() == 0 ? 1 : isSoldOut ? 0 : 2;
  return std::tuple(isSoldOut ? 0 : -good.top(), -stock, good.curTag(), -good.id());
}

}  // namespace

void bagShopView::ctor(const Args&) {
  node().setAnchor(0, 0);
  // The template is only the source of the clones made in initBagButton and must not appear
  // itself.
  template_->removeFromParent();
  scroll_->setSize(kWidth, getPanelOffsetHeight() - kBesideList);
  scroll_->setBounces(true);
  addGroupNode();
  VornDDeviceFitOffset(*ground_);
  VornDDeviceFitOffset(*back_);
  initBagButton();
  showSale();
  // The offer can begin or end while the shop is open, so the button is checked every second. The
  // direct call above covers the time before the first tick.
  node().every(1, [this](double) { showSale(); });
  bindClick(*sale_, [] { openPanel("discountShopView"); });
  initData();
  userSDKManager::report2firebase("enterRechargeView");
}

void bagShopView::showSale() {
  const bool isSale = askModule("limitTimeDiscountShopAPI", "getActivityInfo").isTrue();
  sale_->setVisible(isSale && !allianceDesRead::isPlayerMigrated());
}

void bagShopView::addGroupNode() {
  // The holders are added in the order of kGroups, so a new group has to be inserted there at the
  // place where it should be drawn.
  for (int group : kGroups) scroll_->addChild(groupHolder(group));
  back_->addChild(groupHolder(gBagViewGroupIdDefine::GROUPID_BAG_SHOP_VIEW_NEW));
  node().addChild(groupHolder(gBagViewGroupIdDefine::GROUPID_BAG_SHOP_VIEW_TOUCH), -1);
  joinGroup(*scene_, gBagViewGroupIdDefine::GROUPID_BAG_SHOP_VIEW_TOUCH);
  tabGroup_->setGroupID(gBagViewGroupIdDefine::GROUPID_BAG_SHOP_VIEW_TAB, true);
}

void bagShopView::onMessageListener() {
  // Each of these messages fetches the goods again. The selected tab stays, but the list returns
  // to its top.
  VornDAddMessages(
      this,
      {"MESSAGE_MALL_ERR", "MESSAGE_ITEM_LIMITITEM_TIMEOUT_BACK", "MESSAGE_ITEM_DISCOUNT_BUY_BACK"},
      [this](const Table&) { initData(); });
  VornDAddMessage(this, "MESSAGE_BAG_RED_POINT_CHANGE", [this](const Table&) { updateRedPoint(); });
}

void bagShopView::initData(const Args&) {
  // The order matters: updateRedPoint passes the new goods on, and updateListView reads the new
  // marks to decide whether to report the list as read.
  goods_ = module<shopCtrl>().getShopItemList();
  updateRedPoint();
  updateListView();
}

// ---- the categories

// Places the tabs. The tab for popular goods is left out when there are none.
void bagShopView::initBagButton() {
  const bool isHaveHot = !module<shopCtrl>().getShopItemList()["hot"].table().isEmpty();
  const int count = isHaveHot ? 4 : 3;
  const double rowWidth = isHaveHot ? 580 : 450, width = rowWidth / count;
  for (const auto& kind : kTabs) {
    if (!isHaveHot && kind.list == std::string_view("hot")) continue;
    const int place = int(tabs_.size());
    Ref<Node> tab = template_->clone();
    auto* button = static_cast<Button*>(tab.get());
    // Centres the row of tabs on 0. Four tabs are 145 wide and start at -217.5; three are 150 wide
    // and lie at -150, 0 and 150. Negating x reverses their order for mirrored layouts.
    const double x = width * (place + 0.5) - rowWidth / 2;
    button->setPosition(VornDFIsRA() ? -x : x, kTabY);
    button->setTag(place + 1);
    button->setOpacityCascades(false);
    setChildText(*button, "text_tab", i18n(kind.title));
    setChildText(*button, "text_tab_mask", i18n(kind.title));
    for (const char* part : {"FLIP_Image_tab_mask", "text_tab_mask"})
      joinGroup(button->at(part), gBagViewGroupIdDefine::GROUPID_BAG_SHOP_VIEW_TAB);
    button->at("Image_1").setGroupID(gBagViewGroupIdDefine::GROUPID_BAG_SHOP_VIEW_NEW);
    button->onClick([this, place] {
      VornDPlaySound();
      updateCurBtn(place);
    });
    buttons_->addChild(tab);
    tabs_.push_back({kind.list, button});
  }
  refreshBtnTextColor();
}

void bagShopView::refreshBtnTextColor() {
  for (int i = 0; i < int(tabs_.size()); ++i) {
    Button& button = *tabs_[std::size_t(i)].button;
    // The selected tab can't be tapped again, which would rebuild its list and lose the scroll
    // position.
    button.setEnabled(i != tab_);
    button.at("FLIP_Image_tab_mask").setVisible(i == tab_);
    button.at("text_tab_mask").setVisible(i == tab_);
  }
}

void bagShopView::updateCurBtn(int tab, ItemId itemID) {
  // Has to be set first, since both calls below read tab_.
  tab_ = tab;
  refreshBtnTextColor();
  updateListView(itemID);
}

// Without a tab for the wanted list nothing changes, for example with "btnHot" if there were no
// popular goods when the tabs were made.
void bagShopView::jumpToTab(const std::string& btnName) {
  for (const auto& named : kTabsOfBag)
    for (std::size_t i = 0; i < tabs_.size(); ++i)
      if (btnName == named.tab && tabs_[i].list == std::string_view(named.list))
        return updateCurBtn(int(i));
}

void bagShopView::updateRedPoint() {
  redPoints_ = module<shopCtrl>().getRedPoint(goods_);
  for (const Tab& tab : tabs_) tab.button->at("Image_1").setVisible(redPoints_[tab.list].isTrue());
}

// ---- the goods

// Leaves out today's offers (goods whose `limit` is 2 or 5) that are sold out. Other sold-out goods
// stay in the list.
Table bagShopView::filterNotBuyTimes(const Table& goods) const {
  Table left;
  for (const Value& value : goods.values()) {
    ShopItem good(value);
    const bool leaves = good.limit() == 2 || good.limit() == 5;
    if (!leaves || leftToBuy(good) > 0) left.push(good);
  }
  return left;
}

void bagShopView::updateListView(ItemId itemID) {
  const std::string list = tabs_[std::size_t(tab_)].list;
  std::vector<ShopItem> sorted;
  for (const Value& good : filterNotBuyTimes(goods_[list].table()).values())
    sorted.push_back(ShopItem(good));
  std::ranges::stable_sort(sorted, {}, rankOf);
  // markAsRead below and later searches work on this filtered list. Goods left out here can return
  // only when initData fetches the lists again.
  goods_.set(list, Table::listOf(sorted));

  // Rounds up: five goods make three rows, the last with a single good.
  const int count = int(sorted.size() + 1) / 2;
  scroll_->setInnerSize({kWidth, count * kFloorHeight});
  const double height = scroll_->innerSize().height;
  double target = 0;
  for (int i = 0; i < count; ++i) {
    Table goods;
    for (std::size_t at = std::size_t(i) * 2; at < sorted.size() && goods.size() < 2; ++at)
      goods.push(sorted[at]);
    Handle<shopFloor> floor = floorAt(i, count);
    // Rows are placed downwards from the top edge of the content: if it is 510 high, three rows
    // lie at 510, 340 and 170.
    floor->node().setPosition(0, height - i * kFloorHeight);
    floor->node().setVisible(true);
    for (const Value& good : goods.values()) {
      if (itemID.isNothing() || good["itemId"].num() != itemID.num()) continue;
      floor->jumpSelectItemId(itemID);
      // The distance of the row from the top. The seventh good has index 6 and is in row 3, so the
      // target is 510. If several rows sell the item, the last one decides.
      target = i * kFloorHeight;
    }
    floor->initData(goods, scroll_.get());
  }
  // Rows left over from a longer list are only hidden, so that floorAt can hand them out again.
  for (std::size_t i = std::size_t(count); i < floors_.size(); ++i)
    floors_[i]->node().setVisible(false);
  scroll_->setOffset({0, target});
  if (redPoints_[list].isTrue()) markAsRead(list, goods_[list].table());
}

Handle<shopFloor> bagShopView::floorAt(int place, int count) {
  // Adds at most one row per call, so places must be requested in order from 0, without gaps.
  // Upper rows get the higher drawing order: 2, 1 and 0 for three new rows.
  if (place == int(floors_.size())) {
    floors_.push_back(createView<shopFloor>());
    scroll_->addChild(floors_.back().node(), count - place - 1);
  }
  return floors_[std::size_t(place)];
}

void bagShopView::markAsRead(const std::string& list, const Table& goods) {
  if (goods.isEmpty()) return;
  // Indices start at 1, so goods[1] is the first good, which the check above guarantees to exist.
  // Its type stands for the whole list, except in "hot", where shopCtrl determines the types.
  Table types =
      list == "hot" ? module<shopCtrl>().checkHotNew(goods) : Table::list({goods[1]["type"]});
  module<shopCtrl>().updateLastReadTime({{"typeList", types}});
}

bool bagShopView::jumpToItem(ItemId itemID) {
  // The first match in tab order wins, so an item that is also among the popular goods opens there
  // if that tab exists.
  for (std::size_t i = 0; i < tabs_.size(); ++i)
    for (const Value& good : goods_[tabs_[i].list].table().values()) {
      if (good["itemId"].num() != itemID.num()) continue;
      // This replaces the list that the loop is walking through, so the return has to follow at
      // once.
      updateCurBtn(int(i), itemID);
      return true;
    }
  return false;
}
