// Tables: comparing, merging, cutting and picking, their form as text, and their fields by a dotted
// path. "Present" is all but nothing and false.
#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/value.h"

namespace util {

// The table at the key; a new one is put there when nothing is.
Table getOrCreateTable(Table target, Key key);
bool isInArray(const Table& array, const Value& obj);
// The same content, with that of the tables inside.
bool tableEquals(const Value& o1, const Value& o2);

// ---- as text (utilTablesText.cpp)

// {[1]=1,["a"]={}} with numbers, texts, bools and tables. Raises an error for anything else. A
// table that is met again is told behind the last brace, and such a text isn't read back.
std::string serialize(const Table& t);
// Reads such a text; any other gives nothing.
std::optional<Table> unserialize(std::string_view str);

}  // namespace util

// Lines that show a value with all that it holds, each table once.
std::vector<std::string> vardump(const Value& object, const Value& label = "<var>");

namespace table {

bool compare(const Table& t1, const Table& t2);
Table slice(const Value& t, const Value& start, std::optional<int> count = {});
void removeAll(Table t);
Table reverse(const Table& t);
bool isnotempty(const Value& t);
bool isempty(const Value& t);
// Copies src into dest, tables into the tables that stand there.
Table merge(Table dest, const Table& src);
// A map from one field of each record to another.
Table pickupkv(const Value& t, Key keyname, Key valuename);
// Takes over only what src has already.
Table replaceSameKey(Table src, const Table& dest);
// Drops the empty tables inside, the deepest first.
Table removeEmpty(Table t);
// Makes t let go of the tables and objects in it ("v", "kv") that nobody else holds any more.
Table leak(Table t, std::string_view mode);
// `num` elements drawn at random; the whole table when it has no more. A single one comes alone
// unless `stilltable`.
Value randomset(const Value& t, const Value& num = 1, bool stilltable = false);
// What src holds in the form of dest; with `group` {add, modify, delete}, what changed from dest to
// src.
Table diff(const Table& dest, const Table& src, bool group = false, bool ignorDelete = false);

// ---- by path: "a.b.[2].c"

Value getByPath(const Table& t, std::string_view path);
// Makes the tables on the way that are missing.
void setByPath(Table t, std::string_view path, const Value& value);

}  // namespace table

inline bool VornDTableIsNotNull(const Value& t) { return !t.table().isEmpty(); }

// The value as JSON.
std::string gTable2str(const Value& tab);
