#include "app/state/configTable.h"

#include "app/common/i18n.h"
#include "engine/json.h"

const Table& ConfigTable::rows() const {
  // Never freed: readers are asked until the very end.
  if (!rows_) rows_ = new Table(json::readFile("config/" + std::string(name_) + ".json"));
  return *rows_;
}

std::string configText(std::string_view prefix, const Value& id) {
  return i18n(std::string(prefix) + id.text());
}
