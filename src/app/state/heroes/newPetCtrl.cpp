#include "app/state/heroes/newPetCtrl.h"

#include "app/state/base/records.h"

PLAYER_MODULE(newPetCtrl);

std::optional<Pet> newPetCtrl::getPetInfo(const Value& petId) const {
  const Value pet = records("pets").byId(petId);
  return pet.isTable() ? std::optional<Pet>(pet) : std::nullopt;
}
