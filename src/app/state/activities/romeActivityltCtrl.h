// The rules of the event in which an alliance defends itself against waves of attackers.
#pragma once

namespace romeActivityltCtrl {

// Whether an army of that level is the last and strongest that the event's level sends.
bool checkCurArmyIsBoss(int currentLevel, int lv);

}  // namespace romeActivityltCtrl
