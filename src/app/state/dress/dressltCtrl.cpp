/*
 * Holds the rules that link skins, dresses and durations, read from the "dress" table with one row
 * per skin and from "dressCollection". Dress ids aren't stored in a row: dressAt computes them
 * from the skin and the place of a duration in its list, and lookups in either direction walk that
 * list and compare. Most functions take a dress or a skin, because rowOf reduces the id with
 * skinOf. No player data is involved.
 */
#include "app/state/dress/dressltCtrl.h"

#include "app/common/language/i18n.h"
#include "app/constdef/player/dressDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(dressltCtrl, getDressType);
READER_OPERATION(dressltCtrl, getDressLifetime);
READER_OPERATION(dressltCtrl, getDressGold);
READER_OPERATION(dressltCtrl, getDressByType);
READER_OPERATION(dressltCtrl, getAllCastleDress);
READER_OPERATION(dressltCtrl, getAllCastleEffectDress);

namespace {

const ConfigTable skins("dress");
const ConfigTable collection("dressCollection");

Table rowOf(DressId id) { return skins.row(dressltCtrl::skinOf(id)); }

// The durations of a skin's dresses, in the order in which they are offered.
Table lifetimesOf(DressId skinId) {
  const Value list = rowOf(skinId)["lifetime"];
  // A skin without a list has one dress, which lasts for ever. An unknown skin gets the same
  // answer, so callers that must tell them apart have to check the table themselves.
  return list.isTable() ? list.table() : Table::list({0});
}

// Skins with ids above this are for the chat. They are dresses themselves.
constexpr int kChatDresses = 9000000;

// The id of the i-th dress of a skin, counted from 1.
int dressAt(int skinId, int i, double lifetime) {
  if (skinId > kChatDresses) return skinId;
  // The digit is the place in the list, and a lasting dress uses up its place too. For skin
  // 8051021 with durations 0, 86400 and 604800, the ids are 80510210, 80510212 and 80510213.
  // Reordering the list would therefore change which duration an existing id stands for.
  return skinId * 10 + (lifetime == 0 ? 0 : i);
}

}  // namespace

int dressltCtrl::skinOf(DressId id) {
  const int number = id.integer();
  // The table is asked first, since dividing a skin's own id would cut off a real digit. 80510210
  // has no row and becomes 8051021, which has one and stays. Chat dresses have rows of their own
  // and stay too.
  return skins.has(number) ? number : number / 10;
}

std::string dressltCtrl::getDressType(DressId dressId) { return rowOf(dressId)["type"].text(); }
int dressltCtrl::getSubType(DressId dressId) { return rowOf(dressId)["subType"].integer(); }
int dressltCtrl::getObtainType(DressId dressId) {
  // The table's value wins; the fallback applies only to rows that don't give one.
  return rowOf(dressId)["obtain"].integer(isClassic(dressId) ? gDressObtainType::Default
                                                             : gDressObtainType::Shopping);
}
bool dressltCtrl::isClassic(DressId dressId) { return rowOf(dressId)["classic"].isTrue(); }

// Takes the first classic row of the type. Passing a lifetime of 0 makes the last digit 0 whatever
// the place, so a row 8051000 gives 80510000.
Value dressltCtrl::classicDress(std::string_view type) {
  for (const Table::Entry& e : skins.rows())
    if (e.value["classic"].isTrue() && e.value["type"].text() == type)
      return dressAt(int(*parseNumber(e.key.text())), 1, 0);
  return {};
}

// ---- how long dresses last

std::optional<double> dressltCtrl::getDressLifetime(DressId dressId) {
  const Value skin = skinOf(dressId);
  const Table lifetimes = lifetimesOf(skin);
  // Reverses dressAt by rebuilding each id until one matches. This needs a dress id: a bare skin
  // id such as 8051021 matches none of its dresses and gives nothing, except for the chat, where
  // both are the same.
  for (int i = 1; i <= lifetimes.size(); ++i)
    if (dressAt(skin.integer(), i, lifetimes[i].num()) == dressId.num()) return lifetimes[i].num();
  return {};
}

// An empty result doesn't equal 0.0, so an id that matches no duration isn't taken for a lasting
// dress.
bool dressltCtrl::isForever(DressId dressId) { return getDressLifetime(dressId) == 0.0; }

Value dressltCtrl::getDreesIdByTimeAndId(DressId skinId, const Value& lifetime) {
  // The id must be that of a skin. It isn't reduced here, so a castle's dress id such as 80510212
  // finds no row and gives nothing.
  if (!skins.has(skinId)) return {};
  const Table lifetimes = lifetimesOf(skinId);
  for (int i = 1; i <= lifetimes.size(); ++i)
    if (lifetimes[i].num() == lifetime.num()) return dressAt(skinId.integer(), i, lifetime.num());
  return {};
}

double dressltCtrl::getDressGold(const Value& type, const Value& lifetime) {
  return collection.value("gold", Key::of(type.text()))[Key::of(lifetime.text())].num();
}

// ---- bonuses of dresses

Table dressltCtrl::getUseBuff(DressId dressId) { return rowOf(dressId)["use"].table(); }
Table dressltCtrl::getOwnBuff(DressId dressId) { return rowOf(dressId)["own"].table(); }

double dressltCtrl::getMorale(DressId dressId, std::string_view effect) {
  // Entries are [text key, value]. The first one with the key counts, and a dress without it adds
  // 0.
  for (const Value& one : rowOf(dressId)["morale"].table().values())
    if (one[1] == effect) return one[2].num();
  return 0;
}

int dressltCtrl::getPoints(DressId dressId) { return rowOf(dressId)["points"].integer(); }

Value dressltCtrl::getMoraleEffect(DressId dressId) {
  const Value effects = rowOf(dressId)["morale"];
  if (!effects.isTable()) return {};
  Table shown;
  for (const Value& effect : effects.table().values())
    shown.push(Table{{"desc", i18n(effect[1].text())}, {"value", effect[2]}});
  return shown;
}

// ---- collecting

Table dressltCtrl::getHonourBuff() { return collection.rows()["honour"].table(); }
Table dressltCtrl::getHaveCastleBuff() { return collection.rows()["rewards"].table(); }

// ---- lists

Table dressltCtrl::getSameDressList(DressId dressId) {
  const int skin = skinOf(dressId);
  Table ids;
  const Table lifetimes = lifetimesOf(skin);
  // Keeps the order in which the durations are offered, which getDressByType and the callers that
  // take the first dress rely on.
  for (int i = 1; i <= lifetimes.size(); ++i) ids.push(dressAt(skin, i, lifetimes[i].num()));
  return ids;
}

Table dressltCtrl::getDressByType(const Value& type) {
  Table bySkin;
  for (const Table::Entry& e : skins.rows()) {
    // Goes through the whole table on each call. The result is keyed by skin id, with an entry for
    // every skin of the type, whether or not the player owns it.
    if (e.value["type"].text() != type.text()) continue;
    const int skin = int(*parseNumber(e.key.text()));
    Table dresses;
    for (const Value& id : getSameDressList(skin).values()) dresses.push(Table{{"dressID", id}});
    bySkin.set(skin, dresses);
  }
  return bySkin;
}

Table dressltCtrl::getAllCastleDress() { return getDressByType(gDressType::CASTLE); }
Table dressltCtrl::getAllCastleEffectDress() { return getDressByType(gDressType::CASTLE_EFFECT); }
