// Cheering for the star players of a past season: once a day for each of them.
#pragma once

#include "app/game/wars/pyramidPalace/palaceParts.h"

// `spot` holds the player's own cheers: {spotInfo, spotCount}.
bool hasCheered(const Table& spot, int seasonNo, const PalacePlayer& star);
// Sends a cheer, or shows a tip if the player can't.
void cheerStar(const Table& spot, int seasonNo, const PalacePlayer& star);
// Shows a "+1" in the style of `like`, which rises from `at` in the parent and fades out.
void showPlusOne(const Text& like, Node& parent, Point at);
