// The chat's part of a login. Screens that are opened without a login call it from their samples.
#pragma once

// Clears what the managers keep of the previous player, subscribes them to the server's messages
// and requests the newest lines.
void startChat();
