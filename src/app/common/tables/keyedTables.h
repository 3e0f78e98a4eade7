// Lists and keyed tables: walking them in the order of their keys, searching, pairing and removing.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

using KeyOrder = Fn<bool(const Value& first, const Value& second)>;

// All entries by their keys: ascending, numbers before texts, unless there is a comparator.
std::vector<Table::Entry> spairs(const Table& map, const KeyOrder& comparator = {});
// The keys in that order. Each value, a record, learns its place in it under the name `strOrder`.
std::vector<Key> VornDSortHashTable(const Table& map, const KeyOrder& comparator = {},
                                    std::string_view strOrder = {});
// The values in the order of their keys, as a list.
Table VornDSortMessTable(const Table& tb);

// A list without the element at that place, by default the last one; the same list when it has none
// there.
Value VornDRemoveTableEx(const Value& tab, std::optional<int> pos = {});

struct ListSearch {
  bool isFound = false;
  int index = 0;  // of the value in the list, or of the first in `data` that is missing
  explicit operator bool() const { return isFound; }
};
// Whether the list holds a number or text, or all of a list of them.
ListSearch VornDisInList(const Value& data, const Value& dataList);

struct PairedList {
  bool isDone = false;
  Value records;  // [{key, value}], or what was given
};
// The flat list of keys and values as records.
PairedList VornDchangeToMap(const Value& list);

// A copy with all inside it, what stood twice once; and such a copy of a list, the last one first.
Value VornDDeepClone(const Value& value);
Table VornDReverseTab(const Table& list);

// Remove in place, all or only the first for which the condition holds.
void VornDRemoveFromArray(Table arr, const Fn<bool(const Value& element)>& conFun,
                          bool removeOne = false);
void VornDRemoveFromTable(Table tab, const Fn<bool(Key key, const Value& value)>& conFun,
                          bool removeOne = false);

// Writes a table with all inside it to the log, a line an entry.
void printTable(const Table& table);
