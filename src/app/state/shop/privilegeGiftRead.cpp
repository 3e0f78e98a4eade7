#include "app/state/shop/privilegeGiftRead.h"

#include "app/state/base/configTable.h"
#include "app/state/base/moduleOperations.h"

READER_OPERATION(privilegeGiftRead, getRechargeGiftByID);

static const ConfigTable gifts("privilegeGift");

Value privilegeGiftRead::getRechargeGiftByID(const Value& rid) {
  return gifts.has(rid) ? Value(gifts.row(rid).deepCopy()) : Value();
}

bool privilegeGiftRead::isPrivilegeGiftIdValid(const Value& rid, int version) {
  return gifts.has(rid) && gifts.value(rid, "version") == version;
}

Table privilegeGiftRead::getGiftsOfLevel(int castleLv) {
  Table ids;
  for (const Table::Entry& e : gifts.rows())
    if (e.value["castleLv"] == castleLv) ids.push(*parseNumber(e.key.text()));
  return ids;
}
