#include "app/realm/alliance/estates.h"

#include "app/state/alliance/allianceChange.h"
#include "app/state/base/records.h"

namespace {

// Replaces the table's content in place, so that code that holds the table, or a table in it, sees
// the new content.
void refill(Table table, const Table& content) {
  const Table before = table.copy();
  table.clear();
  for (const Table::Entry& e : content) {
    const Value held = before[e.key];
    if (held.isTable() && e.value.isTable()) {
      refill(held.table(), e.value.table());
      table.set(e.key, held);
    } else {
      table.set(e.key, e.value);
    }
  }
}

// What the player's former alliances own, by alliance and topic.
Table kept() {
  Table all = records("alliances");
  if (!all.has("estates")) all.set("estates", Table());
  return all["estates"].table();
}

}  // namespace

void estates::keep(long long aid) {
  Table owned;
  for (const AllianceChange* change : FeatureEntry<AllianceChange>::all())
    if (change->getOwned) owned.set(change->topic, change->getOwned().deepCopy());
  kept().setById(aid, owned);
}

void estates::bringOut(long long aid) {
  if (kept().isEmpty()) return;  // the player hasn't been in an alliance before
  const Table owned = kept().byId(aid).table();
  for (const AllianceChange* change : FeatureEntry<AllianceChange>::all()) {
    if (!change->getOwned) continue;
    change->founded();
    const Value content = owned[change->topic];
    if (content.isTable())
      refill(change->getOwned(), content.table());
    else if (change->met)
      change->met();
  }
}

Table estates::left(Key topic) {
  Table owned;
  for (const Table::Entry& former : kept()) owned.set(former.key, former.value[topic]);
  return owned;
}
