#include "app/state/world/kingPacksRead.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable packs("kingPack");

}  // namespace

kingPacksRead::Item kingPacksRead::getItem(const Value& giftId) { return packs.row(giftId); }
