/*
 * Regroups the records of configuration tables by field or filter, merges tables, and keeps a
 * short log in memory. The functions that take field names check them with checkProps first, then
 * file the records, with tableAt creating inner tables on demand. Much of this relies on copies of
 * a Table sharing their entries, so changing a copy changes the table it came from. The log is
 * filled by print and read by getLoginFailType.
 */
#include <algorithm>

#include "app/common/rules/playerHooks.h"
#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/utilText.h"
#include "app/common/tables/pairsOf.h"
#include "engine/base/callTrace.h"
#include "engine/base/error.h"
#include "engine/base/log.h"
#include "engine/system/clock.h"
#include "engine/system/json.h"

namespace {

// Used in place of a field's name for the record's own key in the collection.
constexpr std::string_view kTableKey = "TABLE_KEY";
constexpr int kMostLogEntries = 200;

[[noreturn]] void refuse(const char* who, const std::string& why) {
  throw Error("serviceFunctions." + std::string(who) + ", " + why);
}

// Checks the names of the fields, and the fields in the first record only: the records of a
// configuration table are alike.
void checkProps(const char* who, const Table& formData,
                std::initializer_list<std::string_view> props, bool takesTableKey = false) {
  // The names are checked before the records, so an empty name is refused even when the table has
  // no records.
  for (std::string_view prop : props)
    if (prop.empty()) refuse(who, "the name of a field is missing");
  for (auto [key, record] : formData) {
    for (std::string_view prop : props) {
      Value value = record[prop];
      // The record's own key is not one of its fields, so looking it up in the record would
      // wrongly fail the check.
      bool isOwnKey = takesTableKey && prop == kTableKey;
      if (!isOwnKey && !value.isNumber() && !value.isText()) {
        refuse(who, "the field " + std::string(prop) + " holds neither a number nor a text");
      }
    }
    return;
  }
}

void sort(Table& list, const serviceFunctions::Order& order) {
  if (!order) return;
  std::vector<Value> values = list.values();
  // The stable sort keeps records that compare equal in their previous order. It works on a copy
  // of the values, which then go back to positions 1 to n, so the table must be a plain list.
  std::stable_sort(values.begin(), values.end(),
                   [&](const Value& a, const Value& b) { return order(a, b); });
  for (std::size_t i = 0; i < values.size(); ++i) list.set(i + 1, std::move(values[i]));
}

// The returned table is the one held by the map, so whatever the caller adds to it appears in the
// map too. A value that is not a table is replaced.
Table tableAt(Table& map, Key key) {
  Value found = map[key];
  if (found.isTable()) return found.table();
  Table fresh;
  map.set(key, fresh);
  return fresh;
}

}  // namespace

Table serviceFunctions::tableFormat(const Table& t, const std::vector<Key>& keys) {
  // Without keys the table comes back as it is. This also keeps the width from being zero in the
  // remainder below.
  if (keys.empty()) return t;
  int width = int(keys.size());
  if (t.size() % width != 0) {
    throw Error(string::format("配置表和分割数不对应%s %s",
                               {json::write(t), json::write(Table::listOf(keys))}));
  }
  Table records;
  // Table positions start at 1 but the keys at 0. With the keys id and num, the list 1, 10, 2, 20
  // becomes the records {id 1, num 10} and {id 2, num 20}.
  for (int first = 1; first <= t.size(); first += width) {
    Table record;
    for (int i = 0; i < width; ++i) record.set(keys[i], t[first + i]);
    records.push(record);
  }
  return records;
}

Table serviceFunctions::tableFormatToMap(const Table& t) {
  if (t.size() % 2 != 0) {
    throw Error(string::format("配置表和分割数不对应%s", {json::write(t)}));
  }
  Table map;
  for (const auto& [key, value] : pairsOf(t)) map.set(Key::of(key), value);
  return map;
}

// Builds a map of maps: by type and level, a record with type 2 and level 5 lands at groups[2][5].
// If two records share both keys, the one visited last stays.
Table serviceFunctions::doubleKeyDictionary(const Table& formData, std::string_view first_prop,
                                            std::string_view second_prop) {
  checkProps("doubleKeyDictionary", formData, {first_prop, second_prop}, true);
  Table groups;
  for (auto [key, record] : formData) {
    auto keyBy = [&, key = key, record = record](std::string_view prop) {
      return prop == kTableKey ? key : Key::of(record[prop]);
    };
    // A record without a usable first key is left out. This can happen because checkProps looks at
    // the first record only.
    if (Key first = keyBy(first_prop)) tableAt(groups, first).set(keyBy(second_prop), record);
  }
  return groups;
}

// When several records hold the same value in the field, the one visited last replaces the others;
// singleKeyList keeps them all.
Table serviceFunctions::singleKeyDictionary(const Table& formData, std::string_view prop) {
  checkProps("singleKeyDictionary", formData, {prop});
  Table map;
  for (auto [key, record] : formData) map.set(Key::of(record[prop]), record);
  return map;
}

Table serviceFunctions::singleKeyList(const Table& formData, std::string_view prop,
                                      const Order& sortFunc) {
  checkProps("singleKeyList", formData, {prop});
  Table groups;
  for (auto [key, record] : formData)
    if (Key group = Key::of(record[prop])) tableAt(groups, group).push(record);
  for (auto [key, group] : groups) {
    // Sorting this copy also orders the group inside the result, since both share their entries.
    Table list = group.table();
    sort(list, sortFunc);
  }
  return groups;
}

Table serviceFunctions::tableFilter_list(const Table& formData, const Filter& filterFunc,
                                         const Order& sortFunc) {
  Table list;
  for (auto [key, record] : formData)
    if (filterFunc(record, key)) list.push(record);
  sort(list, sortFunc);
  return list;
}

Table serviceFunctions::tableFilter_map(const Table& formData, const Filter& filterFunc,
                                        std::string_view prop) {
  checkProps("tableFilter_map", formData, {prop});
  Table map;
  for (auto [key, record] : formData)
    if (filterFunc(record, key)) map.set(Key::of(record[prop]), record);
  return map;
}

// Tries positions 1 to n in order and returns the first match, or an empty value if none matches.
// An empty table throws instead.
Value serviceFunctions::tableSome(const Table& formData, const Filter& matchFunc) {
  if (formData.isEmpty()) refuse("tableSome", "传入的表格不是列表");
  for (int i = 1; i <= formData.size(); ++i)
    if (matchFunc(formData[i], i)) return formData[i];
  return {};
}

Table serviceFunctions::mapConvertArrayAndSort(const Table& map, const Order& sortFun) {
  Table list;
  for (auto [key, value] : map) list.push(value);
  sort(list, sortFun);
  return list;
}

// Changes the caller's table although dest is passed by value. Merging {a: {y: 2}} into {a: {x:
// 1}} gives {a: {x: 1, y: 2}}.
void serviceFunctions::deepMerge(Table dest, const Table& src) {
  for (auto [key, value] : src) {
    Value old = dest[key];
    // A plain value overwrites whatever was there, even a table. A table that fills a gap is
    // stored without a deep copy, so dest and src then share it.
    if (!value.isTable() || old.isNothing()) {
      dest.set(key, value);
    } else if (old.isTable()) {
      deepMerge(old.table(), value.table());
    } else {
      // A table does not replace a plain value: the old value stays.
      logNote("serviceFunctions.deepMerge type not same");
    }
  }
}

Value serviceFunctions::getModule(std::string_view moduleName) {
  return playerHooks().module(moduleName);
}

Table& serviceFunctions::log() {
  // Created on the first call and never destroyed, so the log stays usable while other static
  // objects are torn down.
  static auto* entries = new Table;
  return *entries;
}

void serviceFunctions::print(const Args& args) {
  std::string line, entry = numberText(deviceSeconds());
  for (const Value& arg : args) {
    // Comparing addresses finds the first argument, which gets no tab before it. The log line
    // shows empty values too, while the stored entry skips them and joins the rest without
    // separators.
    line += (&arg == &args.front() ? "" : "\t") + tostring(arg);
    if (!arg.isNothing()) entry += tostring(arg);
  }
  logNote(line);
  while (log().size() > kMostLogEntries) log().remove(1);
  log().push(entry);
}

std::string serviceFunctions::getLoginFailType(const Value& failType) {
  std::string text = tostring(failType) + ":";
  for (int i = 1; i <= log().size(); ++i) {
    text += " " + std::to_string(i) + " " + log()[i].text() + "\r\n";
  }
  return text;
}

void serviceFunctions::exception(std::string_view errorMessage) {
  const std::string frame(59, '=');
  logNote(frame);
  logNote("EXCEPTION: " + std::string(errorMessage) + "\n");
  logNote(callTrace(1));
  logNote(frame);
}
