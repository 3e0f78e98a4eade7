// Red packets that the player gives to a chat.
#pragma once

#include <string>

namespace redPackets {

// To the alliance (`type` 1) or the kingdom (2).
void give(int type, double gold, int shares, const std::string& text, int redEnvelopesType = 0);

}  // namespace redPackets
