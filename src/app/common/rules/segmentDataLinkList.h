// A list that is read page by page. A page starts after a given key, not at a position, so values
// inserted or removed since the last page don't shift it.
#pragma once

#include <memory>

#include "app/common/rules/linkList.h"
#include "app/common/rules/segmentDataListAPI.h"

class segmentDataLinkList : public segmentDataListAPI {
 public:
  using Handle = linkList::Node;

  // Must be called before anything else.
  void initialize();
  void destroy();

  SegmentPage get(const Value& flag, int count) override { return getDataForward(flag, count); }
  // Returns false and changes nothing if the key exists.
  bool insert(const Value& key, const Value& value) override;
  Removal remove(const Value& key) override;
  // Sets the order for values inserted from now on.
  void setCompare(const Compare& f) override;
  void clean() override;
  bool valueExist(const Value& key) { return getNodeHandle(key) != nullptr; }
  bool empty() { return !getLinkList() || getLinkList()->empty(); }
  SegmentPage getDataForward(const Value& key, int count);
  SegmentPage getValueListBackwards(Handle node, int count);

 protected:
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
    Table handleList;  // the list's nodes by their keys
  } data;
};
