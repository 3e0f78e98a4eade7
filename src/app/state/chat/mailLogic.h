// Conversations by mail.
#pragma once

#include <string>

#include "app/state/battles/mailMgr.h"

namespace mailLogic {

// The key of a conversation: with a player, or of an alliance.
std::string getKeyOfMailList(int mailType, const Value& target);
// Of a letter: the other player, or the alliance.
Value partnerOf(const Mail& letter);
std::string conversationOf(const Mail& letter);

}  // namespace mailLogic
