// The rows of a long list, with nodes only for those near the view. A node that leaves the window
// is hidden and used again for the next row that enters, the last one hidden first; its timers and
// subscriptions go on.
#pragma once

#include <vector>

#include "engine/widgets/scrollView.h"

// The place of a row in its container: its lower left corner and its size. Without a size, `at` is
// the row's position, and the row is in the window when that point is.
struct RowSlot {
  Point at;
  Size size;
  int kind = 0;  // a hidden node is only used again for a row of the same kind
  // What the row shows. When the slots change, a row stays with its item. Without items, it stays
  // with its index.
  Ref<Object> item = {};
};

// How far the window extends beyond the view's edges: in shares of the view's length, plus points.
struct RowWindow {
  double below = 0.5;  // or to the left, in a list that scrolls sideways
  double above = 0.5;
  double points = 0;
  double step = 0;  // nothing changes until the content has moved this far
};

class WindowedList : public Object {
 public:
  // Makes a row for an index, which counts from 0.
  using Make = Fn<Ref<Node>(int index)>;
  using Fill = Fn<void(int index, Node& row)>;

  // The rows are placed in the view's inner container, or in `container`, a node inside it.
  WindowedList(ScrollView& view, Make make, Fill fill, Node* container = nullptr);

  void setWindow(const RowWindow& window);
  // Calls `putAside` for each row that is hidden. Its node may later be filled for another row.
  void onPutAside(Fn<void(Node& row)> putAside) { putAside_ = std::move(putAside); }
  // Existing rows are filled again.
  void setSlots(std::vector<RowSlot> slots);
  // For slots of which only the places have changed: existing rows aren't filled again.
  void moveSlots(std::vector<RowSlot> slots);
  const std::vector<RowSlot>& slots() const { return slots_; }

  // Shows the rows that have entered the window and hides those that have left it. Called
  // automatically when the view scrolls.
  void update();
  void refill();
  void refill(int index);
  // Removes all slots and rows, including the hidden rows.
  void clear();

  Node* row(int index) const;          // null outside the window
  int indexOf(const Node* row) const;  // -1 if the node isn't a row
  std::vector<int> shownRows() const;  // indices in the window
  // The number of nodes, including hidden ones.
  int rowCount() const { return int(rows_.size() + spares_.size()); }
  // The part of the container that the view shows.
  Rect visibleArea() const;

 protected:
  ~WindowedList() override;

 private:
  struct Row {
    int index;
    int kind;
    Ref<Node> node;
    Ref<Object> item;
  };

  Rect windowArea() const;
  bool isWithin(const RowSlot& slot, const Rect& area) const;
  void takeOut(const Rect& area);
  Row takeIn(int index);
  void place(const Row& row);

  Weak<ScrollView> view_;
  Weak<Node> container_;
  Make make_;
  Fill fill_;
  Fn<void(Node&)> putAside_;
  RowWindow window_;
  std::vector<RowSlot> slots_;
  std::vector<Row> rows_;
  std::vector<Row> spares_;
  Point updatedAt_;
  bool isUpdating_ = false;
};
