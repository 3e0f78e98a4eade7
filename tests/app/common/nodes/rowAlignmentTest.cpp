/*
 * Checks the arithmetic that lines nodes up in rows and columns, shares out a width, converts
 * points between nodes and follows the height of the screen. Row makes square nodes that all start
 * at one place; a test passes their pointers to a layout function and compares the returned length
 * and the new positions. Nodes keep their positions between calls, so an expectation can rest on
 * the call before it.
 */
#include <gtest/gtest.h>

#include "app/common/nodes/rowAlignment.h"
#include "app/common/nodes/screenFit.h"
#include "engine/scene/stage.h"

namespace {

// Nodes of the given widths, with their anchors at x 200.
struct Row {
  // Owns the nodes, while `nodes` holds the plain pointers that the layout functions take.
  std::vector<Ref<Node>> held;
  NodeArray nodes;

  explicit Row(std::initializer_list<double> widths, Point anchor = {0.5, 0.5}) {
    for (double width : widths) {
      held.push_back(make<Node>());
      held.back()->setSize(width, width);
      held.back()->setAnchor(anchor);
      held.back()->setPosition(200, 200);
      nodes.push_back(held.back().get());
    }
  }
  Node& operator[](std::size_t i) { return *nodes[i]; }
  std::vector<double> xs() const {
    std::vector<double> all;
    for (const Node* n : nodes) all.push_back(n->x());
    return all;
  }
};

using Xs = std::vector<double>;

}  // namespace

TEST(RowAlignment, FollowsTheFirstNodeInBothDirections) {
  Row row({100, 60});
  // The first node stays and the others follow its edge: 200 + 50 + gap 5 + 30 = 285. With true
  // the row runs to the left: 200 - 50 - 5 - 30 = 115.
  EXPECT_EQ(VornDAlignNodeArray(row.nodes, false, {5}), 165);
  EXPECT_EQ(row.xs(), (Xs{200, 285}));
  EXPECT_EQ(VornDAlignNodeArray(row.nodes, true, {5}), 165);
  EXPECT_EQ(row.xs(), (Xs{200, 115}));
  EXPECT_EQ(row[1].y(), 200);
  EXPECT_EQ(VornDAlignNodeArray({}, true), 0);
  EXPECT_EQ(VornDAlignNodeArray({nullptr, &row[0]}, true), 0);
}

TEST(RowAlignment, LaysARowFromABegin) {
  Row row({100, 60, 40}, {0, 0});
  row[1].setScaleX(-0.5);  // takes the same room as an unmirrored node
  // The gap after the last node counts in the length: 100 + 1 + 30 + 2 + 40 + 3 = 176. With isRA,
  // begin is the right edge of the row, so the first node's left edge is 400 - 100 = 300.
  EXPECT_EQ(VornDAlignNodeArrayOnBeginX(10, row.nodes, false, {1, 2, 3}), 176);
  EXPECT_EQ(row.xs(), (Xs{10, 111, 143}));
  EXPECT_EQ(VornDAlignNodeArrayOnBeginX(400, row.nodes, true, {1, 2, 3}), 176);
  EXPECT_EQ(row.xs(), (Xs{300, 269, 227}));

  row[1].setVisible(false);
  // With the last argument a hidden node loses both its width and the gap after it: 100 + 1 + 40 +
  // 3 = 144. It also keeps its old x, here 269.
  EXPECT_EQ(VornDAlignNodeArrayOnBeginX(10, row.nodes, false, {1, 2, 3}, true), 144);
  EXPECT_EQ(row.xs(), (Xs{10, 269, 111}));
}

TEST(RowAlignment, MarginsPullANodeIntoItsNeighbours) {
  for (bool isRA : {false, true}) {
    Row row({100, 60, 40});
    double plain = VornDAlignNodeArrayOnBeginX(0, row.nodes, isRA);
    double middle = row[1].x(), last = row[2].x(), sign = isRA ? -1 : 1;
    row[1].fields().set("__marginLeft", 16);
    row[1].fields().set("__marginRight", 16);
    // The margins of 16 are taken off the room of the node, so it moves 16 towards the first node
    // and the one behind it moves 32.
    EXPECT_EQ(VornDAlignNodeArrayOnBeginX(0, row.nodes, isRA), plain - 32);
    EXPECT_EQ(row[1].x(), middle - sign * 16);
    EXPECT_EQ(row[2].x(), last - sign * 32);
  }
}

TEST(RowAlignment, CentresWithAllGapsAndKeepsToLimits) {
  Row row({100, 60}, {0, 0});
  // The length includes the last gap: 100 + 10 + 60 + 10 = 180, so the row begins at 320 - 90 =
  // 230. From the right it begins at 410, which puts the first left edge at 310.
  VornDAlignNodeArrayOnCenterX(320, row.nodes, false, {10, 10});
  EXPECT_EQ(row.xs(), (Xs{230, 340}));
  VornDAlignNodeArrayOnCenterX(320, row.nodes, true, {10, 10});
  EXPECT_EQ(row.xs(), (Xs{310, 240}));

  struct Case {
    double begin;
    bool isRA, isLimitR;
    double limit;
    double first;  // the first node's left edge
  } cases[] = {
      {440, false, true, 534, 374}, {340, false, true, 534, 340}, {30, false, false, 40, 40},
      {50, false, false, 40, 50},   {140, true, false, 0, 60},    {200, true, false, 0, 100},
      {600, true, true, 534, 434},  {500, true, true, 534, 400},
  };
  for (const Case& c : cases) {
    // The row is 160 long and moves just far enough to keep to the limit. From 440 it would end at
    // 600, so it begins at 534 - 160 = 374; from 140 to the left it would end at -20, so its right
    // edge goes to 160 and the first node to 60.
    VornDAlignNodeArrayOnBeginLimitX(c.begin, row.nodes, c.isRA, {}, c.isLimitR, c.limit);
    EXPECT_EQ(row[0].x(), c.first) << c.begin << " " << c.isRA << c.isLimitR;
  }
  row[0].setX(440);
  EXPECT_EQ(VornDAlignNodeArrayOnLimitX(row.nodes, false, {}, true, 534), 160);
  EXPECT_EQ(row.xs(), (Xs{374, 474}));
}

TEST(RowAlignment, StacksColumnsInBothDirections) {
  Row column({100, 60});
  EXPECT_EQ(VornDAlignNodeArrayV(column.nodes, true, {5, 7}), 172);
  EXPECT_EQ(column[1].y(), 115);
  EXPECT_EQ(VornDAlignNodeArrayV(column.nodes, false, {5}), 165);
  EXPECT_EQ(column[1].y(), 285);
  EXPECT_EQ(column[1].x(), 200);
  column[0].setScale(2);
  // The scale of 2 doesn't count here: 200 - 100 / 2 = 150.
  EXPECT_EQ(VornDGetNodeBeginX(column[0], false), 150);
  EXPECT_EQ(VornDGetNodeBeginY(column[0], true), 250);
}

TEST(RowAlignment, SharesAWidthEqually) {
  Row row({10, 20, 30});
  // Each node gets a share of 300 / 3 = 100 and stands in its middle, whatever its own width.
  VornDAlignHNodesOnCenterX(row.nodes, 0, 300);
  EXPECT_EQ(row.xs(), (Xs{50, 150, 250}));
  VornDAlignHNodesOnCenterX(row.nodes, 0, 300, true);
  EXPECT_EQ(row.xs(), (Xs{250, 150, 50}));
}

TEST(RowAlignment, PutsANodeAtAPointOfAnotherSpace) {
  Row nodes({100, 60, 40});
  nodes[0].setScale(2);
  nodes[1].addChild(nodes.held[2]);
  // The point counts from the first node's corner, here 200 + 2 * (10 - 50) = 120 on the stage.
  // The corner of nodes[1] is at 170, so the result is -50.
  VornDAlignPos(nodes[0], {10, 10}, nodes[2], nodes[1]);
  EXPECT_EQ(nodes[2].position(), (Point{-50, -50}));
  // Here the point counts from the anchor instead: 200 + 2 * 10 = 220, less 170 gives 50.
  VornDAlignPosAR(nodes[0], {10, 10}, nodes[2], nodes[1]);
  EXPECT_EQ(nodes[2].position(), (Point{50, 50}));
}

TEST(RowAlignment, FollowsTheHeightOfTheScreen) {
  Display before = Stage::get().display();
  // The stage is shared by all tests, so the old display is put back at the end.
  Stage::get().setDisplay({.height = 1136});
  Row nodes({100, 60});
  VornDAdjustFitPosArray(nodes.nodes);
  // The screen is 1136 - 960 = 176 higher than the default the fit starts from, and true as second
  // argument takes the same 176 off again.
  EXPECT_EQ(nodes[1].y(), 376);
  VornDAdjustFitPos(nodes[1], true);
  EXPECT_EQ(nodes[1].y(), 200);
  VornDAdjustFitHeightArray(nodes.nodes);
  EXPECT_EQ(nodes[0].size(), (Size{100, 276}));
  VornDAdjustFitHeight(nodes[0], true);
  EXPECT_EQ(nodes[0].height(), 100);
  EXPECT_EQ(VornDGetDeltaFitHeight(1136), 0);
  Stage::get().setDisplay(before);
}
