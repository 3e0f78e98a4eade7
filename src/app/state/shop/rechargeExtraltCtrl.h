// The catalogue of packages as the server sends it.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace rechargeExtraltCtrl {

// {pid, isActive, device, pIndex} of a package, or nothing.
Value getRechargeClientCfgDataByID(PackId rid);
// Picks the name in the player's language, or else in English.
std::string getRightLanguage(const Value& multiLanguageName);
void resetData();
void setData(const Table& catalogue);

}  // namespace rechargeExtraltCtrl
