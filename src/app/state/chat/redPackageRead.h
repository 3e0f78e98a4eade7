// The picture and the description of each kind of red packet.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace redPackageRead {

// The picture of a gRedEnvelopesType.
std::string getIcon(int type);
std::string getDesKey(int type);  // a text key; the text takes a {name}

}  // namespace redPackageRead
