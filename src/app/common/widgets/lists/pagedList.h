// A long list of rows of equal size, from top to bottom. It can be loaded page by page: the notice
// below its last row requests the next one.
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
    double left = 0;  // free space left of the rows
    double head = 0;  // free space above the first row
    double foot = 0;  // free space below the last row
    double footPerRow = 0;
  };
  void init(const Form& form, WindowedList::Make make, WindowedList::Fill fill);
  // Calls `ask` once for each pull, after hiding the notice.
  void setNotice(Node* label, Fn<void()> ask);

  // Shows `count` rows and fills them all again. `added` is the number of new lines at the top:
  // unless the list is scrolled to its beginning, the rows on view stay in place.
  void show(int count, bool hasMore = false, int added = 0);
  void refill() { rows_->refill(); }
  // Removes the rows and hides the notice, so that the scroll view can be used for something else.
  void clear();

 private:
  ScrollView& scroll() const { return static_cast<ScrollView&>(node()); }

  Form form_;
  Ref<WindowedList> rows_;
  Handle<nextPageNotice> notice_;
};
