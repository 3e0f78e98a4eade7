// What is said in the kingdom, alliance, area and camp chats.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Adds a line to a channel. Its readers receive it as MESSAGE_CHAT_SERVER_NEW_MESSAGE. `more` holds
// further fields of the line.
void speak(int chatChannel, PlayerId uid, int contentType, const Value& content,
           const Table& more = {});
