#include "app/state/player/dressCtrl.h"

PLAYER_MODULE(dressCtrl);

dressCtrl::dressCtrl() : worn_(realm("dresses")["worn"].table()) {}

Value dressCtrl::getCurDressID(std::string_view type) const { return worn_.byId(type); }

bool dressCtrl::isCurrentSetting(const Value& dressId) const {
  for (auto [type, worn] : worn_)
    if (worn.num() == dressId.num()) return true;
  return false;
}
