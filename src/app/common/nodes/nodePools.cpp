/*
 * Keeps nodes alive outside the scene so that they can be copied or used again. `cloneCache` holds
 * on to its templates and gives out clones, while the `nodeCache` classes give out the node itself
 * and forget it until it is added again. The functions of `instanceCacheMgr` choose a pool by
 * kind, creating it with the first node, and the pool hides nodes on the way in and shows them on
 * the way out. Views of the class `pooledView` are told about these steps.
 */
#include "app/common/nodes/nodePools.h"

#include <algorithm>
#include <memory>

#include "engine/base/log.h"

// ---- copies of templates

void cloneCache::addNode(Key name, const Ref<Node>& node) {
  if (!name || !node) return;
  // Keeps each name unique, so `getNode` can stop at the first match.
  removeNode(name);
  cache_.push_back({name, node});
}

Ref<Node> cloneCache::getNode(Key name) const {
  for (const Template& kept : cache_)
    if (kept.name == name) return kept.node;
  return nullptr;
}

Ref<Node> cloneCache::getClone(Key name) const {
  Ref<Node> node = getNode(name);
  return node ? node->clone() : nullptr;
}

void cloneCache::removeNode(Key name) {
  std::erase_if(cache_, [&](const Template& kept) { return kept.name == name; });
}

cloneCache& util::cloneCache() {
  // Never deleted, so the templates aren't released during static destruction at exit.
  static auto* cache = new ::cloneCache;
  return *cache;
}

// ---- pools of nodes for reuse

namespace {

pooledView* viewOf(const Ref<Node>& node) { return node ? node->view<pooledView>() : nullptr; }

}  // namespace

void nodeCache::addNode(const Ref<Node>& node) {
  if (!node) return;
  // A node stored twice would be given out to two users at once.
  if (std::ranges::find(cache_, node) != cache_.end())
    return logNote("[nodeCache]addNode repeat " + node->name());
  cache_.push_back(node);
}

Ref<Node> nodeCache::getNode() {
  if (cache_.empty()) return nullptr;
  // The last node added leaves first. This reference keeps it alive when `pop_back` drops the
  // pool's own.
  Ref<Node> node = cache_.back();
  cache_.pop_back();
  return node;
}

void nodeCache::addInstance(const Ref<Node>& node) {
  if (!node) return;
  node->setVisible(false);
  addNode(node);
}

Ref<Node> nodeCache::getInstance() {
  Ref<Node> node = getNode();
  if (node) node->setVisible(true);
  return node;
}

Ref<Node> animateCache::getInstance() {
  Ref<Node> node = nodeCache::getInstance();
  logNote("[animateCache] left: " + std::to_string(cache_.size()));
  return node;
}

void instanceCache::addInstance(const Ref<Node>& node) {
  // The view hears of it while its node is still as it was in use, before the base class hides it.
  if (pooledView* view = viewOf(node)) view->addCacheInstanceBefore();
  nodeCache::addInstance(node);
}

Ref<Node> instanceCache::getInstance() {
  // Uses `getNode` instead of the base `getInstance` so that `removeCacheBefore` runs while the
  // node is still hidden.
  Ref<Node> node = getNode();
  if (!node) return nullptr;
  if (pooledView* view = viewOf(node)) view->removeCacheBefore();
  node->setVisible(true);
  return node;
}

void waterCache::clean() {
  // The views must be told first, because clearing the list may release their nodes.
  for (const Ref<Node>& node : cache_)
    if (pooledView* view = viewOf(node)) view->clean();
  nodeCache::clean();
}

// ---- a pool for each kind

namespace {

struct Pool {
  Key kind;
  std::unique_ptr<nodeCache> nodes;
};

std::vector<Pool>& pools() {
  static auto* all = new std::vector<Pool>;
  return *all;
}

nodeCache* find(Key kind) {
  for (const Pool& pool : pools())
    if (pool.kind == kind) return pool.nodes.get();
  return nullptr;
}

template <class P>
void add(Key kind, const Ref<Node>& node) {
  // `P` matters for a new pool alone; for an existing kind the node joins whatever pool is there.
  if (!find(kind)) pools().push_back({kind, std::make_unique<P>()});
  find(kind)->addInstance(node);
}

}  // namespace

void instanceCacheMgr::addInstance(const Ref<Node>& node) {
  // A node without a `pooledView` has no type to file it under and isn't kept.
  if (pooledView* view = viewOf(node)) add<instanceCache>(view->getInstanceType(), node);
}

void instanceCacheMgr::addAnimateNode(const Ref<Node>& node) {
  add<animateCache>(node->tag(), node);
}

void instanceCacheMgr::addWater(const Ref<Node>& node) { add<waterCache>(node->tag(), node); }

Ref<Node> instanceCacheMgr::getInstance(Key kind) {
  nodeCache* pool = find(kind);
  return pool ? pool->getInstance() : nullptr;
}

void instanceCacheMgr::clearCache() {
  // Destroying a pool doesn't call `clean`, so without this loop the views in a `waterCache` would
  // not be told.
  for (const Pool& pool : pools()) pool.nodes->clean();
  pools().clear();
}
