// Lists of cells in an existing scroll view. The classes differ in how a screen passes the entries
// and creates the cells. Cells narrower than the view are placed side by side.
#pragma once

#include "app/common/widgets/lists/cellSlots.h"
#include "engine/scene/view.h"

class cellScroll : public View {
 public:
  ScrollView& scroll() const { return static_cast<ScrollView&>(node()); }
  Node& getInnerContainer() const { return scroll().inner(); }
  // Checks which cells are near the view; only needed after the container was moved from outside.
  void updateScroll();

 protected:
  void begin(WindowedList::Make make, WindowedList::Fill fill);
  // Places `count` cells of the size `cell`. Unless `areReused`, each entry has a cell of its own.
  void placeAll(int count, Size cell, bool areReused = true);

  CellFlow flow_;
  double extra_ = 0;  // free space after the last cell
  Ref<WindowedList> list_;
};

// A list with one function, the builder, that creates and fills cells. The builder fills the cell
// `reused`, or a new cell if `reused` is null, and returns the cell.
class dynamicScroll : public cellScroll {
 public:
  using Builder = Fn<Ref<Node>(int index, const Value& entry, Node* reused)>;

  void init(const Table& list, Builder builder, Size cellSize, double extra = 0);
  void setList(const Table& list);
  void setHorizontalStyle();
  void setHorizantalPadding(double points);
  void jumpToLeft() { scroll().jumpToLeft(); }
  void jumpToRight() { scroll().jumpToRight(); }

 private:
  void place();

  Table entries_;
  Builder builder_;
  Size cellSize_;
  int justMade_ = 0;  // the index of a cell just created, which is already filled
};

// Each entry {data = …} has a cell of its own, which is created when it comes near the view and
// kept until the list is replaced.
class ctGridScroll : public cellScroll {
 public:
  using Builder = Fn<Ref<Node>(const Value& data, int position)>;

  void init(const Table& items, Builder builder, Size cellSize);
  void begin2Run();
  void setNewTable(const Table& items);
  // Scrolls to the first entry that passes the test.
  void ctJumpToByRule(const Fn<bool(const Value& entry)>& test);
  void addEventListener(Fn<void(ScrollEvent event)> callback) {
    scroll().onScroll(std::move(callback));
  }

 private:
  Table items_;
  Builder builder_;
  Size cellSize_;
};

// Rows, or cells in several columns, that are filled by their index.
class GridScrollView : public cellScroll {
 public:
  struct Form {
    int col = 1;
    double left = 0;
    double h = 0;  // height of a row
  };
  void init(const Form& form, int count, Fn<Ref<Node>()> createSingle,
            Fn<void(Node& row, int index)> refreshSingle);
  void updateNum(int count);

 private:
  Form form_;
};

// Rows whose heights are only known once they are filled.
class commonTableView : public cellScroll {
 public:
  void ctor(const Args& params) override;  // takes the usual height of a row
  void setHandleCreateCell(Fn<Ref<Node>()> create) { create_ = std::move(create); }
  void setHandleRefreshCell(Fn<void(Node& cell, const Value& data)> refresh) {
    refresh_ = std::move(refresh);
  }
  void setHandleGetCellHeight(Fn<double(Node& cell)> measure) { measure_ = std::move(measure); }
  void initWithData(const Table& rows);

 private:
  void fill(int index, Node& cell);
  void place();

  Table rows_;
  std::vector<double> heights_;
  double usualHeight_ = 0;
  bool isMeasured_ = false;  // a row's height differs from the assumed one
  Fn<Ref<Node>()> create_;
  Fn<void(Node&, const Value&)> refresh_;
  Fn<double(Node&)> measure_;
};
