// The chat's part of a login. Chat screens also call `startChat` in their VIEW_SAMPLE, which opens
// them without a login.
#pragma once

// Clears what the managers keep of the previous player, subscribes them to the server's messages
// and requests the newest lines.
void startChat();
