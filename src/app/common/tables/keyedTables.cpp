/*
 * Sorts, searches, converts, trims and logs tables. `spairs` copies the entries and sorts them by
 * key, and the two `VornDSort` functions take their order from it. The functions that accept a
 * `Value` hand back unsuitable input or report a failed result instead of throwing on a type
 * mismatch. The two `VornDRemoveFrom` functions change the table they are given, whereas
 * `VornDRemoveTableEx` builds a new one.
 */
#include "app/common/tables/keyedTables.h"

#include <algorithm>

#include "app/common/strings/utilText.h"
#include "app/common/tables/pairsOf.h"
#include "engine/base/log.h"
#include "engine/system/json.h"

namespace {

bool isBefore(const Value& a, const Value& b) {
  if (a.isNumber() != b.isNumber()) return a.isNumber();
  return a.isNumber() ? a.num() < b.num() : a.view() < b.view();
}

// Quoting texts keeps the key 1, logged as [1], apart from the key "1", logged as ["1"].
std::string quoted(const Value& value) {
  return value.isText() ? json::write(value) : tostring(value);
}

void printEntries(const Table& table, const std::string& indentation) {
  for (auto [key, value] : table) {
    std::string line = indentation + "[" + quoted(Value(key)) + "] = ";
    if (!value.isTable()) {
      logNote(line + quoted(value) + ",");
      continue;
    }
    logNote(line + "{");
    printEntries(value.table(), indentation + "    ");
    logNote(indentation + "},");
  }
}

}  // namespace

std::vector<Table::Entry> spairs(const Table& map, const KeyOrder& comparator) {
  std::vector<Table::Entry> entries;
  for (const Table::Entry& entry : map) entries.push_back(entry);
  std::stable_sort(entries.begin(), entries.end(),
                   [&](const Table::Entry& a, const Table::Entry& b) {
                     Value first(a.key), second(b.key);
                     return comparator ? comparator(first, second) : isBefore(first, second);
                   });
  return entries;
}

std::vector<Key> VornDSortHashTable(const Table& map, const KeyOrder& comparator,
                                    std::string_view strOrder) {
  std::vector<Key> keys;
  for (const Table::Entry& entry : spairs(map, comparator)) {
    keys.push_back(entry.key);
    // The key has just been added, so the size is its position counted from 1.
    if (!strOrder.empty()) entry.value.table().set(strOrder, keys.size());
  }
  return keys;
}

Table VornDSortMessTable(const Table& tb) {
  Table values;
  for (const Table::Entry& entry : spairs(tb)) values.push(entry.value);
  return values;
}

Value VornDRemoveTableEx(const Value& tab, std::optional<int> pos) {
  if (!tab.isTable()) return tab;
  long long last = 0;
  // The highest numeric key counts as the length, so gaps in the list don't shorten it.
  for (auto [key, value] : tab.table()) last = std::max(last, key.number());
  long long removed = pos.value_or(last);
  if (removed > last || removed <= 0) return tab;
  Table rest;
  // Positions from `removed` on read one place further. With {a, b, c} and `pos` 2, `last` is 3,
  // place 1 takes a, place 2 takes c, and the result is {a, c}.
  for (long long i = 1; i < last; ++i) rest.set(i, tab[i < removed ? i : i + 1]);
  return rest;
}

ListSearch VornDisInList(const Value& data, const Value& dataList) {
  if (!dataList.isTable()) {
    logNote("dataList is not a table value !");
    return {};
  }
  if (data.isNumber() || data.isText()) {
    const std::vector<Value>& list = dataList.table().values();
    auto found = std::find(list.begin(), list.end(), data);
    if (found == list.end()) return {};
    return {true, int(found - list.begin()) + 1};
  }
  if (!data.isTable()) {
    logNote("data is invalid !");
    return {};
  }
  int index = 0;
  // Each number or text is looked up by a recursive call, and other elements are skipped. With {1,
  // 9} in {1, 2}, the 9 is missing and the result is {false, 2}. An empty `data` list counts as
  // found.
  for (const Value& element : data.table().values()) {
    ++index;
    bool isSearched = element.isNumber() || element.isText();
    if (isSearched && !VornDisInList(element, dataList)) return {false, index};
  }
  return {true, 0};
}

PairedList VornDchangeToMap(const Value& list) {
  if (!list.isTable()) {
    logNote("list is not a table value !");
    return {false, list};
  }
  const Table flat = list.table();
  if (flat.size() % 2 != 0) {
    logNote("list is invalid !");
    return {false, list};
  }
  Table records;
  // {"gold", 5, "gem", 2} becomes two records, with key "gold" and value 5, then key "gem" and
  // value 2.
  for (const auto& [key, value] : pairsOf(flat))
    records.push(Table{{"key", key}, {"value", value}});
  return {true, records};
}

Value VornDDeepClone(const Value& value) {
  return value.isTable() ? Value(value.table().deepCopy()) : value;
}

Table VornDReverseTab(const Table& list) {
  std::vector<Value> elements = list.deepCopy().values();
  std::reverse(elements.begin(), elements.end());
  return Table::listOf(elements);
}

void VornDRemoveFromArray(Table arr, const Fn<bool(const Value&)>& conFun, bool removeOne) {
  for (int i = 1; i <= arr.size();) {
    if (!conFun(arr[i])) {
      ++i;
      continue;
    }
    // `i` stays put, because the next element moves into this place and must be tested too.
    arr.remove(i);
    if (removeOne) return;
  }
}

void VornDRemoveFromTable(Table tab, const Fn<bool(Key, const Value&)>& conFun, bool removeOne) {
  // Keys are collected first so that the table doesn't change while it is iterated.
  std::vector<Key> removed;
  for (auto [key, value] : tab) {
    if (!conFun(key, value)) continue;
    removed.push_back(key);
    if (removeOne) break;
  }
  for (Key key : removed) tab.set(key, {});
}

void printTable(const Table& table) { printEntries(table, ""); }
