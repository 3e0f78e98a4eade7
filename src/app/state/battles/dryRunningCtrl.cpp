/*
 * Fills the gaps in a duel's data from the outside in, since each table must exist before its own
 * fields can be checked.
 */
#include "app/state/battles/dryRunningCtrl.h"

#include "app/state/base/moduleOperations.h"

PLAYER_MODULE(dryRunningCtrl);
MODULE_OPERATION(dryRunningCtrl, processMailTable);

namespace {

// Also replaces a field that holds something other than a table.
void setWhereMissing(Table table, const char* field, const Value& value) {
  if (!table[field].isTable()) table.set(field, value);
}

}  // namespace

void dryRunningCtrl::processMailTable(const Table& mailData) {
  Table mail = mailData;
  setWhereMissing(mail, "data", Table());
  Table data = mail["data"].table();
  setWhereMissing(data, "battleInfo", Table());
  Table battle = data["battleInfo"].table();
  for (const char* armies : {"attackArmyInfo", "defenceArmyInfo"}) {
    setWhereMissing(battle, armies, Table());
    Table list = battle[armies].table();
    // An empty list gets one army without details, so that its first entry can be read.
    if (list.size() == 0) list.push(Table{{"detailInfo", Table()}});
  }
  setWhereMissing(data, "playerInfo1", Table());
  setWhereMissing(data, "playerInfo2", Table());
}
