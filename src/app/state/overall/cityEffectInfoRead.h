// The names, texts and icons of the city's effects, and the order in which they are listed.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace cityEffectInfoRead {

Table getList();  // gBuffEffect
std::string getName(int effectId);
std::string getDes(int effectId);
std::string getTip(int effectId);  // the longer text for the details
std::string getIcon(int effectId);
// The bonuses for winning the conquest war: [{icon, iconBg, name, des}] with text keys.
Table getKingBattleInfoInfo();

}  // namespace cityEffectInfoRead
