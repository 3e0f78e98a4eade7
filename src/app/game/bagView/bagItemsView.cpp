/*
 * Shows the bag as a scrolling table, four items to a row, with an extra row of information below
 * the item that is open. Choosing a tab, tapping a cell or a change in the counts updates kind_ or
 * open_ where needed and then calls refill, which builds all rows anew from the backpack. The
 * layout then makes or reuses nodes and has fillRow put the data in. The nodes hold no state of
 * their own that must survive, so changes belong in kind_ and open_, followed by a refill.
 */
#include "app/game/bagView/bagItemsView.h"

#include <algorithm>

#include "app/common/gameMessageManager.h"
#include "app/common/i18n.h"
#include "app/common/mirroring.h"
#include "app/common/nodeLookup.h"
#include "app/common/sound.h"
#include "app/constdef/backpackDef.h"
#include "app/facade/widgets/itemSingleView.h"
#include "app/game/bagView/itemSingleInfo.h"
#include "engine/layout.h"

VIEW_CLASS(bagItemsView);

namespace {

constexpr int kBags[] = {gBackpackDef::PROPS, gBackpackDef::NORMAL, gBackpackDef::HERO_FRAGMENT};
constexpr int kColumns = 4, kLeastRows = 5;
constexpr double kSide = 155, kInfoHeight = 206;
constexpr double kTabsHeight = 78;
constexpr double kUseEffectSeconds = 0.5;

// Mirrors the place alone: in right-to-left languages column 0 stands in slot 3. Data and tags
// keep the unmirrored column.
int slotOf(int column) { return VornDFIsRA() ? kColumns - 1 - column : column; }

// A row shows cells, or the information about one.
bool isInfo(const Value& row) { return row["itemData"].isTable(); }

}  // namespace

Ref<Node> bagItemsView::makeNode(const ViewTarget& target) {
  return target.node ? target.node : loadLayout("bagItemsView");
}

void bagItemsView::ctor(const Args&) {
  VornDCreateLayout(
      scroll_->inner(),
      {.eTable = rows_,
       .scroll = scroll_.get(),
       .createCell = [this](const CellInfo& info) -> Ref<Node> {
         // The two sorts of row have different nodes. getCellKind tells them apart, so that one
         // isn't reused for the other.
         if (isInfo(info.getData())) return createView<itemSingleInfo>().node();
         auto row = make<Node>();
         for (int column = 0; column < kColumns; ++column) {
           auto cell = createView<itemSingleView>();
           // fillRow finds the cell again by this tag.
           cell->node().setTag(column);
           // Centres the button in its square: a button 135 wide leaves a gap of 10, so its y is
           // 145.
           double gap = (kSide - cell->btnItem->width()) / 2;
           cell->node().setPosition(kSide * slotOf(column) + gap, kSide - gap);
           cell->setScroll(scroll_.get());
           cell->setItemDelegate([this](itemSingleView& tappedCell) { tapped(tappedCell); });
           row->addChild(&cell->node());
         }
         // One frame per row is enough, as at most one item is open. It lies above the cells, and
         // fillRow finds it by its name.
         auto chosen = make<Image>("Items_xuanzhong.png");
         chosen->setName("chosen");
         chosen->setSize({kSide, kSide});
         row->addChild(chosen, 1);
         return row;
       },
       .refreshCell = [this](const CellInfo& info) { fillRow(*info.cell, info.getData()); },
       .getCellSize =
           [](const Value& row) {
             return Size{kColumns * kSide, isInfo(row) ? kInfoHeight : kSide};
           },
       .getCellKind = [](const Value& row) { return int(isInfo(row)); },
       .mutableCell = true});

  kinds_ = extendedChild<commonTabButtonNode>(*this, "CCS_commonTabButtonNode_kinds");
  std::vector<TabButton> tabs;
  constexpr std::pair<int, const char*> kKinds[] = {{gItemClassifyType::ALL, "bag_all"},
                                                    {gItemClassifyType::RESOURCE, "bag_resources"},
                                                    {gItemClassifyType::WAR, "bag_war"},
                                                    {gItemClassifyType::BUFF, "bag_buffs"},
                                                    {gItemClassifyType::OTHER, "bag_other"}};
  for (auto [kind, title] : kKinds)
    tabs.push_back({i18n(title), [this](int tag) { choose(tag); }, kind});
  kinds_->initData(tabs);
  // Comes last, because it fills the table that the layout above shows.
  choose(gItemClassifyType::ALL);
}

// The tabs keep their 78, so a height of 1000 leaves 922 for the list.
void bagItemsView::setHeight(double height) {
  node().setSize(node().width(), height);
  top_->setY(height);
  empty_->setY(height / 2);
  scroll_->setSize(scroll_->width(), height - kTabsHeight);
  refill();
  scroll_->jumpToTop();
}

void bagItemsView::onMessageListener() {
  VornDAddMessage(this, "MESSAGE_ITEM_COUNT_CHANGE_BAG_BACK", [this](const Table&) { refill(); });
  VornDAddMessage(this, "MESSAGE_ITEM_UES_FROM_BAG_BACK", [this](const Table&) {
    // The cell may be gone by now, so the weak reference is checked. The refill waits half a
    // second, as it would otherwise redraw the cell while the effect is playing.
    if (Ref<Node> cell = openCell_.lock()) cell->view<itemSingleView>()->addItemUseEffect();
    node().after(kUseEffectSeconds, [this] { refill(); });
  });
}

// What the player has looked through is new no more.
void bagItemsView::onExitOther() {
  // Done on leaving and not in choose, so the marks stay while the player moves between the tabs.
  for (int kind : visited_) module<backpackCtrl>().resetNewItemInfoByType(kind);
}

void bagItemsView::choose(int kind) {
  kind_ = kind;
  visited_.insert(kind);
  open_ = {};
  refill();
  scroll_->jumpToTop();
}

bool bagItemsView::isOpen(const BagItem& item) const {
  // An empty open_ has the id 0 and matches nothing. Both ids must agree, as things with the same
  // id can differ in the dynamic one.
  return open_.id() && item.id() == open_.id() && item.nDynamicId() == open_.nDynamicId();
}

// Six items with the fifth open give a row of four, a row of two, the information and two empty
// rows, five in all. If the open item is no longer in the bag, nothing matches it and no
// information row appears.
void bagItemsView::refill() {
  Table rows, cells;
  Value info;
  // The information follows the row that holds its item and is cleared at once, so it appears only
  // one time.
  auto endRow = [&] {
    rows.push(Table{{"cells", cells}});
    if (info.isTable()) rows.push(info);
    cells = Table();
    info = {};
  };
  for (int bag : kBags)
    for (const BagItem& item : module<backpackCtrl>().getBackpack(bag).getClassifyList(kind_)) {
      // The size is taken before the item is added, so it is the item's column, from 0 to 3.
      if (isOpen(item)) info = Table{{"itemData", item}, {"itemPos", cells.size()}};
      cells.push(item);
      if (cells.size() == kColumns) endRow();
    }
  // Must be asked before the rows are padded, as afterwards the table is never empty.
  empty_->setVisible(rows.isEmpty() && cells.isEmpty());
  if (!cells.isEmpty()) endRow();
  while (rows.size() < kLeastRows) endRow();
  rows_->replace(rows);
}

void bagItemsView::fillRow(Node& row, const Value& data) {
  if (auto* info = row.view<itemSingleInfo>()) return info->initData(data.table());
  Table items = data["cells"].table();
  Node* frame = row.child("chosen");
  // The row may have been used for other data, so the frame is hidden until the open item is
  // found.
  frame->setVisible(false);
  for (int column = 0; column < kColumns; ++column) {
    auto* cell = row.childByTag(column)->view<itemSingleView>();
    // The table counts from 1, so column 0 reads entry 1. Past the last item the id is 0, and the
    // cell is given an empty table.
    BagItem item(items[column + 1]);
    cell->initData(item.id() ? Table{{"itemData", item}, {"itemPos", column}} : Table());
    cell->setNewVisible(item.id() && !module<backpackCtrl>().getNewItemInfo(item.id()).isEmpty());
    if (!isOpen(item)) continue;
    openCell_ = &cell->node();
    frame->setVisible(true);
    // The middle of the slot: column 1 gives 155 * 1.5 = 232.5, or 387.5 when mirrored into slot
    // 2.
    frame->setPosition(kSide * (slotOf(column) + 0.5), kSide / 2);
  }
}

void bagItemsView::tapped(itemSingleView& cell) {
  BagItem item(cell.tableItem()["itemData"]);
  // Cells that only pad a row carry no item and don't react.
  if (!item.id()) return;
  VornDPlaySound();
  // Comes before the refill, which asks again whether the item is new.
  module<backpackCtrl>().clickNewItem(item.id());
  // A second tap on the open item closes it.
  open_ = isOpen(item) ? BagItem() : item;
  refill();
}
