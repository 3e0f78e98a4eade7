// The heads of players, as everywhere in the game.
#pragma once

#include "app/facade/players/chatHeadNode.h"

// The head of a lord's record {base = {uid, imageId, avatar, …}}; without one the player's own.
Handle<chatHeadNode> VornDCreatePlayerHead(const Table* lordInfo = nullptr);
// Puts it into the node, in place of all that was there, with its middle on the node's origin.
Handle<chatHeadNode> VornDCreatePlayerHeadBox(Node& node, double scale,
                                              const Table* lordInfo = nullptr);
// The second edition's ring around a bare portrait.
void VornDLoadHeadFrame(Node& headIcon);
