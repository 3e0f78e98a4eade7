// The flows that show a battle: they open its screen, and end when it has gone. They run as subs of
// the game play, under their own names.
//
// Called with the battle's record, {mail} or nothing, and options: {noShowResult,
// setSkipPlayAvailible = {availible, tip}, mailId, wheelWarRound, tabShowResult}.
#pragma once

#include "app/common/tabMachine/tab.h"

const Tab& battle3d();
// One round of a fight that has several.
const Tab& battle3dWheelWar();
