/*
 * Checks how nodes are found by name in a tree, in which order candidates are preferred, and what
 * happens when there is none. Besides single names, it covers full paths, numbered series, and
 * nodes whose name contains the class of the view to be made for them.
 */
#include <gtest/gtest.h>

#include "app/common/nodes/nodeLookup.h"
#include "engine/base/error.h"
#include "engine/base/log.h"

namespace {

// A screen whose layout root, "ccsView", comes after another child.
class NodeLookupTest : public testing::Test {
 protected:
  static Node* add(Node* parent, const char* name) { return parent->add(make<Node>(name)); }
  // The order of these members matters: the other two are added to screen_ while they are
  // initialised, and other_ has to become the first child.
  const Ref<Node> screen_ = make<Node>("screen");
  Node* const other_ = add(screen_.get(), "other");
  Node* const root_ = add(screen_.get(), "ccsView");
};

TEST_F(NodeLookupTest, FindsTheNearestInTheOrderOfTheLayout) {
  Node* shallow = add(other_, "Button_ok");
  Node* deep = add(add(root_, "box"), "Button_ok");
  // The node under "ccsView" wins although it lies one level deeper and its branch comes second.
  EXPECT_EQ(VornDGetChildByName(screen_.get(), "Button_ok"), deep) << "the layout goes first";
  // The flag limits the search to direct children, and there is none of that name yet. Once there
  // is one, it goes before the layout.
  EXPECT_EQ(VornDGetChildByName(screen_.get(), "Button_ok", true), nullptr);
  Node* direct = add(screen_.get(), "Button_ok");
  EXPECT_EQ(VornDGetChildByName(screen_.get(), "Button_ok"), direct);
  EXPECT_EQ(VornDGetChildByName(other_, "Button_ok"), shallow);
  EXPECT_EQ(VornDGetChildByFullPath(screen_.get(), {"ccsView", "box", "Button_ok"}), deep);
  // A path must name each level; leaving out "box" finds nothing.
  EXPECT_EQ(VornDGetChildByFullPath(screen_.get(), {"ccsView", "Button_ok"}), nullptr);
  // A null parent gives null. The cast tells the compiler which kind of pointer is meant.
  EXPECT_EQ(VornDGetChildByName(static_cast<Node*>(nullptr), "Button_ok"), nullptr);
  // The last argument turns a failed search into an Error.
  EXPECT_THROW(VornDGetChildByName(screen_.get(), "Button_no", false, true), Error);
}

TEST_F(NodeLookupTest, NumberedNodesEndWithTheFirstThatIsMissing) {
  // Number 4 is left out on purpose: the search stops there and never gets to 5, though count is
  // 6.
  for (const char* name : {"Image_rank_1", "Image_rank_2", "Image_rank_3", "Image_rank_5"})
    add(root_, name);
  LogRecorder log;
  std::vector<Node*> found =
      VornDGetChildsArrayByName(screen_.get(), "Image_rank_", {.count = 6, .isShown = false});
  // The next lines read found[2], so the test must stop if there are fewer.
  ASSERT_EQ(found.size(), 3u);
  EXPECT_EQ(found[2]->name(), "Image_rank_3");
  EXPECT_FALSE(found[2]->isVisible());
  EXPECT_TRUE(log.has("VornDGetChildsArrayByName failed: Image_rank_4 is not found!"));
  // begin is the first number and count the length of the series, so these are 2 and 3.
  EXPECT_EQ(
      VornDGetChildsArrayByName(screen_.get(), "Image_rank_", {.count = 2, .begin = 2}).size(), 2u);
  // Without a count the result is empty and an error is logged.
  EXPECT_TRUE(VornDGetChildsArrayByName(screen_.get(), "Image_rank_", {}).empty());
  EXPECT_TRUE(log.has("VornDGetChildsArrayByName is error"));
}

// A view that keeps its first argument, so the test can see what the lookup passes on. The
// reference doesn't own the node.
class lookedUpItem : public View {
 public:
  void ctor(const Args& params) override { owner = params[0].object<Node>(); }
  Weak<Node> owner;
};
VIEW_CLASS(lookedUpItem);

TEST_F(NodeLookupTest, ANodeNamesItsOwnClass) {
  // The class stands between "CCS_" and the next underscore; the rest of the name is free.
  Node* item = add(root_, "Top_CCS_lookedUpItem_left_1");
  item->setPosition(3, 4);
  Handle<View> view = VornDGetExtendChildFromCCSByName(screen_.get(), item->name());
  ASSERT_TRUE(view.as<lookedUpItem>());
  // The view sits on the node that was found, which keeps its place, and it gets the searched
  // screen as its argument.
  EXPECT_EQ(&view->node(), item);
  EXPECT_EQ(item->position(), (Point{3, 4}));
  EXPECT_EQ(view.as<lookedUpItem>()->owner, screen_.get());
  // No view comes back for a node without a class in its name, nor for a name with a class when
  // there is no such node.
  EXPECT_FALSE(VornDGetExtendChildFromCCSByName(screen_.get(), "other"));
  EXPECT_FALSE(VornDGetExtendChildFromCCSByName(screen_.get(), "CCS_lookedUpItem_none"));
}

}  // namespace
