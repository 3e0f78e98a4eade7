#include "app/state/heroes/petRead.h"

#include "app/state/base/configTable.h"

List<PetBase> petRead::baseInfo() {
  static const ConfigTable pets("pet");
  List<PetBase> rows;
  for (const Table::Entry& e : pets.rows()) {
    Table row = e.value.table().copy();
    row.set("petID", Value(e.key).integer());
    rows.push(row);
  }
  return rows;
}
