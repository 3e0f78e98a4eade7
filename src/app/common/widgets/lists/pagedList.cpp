/*
 * Computes the place of every row up front and leaves creating and filling the cells to a
 * WindowedList. `init` must come first, since `show` and `clear` use `rows_`; the notice is
 * optional, and `show` sets its state before asking how much room it needs.
 */
#include "app/common/widgets/lists/pagedList.h"

#include <algorithm>

#include "app/common/language/mirroring.h"

VIEW_CLASS(pagedList);

void pagedList::init(const Form& form, WindowedList::Make make, WindowedList::Fill fill) {
  form_ = form;
  rows_ = ::make<WindowedList>(scroll(), std::move(make), std::move(fill));
}

void pagedList::setNotice(Node* label, Fn<void()> ask) {
  notice_ = createView<nextPageNotice>(label);
  notice_->watch(scroll(), std::move(ask));
}

void pagedList::show(int count, bool hasMore, int added) {
  if (notice_) hasMore ? notice_->show() : notice_->hide();
  auto [row, columns, left, head, foot, footPerRow] = form_;
  // Rounds up, so a last line that is only partly filled counts: 7 rows in 3 columns give (7 + 2)
  // / 3 = 3 lines.
  int lines = (count + columns - 1) / columns;
  double free = head + foot + (notice_ ? notice_->room() : 0);
  // At least as high as the view, so that a short list begins at the upper edge. The slots below
  // are measured from the bottom, hence `height - head - …`.
  double height = std::max(lines * (row.height + footPerRow) + free, scroll().height());
  scroll().setInnerSize({scroll().width(), height});
  std::vector<RowSlot> slots;
  for (int i = 0; i < count; ++i) {
    int column = VornDFIsRA() ? columns - 1 - i % columns : i % columns;
    slots.push_back(
        {{left + column * row.width, height - head - row.height * (i / columns + 1)}, row});
  }
  rows_->setSlots(std::move(slots));
  const Point seen = scroll().offset();
  if (added > 0 && seen.y > 0) scroll().setOffset({seen.x, seen.y + added * row.height});
}

void pagedList::clear() {
  rows_->clear();
  if (notice_) notice_->hide();
}
