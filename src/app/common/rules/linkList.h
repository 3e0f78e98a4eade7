// A doubly linked list, kept in order by an optional comparison as nodes are inserted.
#pragma once

#include <string>

#include "engine/base/value.h"

// A node of the list. Its creator can keep a reference to it to remove the value later.
struct linkNode : Object {
  Weak<linkNode> pre;
  Ref<linkNode> next;
  Key datakey = "data";
  Value data;
  Value tag;  // free for the creator's use
};

class linkList {
 public:
  using Node = Ref<linkNode>;
  // True when `newNode` goes before `existingNode`.
  using Compare = Fn<bool(const linkNode& newNode, const linkNode& existingNode)>;

  explicit linkList(Key datakey = "data", Compare compare = {})
      : datakey(datakey), compare_(std::move(compare)) {}

  static Node createNode(const Value& data, Key datakey = "data");
  Node newNode(const Value& data, Key datakey = {}) const;

  // Sets the order for nodes inserted from now on; `sort` reorders those already in the list.
  void setCompare(Compare compare) { compare_ = std::move(compare); }
  // Inserts the node before the first one that should follow it, or else at the end. Refuses a node
  // that is already linked.
  void insert(const Node& node);
  void remove(const Node& node);
  // Empties the list without changing the links between its nodes.
  void clean();
  Node front() const { return first_; }
  Node last() const { return last_.lock(); }
  Node pop();
  void sort();

  // Positions count from 1.
  Node getNode(int pos) const;
  int getPos(const Node& node) const;  // 0 for a node of another list
  Node removePos(int pos);
  bool empty() const { return !first_ && size_ <= 0; }
  int size() const { return size_; }
  void dump(const std::string& title = "linklist") const;

  const Key datakey;

 private:
  Compare compare_;
  Node first_;
  Weak<linkNode> last_;
  int size_ = 0;
};
