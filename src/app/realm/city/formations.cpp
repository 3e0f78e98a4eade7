// The formations that the player has saved.

#include "app/realm/base/rule.h"
#include "app/state/city/armyCtrl.h"

namespace {

// Formation `n`, which is empty until it is first saved.
Table formation(int n) {
  Table all = records("army")["compiles"].table();
  if (!all.byId(n).isTable()) all.setById(n, Table());
  return all.byId(n).table();
}

const Rule tell(armyCtrl::getArmyCompile, [](int n) -> Answer {
  return {"MESSAGE_ARMY_TEAMORGANIZE_BACKDATA", formation(n).deepCopy(), n};
});

const Rule save(armyCtrl::setArmyCompile,
                [](const Table& countsById, int n, const Table& heroes, bool autoHero,
                   const Table& runePages, const Table& pets) -> Answer {
                  Table army;
                  for (const Table::Entry& e : countsById) army.set(e.key.text(), e.value);
                  formation(n).merge({{"redata", army},
                                      {"reHeros", heroes},
                                      {"bAutoHero", autoHero},
                                      {"compileRunePages", runePages},
                                      {"pets", pets}});
                  return {};
                });

const Rule rename(armyCtrl::setArmyCompileName, [](int n, const std::string& name) -> Answer {
  formation(n).set("name", name);
  return {"MESSAGE_WALLS_TROOPNAME_CHANGENAME", {{"redata", Table{{"tid", n}, {"tName", name}}}}};
});

}  // namespace
