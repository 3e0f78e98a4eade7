// A collection read by keys, so that what comes and goes between two pages shifts nothing.
#pragma once

#include <memory>

#include "app/common/rules/linkList.h"
#include "app/common/rules/segmentDataListAPI.h"

class segmentDataLinkList : public segmentDataListAPI {
 public:
  using Handle = linkList::Node;

  // Must come before anything else.
  void initialize();
  void destroy();

  SegmentPage get(const Value& flag, int count) override { return getDataForward(flag, count); }
  // False, and nothing changes, for a key that is there.
  bool insert(const Value& key, const Value& value) override;
  Removal remove(const Value& key) override;
  // Holds for what is inserted from now on.
  void setCompare(const Compare& f) override;
  void clean() override;
  bool valueExist(const Value& key) { return getNodeHandle(key) != nullptr; }
  bool empty() { return !getLinkList() || getLinkList()->empty(); }
  SegmentPage getDataForward(const Value& key, int count);
  SegmentPage getValueListBackwards(Handle node, int count);

 protected:
  // The two stores, for those who keep them elsewhere.
  virtual void initializeLinkList();
  virtual void destroyLinkList();
  virtual linkList* getLinkList() { return data.linkList.get(); }
  virtual Handle insertToLinkList(const Value& value);
  virtual Value removeFormLinkList(const Handle& handle);
  virtual Handle getNextNode(const Handle& handle) { return handle ? handle->next : nullptr; }
  virtual Handle getReqBeginNode(const Value& key);
  virtual SegmentPage getValueListForward(Handle node, int count);
  virtual void initializeNodeHandleList() { data.handleList = Table(); }
  virtual void destroyNodeHandleList() { data.handleList = Table(); }
  virtual void insertNodeHandle(const Value& key, const Handle& handle);
  virtual void removeNodeHandle(const Value& key);
  virtual Handle getNodeHandle(const Value& key);

  struct {
    std::unique_ptr<::linkList> linkList;
    Table handleList;  // key to node
  } data;
};
