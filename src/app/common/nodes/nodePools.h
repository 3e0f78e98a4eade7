// Pools of nodes that are expensive to create.
#pragma once

#include <vector>

#include "engine/scene/view.h"

// Keeps named template nodes and returns copies of them.
class cloneCache {
 public:
  // Keeps the node under `name`, replacing an earlier one.
  void addNode(Key name, const Ref<Node>& node);
  Ref<Node> getNode(Key name) const;
  Ref<Node> getClone(Key name) const;
  void removeNode(Key name);
  void clean() { cache_.clear(); }

 private:
  struct Template {
    Key name;
    Ref<Node> node;
  };
  std::vector<Template> cache_;
};

namespace util {
::cloneCache& cloneCache();  // shared by the whole client
}

// A view whose node is pooled. The pool calls these functions.
class pooledView : public View {
 public:
  virtual Key getInstanceType() const { return classKey(); }  // nodes of a type are interchangeable
  virtual void addCacheInstanceBefore() {}                    // before the node enters the pool
  virtual void removeCacheBefore() {}                         // before the node leaves the pool
  virtual void clean() {}                                     // when a waterCache is emptied
};

// A pool of interchangeable nodes, which are hidden while they are in it.
class nodeCache {
 public:
  virtual ~nodeCache() = default;
  void addNode(const Ref<Node>& node);
  Ref<Node> getNode();  // null when the pool is empty
  virtual void clean() { cache_.clear(); }

  virtual void addInstance(const Ref<Node>& node);
  virtual Ref<Node> getInstance();

 protected:
  std::vector<Ref<Node>> cache_;
};

class animateCache : public nodeCache {
 public:
  Ref<Node> getInstance() override;  // also logs how many are left
};

class instanceCache : public nodeCache {
 public:
  void addInstance(const Ref<Node>& node) override;
  Ref<Node> getInstance() override;
};

class waterCache : public nodeCache {
 public:
  void clean() override;
};

// One pool for each kind of node: scene objects by their type, animations and water by their tag.
// The first node of a kind determines the class of its pool.
namespace instanceCacheMgr {

void addInstance(const Ref<Node>& node);
void addAnimateNode(const Ref<Node>& node);
void addWater(const Ref<Node>& node);
Ref<Node> getInstance(Key kind);  // a type or a tag
void clearCache();

}  // namespace instanceCacheMgr
