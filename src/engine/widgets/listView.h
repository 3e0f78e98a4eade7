// A scroll view that lines its items up, from the top or from the left. Where a layout is mirrored,
// they begin at the right.
#pragma once

#include "engine/widgets/scrollView.h"

class ListView : public ScrollView {
 public:
  ListView();
  const char* kind() const override { return "ListView"; }

  void pushBack(const Ref<Node>& item) { addChild(item, 0); }
  const std::vector<Node*>& items() const { return items_; }
  int indexOf(const Node* item) const;  // -1 when the node isn't an item

  void setItemMargin(double margin);
  // Free space before the first item and after the last.
  void setPadding(double padding);
  void setFromRight(bool isFromRight);
  // Whether the list comes to rest with an item in the middle.
  void setSnaps(bool snaps) { snaps_ = snaps; }

  // Brings a point of the item to a point of the view, both as shares of their size.
  void jumpToItem(int index, Point inView = {0.5, 0.5}, Point inItem = {0.5, 0.5});
  void scrollToItem(int index, double seconds, Point inView = {0.5, 0.5},
                    Point inItem = {0.5, 0.5});
  // The item nearest to the view's middle; -1 without items.
  int centeredItem() const { return itemNextTo(offset()); }

  void setDirection(Direction direction) override;
  using Node::setSize;
  void setSize(Size size) override;

 protected:
  ~ListView() override;
  Ref<Node> blank() const override { return make<ListView>(); }
  void copyFrom(const Node& other) override;
  Point restingPlace(Point offset, Point speed) override;
  Point turnedFrom(Point offset, double notches) override;
  int itemNextTo(Point offset) const;
  Point offsetOf(int index, Point inView, Point inItem) const;
  virtual void placeItems();

 private:
  class Line;
  void itemsChanged();

  std::vector<Node*> items_;
  double margin_ = 0, padding_ = 0;
  bool snaps_ = false, isFromRight_ = false;
  bool isPlacing_ = false;
};
