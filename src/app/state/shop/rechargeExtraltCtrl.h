// The catalogue of packages as the server feeds it.
#pragma once

#include <string>

#include "app/constdef/ids.h"
#include "engine/base/value.h"

namespace rechargeExtraltCtrl {

// {pid, isActive, device, pIndex} of a package, or nothing.
Value getRechargeClientCfgDataByID(PackId rid);
// A name in several languages, in that of the player or else in English.
std::string getRightLanguage(const Value& multiLanguageName);
// Forgets what the server fed.
void resetData();
void setData(const Table& catalogue);

}  // namespace rechargeExtraltCtrl
