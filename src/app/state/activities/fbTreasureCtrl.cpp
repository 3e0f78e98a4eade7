#include "app/state/activities/fbTreasureCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/state/base/putOff.h"
#include "app/state/items/playerGoods.h"

namespace {

enum State { Filling = 0, Full = 1, Waiting = 2 };
constexpr double kHelp = 20, kStep = 20, kWait = 4 * 3600;

}  // namespace

fbTreasureCtrl::fbTreasureCtrl() : chest_(realm("friendChest")) {}

FriendChest fbTreasureCtrl::getData() const {
  FriendChest chest(chest_.deepCopy());
  chest.cdTime(std::max(0.0, waitsUntil_ - serviceFunctions::systemTime()));
  chest.state(chest.cur() < chest.total() ? Filling : chest.cdTime() > 0 ? Waiting : Full);
  return chest;
}

Request fbTreasureCtrl::sendOpenPage() {
  return putOff("fbTreasureCtrl.sendOpenPage", [this] {
    answer("MESSAGE_FACEBOOK_FLAGBACK_OPENVIEWDATA", {{"retdate", getData()}});
  });
}

void fbTreasureCtrl::refuse(std::string_view err) {
  answer("MESSAGE_FACEBOOK_FLAGBACK_TREASUREERROR", {{"err", err}});
}

Request fbTreasureCtrl::sendGetReward() {
  return putOff("fbTreasureCtrl.sendGetReward", [this] {
    if (getData().state() != Full) return refuse(gErrDef::Err_FB_TREASURE_STATUS_ERROR);
    const Table goods = chest_["rewards"].table().deepCopy();
    for (const Value& item : goods.values()) playerGoods::gain(item["id"], item["count"].num());
    FriendChest chest(chest_);
    chest.lv(chest.lv() + 1);
    chest.cur(0);
    chest.total(chest.total() + kStep);
    chest.help(Table());
    waitsUntil_ = serviceFunctions::systemTime() + kWait;
    answer("MESSAGE_FACEBOOK_FLAGBACK_REFRESHVIEWDATA",
           {{"retdate", getData()}, {"getReward", goods}});
  });
}

Request fbTreasureCtrl::sendHelp(const std::string& userId) {
  return putOff("fbTreasureCtrl.sendHelp", std::tie(userId), [this](const std::string& userId) {
    const Value known = chest_["friends"][userId];
    if (known.isNothing()) return refuse(gErrDef::Err_FB_TREASURE_LTZDID_ERROR);
    FriendChest chest(chest_);
    for (const Value& helped : chest.help().values())
      if (helped.text() == userId) return refuse(gErrDef::Err_FB_TREASURE_HELPED);
    chest.help().push(userId);
    chest.history().push(Table{{"time", serviceFunctions::systemTime()}, {"name", known}});
    chest.cur(std::min(chest.cur() + kHelp, chest.total()));
    answer("MESSAGE_FACEBOOK_FLAGBACK_REFRESHVIEWDATA", {{"retdate", getData()}});
  });
}
