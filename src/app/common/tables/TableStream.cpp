/*
 * Runs the list operations by passing a callback through a loop. `filter`, `map` and `flatMap` go
 * through `walk`, which goes through `eachElement`, and collect their results in a new table.
 * `any` uses `eachElement` directly because it needs to stop early, and `all` is built on `any`.
 * `sort` and `reduce` read the element vector themselves, so a false element doesn't end them.
 */
#include "app/common/tables/TableStream.h"

#include <algorithm>

namespace {

// Calls `visit` with each element and its index, counted from 1. Stops when `visit` returns false,
// or at an element that is nothing or false.
template <class F>
void eachElement(const Table& list, F visit) {
  int index = 0;
  for (const Value& element : list.values())
    if (!element.isTrue() || !visit(element, ++index)) return;
}

bool isLess(const Value& a, const Value& b) {
  return a.isText() && b.isText() ? a.view() < b.view() : a.num() < b.num();
}

}  // namespace

TableStream TableStream::filter(const Test& fun) const {
  Table kept;
  walk([&](const Value& element, int index) {
    if (fun(element, index)) kept.push(element);
  });
  return TableStream(kept);
}

TableStream TableStream::map(const Change& fun) const {
  Table changed;
  walk([&](const Value& element, int index) { changed.push(fun(element, index)); });
  return TableStream(changed);
}

TableStream TableStream::flatMap(const Change& fun) const {
  Table joined;
  walk([&](const Value& element, int index) {
    for (const Value& part : fun(element, index).table().values()) joined.push(part);
  });
  return TableStream(joined);
}

TableStream TableStream::walk(const Fn<void(const Value&, int)>& fun) const {
  eachElement(value_, [&](const Value& element, int index) {
    fun(element, index);
    return true;
  });
  return *this;
}

TableStream TableStream::sort(const Fn<bool(const Value&, const Value&)>& fun) const {
  std::vector<Value> sorted = value_.values();
  std::stable_sort(sorted.begin(), sorted.end(),
                   [&](const Value& a, const Value& b) { return fun ? fun(a, b) : isLess(a, b); });
  return TableStream(Table::listOf(sorted));
}

// The first element becomes the sum without a call, so `fun` first sees index 2. For {5, 7, 9} and
// addition it gets (5, 7, 2), then (12, 9, 3), and the result is 21. An empty list gives nothing.
Value TableStream::reduce(const Fn<Value(const Value&, const Value&, int)>& fun) const {
  Value sum;
  int index = 0;
  for (const Value& element : value_.values()) {
    ++index;
    sum = index == 1 ? element : fun(sum, element, index);
  }
  return sum;
}

bool TableStream::any(const Fn<bool(const Value&)>& fun) const {
  bool isFound = false;
  // The negation ends the loop at the first match.
  eachElement(value_, [&](const Value& element, int) { return !(isFound = fun(element)); });
  return isFound;
}

bool TableStream::all(const Fn<bool(const Value&)>& fun) const {
  // Stops at the first element that fails, and is true for an empty list.
  return !any([&](const Value& element) { return !fun(element); });
}
