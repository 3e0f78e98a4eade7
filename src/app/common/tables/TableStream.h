// Steps over a list, one after another:
//   table::stream(list).filter(isOpen).map(nameOf).value()
// All but `sort` read up to the first element that is false.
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
  TableStream flatMap(const Change& fun) const;  // the lists that it gives, joined
  TableStream walk(const Fn<void(const Value& element, int index)>& fun) const;
  TableStream each(const Fn<void(const Value& element, int index)>& fun) const { return walk(fun); }
  // A sorted copy, by default ascending.
  TableStream sort(const Fn<bool(const Value& first, const Value& second)>& fun = {}) const;
  // The first element taken together with each that follows.
  Value reduce(const Fn<Value(const Value& sum, const Value& element, int index)>& fun) const;
  bool any(const Fn<bool(const Value& element)>& fun) const;
  bool all(const Fn<bool(const Value& element)>& fun) const;

 private:
  Table value_;
};

namespace table {
inline TableStream stream(const Table& t) { return TableStream(t); }
}  // namespace table
