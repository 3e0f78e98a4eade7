/*
 * Checks how a list lines up its items and where lists and pages come to rest after a drag. Items
 * are added to a view on the fixture's scene, then positions, offsets and reported turns are read
 * back. A step follows the drags because the views settle over time.
 */
#include "engine/widgets/listView.h"
#include "engine/widgets/pageView.h"
#include "stageFixture.h"

namespace {

Ref<Node> item(const char* name, double width, double height) {
  Ref<Node> node = make<Node>(name);
  node->setSize(width, height);
  node->setAnchor(0.5, 0.5);
  return node;
}

using ListViewTest = StageFixture;

}  // namespace

TEST_F(ListViewTest, LinesItsItemsUp) {
  ListView* list = scene_->add(make<ListView>());
  list->setSize(200, 100);
  list->setItemMargin(10);
  for (const char* name : {"a", "b", "c"}) list->pushBack(item(name, 100, 50));
  // Three items of 50 and two margins of 10 make 170. As y points up, the first item's top is at
  // 170 and the last one's middle at 25.
  EXPECT_EQ(list->innerSize().height, 170);
  EXPECT_EQ(list->child("a")->box(), (Rect{50, 120, 100, 50}));
  EXPECT_EQ(list->child("c")->y(), 25);
  list->pushBack(item("last", 100, 30));
  EXPECT_EQ(list->child("a")->box().top(), 210);
  EXPECT_EQ(list->child("last")->box().top(), 30);
  list->child("a")->setSize(100, 80);
  EXPECT_EQ(list->innerSize().height, 240);
  list->items()[1]->removeFromParent();
  EXPECT_EQ(list->items().size(), 3u);
  EXPECT_EQ(list->offset().y, 0);
  list->jumpToItem(2, {0, 0}, {0, 0});
  EXPECT_EQ(list->innerPosition().y, 0);
  Ref<Node> copy = list->clone();
  EXPECT_EQ(static_cast<ListView*>(copy.get())->items().size(), 3u);
}

TEST_F(ListViewTest, SnapsToTheItemInTheMiddle) {
  ListView* list = scene_->add(make<ListView>());
  list->setDirection(ScrollView::Direction::Horizontal);
  list->setSize(300, 100);
  list->setPadding(100);
  list->setSnaps(true);
  for (int i = 0; i < 5; ++i) list->pushBack(item("item", 100, 100));
  EXPECT_EQ(list->centeredItem(), 0);
  // The padding of 100 puts item 0 in the middle of the 300 points. A drag of 70 ends nearer to
  // item 1, at offset 100, than to item 0.
  drag({250, 50}, {180, 50});
  step(1);
  EXPECT_EQ(list->centeredItem(), 1);
  EXPECT_EQ(list->offset().x, 100);
}

TEST_F(ListViewTest, APageTurnsAfterFiftyPoints) {
  PageView* pages = scene_->add(make<PageView>());
  pages->setSize(300, 100);
  for (int i = 0; i < 3; ++i) pages->addPage(make<Node>("page"));
  std::vector<int> turns;
  pages->onTurn([&](int page) { turns.push_back(page); });
  drag({200, 50}, {155, 50});
  step(1);
  EXPECT_EQ(pages->currentPage(), 0);
  drag({200, 50}, {140, 50});
  step(1);
  EXPECT_EQ(pages->currentPage(), 1);
  EXPECT_EQ(pages->offset().x, 300);
  pages->scrollToPage(0);
  step(1);
  pages->setCurrentPage(2);
  // Turns made by code are reported like dragged ones; the drag of 45 points, which fell back, is
  // not.
  EXPECT_EQ(turns, (std::vector{1, 0, 2}));
}
