// The tables of the game's configuration, res/config/<name>.json, for the readers over them.
#pragma once

#include <string>
#include <string_view>

#include "engine/base/value.h"

// A table is read at first use and stays for the run. Readers hand out copies of what callers may
// change.
class ConfigTable {
 public:
  constexpr explicit ConfigTable(const char* name) : name_(name) {}

  const Table& rows() const;
  // The row of an id that may be a number or its text; an empty one when there is none.
  Table row(const Value& id) const { return rows().byId(id).table(); }
  bool has(const Value& id) const { return rows().byId(id).isTable(); }
  // A column of a row; nothing when either is missing.
  Value value(const Value& id, Key column) const { return rows().byId(id)[column]; }

 private:
  const char* name_;
  mutable const Table* rows_ = nullptr;
};

// The text under a key made of a prefix and an id: "armyName_" and 412.
std::string configText(std::string_view prefix, const Value& id);
