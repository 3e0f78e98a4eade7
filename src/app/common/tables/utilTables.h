// Tables: comparing, merging, slicing and picking, their text form, and access to fields by dotted
// path.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

namespace util {

Table getOrCreateTable(Table target, Key key);
bool isInArray(const Table& array, const Value& obj);
// Whether both have the same content, including that of nested tables.
bool tableEquals(const Value& o1, const Value& o2);

// ---- as text (utilTablesText.cpp)

// Writes a table as text, such as {[1]=1,["a"]={}}. It may contain numbers, texts, bools and
// tables; anything else raises an error. A table that occurs more than once is listed after the
// last brace, and such a text can't be read back.
std::string serialize(const Table& t);
// Reads a text that `serialize` has written; returns nothing for any other text.
std::optional<Table> unserialize(std::string_view str);

}  // namespace util

// Returns lines that describe a value and everything in it, each table once.
std::vector<std::string> vardump(const Value& object, const Value& label = "<var>");

namespace table {

bool compare(const Table& t1, const Table& t2);
Table slice(const Value& t, const Value& start, std::optional<int> count = {});
void removeAll(Table t);
Table reverse(const Table& t);
bool isnotempty(const Value& t);
bool isempty(const Value& t);
// Copies the entries of `src` into `dest`, and merges nested tables with those already there.
Table merge(Table dest, const Table& src);
// Maps the field `keyname` of each record to its field `valuename`.
Table pickupkv(const Value& t, Key keyname, Key valuename);
// Replaces values in `src` by those of `dest`, but adds no keys.
Table replaceSameKey(Table src, const Table& dest);
// Removes empty nested tables, the innermost first.
Table removeEmpty(Table t);
// Makes `t` release the tables and objects in it that nothing else holds any more, if `mode` is "v"
// or "kv".
Table leak(Table t, std::string_view mode);
// Returns `num` elements drawn at random, or the whole table if it has no more than that. A single
// element is returned without a list, unless `stilltable`.
Value randomset(const Value& t, const Value& num = 1, bool stilltable = false);
// Returns a copy of `src` without its empty tables or, with `group`, the changes that lead from
// `dest` to `src`, as {add, modify, delete}.
Table diff(const Table& dest, const Table& src, bool group = false, bool ignorDelete = false);

// ---- by path: "a.b.[2].c"

Value getByPath(const Table& t, std::string_view path);
// Creates missing tables along the way.
void setByPath(Table t, std::string_view path, const Value& value);

}  // namespace table

inline bool VornDTableIsNotNull(const Value& t) { return !t.table().isEmpty(); }

// The value as JSON.
std::string gTable2str(const Value& tab);
