// The flows that show a battle: they open its screen, and end when it has gone. They run as subs of
// the game play, under their own names. They output true when the player left amid the battle, also
// for another one.
//
// Called with the battle's record, {mail} or nothing, and options: {noShowResult,
// setSkipPlayAvailible = {availible, tip}, mailId, wheelWarRound, tabShowResult}.
#pragma once

#include "app/common/tabMachine/context.h"

const Tab& battle3d();
// Shows one round of a fight that has several.
const Tab& battle3dWheelWar();

// Shows how a battle ended, as its report {mail} tells. The flow's value `answer` is then "replay"
// or "quit", and the step after `name` follows.
void askAfterBattle(Context& flow, Key name, const Value& mailData, Key answer);
