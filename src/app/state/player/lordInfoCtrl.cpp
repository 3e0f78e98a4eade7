#include "app/state/player/lordInfoCtrl.h"

#include <algorithm>
#include <cmath>

#include "app/common/rules/serviceFunctions.h"
#include "app/common/strings/ascii.h"
#include "app/common/strings/invisibleLetters.h"
#include "app/common/strings/letterCase.h"
#include "app/constdef/gameConstantVarDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/lordDef.h"
#include "app/constdef/world/kingdomDef.h"
#include "app/state/base/playerBonus.h"
#include "app/state/base/records.h"
#include "app/state/others/realmWorld.h"
#include "app/state/player/lordCurrencies.h"
#include "app/state/player/lordLocalData.h"
#include "app/state/player/ownUid.h"
#include "app/state/player/vipCtrl.h"
#include "engine/base/utf8.h"

PLAYER_MODULE(lordInfoCtrl);

namespace {

struct Currency {
  int id;
  const char* field;
};
constexpr Currency kCurrencies[] = {
    {gIDDef::GOLD, "gold"},        {gIDDef::SPAR, "spar"}, {gIDDef::THIRD_CASH, "thirdCash"},
    {gIDDef::STAMINA, "physical"}, {gIDDef::EXP, "exp"},   {gIDDef::LORD_TICKET, "ticket"},
};

}  // namespace

LordInfo lordInfoOf(const Member& lord) {
  PlayerInfo player = lord.uinfo();
  LordBase base = Table{{"uid", player.uid()},        {"nickName", player.nickName()},
                        {"imageId", player.iconID()}, {"iconID", player.iconID()},
                        {"avatar", player.avatar()},  {"sourceKid", player.sourceKid()},
                        {"totalFc", player.totalFc()}};
  base.partition(player.sourceKid() ? player.sourceKid()
                                    : module<lordInfoCtrl>().getMapSourceKid());
  return Table{{"base", base},
               {"fcInfo", Table{{"totalFc", player.totalFc()}}},
               {"abbr", player.allianceAbbr()},
               {"aid", lord.minfo().aid()},
               {"cityLevel", player.cityLevel()}};
}

lordInfoCtrl::lordInfoCtrl() : info_(records("lordInfo")) {}

int lordInfoCtrl::getCurrentKid() const {
  int away = info_.table["currentKid"].integer();
  return away ? away : getMapSourceKid();
}

// The fields that other players see come from `realmWorld`.
LordInfo lordInfoCtrl::getLordInfo() const {
  LordInfo info = info_.table.copy();
  LordBase base = info.base().table.copy();
  info.base(base);
  PlayerInfo player = module<realmWorld>().own().uinfo();
  base.uid(player.uid());
  base.nickName(player.nickName());
  base.imageId(player.iconID());
  base.table.set("iconID", player.iconID());
  base.totalFc(player.totalFc());
  info.table.set("fcInfo", Table{{"totalFc", player.totalFc()}});
  info.abbr(player.allianceAbbr());
  info.cityLevel(player.cityLevel());
  return info;
}

int lordInfoCtrl::getPlayerBattleGround() const {
  Value ground = info_.table["battleGround"];
  return ground.integer(gPlayerBattleGround::CUR_KINGDOM);
}

bool lordInfoCtrl::isOnWarMap() const {
  return getPlayerBattleGround() > gPlayerBattleGround::CONQUEST_WAR_ENEMY_KINGDOM;
}

int lordInfoCtrl::getAnchorStatus() const { return info_.table["anchorStatus"].integer(); }

lordInfoCtrl::Vip lordInfoCtrl::getVip() const {
  vipCtrl& vip = module<vipCtrl>();
  return {vip.getCurrentVipLv(), vip.isCurrentVipActived()};
}

bool lordInfoCtrl::isUidSealed(PlayerId uid) const {
  auto lord = module<realmWorld>().lord(uid);
  return lord && lord->getProperty("isSealed").isTrue();
}

std::string_view lordInfoCtrl::checkNickName(const std::string& name) const {
  int letters = 0;
  for (std::size_t at = 0, length; at < name.size(); at += length, ++letters)
    if (!(length = utf8::sequence(name, at))) return gErrDef::Err_NICKNAME_IIIEGAL_CHARACTER;
  if (letters < MIN_NICKNAME_LEN) return gErrDef::Err_NICKNAME_MIN_SIZE;
  if (letters > MAX_NICKNAME_LEN) return gErrDef::Err_NICKNAME_MAX_SIZE;
  if (name.find_first_of("()[]") != name.npos) return gErrDef::Err_NICKNAME_BRACKET;
  if (ascii::isSpace(name.front()) || ascii::isSpace(name.back()) ||
      std::ranges::any_of(name, ascii::isControl) || hasInvisibleLetters(name))
    return gErrDef::Err_NICKNAME_IIIEGAL_CHARACTER;
  for (const Member& lord : module<realmWorld>().lords()) {
    const std::string taken = lord.uinfo().nickName();
    const bool isOwn = lord.minfo().uid() == ownUid();  // players may change the case of their name
    if (isOwn ? taken == name : withoutCase(taken) == withoutCase(name))
      return gErrDef::Err_NICKNAME;
  }
  return gErrDef::Err_None;
}

std::string_view lordInfoCtrl::setNickName(const std::string& name) {
  const std::string_view error = checkNickName(name);
  if (error != gErrDef::Err_None) return error;
  realmWorld& world = module<realmWorld>();
  world.own().uinfo().nickName(name);
  if (const auto alliance = world.alliance(world.own().minfo().aid())) world.refresh(*alliance);
  announce("MESSAGE_LORDINFO_UPDATE_BASE");
  announce("MESSAGE_LORDINFO_SHAPE");
  return error;
}

std::string_view lordInfoCtrl::setPortrait(int imageId) {
  if (!lordLocalData::getIsSystemAvatar(imageId)) return gErrDef::Err_ILLEGAL_PARAMS;
  info_.base().avatar("");
  PlayerInfo player = module<realmWorld>().own().uinfo();
  player.iconID(imageId);
  player.avatar("");
  announce("MESSAGE_LORDINFO_UPDATE_BASE");
  announce("MESSAGE_LORDINFO_SHAPE");
  return gErrDef::Err_None;
}

const char* fieldOfCurrency(int id) {
  auto found = std::ranges::find(kCurrencies, id, &Currency::id);
  return found == std::end(kCurrencies) ? nullptr : found->field;
}

bool lordInfoCtrl::isCurrency(int id) { return fieldOfCurrency(id) != nullptr; }

double lordInfoCtrl::currency(int id) const {
  const char* field = fieldOfCurrency(id);
  return field ? info_.base().table[field].num() : 0;
}

// ---- for the realm

void lordInfoCtrl::setPlayerBattleGround(int ground, int kingdomId) {
  info_.table.set("battleGround", ground);
  info_.table.set("currentKid", kingdomId);
  announce("MESSAGE_LORDINFO_UPDATE_BASE");
}
