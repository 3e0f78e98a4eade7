// The rules of the event in which an alliance defends itself against waves of attackers.
#pragma once

namespace romeActivityltCtrl {

// Whether an army of level `lv` is the last and strongest one in an event at `currentLevel`.
bool checkCurArmyIsBoss(int currentLevel, int lv);

}  // namespace romeActivityltCtrl
