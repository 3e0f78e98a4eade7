// Cheering for the star players of a past season: once a day for each of them.
#pragma once

#include "app/game/wars/pyramidPalace/palaceParts.h"

// `spot` holds the player's own cheers: {spotInfo, spotCount}.
bool hasCheered(const Table& spot, int seasonNo, const PalacePlayer& star);
// Sends a cheer, or tells why there is none.
void cheerStar(const Table& spot, int seasonNo, const PalacePlayer& star);
// A "+1" like that label rises from a place of the parent, and fades.
void showPlusOne(const Text& like, Node& parent, Point at);
