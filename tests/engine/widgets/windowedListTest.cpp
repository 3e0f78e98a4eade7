/*
 * Checks which rows a WindowedList keeps in a ScrollView as the view scrolls, and which nodes it
 * uses again for them. The tests set slots, move the view or change the content, and then read the
 * shown rows. The fixture's callbacks count the rows made and filled, which tells reuse from new
 * work. Offsets count down from the top of the content, while a slot's y counts up from its
 * bottom.
 */
#include "engine/widgets/windowedList.h"
#include "stageFixture.h"

namespace {

class WindowedListTest : public StageFixture {
 protected:
  void SetUp() override {
    StageFixture::SetUp();
    view_ = scene_->add(make<ScrollView>());
    view_->setSize(100, 200);
    view_->setInnerSize({100, 2000});
    list_ = make<WindowedList>(
        *view_,
        [this](int) {
          ++made_;
          Ref<Node> row = make<Node>();
          row->setSize(100, 50);
          return row;
        },
        [this](int index, Node& row) {
          ++filled_;
          row.setName(Key(std::to_string(index)));
        });
  }
  // Returns the slots of rows 50 high, from the top down.
  static std::vector<RowSlot> slots(int count, double height = 2000) {
    std::vector<RowSlot> all;
    // With a height of 2000, row 0 gets y 1950 and row 39 gets y 0.
    for (int i = 0; i < count; ++i) all.push_back({{0, height - 50 * (i + 1)}, {100, 50}});
    return all;
  }
  std::string shown() const {
    std::vector<int> rows = list_->shownRows();
    return rows.empty() ? "" : std::to_string(rows.front()) + "-" + std::to_string(rows.back());
  }

  ScrollView* view_ = nullptr;
  Ref<WindowedList> list_;
  int made_ = 0, filled_ = 0;
};

}  // namespace

TEST_F(WindowedListTest, RowsStandOnlyNearTheView) {
  list_->setSlots(slots(40));
  EXPECT_EQ(shown(), "0-6");  // row 6 only touches the end of the window
  EXPECT_EQ(list_->row(0)->y(), 1950);
  // The window reaches 100 past the view on both sides, here from 900 to 1300: row 17 ends at 900,
  // and row 26 begins at 1300.
  view_->setOffset({0, 1000});
  EXPECT_EQ(shown(), "17-26");
  EXPECT_EQ(list_->row(17)->name(), "17");
  view_->jumpToBottom();
  EXPECT_EQ(shown(), "33-39");
  // Rows 17 to 26 needed ten nodes. The bottom needs only seven, and the other three still count
  // in rowCount().
  EXPECT_EQ(made_, 10);
  EXPECT_EQ(list_->rowCount(), 10);
  EXPECT_EQ(list_->row(0), nullptr);
}

TEST_F(WindowedListTest, TheLastToLeaveComesBackFirst) {
  list_->setWindow({0, 0});
  list_->setSlots(slots(40));
  EXPECT_EQ(shown(), "0-4");
  Node* second = list_->row(1);
  view_->setOffset({0, 80});   // row 0 leaves
  view_->setOffset({0, 110});  // row 1 leaves, and another row comes in
  EXPECT_EQ(shown(), "2-6");
  // The view spans 110 to 310, so row 1, which ends at 100, has given its node to row 6, which
  // begins at 300.
  EXPECT_EQ(list_->indexOf(second), 6);
}

TEST_F(WindowedListTest, KeepsRowsThatOnlyMoveAndRefillsTheOthers) {
  list_->setSlots(slots(40));
  Node* first = list_->row(0);
  filled_ = 0;
  view_->setInnerSize({100, 3000});  // makes room for more rows below
  list_->moveSlots(slots(60, 3000));
  EXPECT_EQ(list_->row(0), first);
  EXPECT_EQ(first->y(), 2950);
  EXPECT_EQ(filled_, 0);
  list_->setSlots(slots(2, 3000));
  EXPECT_EQ(filled_, 2);
  EXPECT_EQ(shown(), "0-1");
  list_->clear();
  EXPECT_TRUE(view_->inner().children().empty());
}

TEST_F(WindowedListTest, AStepHoldsUpdatesBack) {
  list_->setWindow({.below = 0, .above = 0, .step = 50});
  list_->setSlots(slots(40));
  view_->setOffset({0, 49});
  EXPECT_EQ(shown(), "0-4");
  view_->setOffset({0, 51});
  EXPECT_EQ(shown(), "1-5");
}

TEST_F(WindowedListTest, KindsDontMix) {
  std::vector<RowSlot> mixed = slots(40);
  for (std::size_t i = 0; i < mixed.size(); ++i) mixed[i].kind = int(i % 2);
  list_->setWindow({0, 0});
  list_->setSlots(mixed);
  Node* first = list_->row(0);
  view_->setOffset({0, 51});
  EXPECT_EQ(shown(), "1-5");
  EXPECT_NE(list_->row(5), first);
  // Row 5 is of kind 1 and can't take the node of row 0. Row 6 is of kind 0 and comes in now, as
  // the view ends at 301.
  view_->setOffset({0, 101});
  EXPECT_EQ(list_->row(6), first);
}

TEST_F(WindowedListTest, RowsStayWithTheirItems) {
  int putAside = 0;
  list_->onPutAside([&](Node&) { ++putAside; });
  list_->setWindow({0, 0});
  std::vector<RowSlot> items = slots(4);
  for (RowSlot& slot : items) slot.item = make<Object>();
  list_->setSlots(items);
  Node *first = list_->row(0), *last = list_->row(3);
  filled_ = 0;
  std::swap(items[0].item, items[3].item);
  items[1].item = make<Object>();  // a new item takes the place of an old one
  // Rows 0 and 3 trade nodes without being filled. Only the node of the replaced item is put
  // aside, and only the new item is filled.
  list_->moveSlots(items);
  EXPECT_EQ(list_->row(0), last);
  EXPECT_EQ(list_->row(3), first);
  EXPECT_EQ(first->y(), 1800);
  EXPECT_EQ(putAside, 1);
  EXPECT_EQ(filled_, 1);
}

TEST_F(WindowedListTest, ContentThatShrinksFillsNoFormerRows) {
  list_->setWindow({0, 0});
  list_->setSlots(slots(40));
  view_->setOffset({0, 1000});
  filled_ = 0;
  view_->setInnerSize({100, 400});
  EXPECT_EQ(filled_, 0);
  // Eight rows take up 400, so the offset can be 200 at most. The view then spans 200 to 400, and
  // row 3 touches its start.
  list_->setSlots(slots(8, 400));
  EXPECT_EQ(shown(), "3-7");
  // Without new slots, the next frame shows the rows that have come into view.
  view_->jumpToTop();
  EXPECT_EQ(shown(), "0-4");
  // The slots still have their places from a height of 400. Between y 0 and 200 lie rows 7 to 4,
  // and row 3 touches 200.
  view_->setInnerSize({100, 200});
  step(1.0 / 60);
  EXPECT_EQ(shown(), "3-7");
}

// A reused row still has the size that it had in its old place, and is resized around its middle.
TEST_F(WindowedListTest, RowsStandInTheirPlacesWhateverSizeTheyHadBefore) {
  std::vector<RowSlot> uneven = slots(40);
  for (std::size_t i = 0; i < uneven.size(); i += 3) uneven[i].size.height = 30;
  list_ = make<WindowedList>(
      *view_,
      [](int) {
        Ref<Node> row = make<Node>();
        row->setAnchor(0.5, 0.5);
        return row;
      },
      [&](int index, Node& row) { row.setSize(100, uneven[std::size_t(index)].size.height); });
  list_->setSlots(uneven);
  for (double offset : {1000.0, 0.0}) {
    view_->setOffset({0, offset});
    for (int index : list_->shownRows())
      EXPECT_EQ(list_->row(index)->box().y, uneven[std::size_t(index)].at.y) << index;
  }
}
