/*
 * Stores what an alliance owns when asked to keep it, and puts it back later. The kept tables have
 * no names, only places in the order of the features with getOwned, so keep and bringOut must walk
 * through the same features in the same order.
 */
#include "app/state/alliance/allianceEstates.h"

#include "app/state/alliance/allianceChange.h"

namespace {

// Whoever holds the table, or one inside, sees the new content.
void refill(Table table, const Table& content) {
  // Holds on to the inner tables while the outer one is cleared, so they can be refilled and put
  // back instead of being replaced.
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

}  // namespace

void allianceEstates::keep(long long aid) {
  Table owned;
  for (const AllianceChange* change : FeatureEntry<AllianceChange>::all())
    if (change->getOwned) owned.push(change->getOwned().deepCopy());
  kept_.setById(aid, owned);
}

void allianceEstates::bringOut(long long aid) {
  if (kept_.isEmpty()) return;  // he was in none before
  const Table owned = kept_.byId(aid).table();
  // Counts only features with getOwned, as keep does; counting the others would hand tables to the
  // wrong feature.
  int place = 0;
  for (const AllianceChange* change : FeatureEntry<AllianceChange>::all()) {
    if (!change->getOwned) continue;
    // Empties the feature first, so one without a kept table starts with nothing from the former
    // alliance.
    change->founded();
    if (owned[++place].isTable()) refill(change->getOwned(), owned[place].table());
  }
}
