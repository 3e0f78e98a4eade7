#include "app/state/others/playerCityCtrl.h"

PLAYER_MODULE(playerCityCtrl);

Request playerCityCtrl::visitOther(const Table& request) {
  return ask("playerCityCtrl.visitOther", {request});
}
