// Access to the tables of the game's configuration, res/config/<name>.json, for the readers built
// on them.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

// A table is read when first used and kept for the whole run. Readers return copies of anything
// that callers may change.
class ConfigTable {
 public:
  constexpr explicit ConfigTable(const char* name) : name_(name) {}

  const Table& rows() const;
  // The row of an id, which may be a number or its text; an empty table when there is none.
  Table row(const Value& id) const { return rows().byId(id).table(); }
  bool has(const Value& id) const { return rows().byId(id).isTable(); }
  // A column of a row; nothing when either is missing.
  Value value(const Value& id, Key column) const { return rows().byId(id)[column]; }

 private:
  const char* name_;
  mutable const Table* rows_ = nullptr;
};

// The text whose key is a prefix followed by an id, such as "armyName_" and 412.
std::string configText(std::string_view prefix, const Value& id);
