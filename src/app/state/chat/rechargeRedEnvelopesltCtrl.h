// Red packets with a phrase that the giver has chosen.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace rechargeRedEnvelopesltCtrl {

// The phrases by the `orderId` of a packet's line: {orderDes}, a text key.
Table getRechargeSecret();

// The phrase that the giver of a secret packet has chosen, in the reader's language; empty for
// other packets. `content` is the ChatContent of the packet's line.
std::string phraseOf(const Value& content);

}  // namespace rechargeRedEnvelopesltCtrl
