#include "app/common/rules/segmentDataLinkList.h"

#include "app/constdef/errDef.h"

namespace {

template <class Next>
SegmentPage page(linkList::Node node, int count, const Next& next) {
  SegmentPage found{gErrDef::Err_None};
  for (; node && count > 0; --count, node = next(*node)) found.values.push_back(node->data);
  if (found.values.empty()) return {gErrDef::Err_No_More_Data};
  found.more = node != nullptr;
  return found;
}

}  // namespace

void segmentDataLinkList::initialize() {
  initializeLinkList();
  initializeNodeHandleList();
}

void segmentDataLinkList::destroy() {
  destroyLinkList();
  destroyNodeHandleList();
}

bool segmentDataLinkList::insert(const Value& key, const Value& value) {
  if (!Key::of(key) || valueExist(key)) return false;
  insertNodeHandle(key, insertToLinkList(value));
  return true;
}

segmentDataListAPI::Removal segmentDataLinkList::remove(const Value& key) {
  Handle handle = getNodeHandle(key);
  if (!handle) return {};
  Value previous = removeFormLinkList(handle);
  removeNodeHandle(key);
  return {true, previous};
}

void segmentDataLinkList::setCompare(const Compare& f) {
  if (!f) return;
  getLinkList()->setCompare(
      [f](const linkNode& a, const linkNode& b) { return f(a.data, b.data); });
}

void segmentDataLinkList::clean() {
  if (linkList* list = getLinkList()) list->clean();
  initializeNodeHandleList();
}

SegmentPage segmentDataLinkList::getDataForward(const Value& key, int count) {
  if (empty()) return {gErrDef::Err_No_More_Data};
  return getValueListForward(getReqBeginNode(key), count);
}

SegmentPage segmentDataLinkList::getValueListForward(Handle node, int count) {
  return page(std::move(node), count, [this](linkNode& n) { return getNextNode(&n); });
}

SegmentPage segmentDataLinkList::getValueListBackwards(Handle node, int count) {
  return page(std::move(node), count, [](linkNode& n) { return n.pre.lock(); });
}

void segmentDataLinkList::initializeLinkList() { data.linkList = std::make_unique<linkList>(); }
void segmentDataLinkList::destroyLinkList() { data.linkList = nullptr; }

segmentDataLinkList::Handle segmentDataLinkList::insertToLinkList(const Value& value) {
  Handle handle = getLinkList()->newNode(value);
  getLinkList()->insert(handle);
  return handle;
}

Value segmentDataLinkList::removeFormLinkList(const Handle& handle) {
  Handle previous = handle->pre.lock();
  getLinkList()->remove(handle);
  return previous ? previous->data : Value();
}

segmentDataLinkList::Handle segmentDataLinkList::getReqBeginNode(const Value& key) {
  Handle last = getNodeHandle(key);
  return last ? getNextNode(last) : getLinkList()->front();
}

void segmentDataLinkList::insertNodeHandle(const Value& key, const Handle& handle) {
  data.handleList.set(Key::of(key), handle);
}

void segmentDataLinkList::removeNodeHandle(const Value& key) {
  data.handleList.set(Key::of(key), nullptr);
}

segmentDataLinkList::Handle segmentDataLinkList::getNodeHandle(const Value& key) {
  return data.handleList[Key::of(key)].object<linkNode>();
}
