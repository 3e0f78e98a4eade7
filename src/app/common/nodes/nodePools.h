// Nodes that are expensive to make, kept for the next who needs one.
#pragma once

#include <vector>

#include "engine/scene/view.h"

// Named templates, handed out as copies.
class cloneCache {
 public:
  // Keeps the node under that name, in place of the former one.
  void addNode(Key name, const Ref<Node>& node);
  Ref<Node> getNode(Key name) const;
  Ref<Node> getClone(Key name) const;  // a new copy each time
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
::cloneCache& cloneCache();  // that of the whole client
}

// What a thing of the scene may want to know of its pool.
class pooledView : public View {
 public:
  virtual Key getInstanceType() const { return classKey(); }  // the kind; nodes of a kind are alike
  virtual void addCacheInstanceBefore() {}                    // before the node goes into the pool
  virtual void removeCacheBefore() {}                         // and before it comes out
  virtual void clean() {}                                     // the pool is emptied
};

// Nodes of which one is as good as another. In the pool they are hidden.
class nodeCache {
 public:
  virtual ~nodeCache() = default;
  void addNode(const Ref<Node>& node);
  Ref<Node> getNode();  // null when there is none left
  virtual void clean() { cache_.clear(); }

  virtual void addInstance(const Ref<Node>& node);
  virtual Ref<Node> getInstance();

 protected:
  std::vector<Ref<Node>> cache_;
};

class animateCache : public nodeCache {
 public:
  Ref<Node> getInstance() override;  // notes in the log what is left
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

// A pool for each kind: things of the scene by their type, animations and water by their tag. The
// first one of a kind decides how its pool works.
namespace instanceCacheMgr {

void addInstance(const Ref<Node>& node);
void addAnimateNode(const Ref<Node>& node);
void addWater(const Ref<Node>& node);
Ref<Node> getInstance(Key kind);  // a type or a tag
void clearCache();

}  // namespace instanceCacheMgr
