// The heads of players, as everywhere in the game.
#pragma once

#include "app/facade/players/chatHeadNode.h"

// The head of a lord, from his record {base = {uid, imageId, avatar, …}}; by default the player's.
Handle<chatHeadNode> VornDCreatePlayerHead(const Table* lordInfo = nullptr);
// Puts such a head into the node in place of its children, with the middle on the node's origin.
Handle<chatHeadNode> VornDCreatePlayerHeadBox(Node& node, double scale,
                                              const Table* lordInfo = nullptr);
// The second edition's ring around a bare portrait.
void VornDLoadHeadFrame(Node& headIcon);
