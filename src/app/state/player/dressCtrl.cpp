#include "app/state/player/dressCtrl.h"

#include <algorithm>

#include "app/constdef/zym_buildDef.h"

PLAYER_MODULE(dressCtrl);

dressCtrl::dressCtrl()
    : worn_(realm("dresses")["worn"].table()),
      owned_(realm("dresses")["owned"].table()),
      cityStyle_(realm("dresses")["cityStyle"].integer(gCityStyle::WASTELAND)) {}

Value dressCtrl::getCurDressID(std::string_view type) const { return worn_.byId(type); }

bool dressCtrl::isCurrentSetting(const Value& dressId) const {
  for (auto [type, worn] : worn_)
    if (worn.num() == dressId.num()) return true;
  return false;
}

bool dressCtrl::ownDress(const Value& dressId) const {
  return isCurrentSetting(dressId) || std::ranges::any_of(owned_.values(), [&](const Value& owned) {
           return owned.num() == dressId.num();
         });
}

int dressCtrl::getCityStyle() const { return cityStyle_; }
