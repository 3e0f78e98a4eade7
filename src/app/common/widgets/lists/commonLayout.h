// Shows an eventTable in a scroll view. Cells only exist near the view and are reused. Long lists
// can be loaded page by page.
//
//   VornDCreateLayout(scroll->inner(), {
//       .eTable = rows, .scroll = scroll,
//       .createCell = [this](const CellInfo&) { return template_->clone(); },
//       .refreshCell = [this](const CellInfo& info) { fill(*info.cell, info.getData()); },
//       .getCellSize = [](const Value&) { return Size{560, 96}; }});
#pragma once

#include "app/common/tabMachine/tab.h"
#include "app/common/widgets/lists/cellSlots.h"
#include "app/common/widgets/lists/eventTable.h"
#include "engine/scene/view.h"

class commonLayout;

struct CellInfo {
  int index = 0;         // from 1
  Node* cell = nullptr;  // null until it is created
  Value data = {};
  double y = 0;  // the slot's lower edge
  const Value& getData() const { return data; }
};

struct LayoutParams {
  Ref<eventTable> eTable;
  ScrollView* scroll = nullptr;
  Fn<Ref<Node>(const CellInfo& info)> createCell = {};
  Fn<void(const CellInfo& info)> refreshCell = {};
  Fn<Size(const Value& data)> getCellSize = {};
  // For cells that are built differently: a cell is only reused for entries of the same kind.
  Fn<int(const Value& data)> getCellKind = {};
  int dir = gLayoutDir::vertical;
  int start = gStartCorner::top_left;
  double width = 0, height = 0;  // override the view's size unless 0
  CellPadding padding = {};
  Size spacing = {};
  int alignH = gAlignH::left;
  int alignV = gAlignV::top;
  bool mutableCell = false;  // each entry has a size of its own
  bool noBounce = false;
  // Paging: pulling past the end requests the next page.
  bool reqMode = false;
  bool firstReq = false;                                          // loads the first page right away
  Fn<void(int state)> refreshTip = {};                            // receives a gScrollingReqState
  Fn<void(commonLayout& layout, const Value& index)> doReq = {};  // the first page has no index
};

class commonLayout : public View {
 public:
  // Replaces any earlier layout of this node.
  void init(const LayoutParams& params);

  // Places and fills all cells again. Unless `keepsPosition`, the view jumps to the top.
  void refreshView(bool keepsPosition = true);
  // Scrolls the row with that index, from 1, to the start of the view.
  void scrollToIndex(int index, double seconds = 0);
  Tab tabScrollToIndex(int index, double time);
  std::vector<CellInfo> getArrCellData() const;
  int getFirstVisibleItemIndex() const;  // from 0
  // The position of the container when the view is scrolled to the top.
  double getTopBoundary() const;
  Size getContentSize() const { return content_; }
  void setHeight(double height);

  void setReqState(int state) { reqState_ = state; }
  // The value passed to `doReq` for the next page.
  void setReqData(const Value& next) { reqData_ = next; }
  void refreshTip() { params_.refreshTip(reqState_); }

 private:
  void place();
  void tableChanged(eventTable::Change change, int position);
  void scrolled(ScrollEvent event);
  void request(const Value& index);
  CellInfo infoOf(int row, Node* cell) const;

  LayoutParams params_;
  Weak<ScrollView> scroll_;
  Ref<WindowedList> list_;
  Size content_;
  int reqState_ = gScrollingReqState::normal;
  Value reqData_;
};

Handle<commonLayout> VornDCreateLayout(Node& layout, const LayoutParams& params);
