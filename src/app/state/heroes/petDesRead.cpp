#include "app/state/heroes/petDesRead.h"

#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(petDesRead, getName);
READER_OPERATION(petDesRead, getPetCfg);

namespace {
const ConfigTable pets("pet");
}

std::string petDesRead::getName(PetId petid) {
  return pets.has(petid) ? configText("pet_name_", petid) : "";
}

Value petDesRead::getPetCfg(PetId petid, const Value& rank) {
  if (!pets.has(petid) || rank.num() < 1 || rank.num() > pets.value(petid, "maxRank").num())
    return {};
  return Table{
      {"petid", petid}, {"rank", rank}, {"power", pets.value(petid, "power").num() * rank.num()}};
}
