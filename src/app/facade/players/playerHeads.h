// Creates the heads of players, which look the same throughout the game.
#pragma once

#include "app/facade/players/chatHeadNode.h"

// The head of a lord from the record {base = {uid, imageId, avatar, …}}, by default the player's
// own.
Handle<chatHeadNode> VornDCreatePlayerHead(const Table* lordInfo = nullptr);
// Replaces the node's children with a player's head, centred on the node's origin.
Handle<chatHeadNode> VornDCreatePlayerHeadBox(Node& node, double scale,
                                              const Table* lordInfo = nullptr);
// Adds the second edition's ring around a bare portrait.
void VornDLoadHeadFrame(Node& headIcon);
