/*
 * Turns a table keyed by id into a list of rows.
 */
#include "app/facade/army/warBonusUser.h"

Table WarBonusUser::parseWarData(const Table& rspData) {
  Table bonuses;
  for (const Table::Entry& e : rspData)
    if (e.value.num() != 0) bonuses.push(Table{{"id", Value(e.key).num()}, {"value", e.value}});
  return bonuses;
}
