// What is said in the kingdom, alliance, area and camp chats.
#pragma once

#include "app/constdef/ids.h"
#include "engine/base/value.h"

// Somebody says something: everybody gets it as MESSAGE_CHAT_SERVER_NEW_MESSAGE. `more` are further
// fields of the line.
void speak(int chatChannel, PlayerId uid, int contentType, const Value& content,
           const Table& more = {});
