/*
 * Shows the bag as a grid of four columns with category tabs and an information box that opens
 * below the chosen row. updateData rebuilds items_, sorts it, fits the cells to it and restores
 * the selection; tab changes, item messages and the end of the use effect all lead there. An item
 * and its cell share one index, and cells_ is at least as long as items_, with empty cells at the
 * end. placeCells sets the content height, so it must run before the box is positioned or scrolled
 * into view.
 */
#include "app/game/items/bag/bagItemsView.h"

#include <algorithm>
#include <cmath>
#include <tuple>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/messages/gameMessageManager.h"
#include "app/common/nodes/nodeLookup.h"
#include "app/common/panels/gamePanelManager.h"
#include "app/common/rules/gameDefines.h"
#include "app/common/services/sound.h"
#include "app/constdef/panelDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/uiGroupIDDefine.h"
#include "app/facade/world/navigation.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/usedItemScreen.h"
#include "engine/scene/stage.h"

VIEW_CLASS(bagItemsView, .isPart = true);
VIEW_OPERATION(bagItemsView, setIsBeautyBag);
VIEW_OPERATION(bagItemsView, jumpToTab);
VIEW_OPERATION(bagItemsView, jumpToItem);
VIEW_OPERATION(bagItemsView, removeRedPoint);
VIEW_SAMPLE(bagItemsView, [] { return Args(); });

namespace {

// At least ten rows are shown, even for an empty bag.
constexpr int kColumns = 4, kLeastCells = 40;
constexpr double kMargin = 15;  // the space above the first row and below the last one
constexpr double kListWidth = 620, kBeautyHeight = 125;
constexpr double kUseEffectSeconds = 0.5;
// Items are collected in this order, and the stable sort keeps it among equal items.
constexpr int kBags[] = {gBackpackDef::PROPS, gBackpackDef::HERO_FRAGMENT, gBackpackDef::NORMAL,
                         gBackpackDef::AUTO_USE};

// A tab is known by its index here, which is also its index in tabs_ and the number in its
// Image_tab node. `name` is what jumpToTab accepts, and `node` is the button in the layout.
constexpr struct {
  const char *name, *node, *title;
  int category;
} kTabs[] = {{"btnAll", "Button_right0", "common_text_635", gItemClassifyType::ALL},
             {"btnRes", "Button_right1", "common_text_123", gItemClassifyType::RESOURCE},
             {"btnWar", "Button_right2", "hero_button_01", gItemClassifyType::WAR},
             {"btnBuf", "Button_right3", "common_text_311", gItemClassifyType::BUFF},
             {"btnOther", "Button_right4", "common_text_312", gItemClassifyType::OTHER}};

// The drawing order of a cell's parts. Each part is drawn for all cells before the next part.
constexpr int kGroups[] = {
    gBagViewGroupIdDefine::GROUPID_FRAME_BG_NODE,  gBagViewGroupIdDefine::GROUPID_ITEM_BG_NODE,
    gBagViewGroupIdDefine::GROUPID_ITEM_ICON_NODE, gBagViewGroupIdDefine::GROUPID_TEXT_BMF_BG,
    gBagViewGroupIdDefine::GROUPID_TEXT_BMF,       gBagViewGroupIdDefine::GROUPID_TEXT_BG_NODE,
    gBagViewGroupIdDefine::GROUPID_TEXT_NODE,      gBagViewGroupIdDefine::GROUPID_EFFECT_NODE,
    gBagViewGroupIdDefine::GROUPID_OUT_FRAME_NODE, gBagViewGroupIdDefine::GROUPID_NEW_NODE,
    gBagViewGroupIdDefine::GROUPID_NEW_EFFECT_NODE};

bool isNormal(ItemId itemId) {
  return backpackltCtrl::getBackpackTypeEx(itemId) == gBackpackDef::NORMAL;
}

// Returns the key under which an item is marked as new: the id of its kind, or its unique id if it
// has a time limit of its own.
Value newKeyOf(const BagItem& item) {
  if (!isNormal(item.id())) return item.id();
  return module<backpackCtrl>().getBackpack(gBackpackDef::NORMAL).getUniqueId(item);
}

}  // namespace

// The bag of presents for companions has no categories, so its tabs are hidden.
void bagItemsView::setIsBeautyBag(bool flag) {
  isBeautyBag_ = flag;
  for (const auto& tab : kTabs) node().at(tab.node).setVisible(!flag);
  // This node may be absent from the layout, so it is looked up with find and checked.
  if (Node* chosen = node().find("Node_tab_mask")) chosen->setVisible(!flag);
  for (int i = 0; i < int(std::size(kTabs)); ++i)
    node().at("Image_tab" + std::to_string(i)).setVisible(!flag);
}

const bagItemsView::Look& bagItemsView::look() const {
  static constexpr Look kLook{.tipH = 206,
                              .singleH = 155,
                              .offsetHeight = 0,
                              .scrollHeight = 226,
                              .columnStep = 155,
                              .columnEnd = 0,
                              .columnWidth = 175,
                              .light = {255, 253, 231},
                              .dark = {166, 160, 143},
                              .guideItem = 700101};
  return kLook;
}

void bagItemsView::ctor(const Args&) {
  node().setAnchor(0, 0);
  info_ = extendedChild<itemSingleInfo>(*this, "CCS_itemSingleInfo_info");
  // Anchored at its top left corner, so openItemInfo can hang the box from the lower edge of a
  // row.
  info_->node().setAnchor(0, 1);
  info_->node().setVisible(false);
  for (int i = 0; i < int(std::size(kTabs)); ++i) {
    Button* button = &node().at<Button>(kTabs[i].node);
    // An unchosen tab has opacity 0. Without this line its label and its mark for new items would
    // vanish as well.
    button->setOpacityCascades(false);
    button->setOpacity(i == tab_ ? 255 : 0);
    // initTabNew reads the category back from this tag.
    button->setTag(kTabs[i].category);
    button->at("Sprite_new").setTag(kTabs[i].category);
    setChildText(*button, "text_tab", i18n(kTabs[i].title));
    button->onClick([this, i] {
      VornDPlaySound();
      updateCurBtn(i);
    });
    // The chosen tab takes no touches, so tapping it again doesn't rebuild the list.
    button->setTouchEnabled(i != tab_);
    tabs_.push_back(button);
  }
  scroll_->setSize(kListWidth, getPanelOffsetHeight() - look().scrollHeight);
  initUi();
  lineLight_ = createLineLight();
  refreshBtnTextColor(*tabs_[0]);
  // The tab shown at the start counts as visited too; removeRedPoint clears the marks of visited
  // categories.
  visitedTabs_.insert(category());
  for (int i = 0; i < int(std::size(kGroups)); ++i) {
    auto anchor = make<Node>();
    anchor->setGroupID(kGroups[i], true);
    // The eleven anchors get the orders -11 to -1, in the sequence of kGroups and below a cell
    // added at order 0.
    scroll_->addChild(anchor, i - int(std::size(kGroups)));
  }
}

Ref<Node> bagItemsView::createLineLight() const {
  auto frame = make<Image>("Items_xuanzhong.png");
  frame->setSize({156, 158});
  frame->setPosition(76.5, -75.5);
  return frame;
}

void bagItemsView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ITEM_UES_FROM_BAG_BACK", [this](const Table& used) {
    // The effect and the refresh are needed in each open bag, but the result is shown by the
    // upmost one alone.
    addItemUseEffect();
    if (isUpmost()) showUsedItem(used);
  });
  VornDAddMessages(this,
                   {"MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", "MESSAGE_ITEM_SYNC_DYNAMIC_REFRESH"},
                   [this](const Table&) {
                     // While the use effect plays, a rebuild would disturb the cell it plays on.
                     // The refresh is left to addItemUseEffect, which calls updateData when the
                     // effect is over.
                     if (!isUsing_) updateData();
                   });
  VornDAddMessage(this, "MESSAGE_BAG_RED_POINT_CHANGE", [this](const Table&) { unmarkSeen(); });
  VornDAddMessage(this, "MESSAGE_ITEM_SURPRISE_USE_BACK", [this](const Table& used) {
    // Checked before the panels are removed, since the answer depends on which panels are open.
    // The result is shown last, or it would be removed along with them.
    if (!isUpmost()) return;
    VornDGotoWorldMapPoint();
    VornDRemoveAllPanelFromManager();
    showUsedItem(used);
  });
}

// Whether no other bag is open on top of this one.
bool bagItemsView::isUpmost() const {
  const std::vector<basePanel*>& open = VornDPanelManager();
  // Searches from the end of the panel list, so the last bagView wins. If there is none, this view
  // counts as upmost.
  const auto bag = std::find_if(open.rbegin(), open.rend(), [](const basePanel* panel) {
    return panel->classKey().name() == "bagView";
  });
  return bag == open.rend() || node().isInside(&(*bag)->node());
}

void bagItemsView::onEnterPanel() {
  // Must come first: it finds the row of the first new item, which the scrolling needs.
  updateData();
  scrollJumpToNew();
}

void bagItemsView::uiForBeauty() {
  for (Button* tab : tabs_) tab->setVisible(false);
  if (line_) line_->setVisible(false);
  // Computed from the panel's height each time, so calling this on every update doesn't make the
  // list grow.
  scroll_->setSize(kListWidth, getPanelOffsetHeight() - look().scrollHeight + kBeautyHeight);
}

// ---- the categories

void bagItemsView::updateCurBtn(int tab) {
  // The old tab is released while tab_ still points to it.
  tabs_[std::size_t(tab_)]->setTouchEnabled(true);
  tabs_[std::size_t(tab_)]->setOpacity(0);
  tab_ = tab;
  Button& chosen = *tabs_[std::size_t(tab)];
  chosen.setTouchEnabled(false);
  chosen.setOpacity(255);
  refreshBtnTextColor(chosen);
  visitedTabs_.insert(category());
  // Clears the selection before the rebuild; otherwise keepSelection could carry it into the new
  // category.
  unselect();
  updateData();
  // Cancelling first leaves a single pending jump when tabs change quickly. select and
  // scrollToCell cancel it as well, so that it can't scroll away from the item they are about to
  // show.
  node().cancel(jumpTimer_);
  jumpTimer_ = node().after(0.01, [this] { scrollJumpToNew(); });
}

void bagItemsView::refreshBtnTextColor(Button& chosen) {
  for (Button* tab : tabs_) {
    bool isChosen = tab == &chosen;
    tab->at<Text>("text_tab").setTextColor(isChosen ? look().light : look().dark);
    for (const char* arrow : {"spriteArrow", "spriteArrow_1"})
      if (Node* shown = tab->child(arrow)) shown->setVisible(isChosen);
  }
}

void bagItemsView::jumpToTab(const std::string& btnName) {
  // An unknown name changes nothing. Choosing a tab rebuilds the list at once, so a caller can
  // search items_ right afterwards.
  for (int i = 0; i < int(std::size(kTabs)); ++i)
    if (btnName == kTabs[i].name) updateCurBtn(i);
}

void bagItemsView::initTabNew() {
  if (isBeautyBag_) return;
  for (Button* tab : tabs_)
    tab->child("Sprite_new")
        ->setVisible(!module<backpackCtrl>().getNewItemInfoByType(tab->tag()).isEmpty());
}

void bagItemsView::removeRedPoint() {
  auto& bags = module<backpackCtrl>();
  if (isBeautyBag_) {
    bags.resetNewBeautyItemCount();
    return VornDSendMessage("MESSAGE_UI_BEAUTY_VIEW_BAG_RED_POINT");
  }
  // Starts with all new items and takes out those in visited categories. With five new items, two
  // of them in visited tabs, the count sent is 3. If ALL was visited, none are left.
  Table left = bags.getNewItemInfoByType(gItemClassifyType::ALL);
  for (int kind : visitedTabs_) {
    // The entries must be read before the reset below clears them.
    for (const Table::Entry& seen : bags.getNewItemInfoByType(kind)) left.set(seen.key, {});
    bags.resetNewItemInfoByType(kind);
  }
  VornDSendMessage("MESSAGE_GREEN_POINT_UPDATE",
                   {{"type", GREEN_POINT_NOTICE_TYPE::ITEMS}, {"count", left.count()}});
}

// ---- the items

void bagItemsView::updateData() {
  items_.clear();
  auto take = [&](int bag, int kind) {
    for (const BagItem& item : module<backpackCtrl>().getBackpack(bag).getClassifyList(kind))
      items_.push_back(item);
  };
  if (isBeautyBag_) {
    take(gBackpackDef::BEAUTY, gItemClassifyType::ALL);
  } else {
    for (int bag : kBags) take(bag, category());
  }
  // Sorting comes before the cells are filled, because a cell shows the item at its own index.
  itemListSort();
  // Changes the list's height, so it runs before addScrollView, which places and scrolls by that
  // height.
  if (isBeautyBag_) uiForBeauty();
  addScrollView();
  initTabNew();
  // Ends the pause set by addItemUseEffect, so item messages refresh the list again.
  isUsing_ = false;
}

// Sorts the items: new ones first, then in their configured order, then the smallest count first.
void bagItemsView::itemListSort() {
  Table news = module<backpackCtrl>().getNewItemInfoByType(category());
  // The key is compared from left to right. Its first part is false for a new item, and false
  // sorts before true. Of two stacks that are otherwise equal, one of 3 comes before one of 8.
  std::ranges::stable_sort(items_, {}, [&](const BagItem& item) {
    return std::tuple(!news.byId(item.id()).isTrue(), backpackltCtrl::getSequence(item.id()),
                      item.count());
  });
}

// Returns the number of cells for `count` items: whole rows, and at least enough to fill the
// screen.
std::size_t bagItemsView::getShowUnitNumWithNun(std::size_t count) {
  // Rounds up to a multiple of four: 41 items give 44 cells, while 3 items give the minimum of 40.
  return (std::max<std::size_t>(kLeastCells, count) + kColumns - 1) / kColumns * kColumns;
}

void bagItemsView::addScrollView() {
  const std::size_t capacity = getShowUnitNumWithNun(items_.size());
  while (cells_.size() < capacity) cells_.push_back(newCell());
  // Takes the light off its cell before surplus cells are removed, and finds the new index of the
  // selected item.
  keepSelection();
  // Cells are removed from the end, so the remaining ones keep the index that their click callback
  // holds.
  for (; cells_.size() > capacity; cells_.pop_back()) cells_.back()->node().removeFromParent();
  fillCells();
  // With a selection, the steps below place the cells through openItemInfo. Without one, they are
  // placed here with no row open.
  if (selected_ < 0) return placeCells(-1);
  select(selected_);
  openItemInfo();
  scrollToItemInfo();
}

Handle<itemSingleView> bagItemsView::newCell() {
  auto cell = createView<itemSingleView>({}, {true});
  cell->setScroll(scroll_.get());
  // Read before the caller appends the cell, so it equals the cell's index in cells_.
  int place = int(cells_.size());
  cell->setItemDelegate([this, place](itemSingleView&) { singleItemClick(place); });
  scroll_->addChild(cell.node());
  if (place % kColumns == 0) setItemFGX(cell->node());
  return cell;
}

Table bagItemsView::newItems() const {
  const auto& bags = module<backpackCtrl>();
  return isBeautyBag_ ? bags.getNewBeautyItems() : bags.getNewItemInfoByType(category());
}

// Removes the marks of new items that the player has looked at, here or in another bag above this
// one.
void bagItemsView::unmarkSeen() {
  const Table news = newItems();
  // Hides marks but doesn't set any. The index is valid in cells_ because addScrollView keeps at
  // least one cell per item.
  for (std::size_t i = 0; i < items_.size(); ++i)
    if (!news.byId(newKeyOf(items_[i])).isTrue()) cells_[i]->setNewVisible(false);
  initTabNew();
}

void bagItemsView::fillCells() {
  const Table news = newItems();
  Value marked;
  newItemTop_.reset();
  for (std::size_t i = 0; i < cells_.size(); ++i) {
    if (i >= items_.size()) {
      // Cells beyond the last item are emptied, since they may still show an item from before.
      cells_[i]->initData({});
      continue;
    }
    int column = int(i) % kColumns, row = int(i) / kColumns;
    cells_[i]->initData({{"itemData", items_[i]}, {"itemPos", Table{{"c", column}, {"r", row}}}});
    Value key = newKeyOf(items_[i]);
    // Neighbouring stacks with the same key get one mark, on the first of them.
    if (!news.byId(key).isTrue() || key == marked) continue;
    marked = key;
    cells_[i]->setNewVisible(true);
    // Remembers the distance from the top of the content to the first marked row. It stays empty
    // if nothing is new, and scrollJumpToNew then goes to the top.
    if (!newItemTop_) newItemTop_ = row * rowPitch() + kMargin;
  }
}

// Selects the same item again after the list has changed. If the list no longer shows the item,
// nothing is selected.
void bagItemsView::keepSelection() {
  if (selected_ < 0) return;
  // Detached without being discarded, because select attaches the same node to another cell.
  lineLight_->removeFromParent(false);
  const Value id = selectedItem_;
  // Items of the NORMAL bag lose the selection on each rebuild: selectedItem_ holds just the id,
  // while those items are told apart by a unique id.
  bool isGone = module<backpackCtrl>().getItemCount(id) <= 0 || isNormal(id);
  bool isElsewhere =
      category() != gItemClassifyType::ALL && backpackltCtrl::getClassifyType(id) != category();
  int place = isGone || isElsewhere ? -1 : placeOf(id);
  if (place < 0) return unselect();
  selected_ = place;
}

// Returns the first place with this id, or -1 if the list doesn't contain it.
int bagItemsView::placeOf(ItemId itemID) const {
  auto found =
      std::ranges::find_if(items_, [&](const BagItem& item) { return item.id() == itemID.num(); });
  return found == items_.end() ? -1 : int(found - items_.begin());
}

double bagItemsView::columnX(int column) const {
  // Counts from the last column. With an inner width of 620, column 3 stands at 620 - 175 = 445
  // and column 0 at 445 - 465 = -20. In the other branch column 0 has the largest x, so the order
  // is reversed.
  const double fromEnd = look().columnEnd + look().columnStep * (kColumns - 1 - column);
  if (VornDFIsRA()) return fromEnd;
  return scroll_->innerSize().width - look().columnWidth - fromEnd;
}

// Places the cells. Leaves room below the row `openRow` for the selected item's information.
void bagItemsView::placeCells(int openRow) {
  double room = openRow < 0 ? 0 : look().tipH;
  // The number of cells is a multiple of kColumns, so this gives whole rows: 40 cells make ten
  // rows plus 30 for the margins.
  double height = double(cells_.size()) / kColumns * rowPitch() + 2 * kMargin + room;
  // The old offset is read before the size changes, since the slide below starts from it.
  double offset = scroll_->offset().y, width = scroll_->innerSize().width;
  scroll_->setInnerSize({width, height});
  // Read back because the list decides its final inner size; the cells must hang from the height
  // actually in use.
  height = scroll_->innerSize().height;
  for (std::size_t i = 0; i < cells_.size(); ++i) {
    int row = int(i) / kColumns;
    // Rows after the open one move down by the height of the box. The open row itself and those
    // above it keep their distance from the top.
    double below = openRow >= 0 && row > openRow ? room : 0;
    cells_[i]->node().setPosition(columnX(int(i) % kColumns),
                                  height - row * rowPitch() - below - kMargin);
  }
  // If the shorter content would leave a gap in the list, it slides into place instead of jumping.
  double y = offset + scroll_->height() - height;
  // No gap, or nobody to see the slide. With an old offset of 500, a list 600 high and new content
  // of 1000, y is 100: the content is held there and then slides down to rest.
  if (y <= 0 || !isOnStage()) return;
  scroll_->inner().setPosition(0, y);
  scroll_->scrollToBottom(0.5);
}

// Scrolls to the first new item. While the player has the item that the guide explains, the list
// stays at its top, where the guide expects it.
void bagItemsView::scrollJumpToNew() {
  if (node().isVisible() && module<backpackCtrl>().getItemCount(look().guideItem) > 0) return;
  constexpr double kAbove = 12;
  scroll_->setOffset({0, newItemTop_ ? *newItemTop_ - kAbove : 0});
}

void bagItemsView::scrollToCell(int place) {
  node().cancel(jumpTimer_);
  constexpr double kAbove = 10;
  const Node& cell = cells_[std::size_t(place)]->node();
  // Turns the cell's y, measured from the bottom of the content, into an offset from the top, and
  // leaves 10 above the cell.
  scroll_->setOffset({0, scroll_->innerSize().height - cell.y() - kAbove});
}

// ---- the chosen item

void bagItemsView::singleItemClick(int place) {
  const bool isEmpty = place >= int(items_.size());
  // A second tap on the selected cell closes the box. A tap on an empty cell leaves the selection
  // alone.
  if (place == selected_) {
    closedItemInfo();
  } else if (!isEmpty) {
    select(place);
    openItemInfo();
    scrollToItemInfo();
  }
  if (isEmpty) return;
  const BagItem& item = items_[std::size_t(place)];
  // Reported on closing as well as on opening. The unique key is added for NORMAL items, whose
  // marks are kept by that key.
  module<backpackCtrl>().clickNewItem(item.id(), isNormal(item.id()) ? newKeyOf(item) : Value());
}

// Marks the cell but doesn't open the box; callers follow it with openItemInfo and
// scrollToItemInfo. `place` must be the index of an item, not of an empty cell.
void bagItemsView::select(int place) {
  node().cancel(jumpTimer_);
  selected_ = place;
  selectedItem_ = items_[std::size_t(place)].id();
  // The one light moves from cell to cell, so it must leave its old parent before it gets a new
  // one.
  lineLight_->removeFromParent(false);
  cells_[std::size_t(place)]->node().addChild(lineLight_, 0);
  lineLight_->setVisible(true);
}

// Hides the box but leaves its gap between the rows. The caller has to place the cells again, as
// closedItemInfo does directly and updateCurBtn does through updateData.
void bagItemsView::unselect() {
  selected_ = -1;
  selectedItem_ = {};
  lineLight_->removeFromParent(false);
  info_->node().setVisible(false);
}

void bagItemsView::closedItemInfo() {
  unselect();
  placeCells(-1);
}

void bagItemsView::openItemInfo() {
  const int row = selected_ / kColumns;
  // Opens the gap and may change the content height, so the box's position is computed after it.
  placeCells(row);
  const double rowEnd = rowPitch() * (row + 1);  // from the top of the content
  info_->node().setPosition(0, scroll_->innerSize().height - rowEnd);
  info_->initData(
      {{"itemData", items_[std::size_t(selected_)]}, {"itemPos", selected_ % kColumns}});
  info_->node().setVisible(true);
}

// Scrolls until all of the information is visible. If there isn't enough room, the selected row has
// priority.
void bagItemsView::scrollToItemInfo() {
  const double rowEnd = rowPitch() * (selected_ / kColumns + 1);
  const double offset = scroll_->offset().y;
  // The smallest offset that shows the end of the box, or the current one if that is larger. With
  // rowEnd 930, a list 600 high and offset 100, it is 930 + 206 + 15 - 600 = 551.
  double shown = std::max(offset, rowEnd + look().tipH + kMargin - scroll_->height());
  // Keeps the top of the row in view. In a list 300 high the line above gives 851, which is cut to
  // 930 - 155 = 775.
  shown = std::min(shown, rowEnd - look().singleH);
  // A list that is already moving jumps straight to the target, so that two movements don't
  // compete. A resting list takes 0.3 seconds.
  const bool isMoving = offset < 0 || scroll_->isDragged() || scroll_->isScrolling();
  if (shown != offset) scroll_->scrollToOffset({0, shown}, isMoving ? 0 : 0.3);
}

// If the item isn't in the current list, an existing selection is opened and scrolled to instead,
// and the result is false.
bool bagItemsView::jumpToItem(ItemId itemID) {
  int place = placeOf(itemID);
  if (place >= 0) select(place);
  if (selected_ >= 0) {
    openItemInfo();
    scrollToItemInfo();
  }
  return place >= 0;
}

void bagItemsView::addItemUseEffect() {
  // With nothing selected there is no cell to play the effect on, so the list is refreshed at
  // once.
  if (selected_ < 0) return updateData();
  // Holds back the refresh on item messages until the updateData below resets it.
  isUsing_ = true;
  cells_[std::size_t(selected_)]->addItemUseEffect();
  node().after(kUseEffectSeconds, [this] { updateData(); });
}

// ---- the guide

Node* bagItemsView::gameGuide_getTarget(std::string_view itemName, const Table& parameters) {
  if (!node().isVisible()) return nullptr;
  if (itemName == "Button_use") return info_->node().find("Button_use");
  const bool isGift = itemName == "noviceGift";
  if (!isGift && itemName != "getItemToUse") return nullptr;
  // Rebuilds the list for that tab, so it must come before the search for the item.
  if (isGift) jumpToTab("btnOther");
  const int place = placeOf(parameters["itemID"]);
  if (place < 0) {
    // Without the item this guide step can't be carried out, so it is reported as ended. A missing
    // gift is passed over silently.
    if (!isGift)
      VornDSendMessage("MESSAGE_SERVER_GUIDE_STEP_END", {{"step", parameters["endStep"]}});
    return nullptr;
  }
  scrollToCell(place);
  itemSingleView& cell = *cells_[std::size_t(place)];
  // For the gift the guide gets the button inside the cell, and the tap is left to the player. In
  // the other case the click is made here, which opens the box that holds Button_use.
  if (isGift) return cell.btnItem;
  singleItemClick(place);
  return &cell.node();
}
