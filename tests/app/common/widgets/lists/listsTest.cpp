#include <numeric>

#include "app/common/services/gameFlow.h"
#include "app/common/tabMachine/context.h"
#include "app/common/widgets/lists/commonLayout.h"
#include "app/common/widgets/lists/commonListView.h"
#include "app/common/widgets/lists/dynamicScroll.h"
#include "app/common/widgets/lists/pagedList.h"
#include "clientTest.h"
#include "engine/scene/touch.h"
#include "engine/text/text.h"

namespace {

class ListsTest : public ClientTest {
 protected:
  void SetUp() override {
    ClientTest::SetUp();
    addView();
  }
  void addView() {
    scroll_ = panelLayer()->add(make<ScrollView>());
    scroll_->setSize(300, 400);
  }
  static Table numbers(int count) {
    Table list;
    for (int i = 1; i <= count; ++i) list.push(Table{{"data", i}, {"height", 100}});
    return list;
  }
  Ref<Node> cell(double width = 300, double height = 100) {
    ++made_;
    Ref<Text> text = make<Text>("", 20);
    text->setAnchor(0.5, 0.5);
    text->setSize(Size{width, height});
    return text;
  }
  LayoutParams params(const Ref<eventTable>& rows) {
    return {.eTable = rows,
            .scroll = scroll_,
            .createCell = [this](const CellInfo&) { return cell(); },
            .refreshCell =
                [this](const CellInfo& info) {
                  ++filled_;
                  static_cast<Text*>(info.cell)->setText(std::to_string(info.index) + ":" +
                                                         info.getData()["data"].text());
                },
            .getCellSize =
                [](const Value& data) {
                  return Size{300, data["height"].num()};
                }};
  }
  // The texts of the visible cells, from the top.
  std::string seen() {
    std::vector<std::pair<double, std::string>> cells;
    for (const Ref<Node>& c : scroll_->inner().children()) {
      Rect box = c->worldBox();
      if (c->isVisible() && box.top() > scroll_->worldBox().y + 0.5 &&
          box.y < scroll_->worldBox().top() - 0.5)
        cells.push_back({-box.y * 1000 + box.x, text(*c)});
    }
    std::sort(cells.begin(), cells.end());
    std::string all;
    for (auto& [place, text] : cells) all += text + " ";
    return all;
  }

  ScrollView* scroll_ = nullptr;
  int made_ = 0, filled_ = 0;
};

}  // namespace

TEST_F(ListsTest, ALayoutFollowsItsTable) {
  Ref<eventTable> rows = make<eventTable>(numbers(100));
  Handle<commonLayout> layout = VornDCreateLayout(scroll_->inner(), params(rows));
  EXPECT_EQ(seen(), "1:1 2:2 3:3 4:4 ");
  EXPECT_LT(made_, 10);
  layout->scrollToIndex(51);
  EXPECT_EQ(seen(), "51:51 52:52 53:53 54:54 ");
  EXPECT_EQ(layout->getFirstVisibleItemIndex(), 50);

  filled_ = 0;
  rows->update(52, Table{{"data", "new"}, {"height", 100}});
  EXPECT_EQ(seen(), "51:51 52:new 53:53 54:54 ");
  EXPECT_EQ(filled_, 1);
  rows->insertAfter(rows->getData(52), Table{{"data", "more"}, {"height", 100}});
  EXPECT_EQ(seen(), "51:51 52:new 53:more 54:53 ");
  rows->removeAfter(rows->getData(52));
  EXPECT_EQ(seen(), "51:51 52:new 53:53 54:54 ");
  rows->replace(numbers(3));
  EXPECT_EQ(seen(), "1:1 2:2 3:3 ");
  EXPECT_EQ(layout->getArrCellData().size(), 3u);
  EXPECT_LT(made_, 15);
}

TEST_F(ListsTest, ALaterLayoutTakesTheFormersPlace) {
  VornDCreateLayout(scroll_->inner(), params(make<eventTable>(numbers(50))));
  VornDCreateLayout(scroll_->inner(), params(make<eventTable>(numbers(2))));
  EXPECT_EQ(seen(), "1:1 2:2 ");
  step(0.1);
  EXPECT_EQ(scroll_->inner().children().size(), 2u);
}

TEST_F(ListsTest, CellsOfTheirOwnSizesKeepWhatShows) {
  Table list = numbers(50);
  Ref<eventTable> rows = make<eventTable>(list);
  LayoutParams p = params(rows);
  p.mutableCell = true;
  Handle<commonLayout> layout = VornDCreateLayout(scroll_->inner(), p);
  layout->scrollToIndex(10);
  rows->update(12, Table{{"data", "tall"}, {"height", 250}});
  EXPECT_EQ(seen(), "10:10 11:11 12:tall ");
  EXPECT_EQ(layout->getContentSize().height, 5150);
}

TEST_F(ListsTest, GridsFillTheirLinesFromEitherSide) {
  struct Case {
    int dir, start;
    Point first, second, third;
  };
  // Cells of 90 × 60 in a view of 200 × 150, with gaps of 10.
  for (Case c : {Case{gLayoutDir::vertical, gStartCorner::top_left, {0, 90}, {100, 90}, {0, 20}},
                 {gLayoutDir::vertical, gStartCorner::top_right, {110, 90}, {10, 90}, {110, 20}},
                 {gLayoutDir::vertical, gStartCorner::bottom_left, {0, 0}, {100, 0}, {0, 70}},
                 {gLayoutDir::horizontal, gStartCorner::top_left, {0, 90}, {0, 20}, {100, 90}}}) {
    CellSlots cells =
        placeCells(std::vector<Size>(3, {90, 60}),
                   {.room = {200, 150}, .dir = c.dir, .start = c.start, .spacing = {10, 10}});
    EXPECT_EQ(cells.slots[0].at, c.first);
    EXPECT_EQ(cells.slots[1].at, c.second);
    EXPECT_EQ(cells.slots[2].at, c.third);
  }
  CellSlots one = placeCells({{50, 50}}, {.room = {200, 150},
                                          .padding = {10, 20, 5, 5},
                                          .alignH = gAlignH::center,
                                          .alignV = gAlignV::bottom});
  EXPECT_EQ(one.slots[0].at, (Point{70, 5}));
}

TEST_F(ListsTest, APullPastTheEndAsksForTheNextPage) {
  Ref<eventTable> rows = make<eventTable>(numbers(8));
  std::vector<Value> asked;
  std::string states;
  LayoutParams p = params(rows);
  p.reqMode = p.firstReq = true;
  p.refreshTip = [&](int state) { states += std::to_string(state); };
  p.doReq = [&](commonLayout& layout, const Value& index) {
    asked.push_back(index);
    layout.setReqState(gScrollingReqState::normal);
    layout.setReqData(9);
  };
  VornDCreateLayout(scroll_->inner(), p);
  ASSERT_EQ(asked.size(), 1u);
  EXPECT_TRUE(asked[0].isNothing());
  scroll_->jumpToBottom();
  drag(*scroll_, {0, 60});  // not far enough to load more
  step(1);
  EXPECT_EQ(asked.size(), 1u);
  drag(*scroll_, {0, 150});
  step(1);
  ASSERT_EQ(asked.size(), 2u);
  EXPECT_EQ(asked[1], 9);
  EXPECT_EQ(states, "323");
}

TEST_F(ListsTest, APlayerWhoTakesAPullBackIsInvitedToPullAgain) {
  constexpr Point kAt{320, 500};
  open("allianceJoinView");
  step(1);
  dynamic_cast<ScrollView&>(*node("Text_notice").parent()->parent()).jumpToBottom();
  step(0.1);
  TouchDispatcher& fingers = TouchDispatcher::get();
  fingers.began(0, kAt);
  fingers.moved(0, kAt + Point{0, 20});
  fingers.moved(0, kAt + Point{0, 200});
  step(0.2);
  EXPECT_EQ(text("Text_notice"), "Let go to load more");
  fingers.moved(0, kAt - Point{0, 100});
  step(0.2);
  fingers.ended(0, kAt - Point{0, 100});
  step(1);
  EXPECT_TRUE(text("Text_notice").starts_with("Pull "));
}

TEST_F(ListsTest, ATabScrolls) {
  Handle<commonLayout> layout =
      VornDCreateLayout(scroll_->inner(), params(make<eventTable>(numbers(50))));
  callTabOnStage(layout->tabScrollToIndex(11, 0.1), "scroll");
  step(0.3);
  EXPECT_EQ(seen(), "11:11 12:12 13:13 14:14 ");
}

TEST_F(ListsTest, ADynamicScrollIsFilledByOneBuilder) {
  Handle<dynamicScroll> list = createView<dynamicScroll>(scroll_);
  int reused = 0;
  auto build = [&](int index, const Value& entry, Node* old) {
    Ref<Node> node = old ? Ref<Node>(old) : cell(100, 100);
    reused += old != nullptr;
    static_cast<Text*>(node.get())->setText(std::to_string(index) + ":" + entry["data"].text());
    return node;
  };
  list->init(numbers(100), build, {100, 100});
  EXPECT_EQ(seen().substr(0, 16), "1:1 2:2 3:3 4:4 ");  // three cells in each row
  EXPECT_EQ(reused, 0);
  scroll_->setOffset({0, 1000});
  EXPECT_GT(reused, 0);
  list->setList(numbers(2));
  EXPECT_EQ(seen(), "1:1 2:2 ");
}

TEST_F(ListsTest, AGridScrollMakesEachCellOnce) {
  Handle<ctGridScroll> list = createView<ctGridScroll>(scroll_);
  auto build = [&](const Value& data, int) {
    Ref<Node> node = cell();
    static_cast<Text*>(node.get())->setText(data.text());
    return node;
  };
  list->init(numbers(30), build, {300, 100});
  EXPECT_EQ(seen(), "");
  list->begin2Run();
  list->ctJumpToByRule([](const Value& entry) { return entry["data"] == 20; });
  EXPECT_EQ(seen(), "20 21 22 23 ");
  int made = made_;
  scroll_->jumpToTop();
  EXPECT_EQ(seen(), "1 2 3 4 ");
  EXPECT_EQ(made_, made);
  list->setNewTable(numbers(1));
  EXPECT_EQ(seen(), "1 ");
  step(0.1);
  EXPECT_EQ(scroll_->inner().children().size(), 1u);
}

TEST_F(ListsTest, ATableMeasuresItsRowsWhenTheyAreFilled) {
  Handle<commonTableView> table = createView<commonTableView>(scroll_, {Value(127)});
  table->setHandleCreateCell([this] { return cell(); });
  table->setHandleRefreshCell([](Node& c, const Value& row) {
    static_cast<Text&>(c).setText(row["data"].text());
    c.setSize(300, row["data"].integer() % 2 ? 50 : 150);
  });
  table->setHandleGetCellHeight([](Node& c) { return c.height(); });
  table->initWithData(numbers(40));
  EXPECT_EQ(seen(), "1 2 3 4 ");
  scroll_->setOffset({0, 200});
  EXPECT_EQ(seen(), "3 4 5 6 ");
}

TEST_F(ListsTest, GridRowsAreCounted) {
  Handle<GridScrollView> grid = createView<GridScrollView>(scroll_);
  grid->init(
      {.col = 3, .h = 100}, 7, [this] { return cell(100); },
      [](Node& row, int index) { static_cast<Text&>(row).setText(std::to_string(index)); });
  EXPECT_EQ(seen(), "1 2 3 4 5 6 7 ");
  grid->updateNum(2);
  EXPECT_EQ(seen(), "1 2 ");
}

TEST_F(ListsTest, AWheelTellsTheItemInItsMiddle) {
  ListView* list = panelLayer()->add(make<ListView>());
  list->setSize(300, 100);
  Handle<commonListView> wheel = createView<commonListView>(list);
  std::string chosen;
  wheel->setHandle([&](Node&, bool, int index) { chosen += std::to_string(index); });
  for (int i = 0; i < 5; ++i) wheel->pushBackCustomItem(cell(100, 100));
  wheel->jumpToItem(2);
  EXPECT_EQ(chosen, "2");
  wheel->setCurSelectedIndex(2);
  EXPECT_EQ(chosen, "22");
  EXPECT_EQ(wheel->getItems()[2]->zoom(), 1);
  EXPECT_LT(wheel->getItems()[1]->zoom(), 1);
  EXPECT_EQ(wheel->getItems()[1]->x(), 250);
  drag(*list, {-30, 0});
  step(1);
  EXPECT_EQ(chosen, "223");
  wheel->scrollTo(0);
  step(1);
  EXPECT_EQ(chosen, "2230");
  wheel->setQuickRefresh(true);
  wheel->scrollTo(3);
  step(1);
  EXPECT_EQ(chosen, "2230123");
  tap(*wheel->getItems()[2]);
  step(1);
  EXPECT_EQ(chosen, "22301232") << "one beside comes to the middle";
}

TEST_F(ListsTest, WhatComesInOnTopLeavesTheReaderHisPlace) {
  std::vector<int> entries(50);
  std::iota(entries.begin(), entries.end(), 1);
  Handle<pagedList> list = createView<pagedList>(scroll_);
  list->init(
      {.row = {300, 100}}, [this](int) { return cell(); },
      [&](int index, Node& row) {
        static_cast<Text&>(row).setText(std::to_string(entries[std::size_t(index)]));
      });
  list->show(50);
  entries.insert(entries.begin(), 0);
  list->show(51, false, 1);
  EXPECT_EQ(seen(), "0 1 2 3 ") << "from the beginning it is seen";
  scroll_->setOffset({0, 1000});
  const std::string read = seen();
  entries.insert(entries.begin(), {-2, -1});
  list->show(53, false, 2);
  EXPECT_EQ(seen(), read);
  EXPECT_LT(made_, 20);
}
