// Opens chat screens with the data of the chat that they show.
#pragma once

#include "app/common/panels/basePanel.h"

Handle<basePanel> VornDCreateChatView(const Value& data);
Handle<basePanel> VornDCreateChatRoom(const Value& data);
void VornDCreateAllianceChatView(const Table& data);
