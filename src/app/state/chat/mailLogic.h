// Conversations by mail.
#pragma once

#include <string>

#include "engine/base/value.h"

namespace mailLogic {

// The key of a conversation: with a player, or of an alliance.
std::string getKeyOfMailList(int mailType, const Value& target);

}  // namespace mailLogic
