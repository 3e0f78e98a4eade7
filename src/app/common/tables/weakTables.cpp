#include <algorithm>
#include <string_view>
#include <unordered_map>

#include "app/common/tables/utilTables.h"
#include "engine/scene/stage.h"

// Values are reference-counted wherever they are held, so a table can't hold one weakly. Instead,
// once per frame, weak tables release everything that only they still hold.
namespace {

std::vector<Value>& weakTables() {
  static auto* tables = new std::vector<Value>;
  return *tables;
}

const void* identityOf(const Value& v) { return v.isTable() ? v.table().identity() : v.object(); }

bool canBeLetGo(const Value& v) { return v.isTable() || v.isObject(); }

void letGo() {
  std::erase_if(weakTables(), [](const Value& t) { return t.holders() == 1; });
  std::unordered_map<const void*, int> heldWeakly;
  for (const Value& t : weakTables())
    for (const Table::Entry& entry : t.table())
      if (canBeLetGo(entry.value)) ++heldWeakly[identityOf(entry.value)];
  for (const Value& t : weakTables())
    for (const Table::Entry& entry : t.table()) {
      // `entry` is a copy and holds a reference of its own, hence the - 1 below.
      if (!canBeLetGo(entry.value)) continue;
      int& weakly = heldWeakly[identityOf(entry.value)];
      if (entry.value.holders() - 1 > weakly) continue;
      --weakly;
      t.table().set(entry.key, nullptr);
    }
}

}  // namespace

Table table::leak(Table t, std::string_view mode) {
  // Keys can't refer to objects, so only values need this.
  if (mode.find('v') == mode.npos) return t;
  [[maybe_unused]] static const bool isStepped =
      (Stage::get().addStep([](double) { letGo(); }), true);
  std::vector<Value>& tables = weakTables();
  if (std::find(tables.begin(), tables.end(), Value(t)) == tables.end()) tables.push_back(t);
  return t;
}
