#include "app/state/chat/redPackageRead.h"

#include "app/state/base/configTable.h"

namespace {

const ConfigTable packets("redPacket");

Value typeRow(int type) { return packets.rows()["types"][type]; }

}  // namespace

std::string redPackageRead::getIcon(int type) { return typeRow(type)["icon"].text(); }
std::string redPackageRead::getDesKey(int type) { return typeRow(type)["des"].text(); }
