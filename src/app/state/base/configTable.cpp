#include "app/state/base/configTable.h"

#include "app/common/language/i18n.h"
#include "engine/base/log.h"
#include "engine/system/json.h"
#include "engine/system/readAgain.h"

namespace {

std::string fileOf(std::string_view name) { return "config/" + std::string(name) + ".json"; }

// All tables read so far, by file. Never freed, as readers are used until the process ends.
Table& readTables() {
  static auto* tables = new Table;
  return *tables;
}

// Every valid table has rows. One with only plain values is damaged and is treated as empty.
Table readRows(const std::string& file) {
  Table rows = json::readFile(file);
  if (rows.isEmpty()) return rows;
  for (const Table::Entry& e : rows)
    if (e.value.isTable()) return rows;
  logError(file + ": there are no rows");
  return {};
}

// A changed file replaces the contents of its table in place; a broken file leaves them unchanged.
const ReadAgain changedTables("config/", [](const std::vector<std::string>& names) {
  for (const std::string& name : names) {
    if (!readTables().has(name)) continue;
    Table rows = readTables()[name].table(), changed = readRows(name);
    if (changed.isEmpty()) continue;
    rows.clear();
    rows.merge(changed);
  }
});

}  // namespace

const Table& ConfigTable::rows() const {
  if (!rows_) {
    std::string file = fileOf(name_);
    if (!readTables().has(file)) readTables().set(file, readRows(file));
    rows_ = new Table(readTables()[file].table());
  }
  return *rows_;
}

std::string configText(std::string_view prefix, const Value& id) {
  return i18n(std::string(prefix) + id.text());
}
