/*
 * Fills a scrolling panel with the contents of a pack, either looked up from the pack's id or
 * handed over by the caller. Both ways set the header, turn the entries into flat cells with
 * cellsOf, and end in showSections, which stacks a title and a grid of cells for each section that
 * has any. Subclasses change the result through virtual hooks for the grid, the last row, the
 * name's width and the unused height. The analytics record is read while the cells are built, so
 * it has to be set before the contents are.
 */
#include "app/game/items/bag/itemDetailView.h"

#include <algorithm>

#include "app/common/language/i18n.h"
#include "app/common/language/mirroring.h"
#include "app/common/nodes/labels/labelFit.h"
#include "app/constdef/wholeDefine.h"
#include "app/facade/items/rewardEventItem.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/itemDesRead.h"
#include "app/state/overall/publicRead.h"

VIEW_CLASS(itemDetailView, .height = 960);
VIEW_OPERATION(itemDetailView, initFakeData);
VIEW_OPERATION(itemDetailView, setLogParam);
VIEW_OPERATION(itemDetailView, setItemImg);
VIEW_OPERATION(itemDetailView, setItemName);
VIEW_OPERATION(itemDetailView, setItemDes);
VIEW_OPERATION(itemDetailView, setItemBg);
VIEW_OPERATION(itemDetailView, setCloseBtnCallback);
VIEW_SAMPLE(itemDetailView, [] { return Args{700102}; });

namespace {

constexpr int kOneOf = 3;  // a result type: the pack gives one of the random items

const char* randomTitle(int resultType) {
  if (resultType == kOneOf) return "common_text_4533";
  return resultType == gItemEffectDef::CHOISE_GIFT ? "common_text_4755" : "common_text_4528";
}

// Returns the entries of a map in their configured order.
std::vector<Table> entriesOf(const Table& map) {
  // Iterating over the map doesn't give the configured order, so the entries are sorted by their
  // "order" field; equal values stay as they were met.
  std::vector<Table> entries;
  for (const Table::Entry& e : map) entries.push_back(e.value.table());
  std::ranges::stable_sort(entries, {}, [](const Table& entry) { return entry["order"].num(); });
  return entries;
}

}  // namespace

std::vector<Table> itemDetailView::cellsOf(const Table& entries) {
  std::vector<Table> cells;
  for (const Value& entry : entries.values()) {
    Value num = entry["num"];
    // A "num" that isn't a table makes one cell. A table of counts 1 and 10 makes two cells with
    // the same itemID.
    if (!num.isTable()) {
      cells.push_back({{"itemID", entry["itemID"]}, {"num", num}});
      continue;
    }
    for (const Value& count : num.table().values())
      cells.push_back({{"itemID", entry["itemID"]}, {"num", count}});
  }
  return cells;
}

void itemDetailView::ctor(const Args&) { bindBtnClose(); }

void itemDetailView::initData(const Args& data) {
  packId_ = data[0];
  setItemImg(itemDesRead::getIcon(packId_));
  setItemName(itemDesRead::getName(packId_));
  setItemDes(publicRead::getDes(packId_));
  auto [fixed, random] = backpackltCtrl::getResultGroup(packId_);
  std::vector<Table> byQuality = entriesOf(random);
  // Best quality first. The sort is stable, so the configured order from entriesOf still decides
  // between equals: qualities 2, 4, 4 in configured order come out as second, third, first.
  std::ranges::stable_sort(byQuality, std::greater(), [](const Table& entry) {
    return publicRead::getQuality(entry["itemID"]);
  });
  showSections(
      {{"common_text_4527", cellsOf(Table::listOf(entriesOf(fixed)))},
       {randomTitle(backpackltCtrl::getResultType(packId_)), cellsOf(Table::listOf(byQuality))}});
}

// Header fields that are absent leave the header as it is. This path doesn't set packId_, so
// without an earlier initData the cells get no pack id.
void itemDetailView::initFakeData(const Table& param) {
  if (param.has("icon")) setItemImg(param["icon"].text());
  if (param.has("name")) setItemName(param["name"].text());
  if (param.has("des")) setItemDes(param["des"].text());
  showSections({{"common_text_4527", cellsOf(param["itemList"].table())},
                {"common_text_4528", cellsOf(param["randomItemList"].table())}});
}

void itemDetailView::setItemName(const std::string& text) {
  name_->setText(text);
  // Scaling depends on the text, so it must follow setText.
  VornDAutoScaleLabel(name_.get(), nameWidth());
}

void itemDetailView::showSections(const std::vector<Section>& sections) {
  std::vector<Ref<Node>> rows;
  double total = 0;
  for (const Section& section : sections) {
    // An empty section loses its title as well as its grid.
    if (section.cells.empty()) continue;
    for (const Ref<Node>& row : {createTopTitle(section.title), createContent(section.cells)}) {
      rows.push_back(row);
      total += row->height();
    }
  }
  // shrink may change the scroll view's height, so the height is read again afterwards. Rows of
  // 400 in a view of 600 call shrink(200); if the view stays at 600, the inner area is 600 high
  // too and the rows start at its top.
  if (total < scroll_->height()) shrink(scroll_->height() - total);
  double height = std::max(total, scroll_->height());
  scroll_->inner().removeAllChildren();
  scroll_->setInnerSize({kWidth, height});
  double top = height;
  for (const Ref<Node>& row : rows) {
    // With the anchor at the top left corner, `top` is the upper edge of each row and moves down
    // by the row's height.
    row->setAnchor(0, 1);
    row->setPosition(0, top);
    scroll_->addChild(row);
    top -= row->height();
  }
  scroll_->jumpToTop();
}

Ref<Node> itemDetailView::createTopTitle(const std::string& title) const {
  Ref<Node> row = titleTemplate_->clone();
  // The clone is shown explicitly, so the template itself can stay hidden.
  row->setVisible(true);
  auto* text = &row->at<Text>("Text_title");
  text->setText(i18n(title));
  VornDAutoScaleLabel(text, nameWidth());
  return row;
}

// Columns count from 1. With left 11 and cells 105 wide, the middle of column 1 is at 63.5.
double itemDetailView::columnX(double left, int column) const {
  return left + grid().cell.width * (column - 0.5);
}

// Ignores the number of cells, so a short last row lines up with the columns above it; an override
// can place it differently.
double itemDetailView::lastRowToCenter(int column, int) const {
  return columnX((kWidth - kColumns * grid().cell.width) / 2, column);
}

Ref<Node> itemDetailView::createContent(const std::vector<Table>& cells) {
  auto [cell, beginY] = grid();
  // Rounds up: 7 cells in 5 columns take 2 rows.
  int count = int(cells.size()), rows = (count + kColumns - 1) / kColumns;
  Table log = logParam_.copy();  // a copy, because the record belongs to the caller
  if (!log.isEmpty() && !packId_.isNothing()) log.set("itemID", packId_);
  auto box = make<Node>();
  box->setSize(kWidth, rows * cell.height);
  for (int i = 0; i < count; ++i) {
    int row = i / kColumns, column = i % kColumns + 1;
    // For 7 cells the last row is row 1 and gets 7 - 5 = 2 as its number of cells.
    double x = row == rows - 1 ? lastRowToCenter(column, count - kColumns * row)
                               : columnX((kWidth - kColumns * cell.width) / 2, column);
    Handle<rewardEventItem> item = createView<rewardEventItem>();
    if (!log.isEmpty()) item->setLogParam(log);
    item->initData(cells[std::size_t(i)], packId_);
    item->setScroll(scroll_.get());
    item->setParentScorll(scroll_.get());
    // Heights count upwards from the bottom of the box. With two rows of 105 and beginY 7, the
    // first row is at 210 - 52.5 + 7 = 164.5 and the second at 59.5.
    item->node().setPosition(VornDFPosXForRight(x, kWidth),
                             box->height() - cell.height * (row + 0.5) + beginY);
    box->addChild(item.node());
  }
  return box;
}
