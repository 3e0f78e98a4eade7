/*
 * Holds what one running battle shares between its flows: the script being played, the screen and
 * a private clock. begin() comes first; it fills the script and the screen and starts the clock
 * before the controller that sets its speed. Nodes follow that clock only after drive() has been
 * called on them, so animations started here do so before they run an action.
 */
#include "app/facade/battle/battleEngine.h"

#include "app/common/nodes/layoutTimelines.h"
#include "app/common/tabMachine/flowScheduler.h"
#include "app/common/tabMachine/g_t.h"
#include "app/facade/battle/battle3d.h"
#include "app/state/battles/battleInfoHelper.h"
#include "engine/scene/action.h"

namespace {

constexpr double kHeadTime = 0.35, kHeadScale = 0.5, kHeadGap = 78;

}  // namespace

bool battleEngine::begin(const Args& args) {
  // The cast gives null if the first argument isn't a battleStage. The flow then stops before
  // panel_ is set, so hasStage() stays false.
  stage_ = dynamic_cast<battleStage*>(args[0].object());
  auto script = BattleScript::read(battleInfoHelper::getTestBattleInfo());
  if (!stage_ || !script) {
    stop();
    return false;
  }
  // stage_ is a plain pointer that can't tell when the screen is gone. The weak handle to its
  // panel can, so check hasStage() before using stage().
  panel_ = Weak<basePanel>(&stage_->panel());
  script_ = *std::move(script);
  call(g_t::schedulerCtrl(Value(this)), "clock");
  call(tabOf<battlePlayController>(), "battlePlayController");
  return true;
}

double battleEngine::getTimeScale() const { return getScheduler().getTimeScale().value_or(1); }

void battleEngine::drive(Node& node) const {
  VornDSetNodeSchedulerAndManager(&node, Ref<Scheduler>(&getScheduler().getEngineScheduler()),
                                  Ref<ActionManager>(&getScheduler().getActionManager()));
}

Tab battleEngine::tabShowStartBuff(const Table&) { return {{"s1", g_t::empty_fun}}; }

Tab battleEngine::tabShowHeroHeadAni(bool, int index, const Ref<Node>& item) {
  return {{"s1", [this, index, item](Context& c) {
             if (!item || !item->isOnStage()) return;
             // This must come before waitForAct, or the move would ignore this battle's speed and
             // pauses.
             drive(*item);
             // The index counts from 1: head 1 stays at y = 0 and head 3 goes to y = -156.
             const Point place{0, -(index - 1) * kHeadGap};
             c.call(g_t::waitForAct(*item, parallel({moveTo(kHeadTime, place),
                                                     scaleTo(kHeadTime, kHeadScale)})),
                    "move");
           }}};
}

Tab battleEngine::tabPlayWinCheer() {
  return {{"s1", [](Context& c) { c.call(g_t::delay(1), "cheer"); }}};
}

Tab battleEngine::tabShowResult() {
  return {
      {"s1",
       [this](Context& c) {
         // The screen may have been closed by the time the battle is over, so hasStage() is tested
         // before stage() is read.
         if (!hasStage() || stage().noShowResult) return;
         const Value mail = stage().getBattleMailData();
         if (mail["mail"].isTable()) askAfterBattle(c, "s2", mail, "answer");
       }},
      {"s3", [](Context& c) { c.output({c.v["answer"]}); }},
  };
}
