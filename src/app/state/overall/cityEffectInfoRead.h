// What the city's effects are called, and in which order they are listed.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace cityEffectInfoRead {

Table getList();  // gBuffEffect
std::string getName(int effectId);
std::string getDes(int effectId);
std::string getTip(int effectId);  // the longer text of its details
std::string getIcon(int effectId);
// What the winner of the conquest war enjoys: [{icon, iconBg, name, des}] with keys of texts.
Table getKingBattleInfoInfo();

}  // namespace cityEffectInfoRead
