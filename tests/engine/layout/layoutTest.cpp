/*
 * Writes small layout files into a scratch folder, loads them as trees of nodes, and compares
 * places, sizes and log lines. Loaded layouts are kept between calls, so a changed file or a
 * changed mirror flag needs clearLayouts() before the next load. The fixture swaps the resource
 * folder and the layout rules, which are global, and puts both back after each test.
 */
#include <gtest/gtest.h>

#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/layout/layout.h"
#include "engine/scene/stage.h"
#include "engine/system/files.h"
#include "engine/text/text.h"
#include "scratchFolder.h"

namespace {

// Read by the rule at each call, so a test can flip it between two loads. It outlives the fixture,
// which is why TearDown resets it.
bool isMirrored = false;

class LayoutTest : public testing::Test {
 protected:
  void SetUp() override {
    oldFolder_ = files::resourceFolder();
    files::setResourceFolder(folder_.path());
    oldRules_ = setLayoutRules(
        {.isMirrored = [] { return isMirrored; },
         .text = [](std::string_view key) { return key == "key" ? "Text" : std::string(key); }});
  }
  void TearDown() override {
    isMirrored = false;
    files::setResourceFolder(oldFolder_);
    setLayoutRules(oldRules_);
    freeRetired();
  }
  // Dropping the kept layouts makes the next load read the new content, even if the name was
  // loaded before.
  void write(const std::string& name, const std::string& content) {
    files::write(folder_.path() + "/layouts/" + name + ".json", content);
    clearLayouts();
  }
  // The name must be in the tree, since the result of find() is used unchecked.
  static Rect box(const Ref<Node>& tree, const char* name) { return tree->find(name)->box(); }

  ScratchFolder folder_;
  std::string oldFolder_;
  LayoutRules oldRules_;
  LogRecorder log_;
};

}  // namespace

TEST_F(LayoutTest, BuildsTheTreeAsWritten) {
  write("a/screen", R"({"size": [640, 1136], "children": [
    {"Top_Node": [10, 1000, 100, 50], "z": 3, "tag": 7, "children": [
      {"Node_middle": [], "size": [20, 10], "opacity": 128, "visible": false}]},
    {"behind": [1, 2], "z": -1, "scale": [2, 3], "rotation": 30, "color": "#0102ff", "touch": true,
     "anchor": [0.5, 1], "adapt": "mode=1"}]})");
  Ref<Node> tree = loadLayout("screen");
  ASSERT_TRUE(tree);
  EXPECT_EQ(tree->size(), (Size{640, 1136}));
  Node* top = tree->child("Top_Node");
  EXPECT_EQ(top->box(), (Rect{10, 1000, 100, 50}));
  EXPECT_EQ(top->tag(), 7);
  // An empty place means the middle of the parent: in 100 by 50 a box of 20 by 10 starts at (50 -
  // 10, 25 - 5).
  EXPECT_EQ(box(tree, "Node_middle"), (Rect{40, 20, 20, 10}));
  EXPECT_FALSE(tree->find("Node_middle")->isVisible());
  EXPECT_EQ(tree->find("Node_middle")->opacity(), 128);
  // Children are sorted by z, so the one with -1 comes first although it is written second.
  Node* behind = tree->children()[0].get();
  EXPECT_EQ(behind->name(), "behind");
  EXPECT_EQ(behind->scaleY(), 3);
  EXPECT_EQ(behind->color(), (Color{1, 2, 255}));
  EXPECT_TRUE(behind->isTouchEnabled());
  EXPECT_EQ(behind->adaptConfig(), "mode=1");

  // Changes one tree to show that the kept layout and later trees don't share its nodes.
  top->setPosition(0, 0);
  EXPECT_EQ(loadLayout("screen")->child("Top_Node")->x(), 10) << "every tree is a copy";
  EXPECT_TRUE(log_.lines().empty());
}

TEST_F(LayoutTest, ACaptionHasRoomWhateverItSays) {
  write("a/caption", R"({"size": [640, 100], "children": [
    {"Text_line": [10, 50], "anchor": [0, 0.5], "fit": 100, "text": "Ok"},
    {"Text_box": [10, 50], "anchor": [0, 0.5], "fit": [100, 60], "text": "Ok"}]})");
  Ref<Node> tree = loadLayout("caption");
  // With one number the caption stays on a single line and shrinks to the width; with two it may
  // also wrap within the height.
  for (const auto& [name, lines] : {std::pair("Text_line", 1), {"Text_box", 2}}) {
    Text& label = *dynamic_cast<Text*>(tree->child(name));
    const Rect short_ = label.box();
    label.setText("Claim the prizes");
    EXPECT_LE(label.box().width, 100.1) << name;
    EXPECT_EQ(label.lineCount(), lines) << name;
    EXPECT_EQ(label.align(), Align::Left) << name;
    // Going back to the short text must restore the first box, so the shrinking is worked out anew
    // for each text and doesn't pile up.
    label.setText("Ok");
    EXPECT_EQ(label.box(), short_) << name;
  }
  EXPECT_TRUE(log_.lines().empty());
}

TEST_F(LayoutTest, GroupsPlaceTheirChildrenUntilCodeDoes) {
  write("a/groups", R"({"children": [
    {"Node_row": [320, 100], "row": 10, "children": [
      {"a": [], "size": [30, 10]}, {"b": [], "size": [50, 20]}]},
    {"Node_column": [0, 0, 100, 200], "column": 5, "padding": 10, "align": "left", "children": [
      {"c": [], "size": [30, 10]}, {"d": [], "size": [50, 20]}]},
    {"Node_grid": [0, 0], "grid": [2, 4, 6], "anchor": [0, 0], "children": [
      {"e": [], "size": [10, 10]}, {"f": [], "size": [20, 10]}, {"g": [], "size": [10, 30]}]}]})");
  Ref<Node> tree = loadLayout("groups");
  // The row is 30 + 10 + 50 = 90 wide and as high as its highest child, 20. Its place is its
  // middle: 320 - 45 = 275 and 100 - 10 = 90.
  EXPECT_EQ(box(tree, "Node_row"), (Rect{275, 90, 90, 20}));
  EXPECT_EQ(box(tree, "a"), (Rect{0, 5, 30, 10}));
  EXPECT_EQ(box(tree, "b"), (Rect{40, 0, 50, 20}));
  // Columns fill from the top: 200 - 10 padding - 10 height = 180, then 180 - 5 gap - 20 height =
  // 155.
  EXPECT_EQ(box(tree, "c"), (Rect{10, 180, 30, 10}));
  EXPECT_EQ(box(tree, "d"), (Rect{10, 155, 50, 20}));
  // Two columns with gaps of 4 and 6. Each cell is as large as the widest and the highest child,
  // 20 by 30, so the grid is 20 + 4 + 20 wide and 30 + 6 + 30 high.
  EXPECT_EQ(tree->child("Node_grid")->size(), (Size{44, 66}));
  // The upper row begins at 36, and a height of 10 is centred in its 30: 36 + 10 = 46.
  EXPECT_EQ(box(tree, "f"), (Rect{24, 46, 20, 10}));
  EXPECT_EQ(box(tree, "g"), (Rect{5, 0, 10, 30}));

  // The row places its children again: 50 + 10 + 50 = 110 wide, still around 320.
  tree->find("a")->setSize(50, 10);
  EXPECT_EQ(box(tree, "Node_row"), (Rect{265, 90, 110, 20}));
  EXPECT_EQ(box(tree, "b").x, 60);
  // Once code has set a child's place, the group stops arranging, so the new size below moves
  // neither child.
  tree->find("a")->setX(7);
  tree->find("a")->setSize(30, 10);
  EXPECT_EQ(box(tree, "a").x, 7);
  EXPECT_EQ(box(tree, "b").x, 60);

  tree->child("Node_column")->setSize(100, 300);
  // A resized column keeps its children at the top: 300 - 10 padding = 290.
  EXPECT_EQ(box(tree, "c").top(), 290);
}

TEST_F(LayoutTest, MirrorsPlacesForRightToLeft) {
  write("a/mirrored", R"({"children": [
    {"box": [10, 20, 100, 50], "children": [{"inside": [5, 5, 20, 10]}]},
    {"FLIP_arrow": [10, 100, 100, 50], "children": [{"name": "tip", "at": [0, 0, 20, 10]}]},
    {"FNoChange_stars": [10, 200, 100, 50], "children": [{"star": [0, 0, 20, 10]}]},
    {"Node_row": [0, 0, 200, 20], "row": 10, "align": "left", "children": [
      {"a": [], "size": [30, 10]}, {"b": [], "size": [50, 20]}]}]})");
  Ref<Node> plain = loadLayout("mirrored");
  isMirrored = true;
  // Without this the second load could reuse what was prepared before the flag changed.
  clearLayouts();
  Ref<Node> tree = loadLayout("mirrored");
  for (const char* name : {"box", "FLIP_arrow", "inside", "tip", "a", "b"}) {
    SCOPED_TRACE(name);
    Rect was = plain->find(name)->worldBox(), is = tree->find(name)->worldBox();
    // The box from 10 to 110 lands at 640 - 110 = 530. World boxes are compared, so nested
    // children must come out mirrored as well.
    EXPECT_EQ(is, (Rect{640 - was.right(), was.y, was.width, was.height}));
  }
  // This prefix keeps a node and what is inside it where they were.
  for (const char* name : {"FNoChange_stars", "star"})
    EXPECT_EQ(plain->find(name)->worldBox(), tree->find(name)->worldBox());
}

TEST_F(LayoutTest, HoldsOtherLayouts) {
  write("common/commonTitle", R"({"size": [640, 80], "children": [{"label": [5, 5]}]})");
  write("a/screen", R"({"children": [{"Top_CCS_commonTitle_node": [0, 880]},
    {"other": [0, 100], "layout": "commonTitle", "scale": 0.5}]})");
  Ref<Node> tree = loadLayout("screen");
  // The name alone brings in commonTitle here, without a "layout" entry, and the node takes its
  // size from there.
  EXPECT_EQ(box(tree, "Top_CCS_commonTitle_node"), (Rect{0, 880, 640, 80}));
  EXPECT_TRUE(tree->child("Top_CCS_commonTitle_node")->child("label"));
  // The box includes the scale: half of 640 by 80.
  EXPECT_EQ(box(tree, "other"), (Rect{0, 100, 320, 40}));
}

TEST_F(LayoutTest, NodesShareTheirChildren) {
  write("a/pair", R"({"children": [{"left": [1, 2]}, {"right": [9, 2]}]})");
  write("a/screen", R"({"children": [{"Panel_a": [0, 0, 10, 10], "children": "pair"},
    {"b": [20, 0, 10, 10], "children": "pair"}]})");
  // Names itself as its children, which would never end. The node stays, the children are left out
  // and the log tells of it; a "layout" that names itself makes the whole load throw instead.
  write("a/selfish", R"({"children": [{"again": [0, 0], "children": "selfish"}]})");
  Ref<Node> tree = loadLayout("screen");
  EXPECT_STREQ(tree->child("Panel_a")->kind(), "Panel");
  for (const char* name : {"Panel_a", "b"})
    EXPECT_EQ(tree->child(name)->child("right")->position(), (Point{9, 2}));
  EXPECT_TRUE(loadLayout("selfish")->find("again"));
  EXPECT_TRUE(log_.has("the children of \"selfish\" can't stand here"));
}

TEST_F(LayoutTest, AFrameFollowsTheSizeThatItIsTakenInWith) {
  write("common/frame", R"({"size": [100, 100], "anchor": 0.5, "children": [
    {"Node_ground": [50, 50, 100, 100], "anchor": 0.5, "edges": "left right bottom top"},
    {"Node_title": [50, 100, 20, 10], "anchor": 0.5, "edges": "top"},
    {"Node_close": [90, 90, 10, 10], "anchor": 0.5, "edges": "right top"},
    {"Node_foot": [0, 0, 10, 10]}]})");
  write("a/screen", R"({"layout": "frame", "size": [300, 200], "children": [{"own": [7, 8]}]})");
  write("a/popUp", R"({"children": [{"box": [320, 480, 300, 200], "layout": "frame"}]})");
  for (bool isRight : {false, true}) {
    isMirrored = isRight;
    clearLayouts();
    Ref<Node> tree = loadLayout("screen");
    EXPECT_EQ(tree->size(), (Size{300, 200}));
    // Tied to opposite edges, the ground keeps its distance of 0 to each and stretches from 100 by
    // 100 to 300 by 200.
    EXPECT_EQ(box(tree, "Node_ground"), (Rect{0, 0, 300, 200}));
    // Tied to the top only, the title keeps its size and stays in the middle across: 150 - 10 =
    // 140.
    EXPECT_EQ(box(tree, "Node_title"), (Rect{140, 195, 20, 10}));
    // The centre stays 10 from the right edge, at 290, so the box starts at 285. Mirrored it
    // starts at 300 - 295 = 5.
    EXPECT_EQ(box(tree, "Node_close"), (Rect{isRight ? 5. : 285., 185, 10, 10}));
    // Without "edges" a node keeps its written place, and mirroring turns 0 into 300 - 10 = 290.
    EXPECT_EQ(box(tree, "Node_foot"), (Rect{isRight ? 290. : 0., 0, 10, 10}));
    EXPECT_TRUE(tree->child("own"));
    // The anchor of 0.5 comes from the frame, the size from the node that takes it in: 320 - 150 =
    // 170 and 480 - 100 = 380.
    EXPECT_EQ(box(loadLayout("popUp"), "box"), (Rect{170, 380, 300, 200}));
  }
}

TEST_F(LayoutTest, TellsWhatIsWrongAndWhereAndGoesOn) {
  write("a/broken", "{\"children\": [\n{\"a\": [1, 2]\n");
  write("a/odd", R"({"children": [{"box": [1, 2], "children": [
    {"deep": [3, 4], "kind": "Butto", "colour": "#ffffff", "color": "red"}]}, {"b": [3, 4]}]})");
  write("a/endless", R"({"children": [{"again": [0, 0], "layout": "endless"}]})");
  EXPECT_THROW(loadLayout("broken"), Error);
  EXPECT_TRUE(log_.has("layouts/a/broken.json"));
  EXPECT_THROW(loadLayout("nowhere"), Error);
  EXPECT_FALSE(tryLoadLayout("nowhere"));
  EXPECT_TRUE(log_.has("there is no layout \"nowhere\""));
  EXPECT_THROW(loadLayout("endless"), Error);
  EXPECT_TRUE(log_.has("layouts/a/endless.json: again: the layout \"endless\" can't stand here"));

  // Unknown kinds, keys and colours are logged with the path to the node, but don't stop the load:
  // the node keeps its place and its sibling is still built.
  Ref<Node> odd = loadLayout("odd");
  ASSERT_TRUE(odd);
  EXPECT_EQ(odd->find("deep")->position(), (Point{3, 4}));
  EXPECT_TRUE(odd->child("b"));
  EXPECT_TRUE(log_.has("layouts/a/odd.json: box/deep: there is no kind \"Butto\""));
  EXPECT_TRUE(log_.has("layouts/a/odd.json: box/deep: \"colour\" means nothing here"));
  EXPECT_TRUE(log_.has("\"red\" is no colour"));
}

TEST_F(LayoutTest, TheSecondEditionMayHaveItsOwnFile) {
  write("a/screen", R"({"children": [{"first": [0, 0]}]})");
  write("a/zym_screen", R"({"children": [{"second": [0, 0]}]})");
  EXPECT_TRUE(loadLayout("screen")->child("first"));
  // No clearLayouts() follows, so the new prefix has to take effect although "screen" was loaded a
  // moment ago.
  setLayoutRules({.prefix = [] { return std::string("zym_"); }});
  EXPECT_TRUE(loadLayout("screen")->child("second"));
}
