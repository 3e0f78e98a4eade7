// Pictures drawn from their names, by the rules in res/art/rules.json and those of each feature in
// res/art/rules/<feature>.json, a list of rules.
//
// Patterns fit the words of a name (engine/base/nameWords.h).
//   styles        what a kind of picture looks like
//   rules         which names have which style; later ones add to earlier ones, a new style begins
//                 anew
//   hues, signs   the words that give a picture its colour and what it shows; the last one counts.
//                 A sign is a file of its own: res/art/signs/<name>.png
//   colors        lighter, middle and darker tone; "slate" has those of the second edition
// Where a property has a list, the number in the name chooses; `caption` writes it: "VIP #".
#pragma once

#include <string_view>

#include "engine/pictures/sprite.h"

// The frame that the rules give for a name that ends with ".png", or null. A name of which only the
// rule for all names knows something is told in the log: its picture says nothing.
Ref<SpriteFrame> pictureByRules(std::string_view name);

// Whether pictures are drawn in the colours of "slate" from now on, as the second edition has them.
// What was drawn before stays as it is.
void showSlatePictures(bool isShown);
