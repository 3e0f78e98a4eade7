// Helpers for lists and keyed tables: iterating in the order of keys, searching, pairing and
// removing.
#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

using KeyOrder = Fn<bool(const Value& first, const Value& second)>;

// All entries sorted by key: numbers before texts, both ascending, unless there is a comparator.
std::vector<Table::Entry> spairs(const Table& map, const KeyOrder& comparator = {});
// The keys in the order of `spairs`. With `strOrder`, each value must be a record, and its position
// is stored in its field of that name.
std::vector<Key> VornDSortHashTable(const Table& map, const KeyOrder& comparator = {},
                                    std::string_view strOrder = {});
// The values in the order of their keys, as a list.
Table VornDSortMessTable(const Table& tb);

// Returns the list without the element at `pos`, by default the last one. Returns the list itself
// if there is no such element.
Value VornDRemoveTableEx(const Value& tab, std::optional<int> pos = {});

struct ListSearch {
  bool isFound = false;
  int index = 0;  // position of the value, or of the first element of `data` that is missing
  explicit operator bool() const { return isFound; }
};
// Whether `dataList` contains `data`, which is a number, a text or a list of them.
ListSearch VornDisInList(const Value& data, const Value& dataList);

struct PairedList {
  bool isDone = false;
  Value records;  // [{key, value}], or the argument itself on failure
};
// Converts a flat list of alternating keys and values to records.
PairedList VornDchangeToMap(const Value& list);

// `VornDDeepClone` returns a deep copy, in which a table that occurs twice is copied once.
// `VornDReverseTab` returns such a copy of a list in reverse order.
Value VornDDeepClone(const Value& value);
Table VornDReverseTab(const Table& list);

// Remove every element for which the condition holds, or only the first, in place.
void VornDRemoveFromArray(Table arr, const Fn<bool(const Value& element)>& conFun,
                          bool removeOne = false);
void VornDRemoveFromTable(Table tab, const Fn<bool(Key key, const Value& value)>& conFun,
                          bool removeOne = false);

// Logs a table and everything in it, one line per entry.
void printTable(const Table& table);
