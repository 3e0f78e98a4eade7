/*
 * Names the steps of the flow and, in s1, gives the stage its first state.
 */
#include "app/facade/battle/newBattle.h"

#include "app/common/tabMachine/g_t.h"
#include "app/state/battles/battleInfoHelper.h"

Tab newBattle::steps() {
  static const Tab tab{{"s1", &newBattle::s1}, {"event", g_t::empty_event}};
  return tab;
}

void newBattle::s1(const Args& args) {
  if (!begin(args)) return;
  // The hit points go into a copy, so that the helper's table stays unchanged.
  Table state = battleInfoHelper::getTestBattleInfo().table.copy();
  state.set("curAttackHp", script_.atk.hp());
  state.set("curDefenceHp", script_.def.hp());
  stage().refreshView(state, true);
}
