#include "app/state/heroes/newPetCtrl.h"

#include "app/state/base/records.h"
#include "app/state/heroes/petRead.h"

PLAYER_MODULE(newPetCtrl);

std::optional<Pet> newPetCtrl::getPetInfo(PetId petId) const {
  const Value pet = records("pets").byId(petId);
  return pet.isTable() ? std::optional<Pet>(pet) : std::nullopt;
}

Table newPetCtrl::getOwnedPets() const {
  Table pets;
  for (const PetBase& pet : petRead::baseInfo())
    if (auto owned = getPetInfo(pet.petID()))
      pets.push(Table{{"id", pet.petID()}, {"lv", owned->lv()}});
  return pets;
}
