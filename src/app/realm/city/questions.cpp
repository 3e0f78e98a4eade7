// What the client asks about the city without changing it.

#include "app/realm/base/rule.h"
#include "app/state/city/kestAttributeCtrl.h"
#include "app/state/others/playerCityCtrl.h"
#include "app/state/player/ownUid.h"

namespace {

// So far only the player's own city is open to visitors.
const Rule visit(playerCityCtrl::visitOther, [](const Table& request) {
  const bool isOwn = request["targetUid"] == VornDGetMyUid();
  return Answer(Table{{"err", isOwn ? gErrDef::Err_None : gErrDef::Err_HOMEPAGE_UNLOCK}});
});

const Rule bonuses(kestAttributeCtrl::reqGetNewModuleData, [](int source) -> Answer {
  Table asked;
  for (const Value& bonus : records("attributeBonuses")["bonuses"].table().values())
    if (bonus["source"] == std::to_string(source)) asked.push(bonus);
  return {"MESSAGE_CHEAT_GET_ATTRIBUTE_SUCCESS", {{"data", asked}}};
});

}  // namespace
