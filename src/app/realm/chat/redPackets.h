// Red packets that the player gives to a chat.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace redPackets {

// Gives a packet to the alliance (`type` 1) or the kingdom (2). Readers of a secret packet see the
// phrase with the number `phrase`, in their own language.
void give(int type, double gold, int shares, const std::string& text, int redEnvelopesType = 0,
          const Value& phrase = {});

}  // namespace redPackets
