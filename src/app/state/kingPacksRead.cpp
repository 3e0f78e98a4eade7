#include "app/state/kingPacksRead.h"

#include "app/state/configTable.h"

namespace {

const ConfigTable packs("kingPack");

}  // namespace

kingPacksRead::Item kingPacksRead::getItem(const Value& giftId) { return packs.row(giftId); }
