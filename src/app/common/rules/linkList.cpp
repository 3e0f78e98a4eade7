#include "app/common/rules/linkList.h"

#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/utilText.h"
#include "engine/base/log.h"

linkList::Node linkList::createNode(const Value& data, Key datakey) {
  Node node = make<linkNode>();
  node->datakey = datakey;
  node->data = data;
  return node;
}

linkList::Node linkList::newNode(const Value& data, Key key) const {
  return createNode(data, key ? key : datakey);
}

void linkList::insert(const Node& node) {
  if (!node || node->pre || node->next || node == first_) {
    return serviceFunctions::exception("linklist:insert: invalid node!");
  }
  Node after = compare_ ? first_ : nullptr;
  while (after && !compare_(*node, *after)) after = after->next;
  Node before = after ? after->pre.lock() : last();
  node->pre = before;
  node->next = after;
  (before ? before->next : first_) = node;
  (after ? after->pre : last_) = node;
  ++size_;
}

void linkList::remove(const Node& node) {
  Node before = node ? node->pre.lock() : nullptr, after = node ? node->next : nullptr;
  if (!node || (!before && node != first_)) {
    return serviceFunctions::exception("linklist:remove: invalid node!");
  }
  Node kept = node;  // the list may hold the last reference
  (before ? before->next : first_) = after;
  (after ? after->pre : last_) = before;
  kept->pre = nullptr;
  kept->next = nullptr;
  --size_;
}

void linkList::clean() {
  first_ = nullptr;
  last_ = nullptr;
  size_ = 0;
}

linkList::Node linkList::pop() {
  Node node = first_;
  if (node) remove(node);
  return node;
}

void linkList::sort() {
  Node node = first_;
  clean();
  while (node) {
    Node next = std::exchange(node->next, nullptr);
    node->pre = nullptr;
    insert(node);
    node = next;
  }
}

linkList::Node linkList::getNode(int pos) const {
  if (pos < 1) return nullptr;
  Node node = first_;
  while (node && --pos > 0) node = node->next;
  return node;
}

int linkList::getPos(const Node& node) const {
  int pos = 1;
  for (Node n = first_; n; n = n->next, ++pos)
    if (n == node) return pos;
  return 0;
}

linkList::Node linkList::removePos(int pos) {
  Node node = getNode(pos);
  if (node) remove(node);
  return node;
}

void linkList::dump(const std::string& title) const {
  logNote(std::string(12, '=') + title + std::string(11, '='));
  if (empty()) return logNote("list is empty!\n\n\n");
  int place = 1;
  for (Node node = first_; node; node = node->next, ++place) {
    std::string name = place == 1 ? "first node" : "the " + std::to_string(place) + " node!";
    Value dump = node->data["dump"];
    if (dump.isFunction()) {
      dump.call({node->data, name});
    } else {
      logNote(name + ":" + tostring(node->data) + "\n");
    }
  }
  logNote("\n\n\n");
}
