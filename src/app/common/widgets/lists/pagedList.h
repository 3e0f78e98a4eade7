// A long list of rows of one size, from the top down. It can grow page by page: the notice under
// its last row asks for the next one.
//
//   list_ = createView<pagedList>(scrollView);
//   list_->init({.row = {640, 165}}, makeRow, fillRow);
//   list_->setNotice(node().find("Text_notice"), [this] { askForMore(); });
//   …
//   list_->show(int(alliances_.size()), hasMore);
#pragma once

#include "app/common/widgets/lists/nextPageNotice.h"
#include "engine/widgets/windowedList.h"

class pagedList : public View {
 public:
  struct Form {
    Size row;
    int columns = 1;
    double left = 0;  // free space beside each row
    double head = 0;  // above the first row
    double foot = 0;  // and below the last row
  };
  void init(const Form& form, WindowedList::Make make, WindowedList::Fill fill);
  // `ask` runs once for each pull, the notice is hidden by then.
  void setNotice(Node* label, Fn<void()> ask);

  // Shows that many rows, all filled anew. What is on view stays in its place, also where some of
  // them, in `added` lines, are new on top: only from the list's beginning they are seen at once.
  void show(int count, bool hasMore = false, int added = 0);
  void refill() { rows_->refill(); }
  // Leaves the scroll view to others.
  void clear();

 private:
  ScrollView& scroll() const { return static_cast<ScrollView&>(node()); }

  Form form_;
  Ref<WindowedList> rows_;
  Handle<nextPageNotice> notice_;
};
