// The heads of players, as everywhere in the game.
#pragma once

#include "app/facade/players/chatHeadNode.h"

// The head of a lord, from his record {base = {uid, imageId, avatar, …}}; by default the player's.
Handle<chatHeadNode> VornDCreatePlayerHead(const Table* lordInfo = nullptr);
// Puts a player's head in place of the node's children, with the middle on the node's origin.
Handle<chatHeadNode> VornDCreatePlayerHeadBox(Node& node, double scale,
                                              const Table* lordInfo = nullptr);
// The second edition's ring around a bare portrait.
void VornDLoadHeadFrame(Node& headIcon);
