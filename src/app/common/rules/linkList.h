// A doubly linked list, kept in order by an optional comparison as nodes are inserted.
#pragma once

#include <string>

#include "engine/base/value.h"

// What holds a value in the list. Whoever made it keeps it as the way back to its place.
struct linkNode : Object {
  Weak<linkNode> pre;
  Ref<linkNode> next;
  Key datakey = "data";
  Value data;
  Value tag;  // the maker's own
};

class linkList {
 public:
  using Node = Ref<linkNode>;
  // True when the first goes before the second.
  using Compare = Fn<bool(const linkNode& newNode, const linkNode& existingNode)>;

  explicit linkList(Key datakey = "data", Compare compare = {})
      : datakey(datakey), compare_(std::move(compare)) {}

  static Node createNode(const Value& data, Key datakey = "data");
  Node newNode(const Value& data, Key datakey = {}) const;

  // Holds for what is inserted from now on; `sort` brings the others in line.
  void setCompare(Compare compare) { compare_ = std::move(compare); }
  // Before the first node that it goes before, else at the end. A linked node is refused.
  void insert(const Node& node);
  void remove(const Node& node);
  // Forgets the nodes; their links stay as they were.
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
