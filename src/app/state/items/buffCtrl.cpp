#include "app/state/items/buffCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/constValue.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/player/vipCtrl.h"
#include "app/state/player/vipLocalData.h"

PLAYER_MODULE(buffCtrl);

double CityBuff::getRemainTime() const {
  return std::max(0.0, finishTime() - serviceFunctions::systemTime());
}

buffCtrl::buffCtrl() : buffs_(realm("buffs")) {
  timer_ = Scheduler::main().every(1, [this](double) { endFinished(); });
}

buffCtrl::~buffCtrl() { Scheduler::main().cancel(timer_); }

void buffCtrl::endFinished() {
  Table running = buffs_["city"].table();
  for (const Table::Entry& e : running) {
    if (CityBuff(e.value).getRemainTime() > 0) continue;
    announce("MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", {{"id", e.value["property"]["id"]}});
    running.set(e.key, {});
  }
}

std::optional<CityBuff> buffCtrl::queryCityBuff(int effectId) const {
  Value found = buffs_["city"].table().byId(effectId);
  if (!found.isTable() || CityBuff(found).getRemainTime() <= 0) return {};
  return CityBuff(found);
}

bool buffCtrl::isBuffOpen(int buffId) const {
  if (buffId == gConstValue::RECHARGE_BUILD_BUFF_ID &&
      vipLocalData::hasSecondBuilder(module<vipCtrl>().getCurrentVipLv()))
    return true;
  return buffs_["permanent"].table().byId(buffId).isTrue();
}

bool buffCtrl::isBuffOpenEx(int source, int effectId) const {
  if (source == gBuffSource::CITY) return queryCityBuff(effectId).has_value();
  return getBuffEffect(effectId, source) > 0;
}

double buffCtrl::getBuffEffect(const Value& buffId, int source) const {
  if (source == gBuffSource::WAR_GEM)
    return askModule("warGemCtrl", "getInlaidBonus", {buffId}).num();
  return buffs_["effects"].table().byId(source).table().byId(buffId).num();
}

double buffCtrl::getShieldCd() const {
  auto cooling = queryCityBuff(gBuffEffect::SHIELD_CD);
  return cooling ? cooling->getRemainTime() : 0;
}

double buffCtrl::getAngryDuration() const { return buffs_["angryDuration"].num(); }

Table buffCtrl::getBuffItemArray(int effectId) const {
  Table items;
  for (const Value& id : backpackltCtrl::ids().values())
    if (backpackltCtrl::getResultType(id) == gItemEffectDef::BUFF &&
        backpackltCtrl::getResult(id)[1].num() == effectId)
      items.push(id);
  return items;
}

void buffCtrl::addCityBuff(int effectId, double seconds, double value) {
  auto running = queryCityBuff(effectId);
  double left = running ? running->getRemainTime() : 0;
  Table property{{"id", effectId}, {"time", left + seconds}, {"value", value}};
  buffs_["city"].table().setById(
      effectId, Table{{"property", property},
                      {"finishTime", serviceFunctions::systemTime() + left + seconds}});
  announce("MESSAGE_MAINCITYVIEW_CITYBUFF_ADD", {{"id", effectId}});
}

void buffCtrl::closeAntiScoutBuff() {
  if (!queryCityBuff(gBuffEffect::ANTI_SCOUT)) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
  buffs_["city"].table().setById(gBuffEffect::ANTI_SCOUT, {});
  answer("MESSAGE_MAINCITYVIEW_CITYBUFF_DISAPPEAR", {{"id", gBuffEffect::ANTI_SCOUT}});
}
