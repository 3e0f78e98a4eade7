/*
 * Looks up the gifts of the "privilegeGift" table and turns their contents into one flat list of
 * id, count, id, count. getGoods puts the gold in front of what getAwards collects.
 */
#include "app/state/shop/privilegeGiftRead.h"

#include "app/constdef/gameIDDef.h"
#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(privilegeGiftRead, getRechargeGiftByID);

static const ConfigTable gifts("privilegeGift");

Value privilegeGiftRead::getRechargeGiftByID(PackId rid) {
  // The deep copy lets callers change the gift without touching the configuration.
  return gifts.has(rid) ? Value(gifts.row(rid).deepCopy()) : Value();
}

Table privilegeGiftRead::getGoods(PackId rid) {
  Table goods;
  if (const double gold = getRechargeGiftByID(rid)["gold"].num(); gold > 0) {
    goods.push(gIDDef::GOLD);
    goods.push(gold);
  }
  for (const Value& entry : getAwards(rid).values()) goods.push(entry);
  return goods;
}

Table privilegeGiftRead::getAwards(PackId rid) {
  const Value gift = getRechargeGiftByID(rid);
  Table goods;
  // Gifts with isSpar 1 bring no VIP points, even if vipPoint is set.
  if (const double points = gift["vipPoint"].num(); points > 0 && gift["isSpar"] != 1) {
    goods.push(gIDDef::VIP_POINT);
    goods.push(points);
  }
  for (const char* list : {"rewards", "alliancegift"})
    for (const Value& entry : gift[list].table().values()) goods.push(entry);
  return goods;
}

bool privilegeGiftRead::isPrivilegeGiftIdValid(PackId rid, int version) {
  return gifts.has(rid) && gifts.value(rid, "version") == version;
}

Table privilegeGiftRead::getGiftsOfLevel(int castleLv) {
  Table ids;
  // Row keys are texts, so they are parsed back into numeric ids; each matching key must be a
  // number.
  for (const Table::Entry& e : gifts.rows())
    if (e.value["castleLv"] == castleLv) ids.push(*parseNumber(e.key.text()));
  return ids;
}
