// What the city's effects are called, and in which order they are listed.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace cityEffectInfoRead {

Table getList();  // gBuffEffect
std::string getName(const Value& effectId);
std::string getDes(const Value& effectId);
std::string getTip(const Value& effectId);  // the longer text of its details
std::string getIcon(const Value& effectId);
// What the winner of the conquest war enjoys: [{icon, iconBg, name, des}] with keys of texts.
Table getKingBattleInfoInfo();

}  // namespace cityEffectInfoRead
