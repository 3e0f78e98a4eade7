/*
 * Offers four scrolling lists on top of one base, which owns the windowed list and the flow
 * settings. Each list calls `begin` with its functions for making and filling cells, then sets the
 * slots through `placeAll` or, for rows of varying height, its own `place`. They differ in how
 * cells get their content: one builder for both jobs, cells built once per entry, separate make
 * and refresh functions, or rows measured after filling. `begin` must come before any placing, as
 * it creates the list.
 */
#include "app/common/widgets/lists/dynamicScroll.h"

#include "app/common/language/mirroring.h"

VIEW_CLASS(dynamicScroll);
VIEW_CLASS(ctGridScroll);
VIEW_CLASS(GridScrollView);
VIEW_CLASS(commonTableView);

// ---- common parts of the scrolling lists

void cellScroll::begin(WindowedList::Make make, WindowedList::Fill fill) {
  // Clears the earlier list before it is replaced, so that its cells don't stay beside the new
  // ones.
  if (list_) list_->clear();
  flow_.start = VornDFIsRA() ? gStartCorner::top_right : gStartCorner::top_left;
  list_ = ::make<WindowedList>(scroll(), std::move(make), std::move(fill));
}

void cellScroll::placeAll(int count, Size cell, bool areReused) {
  flow_.room = node().size();
  CellSlots cells = placeCells(std::vector<Size>(std::size_t(count), cell), flow_);
  Size content = cells.content;
  bool isAcross = flow_.dir == gLayoutDir::horizontal;
  (isAcross ? content.width : content.height) += extra_;
  for (int i = 0; i < count; ++i) {
    RowSlot& slot = cells.slots[std::size_t(i)];
    // The extra space belongs below the last row. As y counts from below, the rows move up by that
    // amount, but only if the content is longer than the view.
    if (!isAcross && content.height > flow_.room.height) slot.at.y += extra_;
    // A kind of its own for each row prevents a cell from being reused for another row.
    if (!areReused) slot.kind = i;
  }
  scroll().setInnerSize(content);
  list_->moveSlots(std::move(cells.slots));
}

void cellScroll::updateScroll() {
  if (list_) list_->update();
}

// ---- dynamicScroll

void dynamicScroll::init(const Table& list, Builder builder, Size cellSize, double extra) {
  entries_ = list;
  builder_ = std::move(builder);
  cellSize_ = cellSize;
  extra_ = extra;
  begin(
      [this](int index) {
        // The builder fills the cell it makes, so the fill that follows for the same row is
        // skipped. Making row 4 stores 5, as 0 means none; the next fill of row 4 finds 5 and
        // clears it, and a later fill calls the builder again.
        justMade_ = index + 1;
        return builder_(index + 1, entries_[index + 1], nullptr);
      },
      [this](int index, Node& cell) {
        if (std::exchange(justMade_, 0) != index + 1)
          builder_(index + 1, entries_[index + 1], &cell);
      });
  place();
  scroll().jumpToTop();
  if (VornDFIsRA()) scroll().jumpToRight();  // rows begin on the right
}

void dynamicScroll::place() { placeAll(entries_.size(), cellSize_); }

void dynamicScroll::setList(const Table& list) {
  entries_ = list;
  place();
  list_->refill();
}

void dynamicScroll::setHorizontalStyle() {
  flow_.dir = gLayoutDir::horizontal;
  scroll().setDirection(ScrollView::Direction::Horizontal);
  // The style can also be set before `init`, which then places the cells with it.
  if (list_) place();
}

void dynamicScroll::setHorizantalPadding(double points) {
  flow_.spacing.width = points;
  if (list_) place();
}

// ---- ctGridScroll

void ctGridScroll::init(const Table& items, Builder builder, Size cellSize) {
  items_ = items;
  builder_ = std::move(builder);
  cellSize_ = cellSize;
}

void ctGridScroll::begin2Run() {
  // Cells get their content when they are made, so there is nothing to do on filling. This relies
  // on each cell staying with its entry, hence the `false` below.
  begin([this](int index) { return builder_(items_[index + 1]["data"], index + 1); },
        [](int, Node&) {});
  placeAll(items_.size(), cellSize_, false);
  scroll().jumpToTop();
}

void ctGridScroll::setNewTable(const Table& items) {
  items_ = items;
  if (!list_) return begin2Run();
  // Existing cells show the old items and filling wouldn't change them, so they have to be dropped
  // and made again.
  list_->clear();
  placeAll(items_.size(), cellSize_, false);
}

void ctGridScroll::ctJumpToByRule(const Fn<bool(const Value&)>& test) {
  for (int i = 1; i <= items_.size(); ++i) {
    if (!test(items_[i])) continue;
    const RowSlot& slot = list_->slots()[std::size_t(i - 1)];
    // Brings the top edge of the first match to the top of the view: with 1000 of content, a slot
    // at 700 and 100 high gives an offset of 200. Without a match the view stays where it is.
    scroll().setOffset({0, scroll().innerSize().height - slot.at.y - slot.size.height});
    return;
  }
}

// ---- GridScrollView

void GridScrollView::init(const Form& form, int count, Fn<Ref<Node>()> createSingle,
                          Fn<void(Node&, int)> refreshSingle) {
  form_ = form;
  begin([createSingle](int) { return createSingle(); },
        [refreshSingle](int index, Node& row) { refreshSingle(row, index + 1); });
  // Must be set before `updateNum`, which places the cells.
  flow_.padding.left = flow_.padding.right = form.left;
  updateNum(count);
  scroll().jumpToTop();
}

void GridScrollView::updateNum(int count) {
  // The columns share the width between the margins: 620 wide with margins of 10 and 3 columns
  // gives 200 each. At least one column is assumed, which avoids dividing by zero.
  double width = (node().width() - 2 * form_.left) / std::max(form_.col, 1);
  placeAll(count, {width, form_.h});
  list_->refill();
}

// ---- commonTableView

void commonTableView::ctor(const Args& params) { usualHeight_ = params[0].num(100); }

void commonTableView::initWithData(const Table& rows) {
  rows_ = rows;
  if (!list_) {
    begin([this](int) { return create_(); }, [this](int index, Node& cell) { fill(index, cell); });
    // Called after the list has filled the rows that scrolled into view.
    scroll().watch(this, [this](ScrollEvent) {
      if (isMeasured_) place();
    });
  }
  // Earlier measurements belong to the old rows. There must be one height per row before anything
  // is filled, because `fill` writes to this array by index.
  heights_.assign(std::size_t(rows.size()), usualHeight_);
  place();
  list_->refill();
  // Refilling may have measured heights that differ from the assumed ones.
  if (isMeasured_) place();
}

void commonTableView::fill(int index, Node& cell) {
  refresh_(cell, rows_[index + 1]);
  // Measured only after refreshing, since the height can depend on the content.
  double height = measure_ ? measure_(cell) : cell.height();
  double& known = heights_[std::size_t(index)];
  // Stays set once any row differs, until `place` clears it. With an assumed height of 100, a row
  // measured at 140 sets it, and the next placing uses 140.
  isMeasured_ = isMeasured_ || known != height;
  known = height;
}

// Places the rows by their heights. This may bring more rows into view; if their heights differ
// from the assumed ones, all rows are placed again.
void commonTableView::place() {
  do {
    // Cleared before the slots move, because moving them can call `fill`, which sets it again. The
    // loop ends when a pass finds no new height, so measuring the same row has to give the same
    // result each time.
    isMeasured_ = false;
    std::vector<Size> sizes;
    for (double height : heights_) sizes.push_back({node().width(), height});
    flow_.room = node().size();
    CellSlots cells = placeCells(sizes, flow_);
    scroll().setInnerSize(cells.content);
    list_->moveSlots(std::move(cells.slots));
  } while (isMeasured_);
}
