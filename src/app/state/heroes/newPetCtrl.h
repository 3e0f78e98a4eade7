// The player's pets.
#pragma once

#include <optional>

#include "app/constdef/ids.h"
#include "app/state/base/playerModule.h"

struct Pet : Record {
  RECORD(Pet)
  FIELD(int, lv)
};

class newPetCtrl : public PlayerModule {
 public:
  std::optional<Pet> getPetInfo(PetId petId) const;
  Table getOwnedPets() const;  // [{id, lv}]
};
