/*
 * Compares, slices, merges and diffs tables, and reads or writes them along dotted paths. A Table
 * is a handle to shared content, so functions such as merge, removeEmpty and setByPath change the
 * caller's table although they take it by value, whereas slice, reverse and diff build new ones.
 * Nested tables are handled by recursion.
 */
#include "app/common/tables/utilTables.h"

#include <algorithm>

#include "app/common/tables/dottedPath.h"
#include "engine/base/error.h"
#include "engine/system/digest.h"
#include "engine/system/json.h"

Table util::getOrCreateTable(Table target, Key key) {
  Value found = target[key];
  // A false value counts as missing and is replaced by a new table.
  if (found.isTrue()) return found.table();
  Table fresh;
  target.set(key, fresh);
  return fresh;
}

bool util::isInArray(const Table& array, const Value& obj) {
  const std::vector<Value>& values = array.values();
  return !obj.isNothing() && std::find(values.begin(), values.end(), obj) != values.end();
}

bool util::tableEquals(const Value& o1, const Value& o2) {
  return o1 == o2 || (o1.isTable() && o2.isTable() && o1.table().hasSameContent(o2.table()));
}

bool table::compare(const Table& t1, const Table& t2) { return t1.hasSameContent(t2); }

Table table::slice(const Value& t, const Value& start, std::optional<int> count) {
  Table part;
  if (!t.isTable() || !start.isNumber()) return part;
  Table whole = t.table();
  // The end is computed as a double, so a large start or count can't overflow, and is cut to the
  // size. A start below 1 still uses up the count: -1 with a count of 3 ends at 1 and yields only
  // the first element.
  double last = std::min<double>(start.num() + count.value_or(whole.size()) - 1, whole.size());
  for (int i = std::max(1, start.integer()); i <= last; ++i) part.push(whole[i]);
  return part;
}

void table::removeAll(Table t) { t.clear(); }

Table table::reverse(const Table& t) {
  Table reversed;
  for (int i = t.size(); i >= 1; --i) reversed.push(t[i]);
  return reversed;
}

bool table::isnotempty(const Value& t) { return t.isTable() && !t.table().isEmpty(); }
bool table::isempty(const Value& t) { return !isnotempty(t); }

Table table::merge(Table dest, const Table& src) {
  for (auto [key, value] : src) {
    if (!value.isTable()) {
      dest.set(key, value);
      continue;
    }
    // Any other value in the way gives way to an empty table: merging {a={b=2}} into {a=1} gives
    // {a={b=2}}. Filling a new table also keeps dest from sharing the nested table of src.
    if (!dest[key].isTable()) dest.set(key, Table());
    merge(dest[key].table(), value.table());
  }
  return dest;
}

Table table::pickupkv(const Value& t, Key keyname, Key valuename) {
  Table map;
  for (const Value& record : t.table().values()) {
    Value key = record[keyname], value = record[valuename];
    // Records whose key or value is missing or false are skipped; if a key repeats, the last
    // record wins.
    if (key.isTrue() && value.isTrue()) map.set(Key::of(key), value);
  }
  return map;
}

Table table::replaceSameKey(Table src, const Table& dest) {
  for (auto [key, value] : dest)
    if (src[key].isTrue()) src.set(key, value);
  return src;
}

Table table::removeEmpty(Table t) {
  // The inner call runs before the test, so a table that becomes empty goes too: {a={b={}}} ends
  // up as {}.
  for (auto [key, value] : t)
    if (value.isTable() && removeEmpty(value.table()).isEmpty()) t.set(key, nullptr);
  return t;
}

Value table::randomset(const Value& t, const Value& num, bool stilltable) {
  // If no fewer elements are asked for than there are, the result is the caller's own table, not a
  // copy.
  Value chosen = t;
  int size = t.table().size();
  if (t.isTable() && num.isNumber() && num.num() < size) {
    // Drawing overwrites elements, so it works on a copy.
    Table rest = t.table().copy(), drawn;
    for (int i = 0; i < num.num(); ++i) {
      // The last element replaces the drawn one, and the range to draw from shrinks by one.
      int place = int(Random::whole(1, size - i));
      drawn.push(rest[place]);
      rest.set(place, rest[size - i]);
    }
    chosen = drawn;
  }
  bool isSingle = !stilltable && num == 1 && chosen.table().size() == 1;
  return isSingle ? chosen.table()[1] : chosen;
}

namespace {

Value copied(const Value& value) { return value.isTable() ? value.table().deepCopy() : value; }

struct Changes {
  Table add, modify, removed;
};

// Compares entry by entry and descends where both sides hold a table. From {a=1, b=2, c={x=1}} to
// {a=1, b=3, c={x=1, y=2}} it finds the addition {c={y=2}} and the modification {b=3}. Nested
// results are entered even when empty; diff strips those.
Changes changesBetween(const Table& dest, const Table& src, bool ignorDelete) {
  Changes all;
  for (auto [key, value] : src) {
    Value old = dest[key];
    if (value.isTable() && old.isTable()) {
      Changes inner = changesBetween(old.table(), value.table(), ignorDelete);
      all.add.set(key, inner.add);
      all.modify.set(key, inner.modify);
      all.removed.set(key, inner.removed);
    } else if (old.isNothing()) {
      // Copied deeply, because diff removes empty tables from the result and would otherwise
      // remove them from src as well.
      all.add.set(key, copied(value));
    } else if (!(old == value)) {
      all.modify.set(key, copied(value));
    }
  }
  if (ignorDelete) return all;
  for (auto [key, old] : dest)
    if (!src.has(key)) all.removed.set(key, copied(old));
  return all;
}

}  // namespace

Table table::diff(const Table& dest, const Table& src, bool group, bool ignorDelete) {
  // Without group the result depends on src alone; dest and ignorDelete play no part.
  if (!group) return removeEmpty(src.deepCopy());
  Changes changes = changesBetween(dest, src, ignorDelete);
  return removeEmpty(
      Table{{"add", changes.add}, {"modify", changes.modify}, {"delete", changes.removed}});
}

Value table::getByPath(const Table& t, std::string_view path) {
  if (path.empty()) return t;
  std::vector<PathSegment> segments = pathSegments(path);
  if (segments.size() == 1) return t[path];
  Value found = t;
  for (const PathSegment& segment : segments) {
    // A segment is tried as a number first, and as a name only if nothing is stored under the
    // number.
    Value inner = found[segment.number];
    found = inner.isNothing() ? found[Key::known(segment.name)] : inner;
    // In a path of several segments false counts as missing, even at the last one.
    if (!found.isTrue()) return {};
  }
  return found;
}

void table::setByPath(Table t, std::string_view path, const Value& value) {
  if (path.empty()) return;
  std::vector<PathSegment> segments = pathSegments(path);
  Key last = segments.back().key();
  segments.pop_back();
  for (const PathSegment& segment : segments) {
    Value inner = t[segment.key()];
    // Only a missing or false value may be replaced by a table. An error leaves the content
    // unchanged, because once one table has been created, the rest of the path is missing too and
    // can't fail here.
    if (inner.isTrue() && !inner.isTable()) {
      throw Error("table.setByPath() no table stands at " + std::string(segment.name));
    }
    t = util::getOrCreateTable(t, segment.key());
  }
  t.set(last, value);
}

std::string gTable2str(const Value& tab) { return json::write(tab); }
