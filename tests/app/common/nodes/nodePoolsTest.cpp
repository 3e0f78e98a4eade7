/*
 * Checks what the node caches hand back. The first test sends one node through the instance cache
 * while its view writes a letter into a static log for each hook that runs, so the order of the
 * calls can be read as a string. The second fills a clone cache and compares the copies with their
 * template.
 */
#include <gtest/gtest.h>

#include "app/common/nodes/nodePools.h"

namespace {

class soldier : public pooledView {
 public:
  Key getInstanceType() const override { return "soldier"; }
  void addCacheInstanceBefore() override { log += 'i'; }
  void removeCacheBefore() override { log += 'o'; }
  void clean() override { log += 'c'; }
  static inline std::string log;
};

}  // namespace

TEST(NodePools, HandOutTheSameNodesAgain) {
  Handle<soldier> made = createView<soldier>(make<Node>("first"));
  // The log is shared by all soldiers, so it is emptied here to leave out letters written while
  // the view was made.
  soldier::log.clear();
  instanceCacheMgr::addInstance(made.node());
  instanceCacheMgr::addInstance(made.node());  // logs another "i", but adds no second node
  EXPECT_FALSE(made.node()->isVisible());
  EXPECT_EQ(instanceCacheMgr::getInstance("soldier"), made.node());
  EXPECT_TRUE(made.node()->isVisible());
  EXPECT_FALSE(instanceCacheMgr::getInstance("soldier"));
  EXPECT_FALSE(instanceCacheMgr::getInstance("never"));
  EXPECT_EQ(soldier::log, "iio");

  made.node()->setTag(7);
  instanceCacheMgr::addWater(made.node());
  instanceCacheMgr::clearCache();
  EXPECT_EQ(soldier::log, "iioc");
}

TEST(NodePools, CopyTheirTemplates) {
  cloneCache cache;
  // The second addNode() with the key "row" replaces this template: the clones below have the
  // child "text", which "old" lacks.
  cache.addNode("row", make<Node>("old"));
  Ref<Node> row = make<Node>("row");
  row->add(make<Node>("text"));
  cache.addNode("row", row);
  Ref<Node> first = cache.getClone("row"), second = cache.getClone("row");
  EXPECT_TRUE(first->child("text") && !(first == second) && !(first == row));
  EXPECT_EQ(cache.getNode("row"), row);
  cache.removeNode("row");
  EXPECT_FALSE(cache.getClone("row"));
}
