#include "app/state/dress/dressCtrl.h"

#include <algorithm>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/gameIDDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/putOff.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"
#include "app/state/items/playerGoods.h"

PLAYER_MODULE(dressCtrl);
MODULE_OPERATION(dressCtrl, getBuff);

namespace {

constexpr std::string_view kTypes[] = {gDressType::CASTLE,
                                       gDressType::CASTLE_NAMEPLATE,
                                       gDressType::MARCH,
                                       gDressType::CHAT_TEXT_FRAME,
                                       gDressType::CHAT_AVATAR_FRAME,
                                       gDressType::MARCH_ARMY,
                                       gDressType::CHAT_AVATAR_CROWN,
                                       gDressType::TITLE,
                                       gDressType::SCENE,
                                       gDressType::CASTLE_EFFECT};

// Whose skin the player has for ever already gets gold.
std::string_view useDressItem(const Value& itemId, double count, const Value&) {
  const Value dress = backpackltCtrl::getResult(itemId);
  const std::string type = dressltCtrl::getDressType(dress);
  if (type.empty()) return gErrDef::Err_ILLEGAL_PARAMS;
  if (module<dressCtrl>().ownsForEver(dress)) {
    const double lifetime = dressltCtrl::getDressLifetime(dress).value_or(0);
    playerGoods::gain(gIDDef::GOLD, dressltCtrl::getDressGold(type, lifetime) * count);
  } else {
    module<dressCtrl>().gain(dress, count);
  }
  return gErrDef::Err_None;
}
const FeatureEntry<ItemEffect> dressItem({gItemEffectDef::DRESS, &useDressItem});

void add(Table& sums, const Table& bonuses) {
  for (const Value& bonus : bonuses.values())
    sums.setById(bonus[1], sums.byId(bonus[1]).num() + bonus[3].num());
}

}  // namespace

dressCtrl::dressCtrl()
    : worn_(realm("dresses")["worn"].table()),
      owned_(realm("dresses")["owned"].table()),
      claimed_(realm("dresses")["claimed"].table()),
      cityStyle_(realm("dresses")["cityStyle"].integer(gCityStyle::WASTELAND)) {
  timer_ = Scheduler::main().every(1, [this](double) { endFinished(); });
}

dressCtrl::~dressCtrl() { Scheduler::main().cancel(timer_); }

void dressCtrl::endFinished() {
  std::vector<Key> ended;
  for (const Table::Entry& e : owned_)
    if (e.value.num() > 0 && e.value.num() <= serviceFunctions::systemTime())
      ended.push_back(e.key);
  if (ended.empty()) return;
  for (Key key : ended) {
    const Value id(key);
    owned_.setById(id, {});
    if (isCurrentSetting(id)) worn_.setById(dressltCtrl::getDressType(id), {});
  }
  changed();
}

void dressCtrl::changed() { announce("MESSAGE_ITEM_CASTLE_DRESS_CHANGE"); }

// ---- what there is

Value dressCtrl::getCurDressID(std::string_view type) const { return worn_.byId(type); }

bool dressCtrl::isCurrentSetting(const Value& dressId) const {
  for (auto [type, worn] : worn_)
    if (worn.num() == dressId.num()) return true;
  return false;
}

bool dressCtrl::ownDress(const Value& dressId) const {
  return dressltCtrl::isClassic(dressId) || !owned_.byId(dressId).isNothing();
}

bool dressCtrl::ownsForEver(const Value& dressId) const {
  const Value forEver = dressltCtrl::getDreesIdByTimeAndId(dressltCtrl::skinOf(dressId), 0);
  return !forEver.isNothing() && ownDress(forEver);
}

bool dressCtrl::isClassic(const Value& dressId) const { return dressltCtrl::isClassic(dressId); }

double dressCtrl::getRemainTimeOfDress(const Value& dressId) const {
  return std::max(0.0, owned_.byId(dressId).num() - serviceFunctions::systemTime());
}

Table dressCtrl::getDressWardrobeData() const {
  Table lists;
  for (std::string_view type : kTypes) {
    std::vector<DressRecord> dresses;
    const Value classic = dressltCtrl::classicDress(type);
    if (!classic.isNothing())
      dresses.push_back(Table{{"dressID", classic}, {"isOwn", true}, {"forever", true}});
    for (const Table::Entry& e : owned_) {
      const Value id = parseNumber(e.key.text());
      if (dressltCtrl::getDressType(id) != type || dressltCtrl::isClassic(id)) continue;
      DressRecord dress = Table{{"dressID", id}, {"isOwn", true}, {"forever", e.value.num() == 0}};
      if (e.value.num() > 0) dress.remainTime(getRemainTimeOfDress(id));
      dresses.push_back(dress);
    }
    std::ranges::stable_sort(dresses, [this](const DressRecord& a, const DressRecord& b) {
      const bool isWorn = isCurrentSetting(a.dressID());
      if (isWorn != isCurrentSetting(b.dressID())) return isWorn;
      return a.dressID() > b.dressID();
    });
    Table list;
    for (const DressRecord& dress : dresses) list.push(dress);
    lists.set(int(*parseNumber(type)), list);
  }
  for (const BagItem& item : module<backpackCtrl>().getBackpack(gBackpackDef::PROPS).getList()) {
    if (backpackltCtrl::getResultType(item.id()) != gItemEffectDef::DRESS) continue;
    const Value dress = backpackltCtrl::getResult(item.id());
    const Value list = lists.byId(dressltCtrl::getDressType(dress));
    if (!list.isTable()) continue;
    list.table().push(Table{{"dressID", dress},
                            {"isOwn", ownDress(dress)},
                            {"forever", false},
                            {"itemID", item.id()},
                            {"itemNum", item.count()}});
  }
  return lists;
}

Table dressCtrl::getAllDressBuff() const {
  Table sums;
  for (const Table::Entry& e : owned_)
    add(sums, dressltCtrl::getOwnBuff(parseNumber(e.key.text())));
  for (const Table::Entry& e : worn_) add(sums, dressltCtrl::getUseBuff(e.value));
  return sums;
}

double dressCtrl::getBuff(const Value& buffId) const {
  double sum = getAllDressBuff().byId(buffId).num(), points = 0;
  for (const Table::Entry& e : owned_)
    if (const Value id = parseNumber(e.key.text());
        dressltCtrl::getDressType(id) == gDressType::CASTLE)
      points += dressltCtrl::getPoints(id);
  for (const Value& honour : dressltCtrl::getHonourBuff().values())
    if (points >= honour["score"].num() && honour["buffID"][1].num() == buffId.num())
      sum += honour["buffID"][3].num();
  return sum;
}

int dressCtrl::getCityStyle() const { return cityStyle_; }

// ---- wearing

Request dressCtrl::selectDress(const Value& dressId) {
  return putOff("dressCtrl.selectDress", std::tie(dressId), [this](const Value& dressId) {
    if (!ownDress(dressId)) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
    const bool isClassicLook = dressltCtrl::isClassic(dressId);
    worn_.setById(dressltCtrl::getDressType(dressId), isClassicLook ? Value() : dressId);
    answer("MESSAGE_ITEM_CASTLE_DRESS_CHANGE");
  });
}

Request dressCtrl::restoreAchiDress(const Value& dressId) {
  return putOff("dressCtrl.restoreAchiDress", std::tie(dressId), [this](const Value& dressId) {
    worn_.setById(dressltCtrl::getDressType(dressId), {});
    answer("MESSAGE_ITEM_CASTLE_DRESS_CHANGE");
  });
}

void dressCtrl::gain(const Value& dressId, double count, bool andWear) {
  const double lifetime = dressltCtrl::getDressLifetime(dressId).value_or(0);
  const double from = std::max(serviceFunctions::systemTime(), owned_.byId(dressId).num());
  owned_.setById(dressId, lifetime == 0 ? 0 : from + lifetime * count);
  if (andWear) worn_.setById(dressltCtrl::getDressType(dressId), dressId);
  changed();
}

// ---- collecting

int dressCtrl::castlesForEver() const {
  int count = 0;
  for (const Table::Entry& e : owned_) {
    const Value id = parseNumber(e.key.text());
    if (dressltCtrl::getDressType(id) == gDressType::CASTLE && dressltCtrl::isForever(id) &&
        !dressltCtrl::isClassic(id))
      ++count;
  }
  return count;
}

Table dressCtrl::getGatherReward() const { return claimed_; }

Request dressCtrl::receiveAward(const Value& num) {
  return putOff("dressCtrl.receiveAward", std::tie(num), [this](const Value& num) {
    for (const Value& reward : dressltCtrl::getHaveCastleBuff().values()) {
      if (reward["num"].num() != num.num()) continue;
      if (castlesForEver() < num.num()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
      if (claimed_.byId(num).isTrue()) return refuse(gErrDef::Err_CONDITION_NOT_REACH);
      claimed_.setById(num, true);
      playerGoods::gainList(reward["rewards"].table());
      return answer("MESSAGE_CASTLE_REWARD");
    }
    refuse(gErrDef::Err_ILLEGAL_PARAMS);
  });
}
