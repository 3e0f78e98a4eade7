// Sentences for what the server only tells by a kind and values: notices to the kingdom, messages
// of the system, red packets. `content` is a ChatContent.
#pragma once

#include <optional>
#include <string>

#include "app/state/chat/chatRecords.h"

namespace chatNotices {

// The text of the content's key, filled with its values.
std::string textOfKey(const ChatContent& content);
// Texts that take more than their key; nothing for a kind that can't be read.
std::optional<std::string> kingdomText(const ChatContent& content);
// A help notice leaves its plain form in the record.
std::optional<std::string> systemText(const ChatContent& content, ChatRecord record);
std::optional<std::string> redPacketText(const ChatContent& content);

}  // namespace chatNotices
