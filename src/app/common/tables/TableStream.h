// Applies a chain of operations to a list:
//   table::stream(list).filter(isOpen).map(nameOf).value()
// For all operations but `sort` and `reduce`, the list ends before the first element whose value is
// nothing or `false`.
#pragma once

#include "engine/base/value.h"

class TableStream {
 public:
  using Test = Fn<bool(const Value& element, int index)>;
  using Change = Fn<Value(const Value& element, int index)>;

  explicit TableStream(Table t) : value_(std::move(t)) {}
  Table value() const { return value_; }

  TableStream filter(const Test& fun) const;
  TableStream map(const Change& fun) const;
  TableStream flatMap(const Change& fun) const;  // joins the lists that `fun` returns
  TableStream walk(const Fn<void(const Value& element, int index)>& fun) const;
  TableStream each(const Fn<void(const Value& element, int index)>& fun) const { return walk(fun); }
  // Returns a sorted copy, ascending by default.
  TableStream sort(const Fn<bool(const Value& first, const Value& second)>& fun = {}) const;
  // Combines the first element with each of the following ones in turn.
  Value reduce(const Fn<Value(const Value& sum, const Value& element, int index)>& fun) const;
  bool any(const Fn<bool(const Value& element)>& fun) const;
  bool all(const Fn<bool(const Value& element)>& fun) const;

 private:
  Table value_;
};

namespace table {
inline TableStream stream(const Table& t) { return TableStream(t); }
}  // namespace table
