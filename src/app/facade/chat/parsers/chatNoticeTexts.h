// Texts for messages that the server only sends as a kind and values: notices to the kingdom,
// system messages, red packets.
#pragma once

#include <optional>
#include <string>

#include "app/state/chat/chatRecords.h"

namespace chatNotices {

// The text of the content's key, filled with its values.
std::string textOfKey(const ChatContent& content);
// Texts that need more than their key; nothing if the content can't be read.
std::optional<std::string> kingdomText(const ChatContent& content);
// If the message says that a member has helped another, also stores the plain text in the record.
std::optional<std::string> systemText(const ChatContent& content, ChatRecord record);
std::optional<std::string> redPacketText(const ChatContent& content);

}  // namespace chatNotices
