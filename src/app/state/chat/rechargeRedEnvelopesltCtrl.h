// Red packets whose giver chose their words.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace rechargeRedEnvelopesltCtrl {

// {orderDes}, the text key of the words, by the order's id.
Table getRechargeSecret();

// What the giver of a secret packet chose, in the reader's language; empty for other packets.
// `content` is the ChatContent of its line.
std::string phraseOf(const Value& content);

}  // namespace rechargeRedEnvelopesltCtrl
