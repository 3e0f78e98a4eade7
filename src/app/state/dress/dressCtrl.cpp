/*
 * Tells what the player owns and wears and which bonuses follow, from the "dresses" records, which
 * this code reads but doesn't change. The rules of each dress come from dressltCtrl. Ownership
 * goes by dress id, so each duration counts separately, while the bonuses for owning and
 * collecting go by skin. Wardrobe lists are built in two steps: ownedOf makes the list of a type,
 * then addItems appends what the bag holds.
 */
#include "app/state/dress/dressCtrl.h"

#include <algorithm>
#include <limits>
#include <set>

#include "app/common/rules/serviceFunctions.h"
#include "app/constdef/city/zym_buildDef.h"
#include "app/constdef/player/backpackDef.h"
#include "app/constdef/player/buffDef.h"
#include "app/constdef/player/dressDef.h"
#include "app/constdef/wholeDefine.h"
#include "app/state/base/moduleOperations.h"
#include "app/state/base/records.h"
#include "app/state/dress/dressltCtrl.h"
#include "app/state/items/backpackCtrl.h"
#include "app/state/items/backpackltCtrl.h"

PLAYER_MODULE(dressCtrl);
MODULE_OPERATION(dressCtrl, getBuff);

namespace {

// getDressWardrobeData makes lists for these types only. Items for a type that is missing here
// would be dropped by addItems.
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

Table worn() { return records("dresses")["worn"].table(); }  // by gDressType
// When each owned dress expires, in server time by dress id; 0 is never.
Table owned() { return records("dresses")["owned"].table(); }

// A bonus is [attribute, 1, value], counted from 1, so the value is at 3. Bonuses for the same
// attribute add up: values of 100 and 50 give 150.
void add(Table& sums, const Table& bonuses) {
  for (const Value& bonus : bonuses.values())
    sums.setById(bonus[1], sums.byId(bonus[1]).num() + bonus[3].num());
}

// The skins of the owned dresses, each only once even if the player owns it for several durations.
std::set<int> ownedSkins() {
  std::set<int> skins;
  for (const Table::Entry& e : owned())
    skins.insert(dressltCtrl::skinOf(parseNumber(e.key.text())));
  return skins;
}

// Goes by skin, so owning one castle for two durations brings its points once.
double collectionPoints() {
  double points = 0;
  for (int skin : ownedSkins())
    if (dressltCtrl::getDressType(skin) == gDressType::CASTLE)
      points += dressltCtrl::getPoints(skin);
  return points;
}

// The effect of the worn dresses on morale, per mille. In battle, each point counts as one percent.
double morale(std::string_view effect) {
  // Turns percent into per mille: worn dresses with 2 and 3 points for the effect give 50, which
  // is 5 percent.
  constexpr double kPoint = 10;
  double points = 0;
  for (const Table::Entry& e : worn()) points += dressltCtrl::getMorale(e.value, effect);
  return points * kPoint;
}

}  // namespace

// ---- dresses that the player has or wears

Value dressCtrl::getCurDressID(std::string_view type) const { return worn().byId(type); }

Table dressCtrl::getChatDress() const {
  return {{"bubbleId", getCurDressID(gDressType::CHAT_TEXT_FRAME)},
          {"avatarFrameId", getCurDressID(gDressType::CHAT_AVATAR_FRAME)},
          {"headWearId", getCurDressID(gDressType::CHAT_AVATAR_CROWN)}};
}

// The classic dress is worn while no other is.
bool dressCtrl::isCurrentSetting(DressId dressId) const {
  const Value current = getCurDressID(dressltCtrl::getDressType(dressId));
  return current.isNothing() ? isClassic(dressId) : current.num() == dressId.num();
}

bool dressCtrl::ownDress(DressId dressId) const {
  // Classic dresses count as owned without a record. For others the exact id matters: owning
  // 80510212 doesn't mean owning 80510210.
  return dressltCtrl::isClassic(dressId) || !owned().byId(dressId).isNothing();
}

bool dressCtrl::ownsForEver(DressId dressId) const {
  // Goes from the given dress to its skin and on to the lasting dress of that skin, so 80510212
  // leads to 80510210. The answer is false for a skin that isn't offered for ever.
  const Value forEver = dressltCtrl::getDreesIdByTimeAndId(dressltCtrl::skinOf(dressId), 0);
  return !forEver.isNothing() && ownDress(forEver);
}

bool dressCtrl::isClassic(DressId dressId) const { return dressltCtrl::isClassic(dressId); }

double dressCtrl::getRemainTimeOfDress(DressId dressId) const {
  // With an expiry of 5000 at server time 4400, 600 seconds are left. An expiry of 0 and a missing
  // record both end up as 0, so this result alone doesn't show ownership.
  return std::max(0.0, owned().byId(dressId).num() - serviceFunctions::systemTime());
}

double dressCtrl::lastsFor(DressId dressId) const {
  const double left = getRemainTimeOfDress(dressId);
  return ownDress(dressId) && left == 0 ? std::numeric_limits<double>::infinity() : left;
}

Table dressCtrl::getDressWardrobeData() const {
  Table lists;
  // Each type gets its list before addItems runs, even if the list is empty, because addItems only
  // fills lists that exist.
  for (std::string_view type : kTypes) lists.set(int(*parseNumber(type)), ownedOf(type));
  addItems(lists);
  return lists;
}

Table dressCtrl::getWardrobeOf(const Value& type) const {
  Table lists;
  lists.setById(type, ownedOf(type.text()));
  addItems(lists);
  return lists.byId(type).table();
}

Table dressCtrl::ownedOf(std::string_view type) const {
  std::vector<DressRecord> dresses;
  const Value classic = dressltCtrl::classicDress(type);
  // The classic dress is put in by hand since it needs no record. The loop below skips classic ids
  // so that it can't appear twice.
  if (!classic.isNothing())
    dresses.push_back(Table{{"dressID", classic}, {"isOwn", true}, {"forever", true}});
  for (const Table::Entry& e : owned()) {
    const Value id = parseNumber(e.key.text());
    if (dressltCtrl::getDressType(id) != type || dressltCtrl::isClassic(id)) continue;
    DressRecord dress = Table{{"dressID", id}, {"isOwn", true}, {"forever", e.value.num() == 0}};
    dress.remainTime(getRemainTimeOfDress(id));
    dresses.push_back(dress);
  }
  // The worn dress comes first and the others follow by falling id. The worn state must be
  // compared before the id, and equal states must fall through to the id, or the order would be
  // inconsistent for the sort.
  std::ranges::stable_sort(dresses, [this](const DressRecord& a, const DressRecord& b) {
    const bool isWorn = isCurrentSetting(a.dressID());
    if (isWorn != isCurrentSetting(b.dressID())) return isWorn;
    return a.dressID() > b.dressID();
  });
  return Table::listOf(dresses);
}

void dressCtrl::addItems(const Table& lists) const {
  for (const BagItem& item : module<backpackCtrl>().getBackpack(gBackpackDef::PROPS).getList()) {
    if (backpackltCtrl::getResultType(item.id()) != gItemEffectDef::DRESS) continue;
    const Value dress = backpackltCtrl::getResult(item.id());
    const Value list = lists.byId(dressltCtrl::getDressType(dress));
    // getWardrobeOf passes a single list, so items for dresses of other types are skipped here.
    if (!list.isTable()) continue;
    list.table().push(Table{{"dressID", dress},
                            {"isOwn", ownDress(dress)},
                            {"forever", false},
                            {"itemID", item.id()},
                            {"itemNum", item.count()}});
  }
}

Table dressCtrl::getAllDressBuff() const {
  Table sums;
  // Bonuses for owning count once per skin, however many durations the player has. Those for
  // wearing are added on top, so a worn dress can bring both.
  for (int skin : ownedSkins()) add(sums, dressltCtrl::getOwnBuff(skin));
  for (const Table::Entry& e : worn()) add(sums, dressltCtrl::getUseBuff(e.value));
  const double points = collectionPoints();
  // Every score reached counts, not just the highest: 30 points with goals at 10, 20 and 50 bring
  // the first two bonuses. Each goal holds a single bonus, which is wrapped in a list because add
  // expects one.
  for (const Value& honour : dressltCtrl::getHonourBuff().values())
    if (points >= honour["score"].num()) add(sums, Table::list({honour["buffID"]}));
  return sums;
}

double dressCtrl::getBuff(BuffId buffId) const {
  double sum = getAllDressBuff().byId(buffId).num();
  // Morale isn't part of getAllDressBuff, so these two buffs come out higher here than in that
  // table. The fear effect has its own path through getDread.
  if (buffId == gBuffEffect::TROOP_ATTACK_BOOST) sum += morale("dress_morale_courage");
  if (buffId == gBuffEffect::TROOP_DEFENSE_BOOST) sum += morale("dress_morale_loyalty");
  return sum;
}

double dressCtrl::getDread() const { return morale("dress_morale_fear"); }

int dressCtrl::getCityStyle() const {
  return records("dresses")["cityStyle"].integer(gCityStyle::WASTELAND);
}

// ---- collecting

int dressCtrl::castlesForEver() const {
  int count = 0;
  for (const Table::Entry& e : owned()) {
    const Value id = parseNumber(e.key.text());
    // Whether a dress lasts for ever is taken from its id, not from its expiry. As a castle skin
    // has just one id for that, no skin is counted twice.
    if (dressltCtrl::getDressType(id) == gDressType::CASTLE && dressltCtrl::isForever(id) &&
        !dressltCtrl::isClassic(id))
      ++count;
  }
  return count;
}

Table dressCtrl::getGatherReward() const { return records("dresses")["claimed"].table(); }
