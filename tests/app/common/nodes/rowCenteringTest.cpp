/*
 * Checks how rows of children are centred, around the origin of their parent or around a given x.
 * rowOf() builds a parent with numbered square children at (7, 7), so a coordinate that a call
 * leaves alone still reads 7. Each test then centres the row and compares the x positions and the
 * returned length, often several times on the same row, which shows that a call places the
 * children anew instead of moving them on.
 */
#include <gtest/gtest.h>

#include "app/common/nodes/rowCentering.h"
#include "engine/text/text.h"

namespace {

Ref<Node> rowOf(std::initializer_list<double> widths) {
  Ref<Node> row = make<Node>();
  int number = 0;
  for (double width : widths) {
    Node* child = row->add(make<Node>("Node_" + std::to_string(++number)));
    child->setSize(width, width);
    child->setPosition(7, 7);
  }
  return row;
}

std::vector<double> xs(const Node& row) {
  std::vector<double> all;
  for (const Ref<Node>& child : row.children()) all.push_back(child->x());
  return all;
}

using Xs = std::vector<double>;

}  // namespace

TEST(RowCentering, CentresTheChildrenAroundTheOrigin) {
  Ref<Node> row = rowOf({100, 60, 40});
  // Every child brings one gap, half of it on either side: the length is 200 + 3 * 5 = 215, and
  // the first child stands at -107.5 + 2.5 + 50 = -55.
  CenteredRow result = VornDToCenter(row.get(), 5);
  EXPECT_EQ(result.node, row.get());
  EXPECT_EQ(result.length, 215);
  EXPECT_EQ(xs(*row), (Xs{-55, 30, 85}));
  EXPECT_EQ(row->child("Node_1")->anchor(), (Point{0.5, 0.5}));
  EXPECT_EQ(row->child("Node_1")->y(), 7);
  EXPECT_EQ(VornDToCenter(row.get(), 5, true).length, 215);
  EXPECT_EQ(xs(*row), (Xs{55, -30, -85}));
  // The extra 20 is added once to the length and moves the whole row by 20.
  EXPECT_EQ(VornDToCenter(row.get(), 5, true, false, false, 20).length, 235);
  EXPECT_EQ(xs(*row), (Xs{75, -10, -65}));

  // The vertical form writes y alone, so x keeps the 75 of the call before.
  VornDToCenterVertical(row.get(), 5);
  EXPECT_EQ(row->child("Node_1")->y(), -55);
  EXPECT_EQ(row->child("Node_1")->x(), 75);

  // The default gap is 10, and even a single child gets it.
  EXPECT_EQ(VornDToCenter(rowOf({80}).get()).length, 90);
  EXPECT_EQ(VornDToCenter(rowOf({}).get(), 5, false, false, false, 20).length, 20);
  EXPECT_FALSE(VornDToCenter(nullptr));
}

TEST(RowCentering, HiddenChildrenKeepTheirRoomUnlessLeftOut) {
  Ref<Node> row = rowOf({100, 60, 40});
  row->child("Node_2")->setVisible(false);
  // With the last flag the hidden child is passed over, so its x and anchor stay as they were. The
  // other two take 100 + 40 + 2 * 10 = 160, and the first stands at -80 + 5 + 50 = -25.
  VornDToCenter(row.get(), 10, false, false, true);
  EXPECT_EQ(xs(*row), (Xs{-25, 7, 55}));
  EXPECT_EQ(row->child("Node_2")->anchor(), Point());
  VornDToCenter(row.get(), 10);
  EXPECT_EQ(xs(*row), (Xs{-60, 30, 90}));
}

TEST(RowCentering, ANodeIsAsWideAsItShows) {
  Ref<Node> row = rowOf({100, 100});
  row->child("Node_1")->setScaleX(-0.5);
  // The fourth argument makes the scale count, without its sign: 50 + 100 = 150, so the first
  // child stands at -75 + 25 = -50.
  VornDToCenter(row.get(), 0, false, true);
  EXPECT_EQ(xs(*row), (Xs{-50, 25}));
  // A function in this field replaces the node's own width: 60 + 100 = 160 puts the second child
  // at -80 + 60 + 50 = 30.
  row->child("Node_1")->fields().set("_getWidth", [](const Args&) { return Value(60); });
  VornDToCenter(row.get(), 0);
  EXPECT_EQ(xs(*row), (Xs{-50, 30}));

  // A text is as wide as its letters, but at most as wide as its label.
  Ref<Text> text = make<Text>("Gold");
  double width = text->width();
  Ref<Node> labels = make<Node>();
  labels->add(text);
  text->setSize(width + 50, 20);
  EXPECT_EQ(VornDToCenter(labels.get(), 0).length, width);
  text->setSize(width - 10, 20);
  EXPECT_EQ(VornDToCenter(labels.get(), 0).length, width - 10);
}

TEST(RowCentering, CentresNumberedRowsBelowANode) {
  Ref<Node> all = make<Node>();
  // Row_2 is left out on purpose of the names, and each row hangs one level deeper, so the search
  // must go on past a gap in the numbers and below direct children.
  for (const char* name : {"Row_1", "Row_3"}) {
    Ref<Node> row = rowOf({10, 10});
    row->setName(name);
    all->add(make<Node>())->addChild(row);
  }
  VornDToCenterNodeArr(*all, "Row_");
  EXPECT_EQ(xs(*all->find("Row_1")), (Xs{-7.5, 7.5}));
  EXPECT_EQ(xs(*all->find("Row_3")), (Xs{-7.5, 7.5}));
}

TEST(RowCentering, CentresAListAroundAPointWithItsAnchors) {
  Ref<Node> row = rowOf({50, 30});
  std::vector<Node*> list{row->child("Node_1"), row->child("Node_2")};
  // The children still have their anchors at 0, and this function keeps them, so x is a left edge:
  // 100 - 90 / 2 + 2.5 = 57.5. With anchors of 0.5 the same row reads 82.5, half a width more.
  VornDToCenterEx(list, 100, false, 5);
  EXPECT_EQ(xs(*row), (Xs{57.5, 112.5}));
  VornDToCenterEx(list, 100, true, 5);
  EXPECT_EQ(xs(*row), (Xs{92.5, 57.5}));
  for (Node* n : list) n->setAnchor(0.5, 0.5);
  VornDToCenterEx(list, 100, false, 5);
  EXPECT_EQ(xs(*row), (Xs{82.5, 127.5}));
  VornDToCenterEx(list, 100);
  EXPECT_EQ(xs(*row), (Xs{80, 130}));
  list[0]->setVisible(false);
  // The hidden node keeps its 80, and the other one stands alone in the middle.
  VornDToCenterEx(list, 100, false, 10, false, true);
  EXPECT_EQ(xs(*row), (Xs{80, 100}));
}
