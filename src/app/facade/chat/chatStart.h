// The chat's part in a login. A screen that is opened without one calls it from its sample.
#pragma once

// Drops what the managers keep of another player, lets them hear the server, and asks it for the
// newest lines.
void startChat();
