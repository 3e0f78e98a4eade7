#include "app/state/heroes/newPetCtrl.h"

PLAYER_MODULE(newPetCtrl);

std::optional<Pet> newPetCtrl::getPetInfo(const Value& petId) const {
  const Value pet = pets_.byId(petId);
  return pet.isTable() ? std::optional<Pet>(pet) : std::nullopt;
}
