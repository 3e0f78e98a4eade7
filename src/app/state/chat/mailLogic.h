// Conversations by mail.
#pragma once

#include <string>

#include "app/state/battles/mailMgr.h"

namespace mailLogic {

// The key of the conversation with a player or within an alliance.
std::string getKeyOfMailList(int mailType, const Value& target);
// The other player of a letter, or the alliance it was sent to.
Value partnerOf(const Mail& letter);
std::string conversationOf(const Mail& letter);

}  // namespace mailLogic
