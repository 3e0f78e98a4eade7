// The store house's list. Cells exist only near the view and are reused; rows flip when their
// treasures are replaced, and slide out when they are gone.
#include <algorithm>

#include "app/common/dialogs/loading.h"
#include "app/game/alliance/allianceTreasure/allianceStoreHouseView.h"
#include "engine/scene/action.h"

namespace {

constexpr double kPitch = 240;
constexpr double kMiddle = 320;
constexpr double kAboveBar = 110,
                 kAboveBottom = 12;  // the list's y, with and without the bar below it
constexpr double kFlipPause = 0.4, kFold = 1.0 / 3;
constexpr int kRefreshAction = 1000;
constexpr double kGone = 960, kSlide = 0.2;

}  // namespace

// Places count from the bottom, so the first row gets the highest y. Three rows in a list 800 high
// get 560, 320 and 80; five rows stretch the inner height to 1200.
void allianceStoreHouseView::placeRows(int count) {
  const double height = std::max(kPitch * count, list_->height());
  list_->setInnerSize({list_->width(), height});
  for (int k = 0; k < count; ++k)
    tableSingle[k].pos = {list_->width() / 2, height - kPitch * (k + 1)};
}

void allianceStoreHouseView::layRows(int style, const std::vector<TreasureRow>& rows) {
  // The steps of a running refresh look rows up by number, so they must stop before the rows are
  // cleared.
  node().stopActionsByTag(kRefreshAction);
  clearSingle();
  for (const TreasureRow& row : rows) tableSingle.push_back({style, row, {}, {}});
  list_->setVisible(!rows.empty());
  if (rows.empty()) return;
  list_->setY(style == Offered ? kAboveBar : kAboveBottom);
  // The new height has to be set before updateScrollView, because both the places and the window
  // are worked out from it.
  list_->setSize({list_->width(), visibleHeight()});
  updateScrollView();
}

void allianceStoreHouseView::updateScrollView() {
  placeRows(int(tableSingle.size()));
  refreshScroll();
}

void allianceStoreHouseView::refreshScroll() {
  // The inner node moves down as the list shows higher rows: at y -400 the view starts at 400. The
  // window then extends it by a number of list heights each way.
  const double offset = -list_->innerPosition().y, height = list_->height();
  const double lowest = std::max(0.0, offset - window().below * height),
               highest = offset + window().above * height;
  for (Row& row : tableSingle) {
    const bool isNear = row.pos.y >= lowest && row.pos.y <= highest;
    // A cell given back here can serve a row further on in the same pass.
    if (row.point && !isNear) giveBack(row);
    if (row.point || !isNear) continue;
    row.point = takeCell();
    row.point->updateSingle(row.style, row.data);
    row.point.node()->setPosition(row.pos);
  }
}

Handle<allianceStoreHouseSingle> allianceStoreHouseView::takeCell() {
  if (tableSpare.empty()) {
    Handle<allianceStoreHouseSingle> cell = createView<allianceStoreHouseSingle>();
    // Runs once for each cell, since spare cells are only hidden and stay children of the list.
    cell->setScroll(list_.get());
    list_->addChild(cell.node());
    return cell;
  }
  Handle<allianceStoreHouseSingle> cell = tableSpare.back();
  tableSpare.pop_back();
  cell.node()->setVisible(true);
  return cell;
}

void allianceStoreHouseView::giveBack(Row& row) {
  if (!row.point) return;
  // A slide or flip that is still running would otherwise move the cell after another row has
  // taken it.
  row.point.node()->stopActions();
  row.point.node()->setVisible(false);
  row.point->resetPanelScale();
  // Emptying row.point along with the move keeps a cell from being listed as spare twice.
  tableSpare.push_back(std::exchange(row.point, {}));
}

void allianceStoreHouseView::clearSingle() {
  // Cells go back first, because dropping the rows alone would leave them visible in the list with
  // no row to manage them.
  for (Row& row : tableSingle) giveBack(row);
  tableSingle.clear();
}

// Folds one row after the other, and unfolds each with its new treasure.
void allianceStoreHouseView::animateRefresh(const std::vector<TreasureRow>& rows) {
  // Older steps may point to rows that are about to be removed.
  node().stopActionsByTag(kRefreshAction);
  const int count = int(rows.size());
  while (int(tableSingle.size()) > count) {
    giveBack(tableSingle.back());
    tableSingle.pop_back();
  }
  while (int(tableSingle.size()) < count) tableSingle.push_back({Offered, {}, {}, {}});
  // Needed before the loop, which reads each row's new position for the cell and for the delayed
  // step.
  placeRows(count);
  std::vector<Action> steps;
  for (int k = 1; k <= count; ++k) {
    Row& row = tableSingle[k - 1];
    // Rows with a cell fold the old treasure away. Rows without one, new or scrolled out, get a
    // cell at once that is prepared for unfolding.
    if (row.point) {
      row.point->doFilpAction(k);
    } else {
      row.point = takeCell();
      row.point.node()->setPosition(kMiddle, row.pos.y);
      row.point->setPanelScale();
    }
    row.style = Offered;
    // Stored at once rather than after the fold, so that a cell given to this row by scrolling
    // meanwhile shows the new treasure.
    row.data = rows[k - 1];
    auto open = [this, k, cell = row.point, data = row.data, pos = row.pos] {
      // Scrolling may have given the cell to another row.
      if (tableSingle[k - 1].point.get() != cell.get()) return;
      cell.node()->setPosition(pos);
      cell->updateSingle(Offered, data);
      cell->doShowAction();
    };
    // Each delay counts from the start, since the steps run side by side: row 1 opens after about
    // 0.73 seconds, row 2 after about 1.13.
    steps.push_back(sequence({delay(kFlipPause * k + kFold), open}));
  }
  node().run(parallel(steps).tagged(kRefreshAction));
}

void allianceStoreHouseView::slideOut(const List<Treasure>& before, const List<Treasure>& now,
                                      Fn<void()> rebuild) {
  auto isThere = [&](const Treasure& treasure) {
    for (const Treasure& other : now)
      if (other.index() == treasure.index()) return true;
    return false;
  };
  int gone = 0;
  // Searches from the end, and only if the list got shorter. With A, B, C before and A, C now, C
  // is still there, so gone becomes 2 and stands for tableSingle[1]. If several are gone, only the
  // last one slides.
  for (int k = before.size(); k >= 1 && !gone && before.size() > now.size(); --k)
    if (!isThere(before[k])) gone = k;
  // Without a cell there is nothing to slide, so the list is rebuilt immediately.
  if (!gone || gone > int(tableSingle.size()) || !tableSingle[gone - 1].point) return rebuild();
  isRunaction = true;
  Ref<Node> cell = tableSingle[gone - 1].point.node();
  cell->run(moveTo(kSlide, {kGone, cell->y()}));
  // The rebuild isn't one of the cell's own actions, because scrolling may take the cell away
  // meanwhile.
  node().after(kSlide, own([this, rebuild] {
                 // Cleared first, so that the rebuild already runs with the flag off.
                 isRunaction = false;
                 rebuild();
               }));
}

void allianceStoreHouseView::animationRefreshList() {
  VornDCloseLoading(this);
  // The loading sign closes on either tab, but the rows on screen belong to this list only while
  // its tab is open.
  if (tabTag != Offered) return;
  // Relies on itemsOldData still holding the list from before the change; if it has the same
  // length as the new one, nothing slides.
  slideOut(itemsOldData, module<allianceTreasureCtrl>().getTreasureList(),
           [this] { showTreasureListView(); });
}

void allianceStoreHouseView::animationRefreshMyList() {
  VornDCloseLoading(this);
  // The player's own list follows the same path, with its own old data and rebuild.
  if (tabTag != Mine) return;
  slideOut(itemsMyOldData, module<allianceTreasureCtrl>().getDigList(),
           [this] { showMyTreasureView(); });
}
