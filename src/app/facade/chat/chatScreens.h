// Chat screens, opened with what they show.
#pragma once

#include "app/common/panels/basePanel.h"

Handle<basePanel> VornDCreateChatView(const Value& data);
Handle<basePanel> VornDCreateChatRoom(const Value& data);
void VornDCreateAllianceChatView(const Table& data);
