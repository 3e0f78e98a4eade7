// The flows that show a battle: they open its screen, and end when it is closed. They run as subs
// of the game play, under their own names. They output true if the player left during the battle,
// even for another battle.
//
// They take three arguments: the battle's record; the report as {mail}, or nothing; and the options
// {noShowResult, setSkipPlayAvailible = {availible, tip}, mailId, wheelWarRound, tabShowResult}.
#pragma once

#include "app/common/tabMachine/context.h"

const Tab& battle3d();
// Shows one round of a fight that has several.
const Tab& battle3dWheelWar();

// Shows the result of a battle, from its report {mail}. Sets the flow's value `answer` to "replay"
// or "quit", then continues with the step after `name`.
void askAfterBattle(Context& flow, Key name, const Value& mailData, Key answer);
