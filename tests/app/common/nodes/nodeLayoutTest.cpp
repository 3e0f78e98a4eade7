/*
 * Checks the functions that place nodes: spreading and mirroring children, changing anchors and
 * parents, sizing scroll views, and layouts that remember the gaps between nodes and restore them
 * after a change of size. Small trees of boxes with round numbers are built, so each expected
 * place can be worked out by hand. The tests compare boxes more than positions, since a node's
 * position depends on its anchor.
 */
#include <gtest/gtest.h>

#include "app/common/nodes/anchoredLayout.h"
#include "app/common/nodes/nodePlacing.h"
#include "app/common/nodes/nodeScaling.h"
#include "app/common/nodes/scrollFit.h"
#include "app/common/strings/textPattern.h"
#include "engine/widgets/scrollView.h"

namespace {

// Takes the box as seen in the parent and derives the position from the anchor: a box at 0 that is
// 40 wide with anchor x = 1 gets x = 40. The parent owns the node, so the returned pointer is
// valid only as long as the parent holds it.
Node* addBox(const Ref<Node>& parent, const char* name, Rect box, Point anchor = {}) {
  Node* node = parent->add(make<Node>(name));
  node->setSize(box.width, box.height);
  node->setAnchor(anchor);
  node->setPosition(box.x + anchor.x * box.width, box.y + anchor.y * box.height);
  return node;
}

}  // namespace

TEST(NodeLayout, SpreadsTheVisibleChildren) {
  Ref<Node> parent = make<Node>();
  parent->setSize(300, 100);
  std::vector<Node*> nodes{addBox(parent, "a", {0, 0, 20, 20}),
                           addBox(parent, "b", {0, 0, 40, 20}, {1, 0}),
                           addBox(parent, "c", {0, 0, 20, 20}, {0.5, 0})};
  // Centres are taken from the boxes, so the different anchors of the three nodes don't matter.
  auto centers = [&] {
    std::vector<double> all;
    for (Node* n : nodes) all.push_back(n->box().x + n->width() / 2);
    return all;
  };
  // Each visible child gets an equal share of the width and stands in its middle: 300 / 3 = 100,
  // hence 50, 150 and 250.
  VornDAlignHDistribute(*parent);
  EXPECT_EQ(centers(), (std::vector<double>{50, 150, 250}));
  VornDAlignHDistribute(*parent, 0, 0, true);
  EXPECT_EQ(centers(), (std::vector<double>{250, 150, 50}));
  nodes[1]->setVisible(false);
  // The margins leave 300 - 20 - 40 = 240 for two visible nodes, 120 each, so the centres are 20 +
  // 60 = 80 and 20 + 180 = 200. The hidden node stays at 150.
  VornDAlignHDistribute(*parent, 20, 40);
  EXPECT_EQ(centers(), (std::vector<double>{80, 150, 200}));
}

TEST(NodeLayout, MirrorsAndRestoresARow) {
  Ref<Node> parent = make<Node>();
  parent->setSize(200, 100);
  Node* child = addBox(parent, "a", {20, 0, 50, 20}, {0, 0.5});
  // addBox needs a Ref for the parent, and the child is held by a plain pointer.
  Ref<Node> held(child);
  Node* inner = addBox(held, "b", {5, 0, 10, 10});
  VornDModifyHLayoutDirection(*parent, true);
  // Position and anchor are both mirrored: 200 - 20 = 180 with anchor x = 1 - 0, so the box
  // reaches from 130 to 180. The flag does the same inside the child, where 50 - 5 = 45. Mirroring
  // twice restores everything.
  EXPECT_EQ(child->x(), 180);
  EXPECT_EQ(child->anchor(), (Point{1, 0.5}));
  EXPECT_EQ(inner->x(), 45);
  VornDModifyHLayoutDirection(*parent, true);
  EXPECT_EQ(child->x(), 20);
  EXPECT_EQ(inner->x(), 5);
}

TEST(NodeLayout, ChangesAnchorsAndParentsWithoutMovingTheNode) {
  Ref<Node> a = make<Node>(), b = make<Node>();
  a->setPosition(10, 20);
  b->setPosition(100, 0);
  b->setScale(2);
  Node* node = addBox(a, "n", {5, 5, 100, 20});
  node->setScale(2);
  Rect before = node->worldBox();
  VornDAdjustAnchorPoint(*node, {0.5, 1});
  // The anchor moves by half the width, and the node's scale counts: 5 + 0.5 * 100 * 2 = 105.
  EXPECT_EQ(node->x(), 105);
  EXPECT_EQ(node->worldBox(), before);
  // Only the node's point is compared and not its box, because the new parent has a scale of 2 and
  // so makes the node larger. The point (115, 65) in the world becomes (7.5, 32.5) in b.
  Point place = node->parent()->toWorld(node->position());
  VornDShiftParent(*node, *b, true);
  EXPECT_EQ(node->parent(), b.get());
  EXPECT_EQ(b->toWorld(node->position()), place);
}

TEST(NodeLayout, AScrollViewThatFitsCanStandStill) {
  Ref<ScrollView> view = make<ScrollView>();
  view->setSize(200, 400);
  struct Case {
    double height;
    // When the content fits, the inner height is that of the view, 400; the flag then also
    // switches off touch and bouncing. The view is reused, so the second row must switch them on
    // again.
    bool noScrollWhenFit;
    double inner;
    bool canMove;
  } cases[] = {{300, true, 400, false}, {500, true, 500, true}, {300, false, 400, true}};
  for (const Case& c : cases) {
    VornDAdjustSrollView(*view, c.height, c.noScrollWhenFit);
    EXPECT_EQ(view->innerSize(), (Size{200, c.inner}));
    EXPECT_EQ(view->isTouchEnabled(), c.canMove);
    EXPECT_EQ(view->bounces(), c.canMove);
  }
  Ref<Node> cell = make<Node>();
  // A node outside of any scroll view is never clipped.
  EXPECT_FALSE(VornDIsOutOfClipScrollView(*cell, {900, 900}));
  view->setAnchor(0, 0);
  view->addChild(cell);
  // The edges differ: x = 200 already counts as outside, while y = 400 is still inside.
  EXPECT_TRUE(VornDIsOutOfClipScrollView(*cell, {200, 10}));
  EXPECT_FALSE(VornDIsOutOfClipScrollView(*cell, {0, 400}));
  EXPECT_TRUE(VornDIsOutOfClipScrollView(*cell, {10, 401}));
}

TEST(NodeLayout, CoversALimit) {
  EXPECT_EQ(VornDGetBestSize({200, 100}, {100, 100}).size, (Size{200, 100}));
  EXPECT_EQ(VornDGetBestSize({100, 200}, {100, 100}).scale, 1);
  // The larger ratio is used so that both sides cover the limit: 100 / 50 = 2 here, and max(100 /
  // 200, 100 / 100) = 1 in the first case.
  EXPECT_EQ(VornDGetBestSize({50, 50}, {100, 100}).size, (Size{100, 100}));
}

TEST(NodeLayout, FiltersNamesByPatterns) {
  EXPECT_TRUE(VornDMatchExPatterns({"^Text_", "^Image"}, {"_bg$"}, "Text_name"));
  // A name must match one of the first patterns and none of the second; a match in the second
  // decides. Without patterns nothing matches.
  EXPECT_FALSE(VornDMatchExPatterns({"^Text_"}, {"_bg$"}, "Text_bg"));
  EXPECT_FALSE(VornDMatchExPatterns({}, {}, "Text"));
}

TEST(AnchoredLayout, KeepsTheGapsOfAChain) {
  struct Case {
    // Names the edge of the icon that is tied to the label. With "left" the icon starts 6 after
    // the label's end, so 150 + 6 becomes 200 + 6 once the label is 100 wide. With "right" and
    // "top" the label's fixed edge is the reference, and the icon stays.
    const char* side;
    Rect icon;      // beside a label at 100, 100, 50 wide and 20 high
    Rect expected;  // once the label is twice as wide and high
  } cases[] = {
      {"right", {64, 100, 30, 20}, {64, 100, 30, 20}},
      {"left", {156, 100, 30, 20}, {206, 100, 30, 20}},
      {"bottom", {100, 125, 50, 20}, {100, 145, 50, 20}},
      {"top", {100, 75, 50, 20}, {100, 75, 50, 20}},
  };
  for (const Case& c : cases) {
    Ref<Node> parent = make<Node>();
    std::vector<Node*> chain{addBox(parent, "label", {100, 100, 50, 20}),
                             addBox(parent, "icon", c.icon, {0.5, 0.5})};
    AchoringLayout layout = VornDCreateAchoringLayout(chain, c.side);
    chain[0]->setSize(100, 40);
    VornDLayout(layout);
    EXPECT_EQ(chain[1]->box(), c.expected) << c.side;
  }
}

TEST(AnchoredLayout, AHiddenNodeIsNoReference) {
  Ref<Node> parent = make<Node>();
  addBox(parent, "c", {220, 0, 50, 10});
  addBox(parent, "a", {0, 0, 100, 10});
  addBox(parent, "b", {110, 0, 100, 10});
  AchoringLayout layout = VornDCreateAchoringLayoutForChildren(*parent, "left", true);
  // The children were added in the order c, a, b, but the chain follows their places.
  EXPECT_EQ(layout.nodes[0]->name(), "a");
  parent->child("b")->setVisible(false);
  VornDLayout(layout);
  // With b hidden, c follows a and keeps its own gap of 10: 100 + 10 = 110. Once a is hidden too,
  // c has no reference and stays where it is.
  EXPECT_EQ(parent->child("c")->x(), 110);
  parent->child("a")->setVisible(false);
  VornDLayout(layout);
  EXPECT_EQ(parent->child("c")->x(), 110);
  // The unknown name "x" is left out. The first node has gap 0; c now starts at 110 and b ends at
  // 210, which gives -100.
  EXPECT_EQ(VornDCreateAchoringLayoutForChildren(*parent, "left", false, {"b", "x", "c"}).gaps,
            (std::vector<double>{0, -100}));
}

TEST(AnchoredLayout, ChildrenFollowTheirParentsHeight) {
  Ref<Node> parent = make<Node>();
  parent->setSize(200, 300);
  Node* title = addBox(parent, "Text_title", {0, 270, 100, 20});
  Node* middle = addBox(parent, "Text_middle", {0, 140, 100, 20}, {0.5, 0.5});
  Node* back = addBox(parent, "Image_bg", {0, 0, 200, 290});
  // Must run before the sizes change, since it records the present places. The patterns sort the
  // children into groups that are laid out differently; the title also matches "^Text" and is
  // therefore excluded from the second group.
  VornDSaveAnchorInfo(*parent, {{"title"}}, {{"^Text"}, {"title"}}, {{"bg"}});
  parent->setSize(200, 400);
  title->setSize(100, 50);
  VornDLayoutAchoredChildren(*parent);
  // The title keeps its top edge at 290, so at a height of 50 its y becomes 240. The middle one
  // keeps its share of the height, 150 / 300 * 400 = 200, and the background stays 10 lower than
  // the parent.
  EXPECT_EQ(VornDGetBoundBox(*title).top, 290);
  EXPECT_EQ(middle->y(), 200);
  EXPECT_EQ(back->height(), 390);

  middle->setSize(100, 50);
  // The 20 is the node's former height. The difference of 30 is added to the parent, 400 + 30, and
  // the title moves up from 240 to 270, while the background stays at 0.
  VornDStrechHeight(*middle, 20);
  EXPECT_EQ(parent->height(), 430);
  EXPECT_EQ(title->y(), 270);
  EXPECT_EQ(back->y(), 0);
}

TEST(AnchoredLayout, PlacesANodeByItsEdges) {
  Ref<Node> parent = make<Node>();
  parent->setSize(200, 100);
  Node* node = addBox(parent, "n", {0, 0, 20, 10}, {0.25, 1});
  node->setScale(2);
  VornDSetNodeRight(*node, 100);
  VornDSetNodeTop(*node, 50);
  // The order is left, bottom, right, top. Scaled by 2, the node takes 40 by 20, so a right edge
  // at 100 puts the left one at 60, whatever the anchor is.
  EXPECT_EQ(VornDGetBoundBox(*node), (BoundBox{60, 30, 100, 50}));
  VornDSetNodeLeft(*node, 10);
  VornDSetNodeBottom(*node, 20);
  EXPECT_EQ(VornDGetBoundBox(*node), (BoundBox{10, 20, 50, 40}));
  VornDCenterChild(*node);
  // (200 - 40) / 2 = 80 and (100 - 20) / 2 = 40.
  EXPECT_EQ(VornDGetBoundBox(*node), (BoundBox{80, 40, 120, 60}));
  Ref<Node> other = make<Node>();
  other->setPosition(10, 10);
  // With a second node the box is given in that node's coordinates, here 10 less on both axes.
  EXPECT_EQ(VornDGetBoundBox(*node, other.get()), (BoundBox{70, 30, 110, 50}));
}
